/*
 * Reports a failure in a match to the log and the web log, and takes the match down when it can't
 * go on. The report gathers its facts from the running match and scene while it is built, so it
 * has to be made before ClearPacketAndRestartApp empties them.
 */
#include "match/CriticalError.hpp"

#include "battle/BattleClient.hpp"
#include "battle/PacketProxy.hpp"
#include "engine/Scenes.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/host/StackTrace.hpp"
#include "engine/text/Base64.hpp"
#include "engine/text/Text.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "match/MatchManager.hpp"
#include "match/ViewsHost.hpp"
#include "serialization/Union.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"

static std::string encoded(const CriticalError::Packet& packet) {
  try {
    return ToBase64(Encode(packet));
  } catch (const std::exception& error) {
    // A packet that can't be encoded must not stop the report about the first error, so the reason
    // takes the place of the data.
    return std::string("RawData Conver Error:") + error.what();
  }
}

CriticalError::CriticalError(ErrorType type, const Packet& packet, std::string text, const std::exception* error)
    : RoomLog(PinewickLog::LogId::CriticalError),
      errorType(EnumName(type)),
      comment(std::move(text)),
      commentList(TheMatch().PacketLogAll()),
      callStack(error != nullptr ? error->what() : StackTrace()),
      timeSinceLevelLoad(FormatText("{0}", Time::SinceSceneLoad())),
      realScene(Scenes::Active().Name()) {
  // Without a packet KEY_WORD and rawData stay empty; the rest is filled already.
  if (!packet) return;
  KEY_WORD = EnumName(packet->mID);
  rawData = encoded(packet);
}

void CriticalError::SendErrorStackTrace(ErrorType type, const Packet& packet, const std::string& comment,
                                        const std::exception* error) {
  const CriticalError report(type, packet, comment, error);
  Log::Error(FormatText("{0} {1} {2} {3}", report.errorType, report.KEY_WORD, comment, error ? error->what() : ""));
  PinewickLog::GolfClientLogger::WebLog(report);
}

void CriticalError::ClearPacketAndRestartApp() {
  // The client is switched off before the queues are emptied, so that it doesn't fill them anew.
  BattleClient::Instance().SetEnabled(false);
  if (const auto hub = golf::PacketProxy::Instance()) hub->Clear();
  Host<ViewsHost>().StopProcessPacket();
  TheMatch().ClearPrefGamePacketQueue();  // also those that wait with the players, who go now
  TheMatch().Clear();
  // The restart hangs on the popup's button; the clearing above happens with or without it.
  if (const auto popups = PopupManager::Instance()) {
    // The text has places for a request and its result, and here is neither.
    popups->ShowConfirmPopUp(GameText("ERROR"), FormatText(GameText("NETWORK_ERROR_FAIL_PROCESS"), "", ""),
                             &StormleaUtil::RestartApp);
  }
}

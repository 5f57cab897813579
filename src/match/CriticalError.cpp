#include "match/CriticalError.hpp"

#include "battle/BattleClient.hpp"
#include "battle/PacketProxy.hpp"
#include "engine/host/Log.hpp"
#include "match/MatchManager.hpp"
#include "startup/StormleaUtil.hpp"
#include "ui/PopupManager.hpp"

void CriticalError::SendErrorStackTrace(ErrorType type, const Ptr<PinewickRTNetClass::GolfDataBase>& packet,
                                        const std::string& comment) {
  Log::Error(EnumName(type) + " " + (packet ? EnumName(packet->mID) : "") + " " + comment);
}

void CriticalError::ClearPacketAndRestartApp() {
  BattleClient::Instance().SetEnabled(false);
  if (const auto hub = golf::PacketProxy::Instance()) hub->Clear();
  MatchManager::Instance().Clear();
  MatchManager::Instance().ClearPrefGamePacketQueue();
  if (const auto popups = PopupManager::Instance()) {
    popups->ShowConfirmPopUpTranslated("ERROR", "NETWORK_ERROR_FAIL_PROCESS", &StormleaUtil::RestartApp);
  }
}

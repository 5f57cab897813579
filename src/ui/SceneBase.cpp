/*
 * Gives the states their default steps and connects them to the game server's answers. A change
 * between states awaits LoadScene, WaitReady and WaitFinishReady, which here cost no more than the
 * load itself or a frame. OnReady subscribes the state to web events and OnExit drops them;
 * SetWebClient exchanges the processor in between and subscribes anew.
 */
#include "ui/SceneBase.hpp"

#include "battle/BattleClient.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/GolfWebClient.hpp"
#include "gameclient/ISceneWebProcessor.hpp"
#include "gameclient/MatchHost.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"
#include "ui/UiGameBgManager.hpp"

// Built on first use, because states register during static initialisation, when the order between
// source files isn't fixed.
std::map<SCENE_TYPE, SceneBase::Maker>& SceneBase::Registered() {
  static std::map<SCENE_TYPE, Maker> all;
  return all;
}

Routine SceneBase::LoadScene(std::string name, SceneMode mode) {
  const Ptr<SceneLoad> load = Scenes::Load(name, mode);
  // A missing scene is logged only: the loop below is then skipped, the routine ends, and the
  // change goes on instead of hanging.
  if (!load) Log::Error("there is no scene " + name);
  while (load && !load->IsDone) co_await NextFrame();
}

Routine SceneBase::WaitReady() { co_await NextFrame(); }
Routine SceneBase::WaitFinishReady() { co_await NextFrame(); }

void SceneBase::OnReady() {
  WhenOnReady.Raise();
  addWebClient();
}

void SceneBase::OnExit() {
  RemoveWebClinet();
  WhenSceneExit.Raise(GetSceneType());
}

void SceneBase::OnDisconnected() {
  const Ref<PopupManager>& popups = PopupManager::Instance();
  if (!popups || !BattleClient::Instance().IsEnabled()) return;
  popups->ShowConfirmPopUp(GameText("POPUP_BATTLESERVER_DISCONNECTED_TITLE"),
                           GameText("POPUP_BATTLESERVER_DISCONNECTED_MESSAGE"), &StormleaUtil::RestartApp);
}

void SceneBase::PatchMatchToRejoin(const Ptr<PinewickRTNetClass::GolfDataBase>& packet) {
  if (PinewickRTNetClass::PacketAs<PinewickRTNetClass::NtReLoginGameServerDone>(packet)) {
    Host<MatchHost>().PatchTour();
  }
}

bool SceneBase::ShowLoading() const {
  switch (GetSceneType()) {
    case SCENE_TYPE::HOME:
    case SCENE_TYPE::LOADING:
    case SCENE_TYPE::GAME:
    case SCENE_TYPE::TUTORIAL_SINGLE:
    case SCENE_TYPE::REPLAY:
    case SCENE_TYPE::REPLAY_SELECT:
      return true;
    default:
      // States not named above, such as MATCHING, are covered only in a single mode.
      return IsSingleMode(TheNetwork().GameMode());
  }
}

void SceneBase::ChangeBg() const {
  if (const auto& background = UiGameBgManager::Instance()) background->ChangeBg(GetSceneType());
}

void SceneBase::SetWebClient(Ptr<golf::ISceneWebProcessor> processor) {
  mWebProcessor = std::move(processor);
  addWebClient();
}

void SceneBase::addWebClient() {
  // Both OnReady and SetWebClient come through here. Without the clearing, a processor set before
  // OnReady would get each answer twice.
  _webEvents.Clear();
  const ClientNetworkManager& web = TheNetwork();
  _webEvents += web.RegisterWebClientProcessingEvent(
      [this](const auto& exchange) { ProcessWebPacket(Number(exchange->Req.Protocol->ProtocolId)); });
  if (!mWebProcessor) return;
  // The callbacks hold this copy, so they keep using the processor they were made for, even if
  // mWebProcessor is exchanged.
  const Ptr<golf::ISceneWebProcessor> processor = mWebProcessor;
  _webEvents +=
      web.RegisterWebClientProcessingEvent([=](const auto& exchange) { processor->WebPacketProcess(exchange); });
  _webEvents += web.RegisterWebClientRetry([=](const auto& request) { processor->WebRetryFail(request); });
  _webEvents += web.RegisterWebClientErrorOccurred([=](std::int32_t code) { processor->ErrorOccurred(code); });
}

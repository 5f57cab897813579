/*
 * Runs the scene in which a match is sought: it loads the matching screen, passes server answers
 * on to it and deals with lost connections. OnLoad() starts a routine that covers the change with
 * a picture and fetches the screen through GetUiComponent(), which reuses a screen that is still
 * there. OnExit() destroys the screen, so the next visit builds a new one. A lost connection leads
 * either to an offer to reconnect or back home, depending on a counter that OnEnter() resets.
 */
#include "screens/matching/SceneMatching.hpp"

#include "battle/BattleClient.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"
#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "gameclient/WebProcessors.hpp"
#include "match/MatchManager.hpp"
#include "match/ReplayFullDataManager.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "screens/home/SceneHome.hpp"
#include "screens/home/UIHomeBase.hpp"
#include "screens/matching/UIMatchingBase.hpp"
#include "sdk/WebClient.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UIManager.hpp"
#include "ui/UiSceneChangeMask.hpp"

using namespace PinewickRTNetClass;

SCENE_STATE(SceneMatching, MATCHING)

static constexpr int MostReconnections = 5;

// Needs the scene controller to exist; the callers check the result for null.
static Ptr<SceneHome> home() { return SceneControler::Instance()->GetScene<SceneHome>(SCENE_TYPE::HOME); }

// --- In and out

void SceneMatching::OnEnter() {
  StormleaUtil::SetTargetRate(StormleaUtil::TARGET_FRAME::LOBBY);
  _retryServerConnect = 0;
}

void SceneMatching::OnLoad() {
  ReplayFullDataManager::Instance().ClearAllReplay();
  mWebProcessor = Ptr<golf::WebProcessorOutGame>::Make();
  SceneControler& scenes = *SceneControler::Instance();
  const MatchManager& match = TheMatch();
  // In near-pin mode the matching screen isn't fetched here.
  if (!match.isNearPinMode()) scenes.StartRoutine(SceneChangeRoutine());
  if (match.isNearPinModeByClient) WhenEnterNearPinMatching.Raise();
  if (TheNetwork().GameMode() == PinewickCommon::ZRGameMode::CHALLENGE) {
    WhenEnterChallengeMatching.Raise();
  }
  const Ref<UiSceneChangeMask>& mask = UiSceneChangeMask::Instance();
  // The exchange stands first so that the flag is used up even when no mask is active. Otherwise a
  // later, unrelated entry would still count as coming from the results.
  if (std::exchange(_isResultNewGameEnter, false) && mask && mask->MaskObject().IsActive()) {
    scenes.StartRoutine(mask->ShowSceneChangeDirection(false, SCENE_TYPE::GAME));
  }
}

// Changes the scene. A picture of the old screen covers it until the new one is there.
Routine SceneMatching::SceneChangeRoutine() {
  const Ref<UISceneChangeEffectMaker> still = UISceneChangeEffectMaker::Instance();
  if (still) co_await still->CaptureScreen();
  // Capturing may take a while, and the player may have left by then. The check keeps the matching
  // screen from being put over another scene.
  if (SceneControler::Instance()->curScene() == GetSceneType()) GetUiComponent();
  if (still) co_await still->StartSceneFadeDirection();
}

void SceneMatching::GetUiComponent() {
  if (const Ptr<SceneHome> lobby = home()) lobby->ActiveBaseUI(false);
  if (!_uiMatchingBase) {
    UIManager& ui = *UIManager::Instance();
    const Ref<RectTransform>& root = ui.CurrentSceneBase();
    const bool isOverHome = root && root->Object().Above<UIHomeBase>();
    const int top = ui.UiMainCanvas()->Object().ChildCount();
    // Over the home screen the matching screen is added behind the last child of the main canvas,
    // which leaves home in place below it. Elsewhere it is loaded as the base of the scene.
    const Ref<RectTransform> screen =
        isOverHome ? ui.LoadTemplate("Matching", top, false) : ui.LoadSceneBase("Matching", false);
    if (screen) _uiMatchingBase = screen->Object().Get<UIMatchingBase>();
  }
  if (_uiMatchingBase) _uiMatchingBase->ActiveCanvas(true);
}

void SceneMatching::ActiveBaseUI(bool active) {
  if (_uiMatchingBase) _uiMatchingBase->ActiveCanvas(active);
  if (!active) RemoveWebClinet();
}

// Begins a match among friends at once: their room has announced the start already.
void SceneMatching::OnFinishReady() {
  ChangeBg();
  SceneBase::OnFinishReady();
  MatchManager& match = TheMatch();
  if (match.roomInfo && IsFriends(match.GetGameMode()) && !match.isNearPinMode()) match.DoOnReceiveStartGame();
}

void SceneMatching::OnExit() {
  SceneBase::OnExit();
  if (_uiMatchingBase) _uiMatchingBase->Object().Destroy();
  _uiMatchingBase = nullptr;
  // Home was only hidden by GetUiComponent(), so it is told to exit together with this scene.
  if (const Ptr<SceneHome> lobby = home()) lobby->OnExit();
}

// --- The battle server

void SceneMatching::OnDisconnected() {
  const BattleClient& battle = BattleClient::Instance();
  // The counter isn't reset by a successful reconnection. Within one stay, the first five losses
  // offer to reconnect and the sixth leads home.
  if (!battle.IsEnabled() || _retryServerConnect == MostReconnections) return TheNetwork().MoveHomeScene();
  ++_retryServerConnect;
  reconnect(battle.DisConnectReason);
}

// Offers to go on after a lost connection. No server is asked anything until the player wants that.
void SceneMatching::reconnect(const std::string& reason) {
  // Captures nothing, so the popup's callback can keep a copy and run it after reconnect() has
  // returned.
  const auto enable = [](bool enabled) {
    TheNetwork().Enable(enabled);
    if (const auto common = Norvik::WebClient::GetInstance()) common->SetEnabled(enabled);
  };
  BattleClient::Instance().SetEnabled(false);
  enable(false);
  // Used here just to hide the cancel button, as a cancel can't be sent while the connection is
  // off.
  if (_uiMatchingBase) _uiMatchingBase->JoinRoom();
  const std::string key = Trim(reason).empty() ? "NETWORK_ERROR_CONNECTION_RERTY" : reason;
  // The reason serves as a key for the translation. One without a translation is shown as it is,
  // and a blank one has been replaced by the general key above.
  const std::string text = Host<Localization>().Translation(key).ValueOr(key);
  PopupManager::Instance()->ShowConfirmPopUp(GameText("POPUP_BATTLESERVER_DISCONNECTED_TITLE"), FormatText(text, ""),
                                             [enable] {
                                               enable(true);
                                               TheNetwork().ReconnetToGameServer();
                                             });
}

void SceneMatching::ProcessPacket(const Ptr<GolfDataBase>& packet) {
  PatchMatchToRejoin(packet);
  const auto answer = PacketAs<RsCancelMatch>(packet);
  // Leaving waits for this confirmation when the cancel request was sent. A refusal changes
  // nothing, and the button that OnClickCancelButton() hid stays hidden.
  if (answer && answer->IsCanceled && _uiMatchingBase) _uiMatchingBase->OnCancelConfirm();
}

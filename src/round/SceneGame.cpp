/*
 * Takes the player into a hole and out of it, and decides when battle packets may be handled.
 * LoadScene picks the normal or the reconnect implement and OnLoad makes the SimulatorManager;
 * WaitFinishReady uses both unchecked, so it has to come after them. Packets start in
 * OnFinishReady, and CanProcess can still refuse them during a cut, the intro or the end of a
 * round. After a lost connection OnDisconnected asks the player, and reconnect swaps in the parts
 * that restore a match.
 */
#include "round/SceneGame.hpp"

#include <array>

#include "battle/BattleClient.hpp"
#include "battle/ProcessLog.hpp"
#include "engine/Template.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "foundation/bundles/BundleService.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/GameRequests.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/WebProcessors.hpp"
#include "hud/UIInGameBase.hpp"
#include "hud/UiIngameOptionPopUp.hpp"
#include "match/ComboMissionManager.hpp"
#include "match/MatchManager.hpp"
#include "match/RoundNews.hpp"
#include "protocol/battle/PacketId.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/game/PlayState.hpp"
#include "round/MatchStage.hpp"
#include "round/SceneGameImplement.hpp"
#include "sdk/WebClient.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/BallFactors.hpp"
#include "sim/Terrain.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SceneParts.hpp"
#include "ui/SoundManager.hpp"
#include "ui/UIManager.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"

// The way into a hole and out of it. Turns are in SceneGameTurns.cpp, the end of the game is in SceneGameEnd.cpp.

SCENE_STATE(SceneGame, GAME)

namespace {

constexpr const char* ChallengeModel = "ChallengeStagePopupViewModel";

bool isChallenge() { return TheMatch().GetGameMode() == PinewickCommon::ZRGameMode::CHALLENGE; }

}  // namespace

Ptr<SceneGame> SceneGame::Instance() {
  const auto scenes = SceneControler::Instance();
  return scenes ? scenes->GetScene<SceneGame>(SCENE_TYPE::GAME) : nullptr;
}

SceneGame::SceneGame() {
  // RoundNews passes both signals on, so its listeners need not know this scene. The subscriptions
  // are in _news because _disposables is cleared on give-up, on exit and before the results.
  _news +=
      WhenProcessPacket.Subscribe([](GOLF_DATA_ID packet) { RoundNews::Instance().WhenProcessPacket.Raise(packet); });
  _news += WhenFirstNtSetup.Subscribe([](auto) { RoundNews::Instance().WhenFirstTurn.Raise(); });
}
SceneGame::~SceneGame() = default;

// --- In

void SceneGame::OnEnter() {
  SceneBase::OnEnter();
  playBgm();
}

void SceneGame::playBgm() const {
  const MatchManager& match = TheMatch();
  const auto course = match.roomInfo ? TheTables().CourseDatas.Find(match.roomInfo->CourseNo) : nullptr;
  const auto sounds = SoundManager::Instance();
  if (!course || !sounds) return;
  if (!sounds->PlayBgmSound(course->BgmBase.OrEmpty())) sounds->SetBgmNotExist();
  sounds->PlayBgm2Sound(course->BgmAmbient.OrEmpty());
}

Routine SceneGame::LoadScene(std::string name, SceneMode mode) {
  co_await Bundle::Service::Instance().LoadSceneAsync(std::move(name), mode);
  mWebProcessor = Ptr<golf::WebProcessorGameScene>::Make();
  // The reconnect implement clears this flag at the end of its WaitFinishReady, so OnLoad and
  // OnReady, which read it too, must run before that.
  if (TheUser().modeInfo.isReconnect) {
    _implement = std::make_unique<SceneGameImplementReconnect>(*this);
    GameRequests::SendAchievementInfoReq();
  } else {
    _implement = std::make_unique<SceneGameImplementNormal>(*this);
  }
}

void SceneGame::SizeCup() {
  const auto hole = TheMatch().HoleInfo();
  if (!hole) return;
  TheBall().HOLE_IN_ADJUST_APPLY = hole->HoleWidEFilter;
  // The table holds thousandths: a size of 54 becomes 0.054. Without hole info the values of the
  // last hole stay.
  TheBall().HOLE_IN_ADJUST = float(hole->HoleWidEFilterSize) * 0.001f;
}

void SceneGame::OnLoad() {
  SizeCup();
  Make<MatchStage>();
  _manager = Make<SimulatorManager>();
  // The countdown is an event of the match, raised here under a packet's id so that listeners of
  // WhenProcessPacket hear it as well. It is kept out of _disposables, so giving up does not end
  // it.
  _countdown = TheMatch().onReceiveCountDown.Subscribe(
      [this] { WhenProcessPacket.Raise(GOLF_DATA_ID::CMD_PacketCSRqStartCountdown); });
  const bool isBack = TheUser().modeInfo.isReconnect;
  if (isBack || !ComboMissionManager::Instance().CurrentMissionServer()) GameRequests::RequestMissionComboInfoReq();
}

Routine SceneGame::WaitReady() {
  co_await NextFrame();
  // The scene lives on from match to match, so a StartGame from the last hole would still count if
  // this were not cleared.
  _canStart = false;
}

void SceneGame::OnReady() {
  SceneBase::OnReady();
  TheNetwork().SetPlayerStatus(PinewickGame::PlayState::InGame);
  // A player who has started the program anew into a match has only got his name by now.
  const PersonalUserData& me = TheUser();
  if (me.modeInfo.isReconnect && !me.ReceivedUserDataLoadRes) GameRequests::RequestUserDataLoad();
  installModels();
  // The simulation runs from here, but packets wait for OnFinishReady: the display, without which
  // CanProcess refuses them, is loaded in between.
  if (_manager) _manager->StartSimul();
}

void SceneGame::installModels() {
  if (isChallenge()) SceneParts::Bind(ChallengeModel);
  // The lobby's notices can still be read here, and stay afterwards.
  for (const char* model : {"BragViewModel", "CongratsViewModel", "CouponDynamicLinkModel"}) SceneParts::Bind(model);
}

void SceneGame::uninstallModels() {
  // The mode is asked for again, so it must still be the one that installModels saw, or the model
  // stays bound.
  if (isChallenge()) SceneParts::UnBind(ChallengeModel);
  SceneParts::UnBind("CouponDynamicLinkModel");
}

Routine SceneGame::LoadInGameUi() {
  if (const auto ui = UIManager::Instance()) ui->LoadSceneBase("InGameBase", false);
  co_await NextFrame();
  if (const auto hud = UIInGameBase::Instance()) hud->WhenStartGame();
}

Routine SceneGame::WaitFinishReady() {
  co_await LoadInGameUi();
  golf::Simulator& view = *_manager->mFocusing;
  // Camera and ball get their start at the tee first. The implement may then turn the view to
  // another ball, as on a rejoin, and this would undo it if it came later.
  view.mCameraManager->Play(PinewickRTNetClass::CAMERA_STATE::WAIT_INIT);
  view.mBallRenderer->Reset(TheTerrain().GetTeePos());
  co_await _implement->WaitFinishReady();
}

void SceneGame::OnFinishReady() {
  SceneBase::OnFinishReady();
  if (_manager) _manager->StartProcessPacket();
}

// --- Out

bool SceneGame::OnBackKey() {
  const auto& display = UIInGameBase::Instance();
  if (display && display->CloseMap()) return true;
  if (const auto& options = UiIngameOptionPopUp::Instance()) options->ShowOptionPopup();
  return true;
}

void SceneGame::OnExit() {
  SceneBase::OnExit();
  Reset();
  uninstallModels();
  TheMatch().RemoveDisconnectedPlayer();
  _disposables.Clear();
  // If the scene is left in the middle of a restore, the reconnect implement takes off the network
  // mask and the wait popup here.
  if (_implement) _implement->OnExit();
}

void SceneGame::Reset() {
  if (const auto banner = TimeLineTurnOver::Instance()) banner->Stop();
  if (const auto hud = UIInGameBase::Instance()) hud->SetActive(false);
  // Stopped before the views are destroyed, so that a waiting setup can't go on without them.
  _ackSetupHelper.Stop();
  DestroySimulatorManager();
  RemoveWebClinet();
  if (const auto popups = PopupManager::Instance()) popups->OffWaitPopup(PopupManager::WaitPopUpType::Reconnect);
}

void SceneGame::DestroySimulatorManager() {
  if (_manager) _manager->Object().Destroy();
  TheTerrain().ClearColliders();
}

// --- Battle packets

bool SceneGame::CanProcess(const Packet& packet) {
  ProcessLog("SceneGame Canprocess start {0}", packet->mID);
  // endFreeForAll sets this when a near-pin round comes next. Until changeSceneToResult clears it,
  // no packet is let in.
  if (_waitFreeForAllEndGame) {
    return ProcessLog("SceneGame Canprocess fail waitFreeForAllEndGame:{0}", _waitFreeForAllEndGame), false;
  }
  const auto intro = TimeLineHoleIntro::Instance();
  const bool hasDisplay = UIInGameBase::IsInstance(), isNoCut = !_turnEndCutCO.IsRunning();
  // An intro blocks while it has not ended and IsBlockPacket is true. Once IsEnd is true, or if
  // there is no intro, IsBlockPacket no longer matters.
  const bool isIntroOver = intro && intro->IsEnd(), isBlocked = intro && !isIntroOver && intro->IsBlockPacket();
  if (hasDisplay && isNoCut && !isBlocked) return ProcessLog("SceneGame Canprocess success"), true;
  ProcessLog("SceneGame Canprocess fail UIInGameBase.Instance:{0} mTurnEndCutCO:{1}", hasDisplay, isNoCut);
  ProcessLog("SceneGame Canprocess fail TimeLineHoleIntro.Instance:{0} IsEnd:{1} IsBlockPacket:{2}", !intro,
             isIntroOver, isBlocked);
  return false;
}

// --- A lost connection

void SceneGame::OnDisconnected() {
  // Practice needs no server: the device is the referee.
  if (IsPractice(TheMatch().GetGameMode())) return BattleClient::Instance().SetEnabled(false);
  if (_manager) _manager->StopAll();
  const auto popups = PopupManager::Instance();
  if (!popups) return;
  BattleClient::Instance().SetEnabled(false);
  TheNetwork().Enable(false);
  if (const auto web = Norvik::WebClient::GetInstance()) web->SetEnabled(false);
  popups->ShowWaitPopUp("", "", PopupManager::WaitPopUpType::Reconnect, PopupManager::WaitPopupState::FirstWait, {},
                        true);
  if (const auto intro = TimeLineHoleIntro::Instance()) intro->Stop();
  popups->ShowConfirmPopUp(
      GameText("POPUP_BATTLESERVER_DISCONNECTED_TITLE"), GameText("NETWORK_ERROR_CONNECTION_RERTY"),
      [this] { reconnect(); }, true, TheMatch().WhenApplicationPause);
}

void SceneGame::reconnect() {
  TheNetwork().MaskForcedOnOff(true);  // not earlier: the mask would lie over the question
  if (const auto web = Norvik::WebClient::GetInstance()) web->SetEnabled(true);
  TheNetwork().Enable(true);
  // Set before the request below, so that the answer meets the processor for a rejoin.
  SetWebClient(Ptr<golf::WebProcessorGameSceneReconnect>::Make());  // goes on when the answer tells of the match
  GameRequests::RequestUserDataLoad();
  // From now on OnExit also lifts the mask set above, even if the match began with the normal
  // implement.
  _implement = std::make_unique<SceneGameImplementReconnect>(*this);
}

/*
 * Teaches one player a swing from the tee and then a putt, in a match that is put together here.
 * WhenStateChanged holds the step: routines wait for it frame by frame, while taps and the gauges'
 * packets, seen in SendPacketHandler, move it on. A good swing leads from endSwing through drive
 * and flyDrive to practisePutt; judgePutt then decides whether a tap ends the lesson or repeats
 * the putt. The steps are compared by size and counted up by one, so their order in the enum
 * matters.
 */
#include "round/SceneTutorialSingle.hpp"

#include "battle/PacketHandlers.hpp"
#include "battle/PacketProxy.hpp"
#include "engine/Template.hpp"
#include "engine/Time.hpp"
#include "engine/host/Haptics.hpp"
#include "engine/shows/Director.hpp"
#include "engine/ui/Gestures.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "foundation/bundles/BundleService.hpp"
#include "gameclient/AttributionController.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/OptionData.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/WebProcessors.hpp"
#include "hud/ImageFontManager.hpp"
#include "hud/UIInGameBase.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "round/MatchStage.hpp"
#include "round/TimeLineHoleIntroTutorial.hpp"
#include "round/UITutorialMessage.hpp"
#include "serialization/Codec.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/SwingInfoEx.hpp"
#include "sim/Terrain.hpp"
#include "swing/AimControler.hpp"
#include "swing/GaugeImpact.hpp"
#include "swing/GaugePutting.hpp"
#include "swing/ShotPower.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Balance.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"
#include "ui/UIManager.hpp"
#include "ui/UiSceneChangeMask.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"

SCENE_STATE(SceneTutorialSingle, TUTORIAL_SINGLE)

using namespace PinewickRTNetClass;
using enum SceneTutorialSingle::TUTORIAL_STEP;
using Verdict = SceneTutorialSingle::TUTORIAL_PUTTING_SHOT_TYPE;
using PinewickCommon::ZRGameMode;

namespace {

// The guide's texts, by their rows in the table.
enum GuideText {
  // The rows count up from 1 without a gap, so Putt is 6 and PuttIn is 11. A text put in between
  // would shift all that follow against the table.
  Welcome = 1,
  Pull,
  TooLittle,
  TooMuch,
  LetGo,
  Putt,
  PuttFits,
  PuttTooShort,
  PuttMissed,
  PuttTooLong,
  PuttIn
};

constexpr float GaugeDelay = 0.12f;        // before the timing arrow shows, in seconds
constexpr float FailureTime = 1.5f;        // for which a failed swing is shown
constexpr float TooFarBeyond = 2.2f;       // metres behind the cup
constexpr std::int32_t Never = 9'000'000;  // no limit of time

void takeTouches(bool take) { GestureRecognizer::TakesTouches = take; }

std::string holeName() { return TheTables().Balance()->TUTORIAL_SINGLEPLAY_HOLENAME.OrEmpty(); }

// Looks the hole up by the name of its scene. A row with the number 0 counts as not found, so the
// result is never 0.
std::int32_t holeNumber() {
  constexpr std::int32_t unknown = 9901;
  const auto holes = TheTables().HoleDatas();
  for (const auto& [number, hole] : *holes) {
    if (hole->HoleSceneFileName == holeName()) return number != 0 ? number : unknown;
  }
  return unknown;
}

}  // namespace

SceneTutorialSingle::SceneTutorialSingle() = default;
SceneTutorialSingle::~SceneTutorialSingle() = default;

Ptr<SceneTutorialSingle> SceneTutorialSingle::Instance() {
  const auto& scenes = SceneControler::Instance();
  return scenes ? scenes->GetScene<SceneTutorialSingle>(SCENE_TYPE::TUTORIAL_SINGLE) : nullptr;
}

// Needs the manager that OnLoad makes, with a view in focus, so it can't be used before that or
// after OnExit.
golf::Simulator& SceneTutorialSingle::view() const { return *_manager->mFocusing; }

// --- In

Routine SceneTutorialSingle::LoadScene(std::string name, SceneMode mode) {
  co_await Bundle::Service::Instance().LoadSceneAsync(std::move(name), mode);
  mWebProcessor = Ptr<golf::WebProcessorOutGame>::Make();
}

void SceneTutorialSingle::OnLoad() {
  SceneBase::OnLoad();
  if (const auto& popups = PopupManager::Instance()) popups->RemoveSystemDialogs();
  // Set here and not just at construction, so that a lesson entered again starts like the first
  // one.
  _nowDraging = _skipTutorial = false;
  _puttingState = Verdict::LESS_POWER;
  Make<MatchStage>();
  _manager = Make<SimulatorManager>();
  if (const auto hub = golf::PacketProxy::Instance()) {
    // The filter calls back into this scene, so its registration is kept in _untilExit, which
    // OnExit clears before anything is taken down.
    _untilExit += hub->RegisterSendFilter([this](const Packet& packet) { return SendPacketHandler(packet); });
  }
  // The order counts from here on: the match gets its player before the simulation starts, and the
  // HUD is loaded before its layout is changed. The view is set up last, when the manager has one.
  makePlayer();
  _manager->StartSimul();
  if (const auto& ui = UIManager::Instance()) ui->LoadSceneBase("InGameBase", false);
  if (const auto hud = UIInGameBase::Instance()) hud->SetTutorialLayout();
  makeBoard();
  view().SetWatchPlayer(TheUser().UID());
  view().CurrentSwing().SetClub(CLUB_TYPE::TYPE_1W);
  view().SetWindInfo(0, 0);

  WhenStateChanged = FADE;
  if (const auto& mask = UiSceneChangeMask::Instance()) {
    _untilExit += mask->WhenFadeInFinished().Subscribe([this] {
      // Only FADE is replaced: if the lesson has already moved on when the mask is gone, its step
      // isn't set back.
      if (WhenStateChanged == FADE) WhenStateChanged = WAIT;
    });
  }
  Make<TimeLineHoleIntroTutorial>().Play();
  TheUser().modeInfo.IsTutorialSingleMode = true;
  if (const auto& sounds = SoundManager::Instance()) sounds->PlayBgmSound("INGAME_BGM_05");
}

// Makes a match of one player, with a bag of its own.
void SceneTutorialSingle::makePlayer() const {
  constexpr std::pair<int, CLUB_TYPE> clubs[] = {
      {151, CLUB_TYPE::TYPE_1W}, {152, CLUB_TYPE::TYPE_2W}, {153, CLUB_TYPE::TYPE_3I}, {154, CLUB_TYPE::TYPE_5I},
      {156, CLUB_TYPE::TYPE_6I}, {155, CLUB_TYPE::TYPE_PW}, {157, CLUB_TYPE::TYPE_SW}, {158, CLUB_TYPE::TYPE_LP}};
  ZRPlayerInfo player;
  player.UserUID = TheUser().UID();
  player.UserDetail.Emplace().Nickname = "Me";
  auto& items = player.Inventory.Emplace();
  auto& bag = player.BagItem.Emplace();
  for (const auto& [uid, type] : clubs) {
    // Derived from the number of items so far, so it has to be read before the push: the first
    // club gets 101, the second 201 and the eighth 801. The bag refers to the items by uid, not by
    // this index.
    const auto index = std::int32_t(100 * items.size() + 101);
    items.push_back(ZRUserItem{uid, index, PinewickCommon::ZRItemType::CLUB, 1, 1, Never});
    bag.push_back(ZRBagItemInfo{1, uid, std::int16_t(Number(type))});
  }
  const auto room = Ptr<RsGameRoomInfo>::Make();
  room->byGameMode = ZRGameMode::STANDALONE;
  // Both limits are set so high that no clock ends a shot or the lesson.
  room->AckSetupShotLimitTime = room->TimeAttackLimitTime = Never;
  room->arrPlayerInfo.Emplace().push_back(player);
  room->byTourType = PinewickCommon::ZRTourType::TOUR_01;
  room->byCreateMode = ZRCreateMode::WITH_TOGETHER;
  room->byPlayMode = ZRPlayMode::TURN_ONE_BY_ONE;
  room->CourseNo = 1;
  room->HoleNo = holeNumber();
  // The room is handed to the match as a packet, the way one from the server would be, so the
  // match needs no special case for the lesson.
  TheMatch().ProcessPacketSystem(room);
}

void SceneTutorialSingle::makeBoard() {
  const auto& ui = UIManager::Instance();
  SceneObject* const canvas = ui ? &ui->UiMainCanvas()->Object() : nullptr;
  // The board does more than show text: its click event drives the steps, and the lesson's
  // routines are started on it. It stays hidden until StartTutorial.
  _tutouialMessage = Copy(*Templates::Find("Tutorial/TutorialMessage"), canvas).Get<UITutorialMessage>();
  _tutouialMessage->RegisterClickEvent([this] { OnTouchEvent(); });
  _tutouialMessage->Show(false);
}

// --- Out

void SceneTutorialSingle::OnExit() {
  SceneBase::OnExit();
  // Subscriptions go first and the running routines next, so neither packets nor timers reach
  // objects that are destroyed below. Terrain and match are cleared when the views that use them
  // have been told to go.
  _untilExit.Clear();
  _failure.Stop();
  _gaugeToCome.Stop();
  _swingInfoEx = nullptr;
  // A player who has skipped the lesson would go on seeing the first hole through the intro's camera.
  if (const auto intro = TimeLineHoleIntroTutorial::Instance()) intro->Object().Destroy();
  if (_manager) _manager->Object().Destroy();
  if (const auto hud = UIInGameBase::Instance()) hud->Object().Destroy();
  if (_tutouialMessage) _tutouialMessage->Object().Destroy();
  TheTerrain().ClearColliders();
  TheMatch().Clear();
  if (const auto& sounds = SoundManager::Instance()) sounds->StopBgmAll();
}

// --- The steps

void SceneTutorialSingle::say(int text, bool waitsForTap) const {
  using enum UITutorialMessage::MESSAGE_TYPE;
  // A text that waits for a tap stands in the centre; a hint during practice stands at the top,
  // out of the way of the ball.
  _tutouialMessage->SetText(text, waitsForTap, waitsForTap ? CENTER : TOP);
}

void SceneTutorialSingle::OnTouchEvent() {
  // The results of the putt are asked for before the counting below, because a tap there means an
  // ending or another try and not the next step. While the lesson is being skipped, any tap ends
  // it.
  if (WhenStateChanged == PUTTING_PRACTICE_RESULT_SUCCESS || _skipTutorial) return WhenSingleTutorialClear();
  if (WhenStateChanged == PUTTING_PRACTICE_RESULT_FAIL) return void(_tutouialMessage->StartRoutine(practisePutt()));
  WhenStateChanged = TUTORIAL_STEP(Number(WhenStateChanged.Get()) + 1);
}

void SceneTutorialSingle::StartTutorial() {
  _tutouialMessage->Show(true);
  _tutouialMessage->StartRoutine(introduce());
}

// Each tap on the board moves the step on by one in OnTouchEvent, and the loop lets go at
// IMPACT_INTRODUCE_0. Touches for the course stay off meanwhile; practiseSwing switches them on
// when the ball lies on the tee.
Routine SceneTutorialSingle::introduce() {
  takeTouches(false);
  view().mCameraManager->Play(CAMERA_STATE::WAIT_INIT);
  WhenStateChanged = WAIT;
  if (const auto me = TheMatch().MyPlayerData()) view().SetBallObject(me->currentSelectedBallId());
  say(Welcome, true);
  while (WhenStateChanged < IMPACT_INTRODUCE_0) co_await NextFrame();
  co_await practiseSwing();
}

// --- The swing

bool SceneTutorialSingle::IsAngleRangeInImpactShot(float angle) { return ShotPower::IsStraight(angle); }

Routine SceneTutorialSingle::practiseSwing() {
  WhenStateChanged = IMPACT_PRACTICE_WAIT;
  const auto isOnTee = Ptr<bool>::Make(false);  // the flight of the guide may outlive this
  view().ResetBallToTee([isOnTee](const auto&, const auto&) { *isOnTee = true; });
  while (!*isOnTee) co_await NextFrame();
  view().mCameraManager->Play(CAMERA_STATE::IMPACT_TEE, true);
  takeTouches(true);
  say(Pull);
  while (WhenStateChanged < IMPACT_PRACTICE_1) co_await NextFrame();
  // checkImpact sets the step back to IMPACT_PRACTICE_WAIT in every round, so this goes on through
  // any number of failed swings until drive sets IMPACT_PRACTICE_3.
  while (WhenStateChanged <= IMPACT_PRACTICE_1) {
    checkImpact();
    // While a failure is shown touches are off, and the text that explains it must stay. The
    // invitation to pull returns with the touches.
    if (!_nowDraging && GestureRecognizer::TakesTouches) say(Pull);
    co_await NextFrame();
  }
  _tutouialMessage->Show(false);
}

// Whether the ball is drawn back as far as it should be.
bool SceneTutorialSingle::checkImpact() {
  // A power of 1 is the mark to hit. With an allowed error of 0.05, say, 1.04 fits, 0.9 is too
  // little and 1.1 too much. Besides answering, this sets the step and changes text and gauge, so
  // it serves both the loop in practiseSwing and the release in endSwing.
  GaugeImpact& gauge = *view().mGaugeImpact;
  const float away = gauge.WhenPowerChanged - 1;
  const bool fits = std::abs(away) <= _tutouialMessage->mImpactPowerError;
  WhenStateChanged = IMPACT_PRACTICE_WAIT;
  if (_nowDraging) say(fits ? LetGo : away > 0 ? TooMuch : TooLittle);
  gauge.ShowTutorialImpactGuideText(fits);
  // With the finger up a fitting power leaves the gauge alone, so endSwing can still ask whether
  // it was showing. During a failure nothing is changed, or the gauge that carries the failure
  // mark would vanish early.
  if ((!fits || _nowDraging) && !_failure.IsRunning()) showDoughnutGauge(fits);
  return fits;
}

// Shows the gauge a moment later, so that it doesn't flicker while the finger looks for the right place.
void SceneTutorialSingle::showDoughnutGauge(bool show) {
  if (!show) {
    _gaugeToCome.Stop();
    view().mGaugeImpact->ShowDoughnutGauge(false);
  } else if (!_gaugeToCome.IsRunning()) {
    // The gauge is passed as a parameter and not captured: the lambda is gone after this
    // statement, and its captures with it, while a coroutine keeps its parameters. It is tested
    // after the wait because it may have been destroyed by then. A delay already running isn't
    // started again, so the time counts from the first fit.
    _gaugeToCome.Start(*_tutouialMessage, [](Ref<GaugeImpact> gauge) -> Routine {
      co_await Seconds(GaugeDelay);
      if (gauge) gauge->ShowDoughnutGauge(true);
    }(view().mGaugeImpact));
  }
}

// The player's own swing never flies: a good one starts the drive that everybody sees.
void SceneTutorialSingle::endSwing(CameraStateImpactEndDrag& end) {
  // Lowered before checkImpact is asked, which then measures the power without changing the text.
  _nowDraging = false;
  end.mIsCancel = true;
  const GaugeImpact& gauge = *view().mGaugeImpact;
  if (!checkImpact()) {
    // A wrong power counts as a failed swing only if the gauge is up; otherwise the drag just
    // ends.
    if (gauge.Object().IsActive()) showFailure();
    return;
  }
  // The angle matters once the doughnut gauge shows; before that the power alone decides.
  if (!IsAngleRangeInImpactShot(end.mArrowAngleClamped) && gauge.DoughnutGaugeActive()) return showFailure();
  _tutouialMessage->Show(false);
  _tutouialMessage->StartRoutine(drive());
}

void SceneTutorialSingle::showFailure() {
  const Ref<GaugeImpact> gauge = view().mGaugeImpact;
  _tutouialMessage->ShakeMessageBoard();
  gauge->HideDragPlane();
  // Given back by the routine below when the failure has been shown, so no new swing can begin
  // under the mark.
  takeTouches(false);
  if (OptionData::GetIntValue(OptionData::OptionKey::Vibration, 1) != 0) Host<Haptics>().Play(HapticPattern::Failure);
  // The delayed gauge is called off because the gauge is shown right now.
  _gaugeToCome.Stop();
  gauge->ShowDoughnutGauge(true);  // the mark of a failed swing stands on the gauge
  gauge->ShowTutorialShotFailIcon(true);
  _failure.Start(*_tutouialMessage, [](Ref<GaugeImpact> gauge) -> Routine {
    co_await RealSeconds(FailureTime);
    if (!gauge) co_return;
    gauge->ShowTutorialShotFailIcon(false);
    takeTouches(true);
    gauge->Close();
  }(gauge));
}

// Makes flyDrive load the recorded swing again; otherwise it uses the one it has kept.
void SceneTutorialSingle::ResetSwing() { _swingInfoEx = nullptr; }

Routine SceneTutorialSingle::drive() {
  // This step ends the loop in practiseSwing, so checkImpact no longer touches gauge and text
  // while the ball flies.
  WhenStateChanged = IMPACT_PRACTICE_3;
  takeTouches(false);
  co_await flyDrive();
  co_await practisePutt();
}

Routine SceneTutorialSingle::flyDrive() {
  _tutouialMessage->Show(false);
  // The drive is a recorded swing and not the player's own, so the putt doesn't depend on how well
  // he did. It is decoded once and kept.
  if (!_swingInfoEx) {
    view().CurrentSwing().destPos = view().mAimControler->DragPosition;
    const Maybe<Bytes> file = TableManager::LoadStream("Tutorial/TutorialShot");
    if (!file) co_return;
    _swingInfoEx = Ptr<SwingInfoEx>::Make();
    _swingInfoEx->Copy(Decode<SwingInfo>(*file));
  }
  const auto& flight = view().mTrajectoryData;
  // The flight has to be worked out before its end is read and before it is drawn. Where it ends
  // is where each putt starts.
  BallPhysics::Instance()->SyncShot(*_swingInfoEx, *flight);
  _puttingPos = flight->ResultPos();
  view().mBallRenderer->RenderBallTrajectory(flight, 0);
  while (view().mBallRenderer->IsRender()) co_await NextFrame();
}

// --- The putt

Routine SceneTutorialSingle::practisePutt() {
  // Runs after the drive and again after each missed putt, so it puts everything back: step, ball,
  // trail and camera. That is why the start is kept in _puttingPos and not taken from the ball.
  _tutouialMessage->Show(false);
  WhenStateChanged = PUTTING_PRACTICE_WAIT;
  if (const auto me = TheMatch().MyPlayerData()) me->SetCurPos(_puttingPos, TERRAIN_TYPE::GREEN);
  BallRenderer& ball = *view().mBallRenderer;
  ball.UpdatePostion(_puttingPos);
  ball.ClearBallTrail();
  view().mGaugePutting->hintsAtRest = true;
  view().mCameraManager->Play(CAMERA_STATE::PUTTING_AIM, true);
  ball.mBlackTransition->Play();
  // The wait is split in two halves: the old words vanish in the middle of the transition, and the
  // new text and the touches come when it is over. With a length of 1 second that is 0.5 and 0.5.
  co_await Seconds(ball.mBlackTransition->Length / 2);
  if (const auto words = ImageFontManager::Instance()) words->DisableAllObjects();  // about the last stroke
  co_await Seconds(ball.mBlackTransition->Length / 2);
  say(Putt);
  takeTouches(true);
  // checkPutt keeps the step at PUTTING_PRACTICE_WAIT; the release of a putt that isn't cancelled
  // sets PUTTING_PRACTICE_1 and ends the loop.
  while (WhenStateChanged < PUTTING_PRACTICE_1) {
    checkPutt();
    co_await NextFrame();
  }
  _tutouialMessage->Show(false);
}

// What the guide on the green tells. The last word before the putt is the one that counts.
void SceneTutorialSingle::checkPutt() {
  const float way = Distance(_puttingPos, TheTerrain().GetHolePos());
  const GaugePutting& gauge = *view().mGaugePutting;
  const bool isDrawn = _nowDraging && gauge.WhenPowerChanged > 0;  // before, the latest flight is the drive
  GuideText text = Putt;
  if (gauge.IsHoleInParticle()) {
    text = PuttFits;
    // The text says that it fits, yet the verdict is a failure: it is only read if the ball misses
    // after all, and then judgePutt can blame neither too little nor too much power.
    _puttingState = Verdict::PUTTING_FAIL;
  } else if (isDrawn && (gauge.IsHoleHitOver() || view().mTrajectoryData->Distance() >= way + TooFarBeyond)) {
    text = TooMuch;
    _puttingState = Verdict::OVER_POWER;
  } else {
    // Also the verdict before the finger has drawn anything, and for lengths that are neither a
    // fit nor too long.
    _puttingState = Verdict::LESS_POWER;
  }
  WhenStateChanged = PUTTING_PRACTICE_WAIT;
  if (_nowDraging) say(text);
}

// Speaks when the ball has come to rest, or a moment after it has dropped. The step set at the end
// tells OnTouchEvent what the next tap means: to finish, or to putt again from the same place.
Routine SceneTutorialSingle::judgePutt(Ptr<NtBallFlightSync> ball) {
  if (ball->IsHoleCupCompletion) {
    co_await Seconds(1.5f);
    say(PuttIn, true);
    SoundManager::Play("CLAPPING_02");
    WhenStateChanged = PUTTING_PRACTICE_RESULT_SUCCESS;
    co_return;
  }
  while (view().mBallRenderer->IsRender()) co_await NextFrame();
  const bool isShort = _puttingState == Verdict::LESS_POWER, isLong = _puttingState == Verdict::OVER_POWER;
  say(isShort ? PuttTooShort : isLong ? PuttTooLong : PuttMissed, true);
  WhenStateChanged = PUTTING_PRACTICE_RESULT_FAIL;
}

// --- What the gauges tell

bool SceneTutorialSingle::SendPacketHandler(const Packet& packet) {
  // Watches the packets that this device is about to send and turns them into steps of the lesson.
  // False is returned for the end of a swing alone, which endSwing has dealt with completely.
  if (const auto begin = PacketAs<CameraStateImpactBeginDrag>(packet)) {
    _nowDraging = true;
    if (begin->mDragState == DRAG_STATE::DRAG_BALL) {
      _tutouialMessage->Show(false);
      // Ends the first wait in practiseSwing, after which the power is checked every frame.
      WhenStateChanged = IMPACT_PRACTICE_1;
    }
    if (const auto intro = TimeLineHoleIntroTutorial::Instance()) intro->OffCam2();
  }
  if (const auto end = PacketAs<CameraStateImpactEndDrag>(packet)) {
    endSwing(*end);
    return false;
  }
  if (PacketAs<CameraStatePuttingBeginDrag>(packet)) _nowDraging = true;
  if (const auto end = PacketAs<CameraStatePuttingEndDrag>(packet)) {
    _nowDraging = false;
    // A cancelled putt leaves the step as it is, so practisePutt goes on and the player can draw
    // again.
    if (end->mIsCancel) return true;
    WhenStateChanged = PUTTING_PRACTICE_1;
    _tutouialMessage->Show(false);
    takeTouches(false);
  }
  if (const auto ball = PacketAs<NtBallFlightSync>(packet)) {
    if (ball->IsHoleCupCompletion) {
      // The lesson makes the completion of the hole itself and gives it to the player like a
      // received packet. The count is fixed at 3, however many putts it took.
      const auto complete = Ptr<NtPlayComplete>::Make();
      complete->IsHoleInSuccess = true;
      complete->ShotCount = 3;
      complete->FinishType = PlayCompleteType::HOLE_COMPLETE;
      if (const auto player = view().CurrentWatchPlayer()) player->ProcessPacket(complete);
    }
    _tutouialMessage->StartRoutine(judgePutt(ball));
  }
  return true;
}

// --- On to the first opponents

void SceneTutorialSingle::WhenSingleTutorialClear() {
  // Comes by at least twice: the first time it opens a popup and returns, and once one of the two
  // popups is active it goes on to leave the lesson.
  const UITutorialMessage& board = *_tutouialMessage;
  const bool isRead = board.uiTutorialModeOpenPopup->IsActive() || board.uiTutorialBrisaneRulePopup->IsActive();
  if (!isRead) {
    board.uiTutorialModeOpenPopup->SetActive(true);
    PinewickLog::GolfClientLogger::LogKeyValueCount("BrisaneOpen");
    if (const auto& attribution = AttributionController::Instance()) attribution->Tutorial_completion_01_half();
    return;
  }
  TheUser().modeInfo.IsTutorialSingleMode = false;
  // Who has the flag for a finished lesson goes home. For the others the lesson leads straight
  // into a first match.
  if (TheUser().HasBitMaskFlag(ServerBitMaskFlagType::TUTORIAL_SINGLE_CLEAR)) {
    return SceneControler::Instance()->SetNextScene(SCENE_TYPE::HOME);
  }
  ClientNetworkManager& network = TheNetwork();
  const std::int32_t tour = TheTables().Balance()->TUTORIAL_AI_MATCHING_TOUR;
  network.MaskForcedOnOff(false);
  // Mode and tour are set before the connection is asked for, so that they are in place when it is
  // made.
  network.gameMode = ZRGameMode::TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME;
  TheUser().modeInfo.selectedTourNo = tour;
  network.RequestBattleServerConnect(tour);
}

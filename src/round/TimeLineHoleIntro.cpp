/*
 * Plays the intro of a hole along a director's named marks: at some an action runs, at others the
 * time stands still while a condition is true. Play() picks the timeline for two players or the
 * one for other matches, whose Prepare() fills in its own marks, then adds the waits and stop
 * actions that both share and starts it. The scene's first setup brings _isSetUp and _firstTurn,
 * which end NtSetupWait and choose the buttons of a duel. IsBlockPacket() reads the same state, so
 * a change to the marks can also change when packets pass.
 */
#include "round/TimeLineHoleIntro.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Gestures.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "hud/IntroDirector.hpp"
#include "hud/UIInGameBase.hpp"
#include "hud/UiInGameCourseInfo.hpp"
#include "hud/UiIngameBallBasket.hpp"
#include "hud/UiTurnSelectBoard.hpp"
#include "match/MatchManager.hpp"
#include "match/MatchModes.hpp"
#include "match/RoundNews.hpp"
#include "round/SceneGame.hpp"
#include "shot/Simulator.hpp"
#include "sim/HolePreset.hpp"
#include "sim/IntroFlight.hpp"
#include "sim/Terrain.hpp"
#include "swing/AimControler.hpp"
#include "swing/boards/UiClubInventory.hpp"
#include "ui/SceneControler.hpp"
#include "ui/ScreenFades.hpp"
#include "ui/SoundManager.hpp"
#include "ui/UiSceneChangeMask.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/Clips.hpp"

COMPONENT(TimeLineHoleIntro)
COMPONENT(TimeLineHoleIntroOneOnOne)
COMPONENT(TimeLineHoleIntroBrisaen)

namespace {

void showBallAndAim(bool show) {
  const auto view = TheView();
  if (!view) return;
  view->mBallRenderer->Show(show);
  view->mAimControler->Show(show);
}

void playBasket() {
  if (const auto basket = UiIngameBallBasket::Instance()) basket->PlayAnim();
}

// Lets the players draw who begins. The boards of ball and bag would lie over the cards, and nobody has a shot yet, nor
// its wind.
void showTurnSelect(UIInGameBase& hud) {
  hud.ShowViewButton(false);
  hud.ShowWindInfo(false);
  hud.ShowBallSpinUi(false);
  hud.ShowSelectBagButton(false);
  if (hud.uiClubInventory) hud.uiClubInventory->SetActive(false);
  hud.ShowEmoticonButton(false);
  hud.turnSelect->SetActive(true);
}

// Runs at ViewButton, behind NtSetupWait, because it needs the turn that the setup brings. The
// view and spin buttons show only on the player's own turn, wind and bag on either. The emoticon
// button comes back only in modes with a draw, where showTurnSelect() may have hidden it.
void showFirstTurn(UIInGameBase& hud) {
  const bool isMine = TimeLineHoleIntro::Instance()->FirstTurn() == UiTurnAlarm::TurnType::MYTURN;
  hud.ShowViewButton(isMine);
  hud.ShowWindInfo(true);
  hud.ShowBallSpinUi(isMine);
  hud.ShowSelectBagButton(true);
  if (IsSelectTurnMode(TheMatch().GetGameMode())) hud.ShowEmoticonButton(true);
}

// The picture of a camera fades away over that of the next one.
void dissolve(const Ref<Camera>& camera) {
  const Ref<UIIntroCameraFade>& fade = UIIntroCameraFade::Instance();
  const Ref<IntroTimeValueTable>& times = IntroTimeValueTable::Instance();
  if (camera && fade && times) {
    fade->StartRoutine(fade->FadeOut(camera, times->INTRO_FADE_OUT, times->NTSETUP_FADE_SCALE));
  }
}

}  // namespace

// --- The intro of any hole

bool TimeLineHoleIntro::isCovered() {
  const auto mask = UiSceneChangeMask::Instance();
  return mask && mask->MaskObject().IsActive();
}

bool TimeLineHoleIntro::isWaitingForTurns() const { return _isDuel && TheMatch().IsInvalidTurnInfo(); }

// In a duel packets pass while the order of play is unknown, stop from then until TurnSelectEnd
// sets _isDrawn, pass again until the first setup, and then stop. Elsewhere they pass until the
// setup. A covered screen stops them in either case.
bool TimeLineHoleIntro::IsBlockPacket() const {
  const bool isDrawing = _isDuel && !TimeLineHoleIntroOneOnOne::Instance()->IsDrawn();
  return isCovered() || ((_isSetUp || isDrawing) && !isWaitingForTurns());
}

void TimeLineHoleIntro::Play() {
  if (const auto hud = UIInGameBase::Instance()) hud->ShowMainUi(true);
  _isDuel = ModeOf(TheMatch().GetGameMode()).HoleIntro == MatchMode::Intro::OneOnOne;
  _director =
      _isDuel ? TimeLineHoleIntroOneOnOne::Instance()->Prepare() : TimeLineHoleIntroBrisaen::Instance()->Prepare();
  // Cleared before the timeline starts, or the setup of the last hole would end NtSetupWait of
  // this one.
  _isSetUp = false;
  _setUp = SceneGame::Instance()->WhenFirstNtSetup.Subscribe([this](UiTurnAlarm::TurnType turn) {
    _isSetUp = true;
    _firstTurn = turn;
  });
  _director->Hold("FadeInEndWait", &TimeLineHoleIntro::isCovered);
  _director->Hold("NtSetupWait", [this] { return !_isSetUp; });
  _isSkipped = false;
  // The list joins the waits of both timelines, though each has only some of them. After Skip()
  // the added condition is false, which releases a mark even while its first condition still
  // holds.
  for (const char* wait :
       {"FadeInEndWait", "CountDownPacketWait", "TurnSelectProcessWait", "NtSetupWait", "TrainingNoticeWait"}) {
    _director->Hold(wait, [this] { return !_isSkipped; });  // a mark's wait ends with any of its conditions
  }
  _director->WhenStopped([] { StormleaUtil::SetTargetRate(StormleaUtil::TARGET_FRAME::OUT_DRAG); });
  StormleaUtil::SetTargetRate(StormleaUtil::TARGET_FRAME::IN_DRAG);
  showBallAndAim(false);
  GestureRecognizer::TakesTouches = false;  // until the player's own first shot
  _director->Play();
}

void TimeLineHoleIntro::Stop() {
  if (_director) _director->Stop();
}

void TimeLineHoleIntro::UpdateTime(float seconds) {
  if (_director) _director->Evaluate(_director->Length - _director->TimeLeft() + seconds);
}

// After the end the action is dropped, not run at once. IsEnd() is also true before the first
// Play(), so an empty _director isn't used here.
void TimeLineHoleIntro::RegisterStopEvent(std::function<void()> action) {
  if (!IsEnd()) _director->WhenStopped(std::move(action));
}

// --- Between two players

void TimeLineHoleIntroOneOnOne::OnWake() {
  // Marks that were given already are kept. Their order matters: the cards open at 0.32, so the
  // wait at 0.34 finds them open. Put before them, it would pass at once.
  if (!mDirector->Marks.empty()) return;
  mDirector->Marks = {{"FadeInEndWait", 0},  {"TurnSelectStart", 0.2f},        {"CountDownPacketWait", 0.3f},
                      {"TurnSelect", 0.32f}, {"TurnSelectProcessWait", 0.34f}, {"TurnSelectEnd", 0.36f},
                      {"NtSetupWait", 0.4f}, {"ShowTurnAlarm", 0.5f},          {"ViewButton", 0.7f},
                      {"BasketPlay", 0.8f}};
  SceneObject::Create("CutScene", &mDirector->Object()).Add<ActiveClip>().Length = 0.5f;  // up to the turn's alarm
}

// The hole's own camera takes the place of the view's until the first turn is announced.
void TimeLineHoleIntroOneOnOne::showHole() {
  const auto hole = HolePreset::Instance();
  const auto view = TheView();
  const Ref<IntroFlight> flight = hole && hole->mIntroCamera ? hole->mIntroCamera->Get<IntroFlight>() : nullptr;
  if (!flight || !view) return;
  const Ref<SceneObject> eye = view->mCameraManager->mRealCamera->Object();
  // Until here nothing was changed, so a hole without a flight keeps the view's camera and is
  // still seen.
  eye->SetActive(false);
  flight->Begin(TheTerrain().GetTeePos(), TheTerrain().GetHolePos());
  DirectorBinder::Bind(*mDirector, "CutScene", flight->Object());
  // Registered for the mark and for the stop, since an intro can be stopped before the mark.
  // Whichever comes second finds the eye active and does nothing, so the fade isn't started twice.
  const auto end = [eye, flight] {
    if (!eye || eye->IsActiveSelf()) return;
    eye->SetActive(true);
    if (flight) dissolve(flight->Object().Get<Camera>());
  };
  mDirector->At("ShowTurnAlarm", end);
  mDirector->WhenStopped(end);
}

Director& TimeLineHoleIntroOneOnOne::Prepare() {
  const MatchManager& match = TheMatch();
  showHole();
  mDirector->At("TurnSelectStart", [&match] {
    if (match.isNearPinMode()) SoundManager::Play("GOOD_LUCK");
  });
  mDirector->Hold("CountDownPacketWait", [&match] { return match.IsInvalidTurnInfo(); });
  const bool isReplay = SceneControler::IsIn(SCENE_TYPE::REPLAY);
  // True from the start where there are no cards to draw: near-pin matches, modes without a draw,
  // and replays. IsBlockPacket() then has no draw to wait for.
  _isDrawn = match.isNearPinMode() || !IsSelectTurnMode(match.GetGameMode()) || isReplay;
  mDirector->At("TurnSelect", [this] {
    const auto hud = UIInGameBase::Instance();
    // A device that comes late to the hole hears of the first turn before it could show the cards.
    if (hud && !_isDrawn && !TimeLineHoleIntro::Instance()->IsSetUp()) showTurnSelect(*hud);
  });
  // Holds as long as the board is open. If TurnSelect left it closed, or there is no HUD, the
  // timeline goes straight on.
  mDirector->Hold("TurnSelectProcessWait", [] {
    const auto hud = UIInGameBase::Instance();
    return hud && hud->turnSelect->Object().IsActive();
  });
  mDirector->At("TurnSelectEnd", [this] { _isDrawn = true; });
  mDirector->At("ViewButton", [] {
    if (const auto hud = UIInGameBase::Instance()) showFirstTurn(*hud);
  });
  mDirector->At("BasketPlay", &playBasket);
  return *mDirector;
}

// --- In all other matches

void TimeLineHoleIntroBrisaen::OnWake() {
  if (!mDirector->Marks.empty()) return;
  mDirector->Marks = {{"FadeInEndWait", 0},   {"TrainingNotice", 0.1f}, {"TrainingNoticeWait", 0.2f},
                      {"WaitTextPlay", 0.3f}, {"NtSetupWait", 0.4f},    {"Guide.Show", 0.5f},
                      {"BasketPlay", 0.6f}};
}

Director& TimeLineHoleIntroBrisaen::Prepare() {
  // A wait left over from an intro that was broken off must not hold this one.
  _trainingNoticeWait = false;
  mDirector->At("TrainingNotice", [this] { showTrainingNotice(); });
  mDirector->Hold("TrainingNoticeWait", [this] { return _trainingNoticeWait; });
  mDirector->At("WaitTextPlay", [this] {
    if (const auto info = UiInGameCourseInfo::Instance()) info->CheckLoadingText();
    WhenExcuteBehaviour.Raise("WaitTextPlay");
  });
  mDirector->At("Guide.Show", [this] {
    showBallAndAim(true);
    WhenExcuteBehaviour.Raise("Guide.Show");
    RoundNews::Instance().WhenGuideShown.Raise();
  });
  mDirector->At("BasketPlay", [this] {
    playBasket();
    WhenExcuteBehaviour.Raise("BasketPlay");
  });
  return *mDirector;
}

void TimeLineHoleIntroBrisaen::showTrainingNotice() {
  constexpr const char* wasShown = "TrainingNoticeShow";
  const auto hud = UIInGameBase::Instance();
  if (!IsPractice(TheMatch().GetGameMode()) || !hud || PlayerPrefEx::HasPersonalKey(wasShown)) return;
  // Written before the notice is made, so it isn't tried again even if none could be made.
  PlayerPrefEx::SetPersonalInt(wasShown, 1);
  const Ref<Button> notice = hud->InstantiatePracticeRuleIntroduce();
  if (!notice) return;
  // Set only once there is a notice, since apart from Skip() its button is what ends the wait.
  _trainingNoticeWait = true;
  Listen(notice->Clicked, [this] { _trainingNoticeWait = false; });
}

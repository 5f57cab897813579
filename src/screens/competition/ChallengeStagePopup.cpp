/*
 * Shows a stage with its medals, and the button that leads into it with the price of a try. The
 * popup's model keeps the stage and tells the view, which fills in the texts and hands the stage
 * to ChallengePlayRootView. That part is also used on its own in the results of a match. It reads
 * price and season from ChallengeViewModel, has CourseGate make the course ready where needed, and
 * then calls ChallengeViewModel::Play.
 */
#include "screens/competition/ChallengeStagePopup.hpp"

#include "battle/BattleClient.hpp"
#include "downloads/TourPatchModel.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Layout.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/MatchManager.hpp"
#include "screens/competition/ChallengeMap.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/progress/UiPremiumPassPopups.hpp"
#include "screens/rewards/BoxViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SceneParts.hpp"
#include "ui/UiSceneChangeMask.hpp"

HOME_MODEL(ChallengeStagePopupViewModel)
COMPONENT(ChallengePlayRootView, "Challenge/Play")
COMPONENT(ChallengeStagePopupView, "Challenge/StagePopup")
COMPONENT(ChallengeStagePopupViewLink)
HOME_POPUP(ChallengeStagePopupViewLink)

using PinewickGame::ChallengeStage;

static Ptr<ChallengeViewModel> challenge() { return TheModels().SafeResolve<ChallengeViewModel>(); }

// The stage is stored before the popup is shown, because a view that wakes only then has missed
// the signal and reads Stage in OnAwake.
void ChallengeStagePopupViewModel::SetData(const ChallengeStage& stage) {
  Stage = stage;
  WhenSetData.Raise(stage);
  SetVisible(true);
}

// --- What a try costs

void ChallengePlayRootView::OnWake() {
  const auto state = challenge();
  Listen(playButton->Clicked, &ChallengePlayRootView::play);
  Listen(state->RetrySeconds, [this](std::int32_t) { showPrice(); });
  Listen(state->EntryTicketPrice, [this](std::int32_t) { showPrice(); });
  Listen(state->WhenTickCountChanged, [this](std::int32_t) { showPrice(); });
  Listen(TheUser().Gem, [this](std::int32_t) { showPrice(); });
  // The end of the season only hides the button. It takes another SetStage to bring it back.
  Listen(state->WhenCloseTimerChanged, [this, state](std::int64_t) {
    if (!state->IsOpen()) SetActive(false);
  });
  Listen(_course.Progress, [this](float share) {
    progress->SetActive(share > 0);
    progress->SetFill(share);
  });
  // Undoes the lock that play() puts on the button while the gate is busy.
  Listen(_course.WhenShut, [this] { playButton->SetInteractable(true); });
}

void ChallengePlayRootView::showPrice() {
  constexpr std::int32_t mostTickets = 10;
  const auto state = challenge();
  const std::int32_t seconds = state->RetrySeconds;
  const bool isFree = seconds == 0;
  // A free try comes first, then tickets, then gems. With 90 seconds left, no ticket, a price of
  // 100 and 60 gems, the timer shows and the gem price is red; with 3 tickets it reads "3 / 10" in
  // white and the timer is hidden.
  const std::int32_t tickets = state->WhenTickCountChanged, gems = state->EntryTicketPrice;
  buttonText->SetTerm(isFree ? "CHALLENGE_FREE_TRY" : "CHALLENGE_RETRY");
  Layout::Place(buttonText->Object(), isFree ? "fill 14 0 14 0" : "left 14 0 158 40");
  priceText->SetActive(!isFree);
  timerText->SetActive(!isFree && tickets < 1);
  timerText->SetText(FormatText(GameText("CHALLENGE_NEXT_FREE_TRY"), BoxViewModel::TimeToString(seconds, 1)));
  priceText->SetText(tickets > 0 ? FormatText("🎫 {0} / {1}", tickets, mostTickets)
                                 : FormatText("<sprite name=\"gem\"> {0}", gems));
  const bool isPoor = tickets < 1 && TheUser().Gem < gems;
  priceText->Color = isPoor ? Color{1, 0, 0, 1} : Color{1, 1, 1, 1};
}

void ChallengePlayRootView::SetStage(const ChallengeStage& stage) {
  _stage = stage;
  SetActive(!ChallengeStageExtensions::IsMissionClear(stage) && ChallengeNewView::IsOpen(stage.Stage) &&
            challenge()->IsOpen());
}

// Begins a stage again. From the results of a match the way leads over a still picture, and the old match ends first.
static Routine playAgain(std::int32_t stage) {
  if (const auto& picture = UISceneChangeEffectMaker::Instance()) co_await picture->CaptureScreen();
  // The old battle client is off for a frame before Play asks for a new connection. `stage` is
  // passed by value, so it survives these waits.
  BattleClient::Instance().SetEnabled(false);
  co_await NextFrame();
  challenge()->Play(stage);
}

void ChallengePlayRootView::play() {
  const std::int32_t stage = _stage.Stage, tour = ChallengeViewModel::TourOf(stage);
  // Holds its own copy of the stage number, since the gate may call it long after play() has
  // returned.
  const auto goIn = [this, stage] {
    const bool isInMatch = SceneControler::IsIn(SCENE_TYPE::RESULT);
    isInMatch ? void(StartRoutine(playAgain(stage))) : challenge()->Play(stage);
  };
  constexpr std::int32_t builtIn = 1;
  const auto patch = TheModels().SafeResolve<TourPatchModel>();
  // The built-in tour needs no gate, but while a patch is running it takes the way through the
  // gate like the others.
  if (tour == builtIn && !patch->IsPatchingValue()) {
    patch->Cancel();  // what another stage lacks may still be looked up: its question would lie over this match
    return goIn();
  }
  _course.Open(tour, playButton, [this, goIn] {
    playButton->SetInteractable(true);  // the match may be refused
    goIn();
  });
  // Open can return with the gate still at work. The button then stays locked until the callback
  // above or WhenShut frees it.
  playButton->SetInteractable(!_course.IsBusy());
}

// --- The popup

void ChallengeStagePopupView::OnAwake() {
  ShowWithModel(Object());
  Listen(Model->WhenSetData, &ChallengeStagePopupView::OnSetData);
  Listen(closeButton->Clicked, [this] {
    // During a download the popup stays open and a notice is shown instead.
    if (!playRoot->IsDownloading()) return Model->SetVisible(false);
    const auto& notice = UiPremiumPassAlarmDescription::Instance();
    if (notice) notice->Initialize("CHALLENGE_TOUR_RESOURCE_DOWNLOAD_CANCLE_TRY_MSG");
  });
  // Catches up with a stage that was set before this view began to listen.
  OnSetData(Model->Stage);
}

void ChallengeStagePopupView::OnSetData(const ChallengeStage& stage) {
  stageTitle->SetParameter("0", stage.Stage);
  const auto row = TheTables().TbChallenge.Find(stage.Stage);
  if (!row) return;
  missionText->SetTerm(ChallengeMission::TitleOf(*row));
  ShowMedals(medals, *row, stage);
  playRoot->SetStage(stage);
}

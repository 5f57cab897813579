/*
 * Shows a step of the tournament with its ranking, the player's scores and the way into his next
 * match, or the result of a season that is over. Initialize sets the flags and the header, ask
 * sends the request, and take fills the lists when the answer comes. InitializeReward is the other
 * way in: its ranking is at hand already, and the player's scores follow in an answer of their
 * own. The flags _isReward, _isHistory and _isPreSeason steer both ways, so they are set before
 * anything is shown or requested. A purchased reset raises the local count and asks again.
 */
#include "screens/competition/UiTournamentRound.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/TournamentEx.hpp"
#include "match/ComboMissionManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "protocol/game/Tournaments.hpp"
#include "screens/competition/TournamentSteps.hpp"
#include "screens/competition/UiBestPlayers.hpp"
#include "screens/home/HomeDirections.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/progress/UiMissionPopup.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "tables/lookups/Tournaments.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiTournamentMyInfo, "Tournament/MyRound")
COMPONENT(UiTournamentRound, "Tournament/Round")

using PinewickCommon::TournamentGradeType;
using PinewickCommon::TournamentStepType;
using PinewickCommon::ZRGameMode;

// Fetches the pointer anew at each use, so that nothing here holds on to data that has been
// replaced. It may be null.
static const Ptr<TournamentEx>& state() { return TheUser().tournamentData; }

// Without a table this is 0, and setMyData then takes the round as done and offers no match.
static std::int32_t holesOf(std::uint8_t step) {
  const auto table = TheTables().TbTournamentEx();
  return table ? table->GetTournamentHoleCountByStep(step) : 0;
}

// --- The player's round

std::int32_t UiTournamentMyInfo::tour() {
  // The grade decides the tour; 0 stands for no table or no tournament data.
  const auto table = TheTables().TbTournamentEx();
  return table && state() ? table->GetTourNoByGrade(TournamentGradeType(state()->GetCurrentTournamentGrade())) : 0;
}

void UiTournamentMyInfo::OnWake() {
  Listen(playButton->Clicked, &UiTournamentMyInfo::OnClickPlayButton);
  // At a share of 0 the bar is hidden and the button works. At 0.4 the bar is filled that far and
  // the button is locked, so a second tap can't start the same thing again.
  Listen(_course.Progress, [this](float share) {
    progress->SetActive(share > 0);
    progress->SetFill(share);
    playButton->SetInteractable(share == 0);
  });
  Listen(TheUser().Gold, [this](std::int64_t gold) {
    entryFee->Color = gold < _fee ? Color{1, 0, 0, 1} : Color{1, 1, 1, 1};
  });
}

void UiTournamentMyInfo::Initialize(const std::vector<std::int32_t>& scores, std::int32_t maxHoleCount) {
  const Maybe<std::int32_t> fee =
      TheTables().EntryFeeDataEx.Find(tour(), ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME);
  _fee = fee.ValueOr(0);
  entryFee->SetParameter("0", tblStringEx::ToKMB(_fee));
  // The listener for gold doesn't notice a new fee, so the colour is set here too.
  entryFee->Color = TheUser().Gold < _fee ? Color{1, 0, 0, 1} : Color{1, 1, 1, 1};
  grid->InitShotList(scores, maxHoleCount, std::ssize(scores));
}

// Shows the scores of a season that is over, when nothing is left to play.
void UiTournamentMyInfo::SetTournamentGridForReward(const std::vector<std::int32_t>& scores,
                                                    std::int32_t maxHoleCount) {
  // The button and the state text are otherwise decided in setMyData, which doesn't run for a
  // reward.
  SetActive(true);
  playButton->SetActive(false);
  stateDescription->SetActive(false);
  grid->InitShotList(scores, maxHoleCount);
}

void UiTournamentMyInfo::OnClickPlayButton() {
  _course.Open(tour(), playButton, &UiTournamentMyInfo::SendBattleConnect, true);
}

void UiTournamentMyInfo::SendBattleConnect() {
  // Set before the player leaves for the match, so that the home screen has the tournament as its
  // next depth.
  TheModels().SafeResolve<UiMenu_HomeModel>()->SetNextDepth(UiMenu_HomeModel::SelectDepth::Tournament);
  // The results want to know in which step the match was.
  Host<Preferences>().SetInt("TournamentStepKey", state()->GetTournamentStep());
  TheUser().modeInfo.isDevMode = false;
  ClientNetworkManager& network = TheNetwork();
  // Has to be set before the connection is requested. It is the mode by which Initialize looked up
  // the fee, so the price shown belongs to this match.
  network.gameMode = ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME;
  network.RequestBattleServerConnect(tour());
}

// --- The screen

static const bool isBoardOfSeasons = HomeDirections::Boards()
                                         .emplace(HomeDirections::DirectionType::Tournament,
                                                  [](SceneObject& parent, const Callback<>& then) {
                                                    // Registered while the statics of the program are
                                                    // set up; the bool merely gives the call a place to
                                                    // stand. A new board is made for each call.
                                                    UiTournamentRound& board =
                                                        Template<UiTournamentRound>().Make(&parent);
                                                    // The board is destroyed first, then the caller goes
                                                    // on. The Ref covers a board that is gone by that
                                                    // time.
                                                    board.InitializeReward([then, board = Ref(board)] {
                                                      if (board) board->Object().Destroy();
                                                      then();
                                                    });
                                                  })
                                         .second;

void UiTournamentRound::OnWake() {
  const ClientNetworkManager& network = TheNetwork();
  Listen(prizesButton->Clicked, [this] { gradePopup->Initialize(_grade, {}, _isPreSeason); });
  Listen(starsButton->Clicked, [this] { starsPopup->SetActive(true); });
  Listen(missionButton->Clicked, UiMissionPopup::Open);
  Listen(rulesButton->Clicked, [this] { rulesPopup->SetActive(true); });
  Listen(resetButton->button->Clicked, [this] { resetPopup->SetActive(true); });
  // The callback is moved out of the member before it runs, because it may destroy this board and
  // the member with it.
  Listen(rankOkButton->Clicked, [this] { std::exchange(_ok, {})(); });
  Listen(starsPopup->Claimable, [this](std::int32_t count) { starsRedDot->Initialize(count); });
  Listen(_remaining.Remaining, [this](std::int64_t left) {
    if (_countsDown) remainTimeText->SetText(TournamentEx::GetTimeString(left));
  });
  Listen(network.WhenReceiveTournamentPlayInfo, [this](const auto& answer) {
    // A reward board shows a season that is over, and an answer about the running one would
    // overwrite it.
    if (!_isReward) take(*answer);
  });
  Listen(network.WhenReceiveTournamentOtherPlayerInfo, [this](const auto& answer, std::int64_t player) {
    // Answers are dropped while the board is hidden or the rank button is on show, so that no
    // popup opens here for them.
    if (!Object().IsActive() || rankButton->IsOnShow()) return;
    // The first answer about the player himself after InitializeReward fills his scores. The flag
    // is cleared by it, so a later tap on his own row opens the popup as for other players.
    // Answers about others leave the flag as it is.
    const bool isResult = TheUser().IsMyID(player) && std::exchange(_awaitsResult, false);
    isResult ? showOwnResult(answer->LeaderBoard) : showPlayer(answer->LeaderBoard, player);
  });
  Listen(network.WhenReceiveShopProductBuy, [this](const auto& answer) {
    if (!_isReward && TournamentResets::IsReset(answer->ShopIdx)) whenReset();
  });
}

// When a step ends, this window closes with all popups on it.
void UiTournamentRound::OnDisable() {
  // A hidden window must not raise WhenTimeIsUp.
  _remaining.Stop();
  for (Component* popup : std::initializer_list<Component*>{gradePopup.Get(), starsPopup.Get(), playerPopup.Get(),
                                                            resetPopup.Get(), rulesPopup.Get()}) {
    if (popup) popup->SetActive(false);
  }
}

void UiTournamentRound::Initialize(bool isPreSeasonHistory) {
  if (!state()) return;
  SetActive(true);
  _isReward = _awaitsResult = false;
  _isHistory = isPreSeasonHistory;
  // Looking back at the regular season from the pre-season counts as regular, so header, request
  // and ranking all follow the season that is looked at.
  _isPreSeason = state()->IsPreSeason() && !isPreSeasonHistory;
  // A player who is out gets the header of his own last step: if he stopped at step 1 while step 2
  // is running, step 1 is shown.
  const bool plays = _isPreSeason || state()->IsMyPlayerParticipateCurrentStep();
  showHeader(plays ? state()->GetTournamentStep() : state()->GetMyTournamentStep(),
             state()->GetCurrentTournamentGrade(), state()->GetCurrentTournamentSeasonNo());
  for (Component* part :
       std::initializer_list<Component*>{starsButton.Get(), missionButton.Get(), rulesButton.Get(), rankButton.Get()}) {
    part->SetActive(true);
  }
  rankOkButton->SetActive(false);
  rewardMask->SetActive(false);
  showTime();
  ask();
}

// Asks for the ranking and the player's round, and hides the old ones until they come.
void UiTournamentRound::ask() {
  rows->SetActive(false);
  myInfo->SetActive(false);
  ClientNetworkManager::RequestTournamentPlayInfo(_isPreSeason);
}

void UiTournamentRound::showHeader(std::uint8_t step, std::uint8_t grade, std::int32_t season) {
  _step = step;
  _grade = grade;
  _season = season;
  TournamentSteps::ShowTitle(step, _isPreSeason, *stepIcon, *stepText);
  leagueIcon->Sprite = CommonResourceContainer::Instance()->GetTournamentLeagueIcon(grade);
  if (state()) state()->SetIconSprite(*tournamentIcon, _isPreSeason, season);
}

// Shows the time until the end of the step. A player who has passed waits for the next one, and sees no time.
void UiTournamentRound::showTime() {
  // The count runs in either case, since its end raises WhenTimeIsUp; the flag only decides
  // whether its ticks reach the label.
  _countsDown = !state()->IsWaitingForNextStep();
  const bool isPreliminary = state()->GetTournamentStep() == Number(TournamentStepType::Preliminary);
  // After the preliminary, the pre-season ends by its own closing time. This asks the state and
  // not _isPreSeason, so the time stays that of the running season while the player looks back.
  const std::int64_t left = state()->IsPreSeason() && !isPreliminary
                                ? state()->TournamentPacketData.PreSeason->ClosedSec
                                : state()->GetTournamentRemainTime();
  const auto seconds = std::int32_t(std::clamp<std::int64_t>(left, 0, INT32_MAX / 2));
  // The second is added even to 0, so a step that has just ended still gets a count of 1 before
  // the end is raised.
  _remaining.Start(seconds + 1, [this] { WhenTimeIsUp.Raise(); });
  remainTimeText->SetText(_countsDown ? TournamentEx::GetTimeString(seconds)
                                      : GameText("TOURNAMENT_MODEVIEW_PASS_PRELIMINARY"));
}

void UiTournamentRound::take(const PinewickGame::TournamentPlayInfoRes& answer) {
  // Done before the return below, so that the stars are up to date even when the ranking is thrown
  // away.
  if (answer.TournamentStar) starsPopup->UpdateTournamentRewardBoard(*answer.TournamentStar);
  // A reward for stars was taken while the player looked back: the ranking that comes with it is the pre-season's.
  if (_isHistory && answer.NeedPreSeason) return;
  const bool hasResults = !state()->CurrentResults(answer.LeaderBoard, _isPreSeason).empty();
  // Looking back hides the button. Without results, or while the player waits for the next step,
  // it is visible but can't be tapped.
  resetButton->CheckActive(!_isHistory, hasResults && !state()->IsWaitingForNextStep());
  rows->SetActive(true);
  myInfo->SetActive(true);
  makeRoundView(answer.Ranks);
  if (answer.LeaderBoard) setMyData(answer);
}

void UiTournamentRound::makeRoundView(const Maybe<std::vector<Maybe<PinewickCommon::TournamentPlayerRank>>>& ranks) {
  // An answer without ranks leaves the list as it was.
  if (ranks.OrEmpty().empty()) return;
  // Kept in a member, because showPlayer later finds the tapped player's card in it.
  _ranking = TournamentRankRow::ListOf(ranks, _season, _isPreSeason);
  rows->Show(rowTemplate, _ranking);
  constexpr int before = 2;
  _ownRow.Show(rows, TournamentRankRow::OwnIndex(_ranking), before);
}

void UiTournamentRound::setMyData(const PinewickGame::TournamentPlayInfoRes& answer) {
  std::vector<std::int32_t> scores;
  for (const auto& result : state()->CurrentResults(answer.LeaderBoard, _isPreSeason))
    scores.push_back(result.ParResult);
  const std::int32_t holes = holesOf(state()->GetTournamentStep());
  const bool plays = state()->IsMyPlayerParticipateCurrentStep() || _isPreSeason;
  // With 9 holes, 8 scores leave the match open and 9 close it.
  const bool isDone = std::int32_t(scores.size()) >= holes;
  myInfo->Initialize(scores, holes);
  // A match is offered only to a player who is in the running step, has holes left, isn't looking
  // back and isn't waiting for the next step.
  myInfo->playButton->SetActive(plays && !isDone && !_isHistory && !state()->IsWaitingForNextStep());
  myInfo->stateDescription->SetActive(!plays || isDone);
  myInfo->stateDescription->SetTerm(plays ? "TOURNAMENT_ROUND_PLAY_COMPLETE" : "TOURNAMENT_FAIL_ADVANCE");
  if (plays) return;
  // Cleared so that the ticks leave the text below alone. The count itself goes on, and showTime
  // sets the flag again.
  _countsDown = false;
  remainTimeText->SetText(GameText("TOURNAMENT_ROUND_PAGE_END_DESC"));
  // The ranking is that of his last step, and so are the scores below it.
  const auto played = UiTournamentUserInfo::ScoresOf(answer.LeaderBoard);
  // Replaces the grid that Initialize has just filled for the running step. If the answer has no
  // scores for his step, that grid stays.
  if (_step < played.size()) myInfo->grid->InitShotList(played[_step], holesOf(_step));
}

// Shows a player's scores. His card is taken from the row that was tapped.
void UiTournamentRound::showPlayer(const UiTournamentUserInfo::Results& results, std::int64_t player) {
  // Rows without a rank or without details of the player are passed over. For a player who isn't
  // found nothing opens.
  const auto row = std::ranges::find_if(
      _ranking, [&](const auto& one) { return one->Rank && one->Rank->Suid == player && one->Rank->UserDetail; });
  if (row == _ranking.end()) return;
  // A reward or a look back belongs to another season than the running step, so there the step in
  // the header counts.
  const std::uint8_t running = _isReward || _isHistory ? _step : state()->GetTournamentStep();
  playerPopup->Initialize(results, *(*row)->Rank->UserDetail, running, _isPreSeason);
}

// Asks for the new state: the player's scores of this step are gone.
void UiTournamentRound::whenReset() {
  auto& grade = state()->TournamentPacketData.Grade;
  // Raised in the local copy, so that the button already shows the new number when the answer
  // comes: with a total of 3, "2/3" becomes "1/3".
  if (grade) grade->RoundReset = TournamentResets::Add(grade->RoundReset, grade->Step);
  ask();
}

// --- The end of a season

void UiTournamentRound::InitializeReward(Callback<> onClickRewardOkCallBack) {
  const PinewickCommon::TournamentRewardSeason reward = HomeDirectionController::Instance().tournamentReward.OrEmpty();
  // Taken over before anything else, as the board may have to finish at once for want of a rank.
  _ok = std::move(onClickRewardOkCallBack);
  _isReward = true;
  _countsDown = false;
  _isPreSeason = reward.IsPreSeason;
  // Without a rank there is nothing to show, so the callback runs as if the player had tapped the
  // button. Nothing may follow it, because it may destroy the board.
  if (!reward.Rank) return std::exchange(_ok, {})();
  showHeader(std::uint8_t(reward.Rank->Step), std::uint8_t(reward.Grade), reward.SeasonNo);
  ComboMissionManager::Instance().CheckTournamentFinalRank(reward.Grade, reward.Rank->Rank);
  remainTimeText->SetText(GameText("TOURNAMENT_REWARD_CONGRATULATIONS"));
  for (Component* part : std::initializer_list<Component*>{myInfo.Get(), starsButton.Get(), missionButton.Get(),
                                                           rulesButton.Get(), rankButton.Get()}) {
    part->SetActive(false);
  }
  resetButton->CheckActive(false, false);
  starsRedDot->Initialize(0);
  rankOkButton->SetActive(true);
  rewardMask->SetActive(true);
  makeRoundView(reward.Ranks);
  // Set before the request, since the answer is told apart by it. The player's scores stay hidden
  // until then.
  _awaitsResult = true;
  ClientNetworkManager::RequestTournamentOtherPlayerInfo(TheUser().UID(), reward.SeasonNo, reward.IsPreSeason);
}

void UiTournamentRound::showOwnResult(const UiTournamentUserInfo::Results& results) {
  // Scores of the pre-season are read from the first list, whatever step the header shows.
  const std::size_t step = _isPreSeason ? 0 : _step;
  const auto scores = UiTournamentUserInfo::ScoresOf(results);
  // Without scores for the step the grid stays hidden and the ranking stands alone.
  if (step < scores.size() && !scores[step].empty()) {
    myInfo->SetTournamentGridForReward(scores[step], holesOf(std::uint8_t(step)));
  }
}

/*
 * Fills a board with two fixed rows, one for this device's player and one for the opponent, from
 * the results that end a match or lead on to a contest near the pin. Making the results comes
 * first: it fills the rows, notes the winner in two flags and adds up the prize. The steps of the
 * show and the reward board read that state, so they have to run later. While the double stake is
 * on offer, a countdown runs beside them.
 */
#include "screens/results/UiOneOnOneResult.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/TournamentEx.hpp"
#include "hud/UiMatchingWidgets.hpp"
#include "match/AchievementManager.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/common/PlayerProfile.hpp"
#include "protocol/game/Tournaments.hpp"
#include "screens/results/ResultPrizes.hpp"
#include "screens/results/ResultUserView.hpp"
#include "screens/results/StarProgressView.hpp"
#include "screens/results/UiBettingBoard.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SoundManager.hpp"
#include "ui/UiGolfUserProfile.hpp"
#include "ui/UiParticleManager.hpp"

COMPONENT(UiOneOnOneResult, "Result/OneOnOne")

using enum UIResultBoard::ResultBoardType;
using enum AchievementType;

static bool isMine(std::int64_t uid) { return TheUser().IsMyID(uid); }

static std::int32_t entryFee() {
  const auto tour = TheMatch().TourInfo();
  return tour ? TbTourEx::GetEntryFee(*tour, TheMatch().GetGameMode()) : 0;
}

// An id that isn't this player's gets the opponent's row without a further check, which holds only
// in a match of two.
ResultUserView& UiOneOnOneResult::rowOf(std::int64_t uid) const {
  return isMine(uid) ? *myResultView : *otherUserResultView;
}

Ref<SceneObject> UiOneOnOneResult::GetEmoticonTr(std::int64_t uid) const { return rowOf(uid).emoticonSpawnPos; }

void UiOneOnOneResult::OnWake() {
  for (SceneObject* part : {&myWinningStreakBoard->Object(), &otherWinningStreakBoard->Object(), &prizeBoard->Object(),
                            &goldPrize->Object(), &star->Object(), &nearPinRemainTimeText->Object(),
                            result_Coin_Effect.Get(), backGroundWinnerEffect.Get(), firstWinnerEffect.Get()}) {
    part->SetActive(false);
  }
}

// --- How it ended

void UiOneOnOneResult::SetAnimation(ResultBoardType type, const Results& results) {
  if (type == NearPinEnter) return directionAnimator->Play("NearPinEnter");
  directionAnimator->Play(TheMatch().isNearPinMode() && IsTie(results) ? "NearPinDraw" : "Normal");
}

// The type decides what a result is used for: with WinOnePlayer rank 1 is a winner, with
// NearPinEnter nobody has won yet and only this player's own result goes into the prize. The two
// cases exclude each other, so no result is added twice in one call.
void UiOneOnOneResult::MakeNormalGameResult(const NtEndGame& endGame, ResultBoardType type) {
  if (!endGame.gameResults) return;
  showBettingBoard(type == NearPinEnter);
  for (const ZRGameResult& result : Present(endGame.gameResults)) {
    rowOf(result.UID).InitNormalGameResult(result);
    if (result.retire) rowOf(result.UID).SetRetired();
    if (type == WinOnePlayer && result.rank == 1) takeWinner(result);
    if (type == NearPinEnter && isMine(result.UID)) CalculateMainPrize(result);
  }
  // Waits until the loop is through, because with two results of rank 1 the later one may still
  // make this player the winner.
  placeWinner();
  showLeavers(endGame.gameResults);
  if (type == WinOnePlayer) reportVictory(false);
}

void UiOneOnOneResult::MakeNearPinGameResult(const NtEndGame& endGame, ResultBoardType type) {
  if (!endGame.gameResults) return;
  showBettingBoard(type == NearPinEnter);
  for (const ZRGameResult& result : Present(endGame.gameResults)) {
    ResultUserView& row = rowOf(result.UID);
    row.InitNearPinResult(result, {});
    if (result.retire) row.SetRetired();
    if (type == NearPinResult && result.rank == 1) takeWinner(result);
  }
  placeWinner();
  showLeavers(endGame.gameResults);
  // Another tie neither continues a run of victories nor ends it.
  if (type == NearPinResult && !IsTie(endGame.gameResults)) reportVictory(true);
}

// Trades the places for both screen shapes, so the rows stay exchanged when the shape changes. If
// either row lacks the component, both stay. A second call would put them back.
static void swapPlaces(const Component& one, const Component& other) {
  const Ref<PlaceByShape> first = one.Object().Get<PlaceByShape>(), second = other.Object().Get<PlaceByShape>();
  if (!first || !second) return;
  std::swap(first->Upright, second->Upright);
  std::swap(first->Wide, second->Wide);
}

// Notes a winner. There are two when also the contest near the pin ends in a tie.
void UiOneOnOneResult::takeWinner(const ZRGameResult& result) {
  _isDecided = true;
  // Once true it stays true: when both have rank 1, this device's player counts as the winner in
  // whichever order the results come.
  _isMyPlayerWin |= isMine(result.UID);
  CalculateMainPrize(result);
}

// Puts the winner's row on top.
void UiOneOnOneResult::placeWinner() {
  // Without a winner, as on the way to the contest near the pin, the rows keep their places.
  if (!_isDecided) return;
  if (!_isMyPlayerWin) swapPlaces(*myResultView, *otherUserResultView);
  winner().Object().SetIndex(-1);  // drawn in front
}

void UiOneOnOneResult::CalculateMainPrize(const ZRGameResult& data) {
  // Adds instead of setting, so that two winners are summed. With RewardGold 500 and BettingGold
  // 100 one result adds 500 + 2 * 100 = 700.
  calculatedPrize += data.RewardGold + 2 * std::int64_t(data.BettingGold);
}

void UiOneOnOneResult::showLeavers(const Results& results) {
  for (const Ptr<Player>& player : GetRemainUserList(results)) {
    otherUserResultView->InitNormalGameResult(player->UserDetail, 0, 0);
    otherUserResultView->SetRetired();
  }
}

void UiOneOnOneResult::reportVictory(bool isNearPin) const {
  AchievementManager& achievements = AchievementManager::Instance();
  // A loss is reported too, as 0, while the counts of victories below change only with a win. A
  // win near the pin goes into both of them.
  achievements.UpdateAchievementData(ACHIEVEMENT_CONSECUTIVE_VICTORIES, _isMyPlayerWin ? 1 : 0);
  if (!_isMyPlayerWin) return;
  achievements.UpdateAchievementData(ACHIEVEMENT_2P_BATTLE_VICTORIES, 1);
  if (isNearPin) achievements.UpdateAchievementData(ACHIEVEMENT_NEAR_PIN_VICTORIES, 1);
}

// --- Prizes

void UiOneOnOneResult::SetRewardBoard(const Results& results) {
  // Has to come first: the checks for an empty board and for trophy and star prizes ask what this
  // call put in.
  prizeBoard->Initialize(results);
  if (prizeBoard->IsEmpty()) {  // the board below moves up
    Layout::Place(star->Object(), "top 0 200 460 84 | top right 14 14 460 84");
    Layout::Place(myResultBoard->Object(), "top 0 296 460 76 | top right 14 110 460 76");
  }
  const ZRGameResult* const mine = FindMyResult(results);
  if (mine != nullptr && IsNeedEntryFee(TheMatch().GetGameMode())) myResultBoard->Show(*mine, entryFee());
  const bool isTournament =
      TheMatch().GetGameMode() == PinewickCommon::ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME;
  if (!isTournament) StartRoutine(emitStars());
  // Trophies fly to the winner's number.
  if (mine != nullptr && prizeBoard->Find(PrizeData::PrizeType::Trophy)) {
    // The total is copied now, because mine points into results, which need not exist any more
    // after three seconds.
    Own(After(3, [this, total = mine->UserTotalTrophy] { myResultView->uiGolfUserProfile->SetTrophy(total); }));
  }
}

// Lets the stars fly when the prizes have been seen.
Routine UiOneOnOneResult::emitStars() {
  co_await Seconds(2);
  star->SetActive(true);
  const Ref<UiMyResultText> stars = _isMyPlayerWin ? prizeBoard->Find(PrizeData::PrizeType::Star) : nullptr;
  if (!stars) co_return star->IncreaseComplete();
  star->FlyIn(stars->prizeIcon->Object(), starTexture, stars->Value(), stars->Value());
}

// Shows the score of the tournament's step so far.
void UiOneOnOneResult::SetTournamentBoard(const Results& results) {
  const auto& player = TheUser();
  if (!player.tournamentPlayInfo || !player.tournamentPlayInfo->LeaderBoard || !player.tournamentData) return;
  star->SetActive(false);
  auto all = Present(results);
  const auto first = std::ranges::find_if(all, [](const ZRGameResult& result) { return result.rank == 1; });
  if (first == all.end()) return;
  const ZRGameResult& best = *first;
  // Built from the first-ranked result. In a normal match a loser gets one more than the winner:
  // if the winner's strokes give -1, this player gets -1 + 1 = 0. Near the pin the strokes of the
  // main match count and nothing is added.
  const std::int32_t score =
      TheMatch().isNearPinMode()
          ? MatchManager::GetShotResultByShotCountForTournament(best.ParCountOfMainMatch, best.MainHolePar)
          : TheMatch().GetShotResultByShotCount(best.ShotCount) + (isMine(best.UID) ? 0 : 1);
  // With a score of 0 and holes of -1 and -2 in the current step the total is -3; holes of other
  // steps and empty entries are left out.
  std::int32_t total = score;
  for (const auto& hole : *player.tournamentPlayInfo->LeaderBoard) {
    if (hole && hole->Step == player.tournamentData->GetTournamentStep()) total += hole->ParResult;
  }
  prizeBoard->AddText(GameText("TOURNAMENT_RESULT_TOTAL"), std::to_string(total));
  prizeBoard->AddText(GameText("TOURNAMENT_RESULT_SCORE"), std::to_string(score));
}

void UiOneOnOneResult::SetKeyBuyEvent(const Callback<>& keyBuyEvent) { star->SetKeyBuyPopupOpenEvent(keyBuyEvent); }

// --- The double stake

void UiOneOnOneResult::showBettingBoard(bool show) {
  uiBettingBoard->ShowBettingBoard(show);
  // Gold equal to the fee is enough: with a fee of 100, 100 gold shows the button and 99 the text.
  // While the board is hidden, neither appears.
  const bool canPay = TheUser().Gold >= entryFee();
  bettingButton->SetActive(show && canPay);
  cantBettingText->SetActive(show && !canPay);
  if (show) StartRoutine(countDown());
}

// Counts down to the contest near the pin. The server waits a little longer.
Routine UiOneOnOneResult::countDown() {
  constexpr std::int32_t seconds = 8;
  // Zero is included, so there are nine calls, the last about eight seconds after the first.
  for (std::int32_t left = seconds; left >= 0; --left) {
    SetNearPinCountdonwTimer(left);
    co_await Seconds(1);
  }
}

void UiOneOnOneResult::ReceiveBettingPacket(const Ptr<PinewickRTNetClass::RsUserBetting>& packet) {
  uiBettingBoard->ReceiveBettingPacket(packet);
}

void UiOneOnOneResult::StartBettingDirection(std::int64_t uid) {
  const auto& particles = UiParticleManager::Instance();
  const auto& screen = UIResultBoard::Instance();
  if (!particles || !screen) return;
  // Looks the screen up again when it runs, as the screen may be gone by then.
  const auto count = [] {
    if (const auto& board = UIResultBoard::Instance()) board->SetAccumulatePrizeText(entryFee());
  };
  particles->SpawnMagnetGold(rowOf(uid).GoldDirectionStartPosit(), screen->GetCourseInfoPosit(), 1, count, false);
}

void UiOneOnOneResult::SetNearPinCountdonwTimer(std::int32_t remainTimeToStart) {
  nearPinRemainTimeText->SetActive(true);
  nearPinRemainTimeText->SetText(std::to_string(remainTimeToStart));
  // At zero the double stake is declined for a player who hasn't answered; without the check one
  // who has accepted would send a second, contrary answer.
  if (remainTimeToStart == 0 && !uiBettingBoard->SendbettingPacekt()) uiBettingBoard->SendBettingPacket(false);
}

// --- The show

void UiOneOnOneResult::ActiveWinnerIcon() {
  // Exactly one row gets the icon. Before a winner is noted it would be the opponent's, because
  // the flag starts as false.
  myResultView->ShowWinnerIcon(_isMyPlayerWin);
  otherUserResultView->ShowWinnerIcon(!_isMyPlayerWin);
  firstWinnerEffect->SetActive(true);
  if (calculatedPrize <= 0) return;
  goldPrize->SetActive(true);
  // Moved into the winner's row and placed there before the position is read for Initialize;
  // otherwise the old position would be handed on.
  goldPrize->Object().SetParent(&winner().Object(), false);
  Layout::Place(goldPrize->Object(), "right 0 0 2 2");
  goldPrize->Initialize(goldPrize->Object().Position(), 40, std::int32_t(calculatedPrize));
}

void UiOneOnOneResult::ActiveGoldEffect() {
  SoundManager::Play("GAME_RESULT_GOLD_01");
  directionAnimator->SetEnabled(false);
  backGroundWinnerEffect->SetParent(&winner().Object(), false);
  // The index counts within the new parent, so it is set after the move; 0 puts the effect behind
  // the rest of the row.
  backGroundWinnerEffect->SetIndex(0);
  result_Coin_Effect->SetParent(result_Coin_StartPos.Get(), false);
  for (const Ref<SceneObject>& effect : {backGroundWinnerEffect, result_Coin_Effect, firstWinnerEffect}) {
    effect->SetActive(true);
  }
}

// Shows the winner's victories in a row. What is known of the opponent is from before this match.
void UiOneOnOneResult::ShowWinningStreak() {
  if (!_isDecided || TheNetwork().GameMode() != PinewickCommon::ZRGameMode::ONE_VS_ONE) return;
  if (_isMyPlayerWin) {
    const auto& summary = TheUser().TotalTourResultSummary;
    return myWinningStreakBoard->Initialize(summary ? summary->WinStreak : 0);
  }
  // The opponent's stored run lacks this win, so 3 is shown as 4. The own summary above is shown
  // as it stands, or as 0 if there is none.
  for (const Ptr<Player>& player : TheMatch().Players()) {
    if (!isMine(player->UserUID)) otherWinningStreakBoard->Initialize(player->winningStreak + 1);
  }
}

void UiOneOnOneResult::WhenWinnerDirecionEnd() {
  myResultView->WhenWinnerDirectionEnd();
  otherUserResultView->WhenWinnerDirectionEnd();
}

void UiOneOnOneResult::OffParticles() {
  for (const Ref<SceneObject>& effect : particleObjects) effect->SetActive(false);
}

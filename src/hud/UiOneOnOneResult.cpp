/*
 * Works out the prize of a finished match and reports the player's achievements, for matches of
 * two and of four. The base class calls conclude once its rows stand, and both versions leave
 * their sum in calculatedPrize. Result types that settle nothing are turned away at the top.
 */
#include "hud/UiOneOnOneResult.hpp"

#include "engine/ComponentKind.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "hud/ResultUserView.hpp"
#include "match/ZRGameResultEx.hpp"
#include "screens/progress/AchievementManager.hpp"

COMPONENT(UiOneOnOneResult, "Result/OneOnOne")
COMPONENT(UiOneToFourResult, "Result/OneToFour")

using enum AchievementType;

static void report(AchievementType type, std::int32_t value) {
  AchievementManager::Instance().UpdateAchievementData(type, value);
}

void UiOneOnOneResult::conclude(const NtEndGame& endGame, ResultBoardType type, bool isNearPin) {
  using enum ResultBoardType;
  const bool isDecided = type == WinOnePlayer || type == NearPinResult;
  if (!isDecided && type != NearPinEnter) return;
  bool isMyPlayerWin = false;
  for (const auto& result : endGame.gameResults.OrEmpty()) {
    if (!result) continue;
    const bool isMine = PersonalUserData::Instance().IsMyID(result->UID);
    // Once decided, the entries of rank 1 count, whoever they belong to; on NearPinEnter only the
    // player's own does.
    if (isDecided ? result->rank != 1 : !isMine) continue;
    // A reward of 50 with a bet of 100 adds 50 + 2 * 100 = 250. The cast comes before the
    // doubling, which is thus done in 64 bits.
    calculatedPrize += result->RewardGold + 2 * std::int64_t(result->BettingGold);
    isMyPlayerWin |= isDecided && isMine;
  }
  if (!isDecided) return;  // a tie neither continues a run nor ends it
  // A loss has to be reported too, as 0, so this stands before the return for losers.
  report(ACHIEVEMENT_CONSECUTIVE_VICTORIES, isMyPlayerWin ? 1 : 0);
  if (!isMyPlayerWin) return;
  report(ACHIEVEMENT_2P_BATTLE_VICTORIES, 1);
  if (isNearPin) report(ACHIEVEMENT_NEAR_PIN_VICTORIES, 1);
}

void UiOneToFourResult::conclude(const NtEndGame& endGame, ResultBoardType type, bool isNearPin) {
  using enum ResultBoardType;
  if (type != WinOnePlayer && type != NearPinResult) return;
  for (const auto& result : endGame.gameResults.OrEmpty()) {
    if (!result || !PersonalUserData::Instance().IsMyID(result->UID)) continue;
    const std::int64_t gold = CalculateUserReward(*result);
    const std::int32_t trophies = ZRGameResultEx::GetClampedTrophyPlusMinusNum(*result);
    if (!isNearPin) calculatedPrize = gold;
    // The report takes 32 bits, so 3,000,000,000 gold goes in as 2,147,483,647. A loss or a zero
    // isn't reported.
    if (gold > 0) report(ACHIEVEMENT_GOLD_ACQUISITION, std::int32_t(std::min<std::int64_t>(gold, INT32_MAX)));
    if (trophies > 0) report(ACHIEVEMENT_TROPHY_ACQUISITION, trophies);
    if (!isNearPin && result->rank == 1) report(ACHIEVEMENT_4P_BATTLE_VICTORIES, 1);
  }
}

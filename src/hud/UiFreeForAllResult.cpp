/*
 * Decides whether players level on first place after the last round must go on to a play-off near
 * the pin, and sets calculatedPrize for the result board.
 */
#include "hud/UiFreeForAllResult.hpp"

#include "engine/ComponentKind.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "hud/ResultUserView.hpp"
#include "match/MatchManager.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/rows/Tours.hpp"

COMPONENT(UiFreeForAllResult, "Result/FreeForAll")

bool UiFreeForAllResult::IsNeedDisplayGoToNearPinFreeForAll(const Results& results, bool checkOnlyMyData) {
  const MatchManager& match = MatchManager::Instance();
  // In near-pin mode the answer is no, so one play-off cannot call for another.
  if (match.isNearPinMode() || !IsMaxTime(match.GetGameMode())) return false;
  const auto modes = TableManager::Instance().ModeDatas();
  const auto mode = modes ? FindRow(*modes, Number(match.GetGameMode())) : nullptr;
  if (!mode || mode->RoundCount != match.roomInfo->Round) return false;
  int first = 0;
  bool isMine = false;
  for (const auto& result : results.OrEmpty()) {
    if (!result || result->rank != 1) continue;
    ++first;
    isMine |= PersonalUserData::Instance().IsMyID(result->UID);
  }
  return first > 1 && (!checkOnlyMyData || isMine);
}

// All have paid for it, also those who left.
void UiFreeForAllResult::conclude(const NtEndGame& endGame, ResultBoardType, bool isNearPin) {
  const MatchManager& match = MatchManager::Instance();
  const auto tour = match.TourInfo();
  calculatedPrize = 0;
  if (!isNearPin && tour) {
    // The rows must already stand under userViewParent, since their number counts the payers: a
    // fee of 500 and 4 rows make 2000. The fee is widened first, so the product is 64 bits wide.
    calculatedPrize = std::int64_t(TbTourEx::GetEntryFee(*tour, match.GetGameMode())) * userViewParent->ChildCount();
    return;
  }
  for (const auto& result : endGame.gameResults.OrEmpty()) {
    if (result) calculatedPrize += result->RewardGold;
  }
}

/*
 * Builds the rows of a result board from the end-of-match packet. MakeResultBoard picks the normal
 * or the near-pin way; either one makes a row for each result, then rows for those who left, and
 * then lets the mode's conclude do its sums. The rows are kept by user ID in otherUserLists, which
 * prevents doubles until ResetUiObject empties it.
 */
#include "hud/UiResultBoardBase.hpp"

#include "hud/ResultUserView.hpp"
#include "match/MatchManager.hpp"

// The server's word first; else whoever was seen in this match or the one before.
static ResultUserView::PlayerCard cardOf(std::int64_t uid, const PinewickRTNetClass::NtEndGame& endGame) {
  for (const auto* players : {&endGame.PlayUserMap, &endGame.GiveUpUserMap}) {
    for (const auto& [id, card] : players->OrEmpty()) {
      // A card without Social is passed over, so that the search goes on to the other map and then
      // to the match's own players.
      if (id == uid && card && card->Social) return card;
    }
  }
  const MatchManager& match = MatchManager::Instance();
  Ptr<Player> player = match.GetPlayerByUID(uid);
  if (!player) player = match.GetLeavedPlayer(uid);
  if (!player) player = match.GetPrefPlayer(uid);
  if (!player) return {};
  return PinewickRTNetClass::UserDisplyInfo{player->UserDetail, player->TotalTrophy};
}

void UiResultBoardBase::MakeResultBoard(const NtEndGame& endGame, ResultBoardType type, bool isNearPin) {
  isNearPin ? MakeNearPinGameResult(endGame, type) : MakeNormalGameResult(endGame, type);
}

void UiResultBoardBase::MakeNormalGameResult(const NtEndGame& endGame, ResultBoardType type) {
  for (const auto& result : endGame.gameResults.OrEmpty()) {
    if (result) makeRow(*result).InitNormalGameResult(*result, cardOf(result->UID, endGame), shotsOf(*result));
  }
  // Leavers come after the results, because makeLeavers skips whoever has a row already. The other
  // way round, a leaver with a result would first be set up as a leaver.
  makeLeavers(endGame);
  conclude(endGame, type, false);
}

void UiResultBoardBase::MakeNearPinGameResult(const NtEndGame& endGame, ResultBoardType type) {
  for (const auto& result : endGame.gameResults.OrEmpty()) {
    if (result) makeRow(*result).InitNearPinResult(*result, cardOf(result->UID, endGame), endGame.HolePos);
  }
  makeLeavers(endGame);
  conclude(endGame, type, true);
}

ResultUserView& UiResultBoardBase::makeRow(const ZRGameResult& result) {
  // The lookup adds an empty entry for a new ID. If the board is filled again without a reset, the
  // existing row is found and updated.
  Ref<ResultUserView>& row = otherUserLists[result.UID];
  if (!row) row = userViewTemplate.Make(userViewParent.Get());
  // Who has no rank is last.
  row->SetRank(result.rank != 0 ? result.rank : MatchManager::Instance().PlayingUserNum());
  row->SetReward(CalculateUserReward(result));
  return *row;
}

void UiResultBoardBase::makeLeavers(const NtEndGame& endGame) {
  std::vector<std::int64_t> leavers;
  // The same ID may come from the packet and from the match. The first one makes the row, and the
  // second finds it and is skipped.
  for (const auto& [uid, card] : endGame.GiveUpUserMap.OrEmpty()) leavers.push_back(uid);
  for (const Ptr<Player>& player : MatchManager::Instance().LeavedPlayerDatas()) leavers.push_back(player->UserUID);
  for (const std::int64_t uid : leavers) {
    Ref<ResultUserView>& row = otherUserLists[uid];
    if (row) continue;
    row = userViewTemplate.Make(userViewParent.Get());
    row->InitLeaver(cardOf(uid, endGame));
  }
}

void UiResultBoardBase::ResetUiObject() {
  for (const auto& [uid, row] : otherUserLists) {
    if (row) row->Object().Destroy();
  }
  // The entries must go along with the objects, or makeRow would find a row that has been
  // destroyed in place of making one.
  otherUserLists.clear();
}

std::int64_t UiResultBoardBase::CalculateUserReward(const ZRGameResult& result) {
  // A bet of 100, a reward of 300, 50 won and 20 lost in scratches give 100 + 300 + 50 - 20 = 430.
  // Casting the first term makes the whole sum 64-bit.
  return std::int64_t(result.BettingGold) + result.RewardGold + result.ScratchPlusGold - result.ScratchMinusGold;
}

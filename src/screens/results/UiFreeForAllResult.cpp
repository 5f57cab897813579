/*
 * Builds the list of players after a match of all against all, for the normal end and for the
 * contest near the pin. Both ways make a row for each result, let the own player's stars fly and
 * then add rows for those who left. The prize is worked out along the way and left in
 * calculatedPrize. Ranks come from the server, and times only add an order among players with
 * equal strokes.
 */
#include "screens/results/UiFreeForAllResult.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/ZRGameResultEx.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "screens/results/ResultFreeForAllUserView.hpp"
#include "screens/results/StarProgressView.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/rows/Tours.hpp"

COMPONENT(UiFreeForAllResult, "Result/FreeForAll")

using enum UIResultBoard::ResultBoardType;

// Null without a room or without a matching row in the table; callers then show no flying stars.
static Ptr<golf::TbTour> tourOfRoom() {
  const auto& room = TheMatch().roomInfo;
  return room ? TheTables().TourDatas.Find(Number(room->byTourType)) : nullptr;
}

// --- A match

void UiFreeForAllResult::MakeNormalGameResult(const NtEndGame& endGame, ResultBoardType type) {
  const Results& results = endGame.gameResults;
  star->SetActive(!IsTournament(TheMatch().GetGameMode()) && type != NearPinEnter);
  nearPinUi->SetActive(type == NearPinEnter);
  const auto first = std::ranges::count_if(Present(results), [](const auto& result) { return result.rank == 1; });
  // Only modes against the clock have a play-off. In a Rush a tie is the end: neither of the two has finished a hole.
  const bool isTied = type == NearPinEnter || (first > 1 && IsMaxTime(TheMatch().GetGameMode()));
  const std::vector<std::int32_t> counts = ShotCounts(results);
  const auto tour = tourOfRoom();
  std::int32_t mostGold = 0;
  for (const ZRGameResult& result : Present(results)) {
    ResultUserView& row = makeRow(results, result, endGame.PlayUserMap);
    row.SetShotCountColor(counts, result.AllRoundShotCount);
    mostGold = std::max(mostGold, result.RewardGold);
    const bool playsOn = isTied && result.rank == 1;
    if (playsOn) row.SetPrepareNearPin();
    // A player who still has to play for the first place gets no stars yet.
    if (!playsOn && tour) flyStars(row, result);
  }
  // Has to run before the prize is worked out, which multiplies the fee by the number of rows: a
  // fee of 100 with three results and one player who left makes 400.
  makeLeavedPlayers(endGame);
  // All have paid for the prize, also those who left.
  calculatedPrize =
      tour ? std::int64_t(TbTourEx::GetEntryFee(*tour, TheMatch().GetGameMode())) * std::ssize(otherUserLists)
           : mostGold;
}

// --- A contest near the pin

void UiFreeForAllResult::MakeNearPinGameResult(const NtEndGame& endGame, ResultBoardType type) {
  // A copy, since the entries are cleaned, ranked and sorted below while endGame stays as it came.
  Results results = endGame.gameResults;
  star->SetActive(!IsTournament(TheMatch().GetGameMode()));
  nearPinUi->SetActive(false);
  if (type == NearPinResult && results) {
    // Empty entries go first, because the size then serves as the last place: of four entries with
    // one empty, a player with rank 0 gets rank 3. The sort is stable, so equal ranks keep their
    // order.
    std::erase(*results, std::nullopt);
    for (auto& result : *results) {
      if (result->rank == 0) result->rank = std::uint8_t(results->size());
    }
    std::ranges::stable_sort(*results, {}, [](const auto& result) { return result->rank; });
  }
  calculatedPrize = 0;
  for (const ZRGameResult& result : Present(results)) {
    calculatedPrize += result.RewardGold;
    ResultUserView& row = makeRow(results, result, endGame.PlayUserMap);
    row.InitNearPinResult(result, results);
    if (tourOfRoom()) flyStars(row, result);
  }
  makeLeavedPlayers(endGame);
}

// --- Rows

ResultUserView& UiFreeForAllResult::newRow() const {
  return freeForAllUserViewTemplate.Make(normalUserViewParent.Get());
}

ResultUserView& UiFreeForAllResult::makeRow(const Results& results, const ZRGameResult& result,
                                            const PlayerCards& players) {
  ResultUserView& row = makeResultUserView(result, players);
  row.SetRank(CalculateFreeForAllRank(results, result));
  row.SetReward(CalculateUserReward(result));
  return row;
}

void UiFreeForAllResult::flyStars(const ResultUserView& row, const ZRGameResult& mine) {
  if (!LocalPlayer::Instance().Is(mine.UID) || IsTournament(TheMatch().GetGameMode())) return;
  // Only this kind of row has a star to fly from; for another kind nothing happens.
  const auto* view = dynamic_cast<const ResultFreeForAllUserView*>(&row);
  if (view != nullptr) star->FlyIn(view->StarTransform(), starTexture, view->RewardStar(), mine.TourStarPoint);
}

void UiFreeForAllResult::makeLeavedPlayers(const NtEndGame& endGame) {
  const auto results = std::size_t(std::ranges::distance(Present(endGame.gameResults)));
  // The server's map of those who gave up comes before the match's own list. Using both could show
  // a player twice.
  if (endGame.GiveUpUserMap) {
    for (const auto& [uid, card] : *endGame.GiveUpUserMap) makeLeavedPlayer(uid, card, results);
    return;
  }
  for (const Ptr<Player>& player : TheMatch().LeavedPlayerDatas()) {
    makeLeavedPlayer(player->UserUID, PinewickRTNetClass::UserDisplyInfo{player->UserDetail, player->TotalTrophy},
                     results);
  }
}

void UiFreeForAllResult::makeLeavedPlayer(std::int64_t uid, const Maybe<PinewickRTNetClass::UserDisplyInfo>& player,
                                          std::size_t results) {
  const PinewickRTNetClass::UserDisplyInfo& card = player.OrEmpty();
  ZRGameResult left;
  // All who left share the place after the last result: with three results it is 4.
  left.rank = std::uint8_t(results + 1);
  left.UID = uid;
  left.retire = true;
  left.MaxTrophy = card.TotalTrophy;
  ResultUserView& row = makeResultUserView(left, {});
  row.SetActive(true);  // the match may not know the player any more, and then hides his row
  row.InitNormalGameResult(card.Social, card.TotalTrophy, 0);
  row.SetRetired();
  row.WhenWinnerDirectionEnd();  // no winner is celebrated here
}

void UiFreeForAllResult::ResetUiObject() {
  for (const auto& [uid, row] : otherUserLists) {
    if (row) row->Object().Destroy();
  }
  // The list has to be emptied too, as its size goes into the prize.
  otherUserLists.clear();
}

void UiFreeForAllResult::SetKeyBuyEvent(const Callback<>& keyBuyEvent) { star->SetKeyBuyPopupOpenEvent(keyBuyEvent); }

// --- Places

UiResultBoardBase::Rank UiFreeForAllResult::CalculateFreeForAllRank(const Results& results, const ZRGameResult& mine) {
  // Rank 0 means no place from the server, so the player is put at the number of those playing.
  if (mine.rank == 0) return {TheMatch().PlayingUserNum()};
  const auto time = double(mine.AllRoundHoleOutTime);
  const Rank alone{mine.rank, 0, 0, time};
  // Outside the contest near the pin, modes against the clock show no order among equal strokes.
  if (IsMaxTime(TheMatch().GetGameMode()) && !TheMatch().isNearPinMode()) return alone;
  std::vector<const ZRGameResult*> group;
  for (const ZRGameResult& result : Present(results)) {
    if (result.rank != 0 && result.AllRoundShotCount == mine.AllRoundShotCount) group.push_back(&result);
  }
  if (group.size() < 2) return alone;
  std::ranges::stable_sort(group, {}, &ZRGameResult::AllRoundHoleOutTime);
  const auto place = std::ranges::find(group, mine.UID, &ZRGameResult::UID) - group.begin();
  // The second value is the place within the group, the third the time behind its fastest. With
  // equal strokes and times of 12 and 15, the slower player of rank 2 gets {2, 2, 3, 15}. mine has
  // to be one of the results, as it is looked up by UID.
  return {mine.rank, std::int32_t(place) + 1, time - double(group.front()->AllRoundHoleOutTime), time};
}

bool UiFreeForAllResult::IsNeedDisplayGoToNearPinFreeForAll(const Results& results, bool checkOnlyMyData) {
  return ZRGameResultEx::IsNearPinNext(results, checkOnlyMyData);
}

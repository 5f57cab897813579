/*
 * Fills the board between two rounds each time it is enabled. lastRound picks the finished round
 * from the room's score book, drops the players who left and orders the rest; OnEnable then writes
 * one row for each of them and puts the leavers underneath. Rows come from row(), which keeps them
 * for the next showing, so the surplus has to be hidden at the end.
 */
#include "screens/results/UiSceneChangeFreeForAllResult.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "screens/results/SceneChangeResultUserView.hpp"
#include "screens/results/UiFreeForAllResult.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Tours.hpp"

COMPONENT(UiSceneChangeFreeForAllResult, "Result/Rounds")

// The results of the last round, by rank. In a match against the clock this player comes first among those of his rank.
UiResultBoardBase::Results UiSceneChangeFreeForAllResult::lastRound() {
  const MatchManager& match = TheMatch();
  if (!match.roomInfo) return {};
  const auto& book = match.roomInfo->ScoreBook.OrEmpty();
  // Round is ahead of the finished round by one, and the book counts from zero. With Round at 3
  // this gives entry 1, the second round; with Round at 1 it gives -1, and there is nothing to
  // show.
  const std::int32_t last = match.roomInfo->Round - 2;
  if (last < 0 || last >= std::ssize(book)) return {};
  Results results = book[std::size_t(last)];
  if (!results) return {};
  // Leaves out players who have gone since then: they stand below the others.
  std::erase_if(*results, [&match](const auto& result) { return !result || match.GetLeavedPlayer(result->UID); });
  const bool prefersMe = IsMaxTime(match.GetGameMode());
  // Doubling the rank leaves room for the preference without mixing ranks: at rank 2 this player
  // gets 4 and the others 5, while rank 1 ends at 3 and rank 3 starts at 6. Being stable, the sort
  // keeps the book's order among equals.
  std::ranges::stable_sort(*results, {}, [&](const auto& result) {
    return 2 * result->rank + (prefersMe && LocalPlayer::Instance().Is(result->UID) ? 0 : 1);
  });
  return results;
}

void UiSceneChangeFreeForAllResult::OnEnable() {
  const Results results = lastRound();
  if (!results) return SetActive(false);
  const MatchManager& match = TheMatch();
  const std::vector<std::int32_t> counts = UiResultBoardBase::ShotCounts(results);
  const std::vector<Ptr<Player>> leavers = match.LeavedPlayerDatas();
  const std::size_t all = results->size() + leavers.size();

  std::size_t index = 0;
  for (ZRGameResult result : UiResultBoardBase::Present(results)) {
    result.RewardTrophy = 0;  // only the end of the match brings some
    ResultUserView& view = row(index++);
    view.SetRank(UiFreeForAllResult::CalculateFreeForAllRank(results, result));
    view.InitNormalGameResult(result);
    view.SetShotCountColor(counts, result.AllRoundShotCount);
  }
  for (const Ptr<Player>& player : leavers) {
    ZRGameResult left;
    // All leavers share the last place: with two players left and two gone, both of the latter get
    // rank 4.
    left.rank = std::uint8_t(all);
    left.UID = player->UserUID;
    left.retire = true;
    left.MaxTrophy = player->TotalTrophy;
    ResultUserView& view = row(index++);
    view.InitNormalGameResult(left);
    view.SetRetired();
  }
  for (std::size_t i = index; i < _rows.size(); ++i) _rows[i]->SetActive(false);

  setMoveToText();
  parCountView->SetActive(useClassic);
  gridTitle->SetActive(useClassic);
  // roomInfo can be used here without a test, because lastRound returns no results when it is
  // null.
  if (useClassic) parCountView->SetHoleInfo(match.roomInfo->RoundHolePar);
}

// Grows by at most one row per call, so callers must count up from 0 without gaps. useClassic
// matters only when a row is made; a row that exists keeps its kind.
ResultUserView& UiSceneChangeFreeForAllResult::row(std::size_t index) {
  SceneObject* const parent = layoutGroup.Get();
  if (index >= _rows.size()) {
    _rows.push_back(useClassic ? Ref<ResultUserView>(classicRowTemplate.Make(parent)) : rowTemplate.Make(parent));
  }
  _rows[index]->SetActive(true);
  return *_rows[index];
}

void UiSceneChangeFreeForAllResult::setMoveToText() {
  const MatchManager& match = TheMatch();
  const auto mode = TheTables().ModeDatas.Find(Number(match.GetGameMode()));
  if (!mode || mode->RoundCount <= 1) return;
  moveToText->SetParameter("cur", match.roomInfo->Round, false);
  moveToText->SetParameter("max", mode->RoundCount);
}

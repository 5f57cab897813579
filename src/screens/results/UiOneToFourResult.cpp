/*
 * Builds a board with one fixed row for this device's player and, for each other player, a row
 * made on demand and kept by id. A normal match and a contest near the pin both fill these rows
 * from the results. Once the match is decided, the player's own gains are shown and reported, and
 * the rows are put in order of rank. Ordering comes last because it places only rows that already
 * exist.
 */
#include "screens/results/UiOneToFourResult.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/LocalPlayer.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "match/AchievementManager.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/ZRGameResultEx.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "screens/results/ResultPrizes.hpp"
#include "screens/results/ResultUserView.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"

COMPONENT(UiOneToFourResult, "Result/OneToFour")

using enum UIResultBoard::ResultBoardType;
using enum AchievementType;

static bool isMine(const PinewickRTNetClass::ZRGameResult& result) { return LocalPlayer::Instance().Is(result.UID); }

static void maskLeaver(ResultUserView& row) {
  row.SetMaskText(GameText("GAME_RESULT_GIVE_UP"));
  row.WhenWinnerDirectionEnd();  // no winner is celebrated here
}

// The board of prizes works only together with its button, so if either is missing both are left
// alone, here and in showMine.
void UiOneToFourResult::OnWake() {
  if (!prizeBoard || !prizeButton) return;
  prizeBoard->SetActive(false);
  prizeButton->SetActive(false);
  Listen(prizeButton->Clicked, [this] { prizeBoard->OnClickQuestionMarkButton(); });
}

// --- A match

void UiOneToFourResult::MakeNormalGameResult(const NtEndGame& endGame, ResultBoardType type) {
  const Results& results = endGame.gameResults;
  const ZRGameResult* const mine = FindMyResult(results);
  // Without an own result nothing on the board is touched. Past this point this player can't be
  // among the leavers below, who get rows as opponents.
  if (mine == nullptr) return;
  nearPinObject->SetActive(type == NearPinEnter);
  myChestData->SetActive(false);
  const std::vector<std::int32_t> counts = ShotCounts(results);
  for (const ZRGameResult& result : Present(results)) {
    if (type != WinOnePlayer && type != NearPinEnter) break;
    // The own row is initialized here because makeResultUserView does that only for the rows it
    // makes.
    if (isMine(result)) myResultView->InitNormalGameResult(result);
    ResultUserView& row = isMine(result) ? *myResultView : makeResultUserView(result, endGame.PlayUserMap);
    // Entering the contest only masks those who aren't first; places, rewards and order are left
    // for the final result.
    if (type == NearPinEnter) {
      row.ShowRetireMask(result.rank != 1);
      continue;
    }
    row.SetRank(CalculateMyRank(results, result));
    row.SetReward(CalculateUserReward(result));
    row.SetShotCountColor(counts, result.AllRoundShotCount);
    if (result.retire) maskLeaver(row);
  }
  if (type == WinOnePlayer) {
    CalculateMainPrize(*mine);
    showMine(*mine);
    if (mine->rank == 1) {
      AchievementManager::Instance().UpdateAchievementData(ACHIEVEMENT_4P_BATTLE_VICTORIES, 1);
    }
  }
  for (const Ptr<Player>& player : GetRemainUserList(results)) {
    ZRGameResult blank;
    blank.slotId = player->slotId;
    blank.UID = player->UserUID;
    ResultUserView& row = makeResultUserView(blank, {});
    row.InitNormalGameResult(player->UserDetail, 0, 0);
    maskLeaver(row);
  }
  if (type == WinOnePlayer) standByRank(results);
}

// Puts the winner on top and the others below him. On a wide screen this device's player has a side of his own.
void UiOneToFourResult::standByRank(const Results& results) const {
  const auto rankOf = [&](std::int64_t uid) {
    for (const ZRGameResult& result : Present(results)) {
      if (result.UID == uid && result.rank > 0) return std::int32_t(result.rank);
    }
    return INT32_MAX;  // a player who has left
  };
  std::vector<std::pair<std::int32_t, Ref<ResultUserView>>> rows;
  rows.emplace_back(rankOf(LocalPlayer::Instance().UID), myResultView);
  for (const auto& [uid, row] : otherUserLists) rows.emplace_back(rankOf(uid), row);
  // Stable, so rows of equal rank keep the order in which they were added: this device's player
  // first, then the others by rising id.
  std::ranges::stable_sort(rows, {}, [](const auto& row) { return row.first; });
  constexpr int top = 10, step = 88;
  int place = 0, others = 0;
  for (const auto& [rank, row] : rows) {
    // With the own rank 2 among four, the rows stand at 0, 88, 176 and 264. The own row isn't
    // under the others' parent and adds the top of 10 itself: 88 + 10 = 98. In the second layout
    // the others are counted without it and leave no gap: 0, 88, 176.
    const int down = step * place++;
    const bool isMine = row.Get() == myResultView.Get();
    Layout::Place(row->Object(), isMine ? FormatText("top 0 {0} 500 80 | top left 14 {1} 460 88", top + down, top)
                                        : FormatText("top 0 {0} 460 80 | top 0 {1} 460 80", down, step * others++));
  }
  Layout::Place(*normalUserViewParent, FormatText("top 0 {0} 460 350 | top right 14 {0} 460 350", top));
}

static void tell(const Ref<UiMyResultText>& place, PrizeData::PrizeType type, std::int32_t value) {
  if (!place) return;
  place->SetActive(value != 0);
  place->InitializeIcon(type, value);
}

void UiOneToFourResult::showMine(const ZRGameResult& mine) {
  tell(myTrophies, PrizeData::PrizeType::Trophy, ZRGameResultEx::GetClampedTrophyPlusMinusNum(mine));
  tell(myStars, PrizeData::PrizeType::Star, mine.TourStarPoint);
  const auto& chests = mine.arrInGameRewardChest.OrEmpty();
  myChestData->SetActive(!chests.empty());
  if (!chests.empty()) myChestData->InitializeIcon(PrizeData::PrizeType::Chest, chests.front().OrEmpty().ChestGrade);
  if (prizeBoard && prizeButton) {
    const auto tour = TheMatch().TourInfo();
    prizeButton->SetActive(true);
    // The scratch gold is given as a net sum: 300 won and 100 lost make 200. Without a tour the
    // entry fee is 0.
    prizeBoard->Initialize(tour ? TbTourEx::GetEntryFee(*tour, TheMatch().GetGameMode()) : 0,
                           mine.ScratchPlusGold - mine.ScratchMinusGold, mine.BettingGold);
  }
  // Reporting hangs on showing, so showMine must run just once for a match, or gold and trophies
  // would be reported twice.
  report(mine);
}

void UiOneToFourResult::report(const ZRGameResult& mine) {
  AchievementManager& achievements = AchievementManager::Instance();
  // The reward is 64 bits wide and is cut to what 32 bits can hold: 3000000000 is reported as
  // 2147483647. Zero and losses aren't reported.
  const auto gold = std::int32_t(std::min<std::int64_t>(CalculateUserReward(mine), INT32_MAX));
  const std::int32_t trophies = ZRGameResultEx::GetClampedTrophyPlusMinusNum(mine);
  if (gold > 0) achievements.UpdateAchievementData(ACHIEVEMENT_GOLD_ACQUISITION, gold);
  if (trophies > 0) achievements.UpdateAchievementData(ACHIEVEMENT_TROPHY_ACQUISITION, trophies);
}

// --- A contest near the pin

// What the losers have paid for the contest.
static std::int64_t scratchMoney() {
  const auto tour = TheMatch().TourInfo();
  const auto mode = TheTables().ModeDatas.Find(Number(TheNetwork().GameMode()));
  return tour && mode && mode->ScratchLock == 1 ? tour->ScratchMoney : 0;
}

void UiOneToFourResult::MakeNearPinGameResult(const NtEndGame& endGame, ResultBoardType) {
  const Results& results = endGame.gameResults;
  nearPinObject->SetActive(false);
  myChestData->SetActive(false);
  for (const ZRGameResult& result : Present(results)) {
    ResultUserView& row = isMine(result) ? *myResultView : makeResultUserView(result, endGame.PlayUserMap);
    row.InitNearPinResult(result, {});
    row.SetRank(CalculateMyRank(results, result));
    // Everybody but the first pays for the contest as well: a reward of -200 with scratch money of
    // 100 is shown as -300.
    row.SetReward(CalculateUserReward(result) - (result.rank != 1 ? scratchMoney() : 0));
    if (isMine(result)) showMine(result);
  }
  standByRank(results);
}

// --- Rows

ResultUserView& UiOneToFourResult::newRow() const { return resultUserViewTemplate.Make(normalUserViewParent.Get()); }

ResultUserView& UiOneToFourResult::makeResultUserView(const ZRGameResult& result, const PlayerCards& players) {
  // A new id puts an empty row into the map, and the reference stays valid as further players are
  // added. A row that exists is returned as it is, without applying the result, so callers set
  // what has changed.
  Ref<ResultUserView>& row = otherUserLists[result.UID];
  if (row) return *row;
  row = newRow();
  const auto* card = players.OrEmpty().Find(result.UID);
  card != nullptr&&* card ? row->InitNormalGameResult(result, **card) : row->InitNormalGameResult(result);
  return *row;
}

Ref<SceneObject> UiOneToFourResult::GetEmoticonTr(std::int64_t uid) const {
  if (myResultView && LocalPlayer::Instance().Is(uid)) return myResultView->emoticonSpawnPos;
  const auto row = otherUserLists.find(uid);
  return row != otherUserLists.end() && row->second ? row->second->emoticonSpawnPos : nullptr;
}

UiResultBoardBase::Rank UiOneToFourResult::CalculateMyRank(const Results& results, const ZRGameResult& result) {
  // Rank 0 stands for no rank. Ranks 1, 1, 2 and 0 with four playing become places 1, 1, 3 and 4.
  // The count below leaves rank 0 out, as it would otherwise pass for better than first.
  if (result.rank == 0) return {TheMatch().PlayingUserNum()};
  const auto better = std::ranges::count_if(Present(results), [&](const ZRGameResult& other) {
    return other.UID != result.UID && other.rank != 0 && other.rank < result.rank;
  });
  return {std::int32_t(better) + 1, 0, 0, double(result.AllRoundHoleOutTime)};
}

std::int64_t UiOneToFourResult::CalculateUserReward(const ZRGameResult& result) {
  // The cast on the first term makes the whole sum 64 bits wide. A bet of 100, a reward of 200 and
  // scratch gold of 50 won and 30 lost give 320; the sum can be negative.
  return std::int64_t(result.BettingGold) + result.RewardGold + result.ScratchPlusGold - result.ScratchMinusGold;
}

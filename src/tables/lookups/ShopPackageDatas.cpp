/*
 * Turns rows of the shop tables into answers about what a purchase grants. A package row becomes a
 * reward list once, at construction, and the ball rewards in that list can later be rewritten in
 * place for a tournament season. Subscription rows are grouped by goods index and added up into
 * gem amounts on request. The check for offers after a tournament keeps no state and scans its
 * table on each call.
 */
#include "tables/lookups/ShopPackageDatas.hpp"

#include <array>

#include "tables/rows/Tournaments.hpp"

ShopPackage::ShopPackage(Ptr<golf::TbPackage> row) : TbPackage(std::move(row)) {
  const auto add = [this](std::int32_t type, std::int32_t subType, std::int32_t value) {
    // Type 0 marks an unused slot. Skipping it closes the gap, so a position in the list isn't the
    // column number: with only slots 1 and 3 filled, slot 3 ends up at position 1.
    if (type != 0) _rewards.emplace_back(REWARD_TYPE(type), subType, value);
  };
  // These read the member, because the parameter row has already been moved from.
  add(TbPackage->ItemType1, TbPackage->ItemSubtype1, TbPackage->ItemValue1);
  add(TbPackage->ItemType2, TbPackage->ItemSubtype2, TbPackage->ItemValue2);
  add(TbPackage->ItemType3, TbPackage->ItemSubtype3, TbPackage->ItemValue3);
}

void ShopPackage::SetRewardToList(std::int32_t position, REWARD_TYPE type, std::int32_t subType, std::int32_t value) {
  if (position < 0 || std::size_t(position) >= _rewards.size()) return;
  _rewards[std::size_t(position)] = Reward(type, subType, value);
}

ShopPackageDatas::ShopPackageDatas(const Table<golf::TbPackage>& rows) {
  for (const auto& [index, row] : rows) _items.Add(index, Ptr<ShopPackage>::Make(row));
}

// The const covers only the map of pointers. The packages behind them do change, so whoever shares
// one sees the new ball.
void ShopPackageDatas::SetSeasonBalls(const golf::TbTournamentName& season) const {
  static constexpr std::array current{1221, 1222, 1223, 1224};
  static constexpr std::array previous{1122, 1123, 1125, 1126, 1128, 1129, 1131, 1132,
                                       1134, 1135, 1137, 1138, 1140, 1141, 1143, 1144};
  const auto change = [this](std::int32_t index, std::int32_t ball) {
    const auto package = TryGetValue(index);
    // The loop condition also tests the package, so an index that the table lacks is skipped.
    for (std::size_t i = 0; package && i < package->Rewards().size(); ++i) {
      const Reward old = package->Rewards()[i];
      // Only the subtype, which holds the ball's index, is replaced. Type and amount stay, so a
      // later call with another season still finds the same rewards.
      if (old.Type == REWARD_TYPE::BALL) package->SetRewardToList(std::int32_t(i), old.Type, ball, old.Amount);
    }
  };
  for (const std::int32_t index : current) change(index, season.SeasonBall);
  for (const std::int32_t index : previous) change(index, season.LastSeasonBall);
}

TbPackageSubscriptionEx::TbPackageSubscriptionEx(const Table<golf::TbPackageSubscription>& rows)
    : _rewards(GroupRows(rows, [](const auto& row) { return row.GoodsIdX; })) {}

// A purchase row of 100 gems with day count 0 and daily rows of 20 gems for days 1 to 3 give
// Instant 100, FirstDay 20 and Total 160.
TbPackageSubscriptionEx::Gems TbPackageSubscriptionEx::GetRewardByGoodsIdx(std::int32_t goodsIndex) const {
  constexpr std::int32_t onPurchase = 1, daily = 2;
  Gems gems;
  const auto* rewards = GetPackageSubscriptionDataList(goodsIndex);
  if (!rewards) return gems;
  for (const auto& reward : *rewards) {
    // A row with another kind of item counts as 0 gems but still sets its sprite index below.
    const std::int32_t value = reward->Item1Type == Number(REWARD_TYPE::GEM) ? reward->Item1Value : 0;
    if (reward->RewardType == onPurchase && reward->DayCount == 0) {
      gems.InstantSpriteIndex = onPurchase;
      gems.Instant = value;
    } else if (reward->RewardType == daily) {
      gems.DailySpriteIndex = daily;
      if (reward->DayCount == 1) gems.FirstDay = value;
    } else {
      // Keeps the row out of the total as well, for example a purchase row whose day count isn't
      // 0.
      continue;
    }
    gems.Total = Sum(gems.Total, value);
  }
  return gems;
}

TbShopPackConditionEx::AfterCategory TbShopPackConditionEx::After(const Table<golf::TbShopPackCondition>& rows,
                                                                  std::int32_t shopIndex) {
  // The first row met for this shop index decides, and later ones are not looked at.
  // PromotionCheck is tested before the tournament type, so a row with 1 there gives Failure
  // whatever its type.
  for (const auto& [id, row] : rows) {
    if (row->ShopIdX != shopIndex) continue;
    if (row->PromotionCheck == 1) return AfterCategory::Failure;
    return row->TournameNtType < 2 ? AfterCategory::Opening : AfterCategory::Final;
  }
  return AfterCategory::None;
}

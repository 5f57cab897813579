#pragma once

#include <cstdint>
#include <vector>

#include "engine/Enum.hpp"
#include "protocol/Reward.hpp"
#include "tables/Table.hpp"
#include "tables/rows/Shop.hpp"

namespace golf {
struct TbTournamentName;
}

// What a shop item grants: up to three goods.
class ShopPackage {
 public:
  explicit ShopPackage(Ptr<golf::TbPackage> row);

  const std::vector<Reward>& Rewards() const { return _rewards; }
  // Replaces one of the goods for everybody who holds the package.
  void SetRewardToList(std::int32_t position, REWARD_TYPE type, std::int32_t subType, std::int32_t value);
  static bool IsGoldOrNoneType(std::int32_t type) { return type == 0 || type == Number(REWARD_TYPE::GOLD); }

  Ptr<golf::TbPackage> TbPackage;

 private:
  std::vector<Reward> _rewards;
};

// The packages by goods index.
class ShopPackageDatas : public TableView<ShopPackage> {
 public:
  explicit ShopPackageDatas(const Table<golf::TbPackage>& rows);
  // Some packages hold the ball of the tournament's season, others the one of the season before.
  void SetSeasonBalls(const golf::TbTournamentName& season) const;
};

// Packages that are offered after a tournament.
struct TbShopPackConditionEx {
  // The part of a tournament after which a package is offered.
  ENUM_MEMBER(AfterCategory, std::int32_t, None, Opening, Final, Failure)
  static AfterCategory After(const Table<golf::TbShopPackCondition>& rows, std::int32_t shopIndex);
};

// The rewards of subscription packages by goods index.
class TbPackageSubscriptionEx {
 public:
  explicit TbPackageSubscriptionEx(const Table<golf::TbPackageSubscription>& rows);

  // Null for a goods index without rows.
  const Rows<golf::TbPackageSubscription>* GetPackageSubscriptionDataList(std::int32_t goodsIndex) const {
    return _rewards.Find(goodsIndex);
  }

  struct Gems {
    std::int32_t Instant = 0;  // on purchase
    std::int32_t FirstDay = 0;
    std::int32_t Total = 0;
    std::int32_t InstantSpriteIndex = 0;
    std::int32_t DailySpriteIndex = 0;
    friend bool operator==(const Gems&, const Gems&) = default;
  };
  Gems GetRewardByGoodsIdx(std::int32_t goodsIndex) const;

 private:
  OrderedMap<std::int32_t, Rows<golf::TbPackageSubscription>> _rewards;
};

#pragma once

#include <cstdint>

#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"
#include "tables/Table.hpp"
#include "tables/rows/Missions.hpp"

// The tiers of the premium pass by reward group, which stands for a season. The last tier is the last row of its group.
// Without such a group the answers are -1 or nothing.
class TbPremiumPassEx {
 public:
  explicit TbPremiumPassEx(const Table<golf::TbPremiumPass>& rows);

  // Rows by tier; null for none. The first row of a tier counts.
  const Table<golf::TbPremiumPass>* GetPremiumPassDataByRewardGroup(std::int32_t group) const {
    return _groups.Find(group);
  }
  // The tier that this many points are in; a tier that is full belongs to the next one.
  std::int32_t GetTierByTotalPoint(std::int32_t group, std::int32_t total) const;

  struct Progress {
    std::int32_t Points = 0;  // within the tier
    std::int32_t Needed = 0;
    friend bool operator==(Progress, Progress) = default;
  };
  // Current and needed points are both 0 from the end of the last tier on.
  Maybe<Progress> GetCurrentAndMaxPointByTotalPoints(std::int32_t group, std::int32_t total) const;

  std::int32_t GetPassPoint(std::int32_t group) const;
  std::int32_t GetMaxPoint(std::int32_t group) const;
  // Points beyond the last tier that still earn rewards: on the track that goes furthest, or on one.
  std::int32_t GetBonusMaxPoint(std::int32_t group) const;
  std::int32_t GetBonusMaxPoint(std::int32_t group, PinewickCommon::ePrimiumPassRewardType track) const;
  std::int32_t GetMaxPointIncludeBonus(std::int32_t group) const;
  std::int32_t GetMaxPointIncludeBonus(std::int32_t group, PinewickCommon::ePrimiumPassRewardType track) const;

 private:
  OrderedMap<std::int32_t, Table<golf::TbPremiumPass>> _groups;
};

// What a premium pass does for its owner all the time.
class PremiumpassPassiveEffectEx {
 public:
  ENUM_MEMBER(PassiveType, std::int32_t, Gold = 1, Key)

  explicit PremiumpassPassiveEffectEx(Table<golf::TbPremiumpassPassiveEffect> rows) : _effects(std::move(rows)) {}
  // `passes` are the ePrimiumPassType bits of the player. Who owns both has the effects of the platinum pass.
  Ptr<golf::TbPremiumpassPassiveEffect> GetPassiveEffect(std::int32_t passes, PassiveType type) const;
  std::int32_t MoreGold(PinewickCommon::ePrimiumPassType passes) const;  // in percent
  float KeyTime(PinewickCommon::ePrimiumPassType passes) const;          // a factor

 private:
  Table<golf::TbPremiumpassPassiveEffect> _effects;
};

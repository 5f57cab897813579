/*
 * Works out where a player's points stand on the premium pass and what its passive effects are
 * worth. Tiers are grouped by season group and searched in row order against their running totals,
 * so the totals have to rise from row to row. Points beyond the last tier are counted as bonus
 * rewards, each costing as much as the first tier.
 */
#include "tables/lookups/PremiumPass.hpp"

#include <algorithm>

using PinewickCommon::ePrimiumPassRewardType;
using PinewickCommon::ePrimiumPassType;

TbPremiumPassEx::TbPremiumPassEx(const Table<golf::TbPremiumPass>& rows)
    : _groups(GroupRows(
          rows, [](const auto& row) { return row.SeasonRewardGroup; }, [](const auto& row) { return row.PassTier; })) {}

// Needs at least one tier, as it steps back from the end.
static const golf::TbPremiumPass& last(const Table<golf::TbPremiumPass>& tiers) { return *(tiers.end() - 1)->Value; }

std::int32_t TbPremiumPassEx::GetTierByTotalPoint(std::int32_t group, std::int32_t total) const {
  const auto* tiers = GetPremiumPassDataByRewardGroup(group);
  if (!tiers) return -1;
  for (const auto& [number, tier] : *tiers) {
    // The comparison is strict, so a full tier leads on to the next. With totals 100, 200 and 400,
    // 100 points are in the second tier, and 400 or more stay in the last.
    if (tier->PassPointTotal > total) return number;
  }
  return last(*tiers).PassTier;
}

Maybe<TbPremiumPassEx::Progress> TbPremiumPassEx::GetCurrentAndMaxPointByTotalPoints(std::int32_t group,
                                                                                     std::int32_t total) const {
  const auto* tiers = GetPremiumPassDataByRewardGroup(group);
  if (!tiers) return {};
  // Finds the first tier whose total is not below the points. With tiers of 100, 100 and 200
  // points, the totals are 100, 200 and 400, and 150 points give 50 of 100.
  const auto tier =
      std::ranges::find_if(*tiers, [&](const auto& entry) { return entry.Value->PassPointTotal >= total; });
  if (tier == tiers->end()) return Progress{};
  // Points that exactly fill a tier are shown as the start of the next one: in the same example,
  // 200 points give 0 of 200, and 400 give 0 of 0.
  if (tier->Value->PassPointTotal == total) {
    const auto next = tier + 1;
    return next == tiers->end() ? Progress{} : Progress{0, next->Value->PassPoint};
  }
  // Before the first tier nothing has been reached, so the points count from 0.
  const std::int32_t reached = tier == tiers->begin() ? 0 : (tier - 1)->Value->PassPointTotal;
  return Progress{std::int32_t(std::int64_t{total} - reached), tier->Value->PassPoint};
}

std::int32_t TbPremiumPassEx::GetPassPoint(std::int32_t group) const {
  const auto* tiers = GetPremiumPassDataByRewardGroup(group);
  return tiers ? tiers->begin()->Value->PassPoint : -1;
}

std::int32_t TbPremiumPassEx::GetMaxPoint(std::int32_t group) const {
  const auto* tiers = GetPremiumPassDataByRewardGroup(group);
  return tiers ? last(*tiers).PassPointTotal : -1;
}

static std::int32_t bonusPoints(const Table<golf::TbPremiumPass>& tiers, std::int32_t rewards) {
  // The price of a bonus reward is the first tier's PassPoint, the value that GetPassPoint
  // returns. The product is formed in 64 bits and then narrowed.
  return std::int32_t(std::int64_t{rewards} * tiers.begin()->Value->PassPoint);
}

std::int32_t TbPremiumPassEx::GetBonusMaxPoint(std::int32_t group) const {
  const auto* tiers = GetPremiumPassDataByRewardGroup(group);
  if (!tiers) return -1;
  const golf::TbPremiumPass& tier = last(*tiers);
  // The bonus counts are read from the last tier only. Counts of 5, 10 and 20 at 100 points each
  // give 2000.
  return bonusPoints(*tiers, std::max({tier.RewardGetCount1, tier.RewardGetCount2, tier.RewardGetCount3}));
}

std::int32_t TbPremiumPassEx::GetBonusMaxPoint(std::int32_t group, ePrimiumPassRewardType track) const {
  const auto* tiers = GetPremiumPassDataByRewardGroup(group);
  if (!tiers) return -1;
  const golf::TbPremiumPass& tier = last(*tiers);
  switch (track) {
    case ePrimiumPassRewardType::BASIC:
      return bonusPoints(*tiers, tier.RewardGetCount1);
    case ePrimiumPassRewardType::GOLD:
      return bonusPoints(*tiers, tier.RewardGetCount2);
    case ePrimiumPassRewardType::FLATINUM:
      return bonusPoints(*tiers, tier.RewardGetCount3);
    default:
      return 1;
  }
}

std::int32_t TbPremiumPassEx::GetMaxPointIncludeBonus(std::int32_t group) const {
  return Sum(GetMaxPoint(group), GetBonusMaxPoint(group));
}

std::int32_t TbPremiumPassEx::GetMaxPointIncludeBonus(std::int32_t group, ePrimiumPassRewardType track) const {
  return Sum(GetMaxPoint(group), GetBonusMaxPoint(group, track));
}

Ptr<golf::TbPremiumpassPassiveEffect> PremiumpassPassiveEffectEx::GetPassiveEffect(std::int32_t passes,
                                                                                   PassiveType type) const {
  // The platinum bit is tested first, so it wins when both are set. With neither, membership is 0
  // and only rows with MembershipType 0 can match.
  std::int32_t membership = passes & Number(ePrimiumPassType::FLATINUM);
  if (!membership) membership = passes & Number(ePrimiumPassType::GOLD);
  for (const auto& [key, effect] : _effects) {
    if (effect->MembershipType == membership && effect->EffectType == Number(type)) return effect;
  }
  return nullptr;
}

std::int32_t PremiumpassPassiveEffectEx::MoreGold(ePrimiumPassType passes) const {
  const auto effect = GetPassiveEffect(Number(passes), PassiveType::Gold);
  // Without a matching effect there is no extra gold.
  return effect ? effect->EffectValue : 0;
}

float PremiumpassPassiveEffectEx::KeyTime(ePrimiumPassType passes) const {
  const auto effect = GetPassiveEffect(Number(passes), PassiveType::Key);
  // The value is a percentage taken off the time: 20 gives a factor of about 0.8, and no effect
  // leaves it at 1.
  return effect ? 1 - float(effect->EffectValue) * 0.01f : 1;
}

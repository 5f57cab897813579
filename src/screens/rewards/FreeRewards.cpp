/*
 * Stateless helpers for rewards that are free on a timer or for a video. Some send requests to the
 * game server, the others read table rows or what the server answered. Nothing is remembered
 * between calls: the state is passed in, and a claim's reply is matched to its kind by IsClaimOf.
 * Amount takes the gold bonus from PassBonusPercent, and NextVideoReward falls back on After once
 * no video is left.
 */
#include "screens/rewards/FreeRewards.hpp"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

#include "foundation/EnumerableExtention.hpp"
#include "foundation/RewardTypeExtention.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "tables/TableManager.hpp"

using namespace PinewickGame;

void FreeRewards::RequestState() { TheNetwork().RequestProtocolToGameServer(FreeRewardCountReq()); }

void FreeRewards::Claim(std::int32_t freeRewardId) {
  GetFreeBaseRewardReq request;
  request.FreeRewardId = freeRewardId;
  TheNetwork().RequestProtocolToGameServer(request);
}

std::vector<Ptr<golf::TbFreeReward>> FreeRewards::RowsOf(Kind kind) {
  std::vector<Ptr<golf::TbFreeReward>> found;
  const auto rows = TheTables().TbFreeReward();
  if (!rows) return found;
  for (const auto& [index, row] : *rows) {
    if (row->SubType == Number(kind)) found.push_back(row);
  }
  return found;
}

// Rounded to whole numbers: 5 % of 100 is 5 wherever it is shown.
std::int32_t FreeRewards::PassBonusPercent() {
  // The pass value is a multiplier, so 1.05 becomes 5.
  return std::int32_t(std::lround((TheUser().GetPremiumPassPassiveGoldValue() - 1) * 100));
}

std::int32_t FreeRewards::Amount(const golf::TbFreeReward& row, std::int32_t tour) {
  const std::array amounts{row.RewardValueTour01, row.RewardValueTour02, row.RewardValueTour03, row.RewardValueTour04,
                           row.RewardValueTour05, row.RewardValueTour06, row.RewardValueTour07, row.RewardValueTour08,
                           row.RewardValueTour09, row.RewardValueTour10, row.RewardValueTour11, row.RewardValueTour12};
  // Tours count from 1, the array from 0. A tour out of range takes the nearest end: 0 reads
  // Tour01, 15 reads Tour12.
  const std::int32_t amount = amounts[std::size_t(std::clamp(tour, 1, int(amounts.size())) - 1)];
  if (!IsGold(REWARD_TYPE(row.RewardType)) || row.SubType == Number(Kind::TourFreeGold)) return amount;
  // Multiplied in 64 bits so that a large amount can't overflow before the division. Fractions are
  // dropped: 33 with 5 % is 3465 / 100, so 34.
  return std::int32_t(std::int64_t{amount} * (100 + PassBonusPercent()) / 100);
}

std::int32_t FreeRewards::RemainSec(const FreeRewardCountRes& state, Kind kind) {
  const auto* seconds = state.ResetRemainSecBySubTypes ? state.ResetRemainSecBySubTypes->Find(Number(kind)) : nullptr;
  // A missing map, a missing kind and a negative time all come out as 0.
  return seconds ? std::max(*seconds, 0) : 0;
}

bool FreeRewards::IsClaimOf(Kind kind, const Reply<GetFreeBaseRewardRes>& reply) {
  return reply.IsOk() && reply.Message->FreeRewardCount.OrEmpty().RewardType == kind;
}

std::int32_t FreeRewards::After(std::int32_t freeRewardId) {
  // Capped before adding, so the largest id stays as it is instead of overflowing.
  return std::min(freeRewardId, std::numeric_limits<std::int32_t>::max() - 1) + 1;
}

Maybe<std::int32_t> FreeRewards::NextVideoReward(const FreeRewardCountRes& state) {
  std::vector<FreeRewardCount> videos = Present(state.Rewards);
  std::erase_if(videos, [](const FreeRewardCount& one) { return one.RewardType != Kind::AdReward; });
  if (videos.empty()) return std::nullopt;
  std::ranges::sort(videos, {}, &FreeRewardCount::RewardId);
  // Needs the sort by id above. Ids 3, 1, 2 with counts 0, 1, 0 become 1, 2, 3 with 1, 0, 0, and
  // the answer is 2.
  const auto next = std::ranges::find(videos, 0, &FreeRewardCount::Count);
  return next != videos.end() ? next->RewardId : After(videos.back().RewardId);
}

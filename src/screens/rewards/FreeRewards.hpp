#pragma once

#include <vector>

#include "gameclient/Replies.hpp"
#include "protocol/game/FreeRewards.hpp"
#include "tables/rows/Chests.hpp"

// Goods that cost nothing but time, or a video. The server says when each kind can be claimed again.
namespace FreeRewards {

using Kind = PinewickCommon::FreeRewardType;

void RequestState();
void Claim(std::int32_t freeRewardId);

// In the order of the table.
std::vector<Ptr<golf::TbFreeReward>> RowsOf(Kind kind);
// What a reward gives on a tour; gold with the bonus of the premium pass.
std::int32_t Amount(const golf::TbFreeReward& row, std::int32_t tour);
std::int32_t PassBonusPercent();

// Until a kind can be claimed again; 0 for now.
std::int32_t RemainSec(const PinewickGame::FreeRewardCountRes& state, Kind kind);
bool IsClaimOf(Kind kind, const Reply<PinewickGame::GetFreeBaseRewardRes>& reply);

// The id of the next video; the last one of all has none after it.
std::int32_t After(std::int32_t freeRewardId);
// Videos are rewarded one after the other. The first that is left; after the last one, an id beyond it. Nothing when
// the server has told of none.
Maybe<std::int32_t> NextVideoReward(const PinewickGame::FreeRewardCountRes& state);

}  // namespace FreeRewards

#pragma once

#include <cstdint>
#include <utility>

#include "protocol/common/PlayerProfile.hpp"

// Figures that are worked out from a player's profile. Shares are in percent, cut to whole numbers.
namespace PlayerProfileEx {

using PinewickCommon::PlayerProfile;

std::int32_t GetOneVsOneModeWinningRate(const PlayerProfile& profile);
std::int32_t GetBrisaneModeWinningRate(const PlayerProfile& profile);
std::int32_t GetPerfectRatio(const PlayerProfile& profile);
// How often a player has had this score against par; -10 is a hole in one. -1 for a score that isn't counted.
std::int32_t GetShotResultNum(const PlayerProfile& profile, std::int32_t parResult);
std::int32_t GetTopTour(const PlayerProfile& profile);
std::int32_t GetUserTotalTrophy(const PlayerProfile& profile);  // without the trophies of the tutorial
// The furthest step that a player has reached in tournaments of a grade, and his best rank there.
std::pair<std::int32_t, std::int32_t> GetTournamentHighestRecord(const PlayerProfile& profile, std::int32_t grade);

}  // namespace PlayerProfileEx

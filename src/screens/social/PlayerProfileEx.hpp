#pragma once

#include <cstdint>
#include <utility>

#include "protocol/common/PlayerProfile.hpp"

// Figures that follow from what is known of a player. Shares are in percent, cut to whole numbers.
namespace PlayerProfileEx {

using PinewickCommon::PlayerProfile;

std::int32_t GetOneVsOneModeWinningRate(const PlayerProfile& profile);
std::int32_t GetBrisaneModeWinningRate(const PlayerProfile& profile);
std::int32_t GetPerfectRatio(const PlayerProfile& profile);
// By the score against par; -10 is a hole in one, and -1 the answer for what isn't counted.
std::int32_t GetShotResultNum(const PlayerProfile& profile, std::int32_t parResult);
std::int32_t GetTopTour(const PlayerProfile& profile);
std::int32_t GetUserTotalTrophy(const PlayerProfile& profile);  // without the tutorial
// The furthest step that he reached in tournaments of a grade, and his best rank there.
std::pair<std::int32_t, std::int32_t> GetTournamentHighestRecord(const PlayerProfile& profile, std::int32_t grade);

}  // namespace PlayerProfileEx

/*
 * Works out display figures from the counters and histories in a player's profile, without keeping
 * or changing anything. The shares go through one helper that copes with a player who hasn't
 * played yet, and absent totals are read as an empty record.
 */
#include "screens/social/PlayerProfileEx.hpp"

#include <algorithm>
#include <limits>

#include "engine/maths/Math.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/PersonalUserData.hpp"

using PinewickCommon::PlayerProfile;

// Without the check, a player with no games would divide by zero; he gets 0 instead. With 2 wins
// in 3 games the share is 66.67, which is cut to 66.
static std::int32_t percent(std::int32_t part, std::int32_t all) {
  return all == 0 ? 0 : Math::ToInt(float(part) / float(all) * 100);
}

std::int32_t PlayerProfileEx::GetOneVsOneModeWinningRate(const PlayerProfile& profile) {
  return percent(profile.TotalResult.OrEmpty().Win, profile.TotalResult.OrEmpty().TwoSkinsMode);
}
std::int32_t PlayerProfileEx::GetBrisaneModeWinningRate(const PlayerProfile& profile) {
  return percent(profile.TotalResult.OrEmpty().FirstRank, profile.TotalResult.OrEmpty().BrisaneMode);
}
std::int32_t PlayerProfileEx::GetPerfectRatio(const PlayerProfile& profile) {
  return percent(profile.TotalResult.OrEmpty().PerfectShotCnt, profile.TotalResult.OrEmpty().TotalShotCnt);
}

std::int32_t PlayerProfileEx::GetShotResultNum(const PlayerProfile& profile, std::int32_t parResult) {
  const PinewickCommon::TotalResult& all = profile.TotalResult.OrEmpty();
  switch (parResult) {
    case -10:
      return all.HoleInOne;
    case -3:
      return all.Albatross;
    case -2:
      return all.Eagle;
    case -1:
      return all.Birdie;
    default:
      // Keeps a score that has no counter apart from a counted score that was never reached, which
      // gives 0.
      return -1;
  }
}

std::int32_t PlayerProfileEx::GetTopTour(const PlayerProfile& profile) {
  return PersonalUserData::GetMaxTourIdx(profile.TrophyMax);
}

std::int32_t PlayerProfileEx::GetUserTotalTrophy(const PlayerProfile& profile) {
  std::int32_t total = 0;
  for (const PinewickCommon::TourTrophy& tour : Present(profile.TourTrophies)) {
    if (tour.TourIdx != Number(PinewickCommon::ZRTourType::TUTORIAL)) total += tour.Trophy;
  }
  return total;
}

std::pair<std::int32_t, std::int32_t> PlayerProfileEx::GetTournamentHighestRecord(const PlayerProfile& profile,
                                                                                  std::int32_t grade) {
  // Any rank beats this starting one, so the first history that fits is taken over. Without a
  // history of the grade, the caller gets step 0 with the largest 32-bit number as rank, and must
  // not show that as a real rank.
  std::pair<std::int32_t, std::int32_t> best{0, std::numeric_limits<std::int32_t>::max()};
  for (const PinewickCommon::TournamentHistory& history : Present(profile.TournamentHistories)) {
    if (history.Grade != grade || history.Step < best.first) continue;
    // A further step brings its own rank, even a worse one; at the same step the lower rank wins.
    // The histories (2, 5), (3, 40) and (3, 12) lead to step 3 with rank 12.
    best = {history.Step, history.Step > best.first ? history.Rank : std::min(best.second, history.Rank)};
  }
  return best;
}

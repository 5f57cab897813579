/*
 * Turns the amount of a reward into a number of particles: the type chooses a pair of lists, and
 * GetData searches it.
 */
#include "pictures/ChestParticleOption.hpp"

#include <algorithm>

std::int32_t ChestParticleOption::GetRewardAmount(REWARD_TYPE type, std::int32_t amount) const {
  switch (type) {
    case REWARD_TYPE::GOLD:
    case REWARD_TYPE::GOLD2:
      return GetData(goldLevel, goldParticleNum, amount);
    case REWARD_TYPE::GEM:
      return GetData(gemLevel, gemParticleNum, amount);
    case REWARD_TYPE::CLUB:
      return GetData(clubLevel, clubParticleNum, amount);
    case REWARD_TYPE::SCREW:
      return GetData(screwLevel, screwParticleNum, amount);
    case REWARD_TYPE::BALL:
      return GetData(ballLevel, ballParticleNum, amount);
    default:
      return 1;
  }
}

std::int32_t ChestParticleOption::GetData(const std::vector<std::int32_t>& levels,
                                          const std::vector<std::int32_t>& particles, std::int32_t amount) const {
  if (amount <= startNum) return amount;
  // The first level that reaches the amount wins, so levels must rise. With startNum 30, levels
  // 50, 100 and particles 35, 40, an amount of 20 gives 20, 45 gives 35, and 70 gives 40.
  for (std::size_t i = 0; i < std::min(levels.size(), particles.size()); ++i) {
    if (levels[i] >= amount) return particles[i];
  }
  // Amounts above the last level get the last number.
  return particles.empty() ? 1 : particles.back();
}

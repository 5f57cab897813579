#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "protocol/Reward.hpp"

// How many particles fly for a reward: one for each piece of a small amount, fewer for the pieces of a large one.
struct ChestParticleOption {
  std::int32_t startNum = 30;  // up to this amount each piece gets a particle
  // The levels are amounts; the number of particles for each stands at the same place of the list behind it.
  std::vector<std::int32_t> goldLevel, goldParticleNum, gemLevel, gemParticleNum, clubLevel, clubParticleNum, ballLevel,
      ballParticleNum, screwLevel, screwParticleNum;
  FIELDS(startNum, goldLevel, goldParticleNum, gemLevel, gemParticleNum, clubLevel, clubParticleNum, ballLevel,
         ballParticleNum, screwLevel, screwParticleNum)

  std::int32_t GetRewardAmount(REWARD_TYPE type, std::int32_t amount) const;
  std::int32_t GetData(const std::vector<std::int32_t>& levels, const std::vector<std::int32_t>& particles,
                       std::int32_t amount) const;
};

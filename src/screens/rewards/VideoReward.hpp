#pragma once

#include <string>

#include "engine/Callback.hpp"

// A reward for watching a video: one of the maker's own, or else one of the advertisement networks.
namespace VideoReward {
// Tells the player when there is none. The reward comes at most once.
void Offer(const std::string& placement, Callback<> reward);
}  // namespace VideoReward

#pragma once

#include <cstdint>
#include <vector>

#include "ui/ViewModel.hpp"

// The player's friends.
class FriendsViewModel : public ViewModel {
 public:
  std::vector<std::int64_t> CheckedPlayers;  // who is to play with him
};

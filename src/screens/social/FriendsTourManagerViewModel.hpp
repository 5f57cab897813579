#pragma once

#include "ui/ViewModel.hpp"

// The choice of a tour for a match among friends. The choice is open from the start for a player who comes home with an
// invitation that he has accepted.
class FriendsTourManagerViewModel : public ViewModel {
 public:
  FriendsTourManagerViewModel();
};

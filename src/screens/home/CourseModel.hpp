#pragma once

#include <cstdint>

#include "ui/ViewModel.hpp"

// Notices that the player's trophies have just opened a tour, so that its card can celebrate it.
class CourseModel : public ViewModel {
 public:
  CourseModel();

  std::int32_t UnlockTour = -1;  // the new tour, until somebody has taken notice; -1 for none
  void ClearUnlockTour() { UnlockTour = -1; }
  Signal<bool> WhenUnlockAni;  // true when the celebration begins, false when it has ended

  void Dispose() override { _subscriptions.Clear(); }

 private:
  void compare(std::int32_t before, std::int32_t now);
  Subscriptions _subscriptions;
};

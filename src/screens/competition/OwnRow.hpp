#pragma once

#include "engine/Signal.hpp"
#include "engine/ui/RecyclingList.hpp"

// Scrolls a ranking to the player's own row, with some of the others above it.
class OwnRow {
 public:
  // Leaves `before` rows above the player's, if there is room.
  void Show(const Ref<RecyclingList>& list, int own, int before);

 private:
  Subscription _layout;
};

#pragma once

#include "engine/Signal.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/RecyclingList.hpp"

// Scrolls a ranking to the player's own row, with some of the others above it.
class OwnRow {
 public:
  // Leaves `before` rows above the player's, if there is room. With a time the list glides there from its top.
  void Show(const Ref<RecyclingList>& list, int own, int before, float seconds = 0);

 private:
  Subscription _layout;
  Tween _way;
};

#pragma once

#include "engine/Signal.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/RecyclingList.hpp"

// Brings the player's own row of a ranking into sight, with some of the others above it.
class OwnRow {
 public:
  // `before` rows stay above it, or as many as there is room for. With a time the list glides there from its top.
  void Show(const Ref<RecyclingList>& list, int own, int before, float seconds = 0);

 private:
  Subscription _layout;
  Tween _way;
};

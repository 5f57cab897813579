#pragma once

#include "foundation/SingletonMono.hpp"

// The balls that the player can choose from.
class UiIngameBallBasket : public SingletonMono<UiIngameBallBasket> {
 public:
  void PlayAnim() {}
};

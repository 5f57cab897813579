#pragma once

#include "engine/Component.hpp"

// The tab of the home screen on which the player chooses what to play.
class UiMenu_Home : public Component {
 public:
  // Back to the choice of tours.
  void OnClickCancelButton() {}
};

#pragma once

#include "engine/SceneObject.hpp"

class Player;

// The board on which a player chooses a ball.
class UiBallSelectBoard : public Component {
 public:
  // The ball that is shown as chosen.
  Property<std::int32_t> WhenCurrentUserBallChanged{1001};

  bool specialBallSelected = true;
  void SetSpecialBallSelectFlag(bool selected) { specialBallSelected = selected; }
};

#pragma once

#include <cstdint>

#include "foundation/SingletonMono.hpp"

class Player;

// The board on which a player chooses a ball.
class UiBallSelectBoard : public Component {
 public:
  bool specialBallSelected = false;
  void SetSpecialBallSelectFlag(bool selected) { specialBallSelected = selected; }
};

// The board on which a player chooses the spin.
class UIBallSpin : public SingletonMono<UIBallSpin> {
 public:
  Ref<UiBallSelectBoard> uiBallSelectBoard;
  FIELDS(uiBallSelectBoard)

  void SetTarget([[maybe_unused]] std::int64_t player) {}
  void BallSelectSetTarget(const Player&) {}
};

#pragma once

#include "app/Show.hpp"
#include "engine/maths/Random.hpp"
#include "match/Player.hpp"
#include "shot/Simulator.hpp"

// Plays the sample hole by itself and tells of each shot in a line. It shrinks as start-up, match and screens take
// over.
class Round {
 public:
  explicit Round(Show& show);
  // Until the ball is in the cup. False when that takes too long.
  bool Play();

 private:
  using Swing = golf::Simulator::Swing;

  Swing fullSwing();
  Swing putt();
  void look(Vector3 from, Vector3 to);
  void strike(const Swing& swing);
  void tell(const SwingInfoEx& swing) const;

  Show& _show;
  golf::Simulator& _view;
  Ptr<Player> _player;
  Random _hand{5};  // how steady it is
  int _strokes = 0;
};

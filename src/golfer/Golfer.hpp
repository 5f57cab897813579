#pragma once

#include <cstdint>

#include "engine/maths/Random.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallPhysics.hpp"
#include "sim/BallTrajectoryData.hpp"

class Player;

struct GolferSkill {
  float Arrow;      // how far the golfer stops the timing arrow from its middle, in degrees
  float Wind;       // how much of the wind the golfer reckons with
  float PuttSpeed;  // by which part the golfer misses the speed of a putt
  float PuttLine;   // by how many degrees the golfer misses the line of a putt

  // From 0 for the best to 1 for beginners, and on to 1.5.
  static GolferSkill Of(float clumsiness);
};

// Somebody who plays the open hole through the real simulator, as well as he can.
class Golfer {
 public:
  using Swing = BallPhysics::Swing;

  // A view without cameras, for all who play this hole.
  static golf::Simulator& MakeView(int tee);

  Golfer(golf::Simulator& view, const PinewickRTNetClass::ZRPlayerInfo& player, GolferSkill skill, std::uint64_t luck);

  // A shot from here, in the wind that the view has. On the green it is a putt.
  Swing Play(Vector3 from);
  const BallTrajectoryData& Fly(const SwingInfoEx& swing);

  // What a stroke makes of the aim that the view has taken, with the arrow so far off its middle; none without an aim.
  Swing Strike(float arrow, float wind);
  // The shot that the golfer wanted last, and how far the arrow was off.
  Swing Wanted;
  float Arrow = 0;

  ::Player& Self() const { return *_player; }

 private:
  float error(float size);
  static float worth(Vector3 from, const BallTrajectoryData& flight);
  Swing shot(Vector3 from);
  Swing putt(Vector3 from);

  GolferSkill _skill;
  golf::Simulator& _view;
  Ptr<::Player> _player;
  BallPhysics::Trajectory _flight = BallPhysics::Trajectory::Make();
  Random _luck;
};

/*
 * Holds physics constants and per-club lists as component fields with preset values, without any
 * calculation. The club lists run in parallel: one index means the same club in all of them.
 * FIELDS at the end names the members again for the component system.
 */
#pragma once

#include <vector>

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/maths/Vector.hpp"

namespace golf {
struct FactorModelBase {};
}  // namespace golf

// Physics constants to compare a table with, beside the scene that is tuned. Nothing flies by them.
class FactorModelREF : public Component {
 public:
  using ByClub = std::vector<float>;  // from the driver to the short putter

  float BALL_RADIUS = 0.021335f;
  float BALL_DIAMETER = 0.04267f;
  float BALL_MASS = 0.05f;
  float BALL_AREA = 0.0013267f;
  // Pi times the diameter: 3.14159 * 0.04267 = 0.13405. Radius, diameter and circumference are
  // stored apart, so a change to one has to be carried over to the others by hand.
  float BALL_CIRCUM = 0.13405177f;
  float BALL_DRAGC = 0.21f;
  float BALL_LIFTC = 0.14f;
  // In metres per millisecond squared: 9.8 / (1000 * 1000) = 9.8e-6.
  float GRAVITY_MPMS = 9.8e-6f;
  float TIME_DELTA = 100;
  float DEFAULT_TEMPERATURE = 25;
  float DEFAULT_CLUBMASS = 0.2f;
  float DEFAULT_RESTITUTION = 0.83f;
  float WIND_EFFECT_FLY = 3.9e-8f;
  float WIND_EFFECT_SPIN = 1.5f;
  float SPIN_REDUCE_RATE_FLY = 0.0015f;
  float MIN_RESISTANCE_ANGLUAR = 0.001f;
  float HOLE_RADIUS = 0.02666875f;
  // For a unit normal, Y is the cosine of the slope, so 0.3 is a slope of about 72.5 degrees.
  float MIN_ROLL_NORMAL_Y = 0.3f;
  float MIN_BOUND_DEGREE = 10;
  float MIN_BOUND_VELOCITY = 1.2e-4f;
  // In the units of gravity above, metres and milliseconds, this is 0.7 m/s.
  float MIN_BOUND_FLY_VELOCITY = 7e-4f;
  float MAX_STOP_VELOCITY = 8e-5f;
  float MAX_STOP_ACCELLATION = 4e-6f;
  float MIN_STOP_NORMAL_Y = 0.2f;
  float MIN_BOUND_FLY_VELOCITY_OBJECT = 0.003f;
  float SPIN_REDUCE_RATE_BOUND = 0.5f;
  float SPIN_REDUCE_RATE_ROLL = 0.74f;
  float SPIN_REDUCE_RATE_ROLL_GREEN = 0.985f;
  float ROLL_FRICTION_EFFECT = 1;
  float SPIN_EFFECT_ROLL = 1e-9f;
  float SPIN_EFFECT_TERRAIN_BOUND = 1.67e-4f;
  float ROLL_MIN_FLY_HEGIHTGAP = 0.08f;
  Vector2 EFFECT_BOUND_FIRST{0.8f, 0.7f};
  std::vector<Vector2> TERRAIN_BOUND_FACTORS = std::vector<Vector2>(19);
  // The parentheses matter: they make nineteen zeros, where ByClub{19} would be a single entry of
  // 19.
  ByClub TERRAIN_FRIC_FACTORS = ByClub(19);
  // Entry 0 of the lists from here on belongs together: angle 12 at distance 190, angle 5 at 420.
  // A club added or moved needs the same place in all seven lists.
  ByClub CLUB_ANGLE_MIN_DIST{12, 13, 14, 15, 16, 17, 18, 20, 22, 24, 26, 28, 30, 33, 36, 39, 0, 0, 0};
  ByClub CLUB_ANGLE_MAX_DIST{5, 5.5f, 6, 6.5f, 7, 7.5f, 8, 9.5f, 11, 12.5f, 14, 15.5f, 17, 18.5f, 21, 23.5f, 0, 0, 0};
  ByClub CLUB_ATTACK_ANGLE{3, 3, 3, 3, 3, 3, 3, 2, 1, 0, -1, -2, -3, -3, -5, -7, 0, 0, 0};
  ByClub CLUB_MIN_DIST{190,    185.3f, 180.5f, 175.6f, 170.7f, 168.6f, 163.8f, 155.5f, 151.2f, 137.3f,
                       127.4f, 123.1f, 116.5f, 91.5f,  85.1f,  74.4f,  30,     15,     5};
  // The last three entries lie 0.1 above their minimum, so the width of the range is not zero for
  // them either.
  ByClub CLUB_MAX_DIST{420,    402.4f, 384.8f, 343.8f, 302.7f, 293.8f, 273.2f, 253.4f, 230.9f, 213.8f,
                       206.9f, 197.2f, 190.9f, 170.5f, 162.7f, 150.9f, 30.1f,  15.1f,  5.1f};
  // Falls by 3.5 per club from 192.5 to 140, while the list below falls by 14 from 400 to 190. The
  // last three are 100 in both.
  ByClub CLUB_SPEED_MIN_DIST{192.5f, 189, 185.5f, 182, 178.5f, 175, 171.5f, 168, 164.5f, 161,
                             157.5f, 154, 150.5f, 147, 143.5f, 140, 100,    100, 100};
  ByClub CLUB_SPEED_MAX_DIST{400, 386, 372, 358, 344, 330, 316, 302, 288, 274,
                             260, 246, 232, 218, 204, 190, 100, 100, 100};

  // A new member has to be added here as well, since the macro knows only the names it is given.
  FIELDS(BALL_RADIUS, BALL_DIAMETER, BALL_MASS, BALL_AREA, BALL_CIRCUM, BALL_DRAGC, BALL_LIFTC, GRAVITY_MPMS,
         TIME_DELTA, DEFAULT_TEMPERATURE, DEFAULT_CLUBMASS, DEFAULT_RESTITUTION, WIND_EFFECT_FLY, WIND_EFFECT_SPIN,
         SPIN_REDUCE_RATE_FLY, MIN_RESISTANCE_ANGLUAR, HOLE_RADIUS, MIN_ROLL_NORMAL_Y, MIN_BOUND_DEGREE,
         MIN_BOUND_VELOCITY, MIN_BOUND_FLY_VELOCITY, MAX_STOP_VELOCITY, MAX_STOP_ACCELLATION, MIN_STOP_NORMAL_Y,
         MIN_BOUND_FLY_VELOCITY_OBJECT, SPIN_REDUCE_RATE_BOUND, SPIN_REDUCE_RATE_ROLL, SPIN_REDUCE_RATE_ROLL_GREEN,
         ROLL_FRICTION_EFFECT, SPIN_EFFECT_ROLL, SPIN_EFFECT_TERRAIN_BOUND, ROLL_MIN_FLY_HEGIHTGAP, EFFECT_BOUND_FIRST,
         TERRAIN_BOUND_FACTORS, TERRAIN_FRIC_FACTORS, CLUB_ANGLE_MIN_DIST, CLUB_ANGLE_MAX_DIST, CLUB_ATTACK_ANGLE,
         CLUB_MIN_DIST, CLUB_MAX_DIST, CLUB_SPEED_MIN_DIST, CLUB_SPEED_MAX_DIST)
};

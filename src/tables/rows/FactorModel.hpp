#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"

namespace golf {

// The constants of ball flight. Of a pair, X works along the surface and Y along its normal.
struct FactorModel {
  static constexpr const char* File = "FactorModel";
  static constexpr bool KeyedByName = true;

  float BALL_RADIUS = 0;  // m
  float BALL_RADIUS_PHYSIC = 0;
  float BALL_MASS = 0;
  float BALL_DRAGC = 0;
  float BALL_LIFTC = 0;
  float HOLE_GRAVITY_RATE = 0;         // around the hole cup
  float GRAVITY_MPMS = 0;              // m/ms²
  float TIME_DELTA_FLY = 0;            // ms
  float TIME_DELTA_ROLL_GREEN = 0;     // ms; also what one recorded sample stands for
  float TIME_DELTA_ROLL_OUTGREEN = 0;  // ms
  float DEFAULT_TEMPERATURE = 0;       // °C
  float DEFAULT_CLUBMASS = 0;
  float WIND_EFFECT_FLY = 0;
  float WIND_EFFECT_SPIN = 0;
  float MIN_RESISTANCE_ANGLUAR = 0;
  float HOLE_RADIUS_RATE = 0;    // cup diameter in ball diameters
  float HOLE_DEPTH_RATE = 0;     // in ball diameters
  float MIN_ROLL_NORMAL_Y = 0;   // a surface at most this upright is a wall
  float MIN_BOUND_DEGREE = 0;    // degrees
  float MIN_BOUND_VELOCITY = 0;  // m/ms, along the normal
  float MIN_BOUND_FLY_VELOCITY = 0;
  float MAX_HOLE_BOTTOM_BOUND_VELOCITY = 0;     // m/ms
  float MAX_STOP_VELOCITY = 0;                  // m/ms
  float MAX_STOP_ACCELLATION = 0;               // m/ms²; above GRAVITY_MPMS × (1 + the largest friction)
  Maybe<std::vector<float>> MIN_STOP_NORMAL_Y;  // by surface group
  float MIN_BOUND_FLY_VELOCITY_OBJECT = 0;      // m/ms
  float SPIN_REDUCE_RATE_BOUND = 0;
  float SPIN_REDUCE_RATE_ROLL = 0;        // half-life of the spin in units of 1000 s
  float SPIN_REDUCE_RATE_ROLL_GREEN = 0;  // likewise
  float SPIN_REDUCE_RATE_FLY = 0;         // likewise
  float ROLL_FRICTION_EFFECT = 0;
  Maybe<std::vector<float>> ROLL_GRADIENT_EFFECT;  // by surface group
  float ROLL_MIN_FLY_HEGIHTGAP = 0;                // m
  float SPIN_EFFECT_ROLL = 0;
  Maybe<std::vector<float>> SPIN_EFFECT_TERRAIN_BOUND;     // by surface group
  Maybe<std::vector<float>> SPIN_INIT_ANGLE_RATE;          // by club type
  Maybe<std::vector<float>> EFFECT_BOUND_FIRST_X;          // by club type
  Maybe<std::vector<float>> EFFECT_BOUND_FIRST_Y;          // by club type
  Maybe<std::vector<float>> TERRAIN_BOUND_FACTOR_X;        // by surface group
  Maybe<std::vector<float>> TERRAIN_BOUND_FACTOR_Y;        // by surface group
  Maybe<std::vector<float>> TERRAIN_LASTBOUND_FACTOR_X;    // by surface group
  Maybe<std::vector<float>> TERRAIN_LASTBOUND_FACTOR_Y;    // by surface group
  Maybe<std::vector<float>> OBJECT_BOUND_FACTOR_X;         // by object type
  Maybe<std::vector<float>> OBJECT_BOUND_FACTOR_Y;         // by object type
  float POLE_LOW_HEIGHT = 0;                               // m
  Maybe<std::vector<float>> OBJECT_BOUND_BALL_SPIN_CONST;  // by object type
  float TIME_LEAF_BOUND_LIMIT = 0;                         // s
  Maybe<std::vector<float>> TERRAIN_FRICTION;              // by surface group
  Maybe<std::vector<float>> CLUB_ANGLE_MIN_DIST;           // by club type, degrees
  Maybe<std::vector<float>> CLUB_ANGLE_MAX_DIST;           // by club type, degrees
  Maybe<std::vector<float>> CLUB_ATTACK_ANGLE;             // by club type, degrees
  Maybe<std::vector<float>> CLUB_MIN_DIST;                 // by club type, m
  Maybe<std::vector<float>> CLUB_MAX_DIST;                 // by club type, m
  std::int32_t GUIDE_RATE_MIN = 0;
  std::int32_t GUIDE_RATE_MAX = 0;                         // bounces
  Maybe<std::vector<float>> TOP_SPIN_ITEM_BOUND_FACTOR_X;  // by surface group
  Maybe<std::vector<float>> TOP_SPIN_ITEM_BOUND_FACTOR_Y;  // by surface group
  float TOP_SPIN_ITEM_BOUND_BACKSPIN_FACTOR = 0;
  float MAX_SLOW_ROLL = 0;        // s
  float MAX_SLOW_ROLL_BREAK = 0;  // ms
  float HOLE_UPPER_BOUND_FACTOR_X = 0;
  float HOLE_UPPER_BOUND_FACTOR_Y = 0;
  float SPIN_TOP_ACC = 0;
  float SPIN_TOP_VEL = 0;
  float SPIN_BACK_VEL = 0;
  float SPIN_BACK_ACC = 0;
  float ADD_ANGLE_SIDE = 0;  // degrees per unit of side spin
  float ADD_ANGLE_LOFT_FRONT = 0;
  float ADD_ANGLE_ATTACK_FRONT = 0;
  float ADD_ANGLE_LOFT_BACK = 0;
  float ADD_ANGLE_ATTACK_BACK = 0;
  float MAX_OBJECT_STOP_VELOCITY = 0;                             // m/ms
  Maybe<std::vector<float>> TOP_SPIN_ITEM_OBJECT_BOUND_FACTOR_X;  // by object type
  Maybe<std::vector<float>> TOP_SPIN_ITEM_OBJECT_BOUND_FACTOR_Y;  // by object type
  Maybe<std::vector<float>> SPIN_EFFECT_OBJECT_BOUND;             // by object type
  Maybe<std::vector<float>> CLUB_LASTBOUND_FACTOR_X;              // by club type
  Maybe<std::vector<float>> CLUB_LASTBOUND_FACTOR_Y;              // by club type
  std::int32_t MAX_SLOW_OBJECT_BOUND = 0;                         // samples
  float GUID_MIN_BOUND_DISTANCE = 0;
  std::int32_t MAX_STOP_BOUND_COUNT = 0;  // bounces
  FIELDS(BALL_RADIUS, BALL_RADIUS_PHYSIC, BALL_MASS, BALL_DRAGC, BALL_LIFTC, HOLE_GRAVITY_RATE, GRAVITY_MPMS,
         TIME_DELTA_FLY, TIME_DELTA_ROLL_GREEN, TIME_DELTA_ROLL_OUTGREEN, DEFAULT_TEMPERATURE, DEFAULT_CLUBMASS,
         WIND_EFFECT_FLY, WIND_EFFECT_SPIN, MIN_RESISTANCE_ANGLUAR, HOLE_RADIUS_RATE, HOLE_DEPTH_RATE,
         MIN_ROLL_NORMAL_Y, MIN_BOUND_DEGREE, MIN_BOUND_VELOCITY, MIN_BOUND_FLY_VELOCITY,
         MAX_HOLE_BOTTOM_BOUND_VELOCITY, MAX_STOP_VELOCITY, MAX_STOP_ACCELLATION, MIN_STOP_NORMAL_Y,
         MIN_BOUND_FLY_VELOCITY_OBJECT, SPIN_REDUCE_RATE_BOUND, SPIN_REDUCE_RATE_ROLL, SPIN_REDUCE_RATE_ROLL_GREEN,
         SPIN_REDUCE_RATE_FLY, ROLL_FRICTION_EFFECT, ROLL_GRADIENT_EFFECT, ROLL_MIN_FLY_HEGIHTGAP, SPIN_EFFECT_ROLL,
         SPIN_EFFECT_TERRAIN_BOUND, SPIN_INIT_ANGLE_RATE, EFFECT_BOUND_FIRST_X, EFFECT_BOUND_FIRST_Y,
         TERRAIN_BOUND_FACTOR_X, TERRAIN_BOUND_FACTOR_Y, TERRAIN_LASTBOUND_FACTOR_X, TERRAIN_LASTBOUND_FACTOR_Y,
         OBJECT_BOUND_FACTOR_X, OBJECT_BOUND_FACTOR_Y, POLE_LOW_HEIGHT, OBJECT_BOUND_BALL_SPIN_CONST,
         TIME_LEAF_BOUND_LIMIT, TERRAIN_FRICTION, CLUB_ANGLE_MIN_DIST, CLUB_ANGLE_MAX_DIST, CLUB_ATTACK_ANGLE,
         CLUB_MIN_DIST, CLUB_MAX_DIST, GUIDE_RATE_MIN, GUIDE_RATE_MAX, TOP_SPIN_ITEM_BOUND_FACTOR_X,
         TOP_SPIN_ITEM_BOUND_FACTOR_Y, TOP_SPIN_ITEM_BOUND_BACKSPIN_FACTOR, MAX_SLOW_ROLL, MAX_SLOW_ROLL_BREAK,
         HOLE_UPPER_BOUND_FACTOR_X, HOLE_UPPER_BOUND_FACTOR_Y, SPIN_TOP_ACC, SPIN_TOP_VEL, SPIN_BACK_VEL, SPIN_BACK_ACC,
         ADD_ANGLE_SIDE, ADD_ANGLE_LOFT_FRONT, ADD_ANGLE_ATTACK_FRONT, ADD_ANGLE_LOFT_BACK, ADD_ANGLE_ATTACK_BACK,
         MAX_OBJECT_STOP_VELOCITY, TOP_SPIN_ITEM_OBJECT_BOUND_FACTOR_X, TOP_SPIN_ITEM_OBJECT_BOUND_FACTOR_Y,
         SPIN_EFFECT_OBJECT_BOUND, CLUB_LASTBOUND_FACTOR_X, CLUB_LASTBOUND_FACTOR_Y, MAX_SLOW_OBJECT_BOUND,
         GUID_MIN_BOUND_DISTANCE, MAX_STOP_BOUND_COUNT)
};

}  // namespace golf

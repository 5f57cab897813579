/*
 * Supplies the constants, the ground and the helpers with which tests aim a ball, fly it and
 * reduce its path to a checksum. A world registers its own ground as the current terrain and
 * answers the simulator's questions as its host. Aiming or putting fills in a shot, and flying
 * starts the model and steps it until it reports the end. The ground is the flat model's unless a
 * function of the position replaces it, and one wall can stand on it. Checksums work on the bits
 * of the positions, so even a difference in the last digit counts.
 */
#pragma once

#include <cstdint>
#include <cstring>
#include <functional>
#include <limits>
#include <vector>

#include "sim/BallFactors.hpp"
#include "sim/BallPhysicModelParabola.hpp"
#include "sim/FlightHost.hpp"
#include "sim/Terrain.hpp"
#include "sim/TerrainModelFlat.hpp"
#include "tables/rows/FactorModel.hpp"
#include "tables/rows/ShotBalance.hpp"

// A world to fly in without a client: constants that never change, and endless flat ground.
namespace flight {

using CLUB = PinewickRTNetClass::CLUB_TYPE;
using SURFACE = PinewickRTNetClass::TERRAIN_TYPE;
using OBJECT = PinewickRTNetClass::OBJECT_TYPE;

inline golf::FactorModel Factors() {
  // Takes the value first and the count second, the reverse of the vector's constructor. The round
  // brackets matter: braces would make a list of two numbers. Tables by surface have 10 entries,
  // those by club 19 and those by object 7.
  const auto same = [](float value, int count) { return std::vector<float>(count, value); };
  golf::FactorModel f;
  f.BALL_RADIUS = 0.021335f;
  f.HOLE_GRAVITY_RATE = 1;
  // Gravity is in metres per millisecond squared: 9.8 m/s² divided by a million. Lengths in metres
  // therefore go with times in milliseconds.
  f.GRAVITY_MPMS = 9.8e-6f;
  f.TIME_DELTA_FLY = f.TIME_DELTA_ROLL_OUTGREEN = 40;
  f.TIME_DELTA_ROLL_GREEN = 20;
  f.DEFAULT_TEMPERATURE = 25;
  f.HOLE_RADIUS_RATE = 2.5f;
  f.HOLE_DEPTH_RATE = 2.5f;
  f.MIN_ROLL_NORMAL_Y = 0.3f;
  f.MIN_BOUND_DEGREE = 10;
  f.MIN_BOUND_VELOCITY = 1.2e-3f;
  f.MAX_HOLE_BOTTOM_BOUND_VELOCITY = 5e-4f;
  f.MAX_STOP_VELOCITY = 8e-5f;
  f.MAX_STOP_ACCELLATION = 2e-5f;
  f.MIN_STOP_NORMAL_Y = same(0.2f, 10);
  f.MIN_BOUND_FLY_VELOCITY_OBJECT = 0.003f;
  f.SPIN_REDUCE_RATE_BOUND = 0.5f;
  f.SPIN_REDUCE_RATE_ROLL = 0.00074f;
  f.SPIN_REDUCE_RATE_ROLL_GREEN = 0.000985f;
  f.SPIN_REDUCE_RATE_FLY = 0.0015f;
  f.ROLL_FRICTION_EFFECT = 1;
  f.ROLL_GRADIENT_EFFECT = same(0.7f, 10);
  f.ROLL_MIN_FLY_HEGIHTGAP = 0.08f;
  f.SPIN_EFFECT_ROLL = 1e-6f;
  f.SPIN_EFFECT_TERRAIN_BOUND = same(2, 10);
  f.SPIN_INIT_ANGLE_RATE = same(1, 19);
  f.EFFECT_BOUND_FIRST_X = same(0.9f, 19);
  f.EFFECT_BOUND_FIRST_Y = same(0.8f, 19);
  //                            tee   fair  green edge  heavy semi  sand  road  hole  water
  f.TERRAIN_BOUND_FACTOR_X = {{0.7f, 0.7f, 0.7f, 0.65f, 0.4f, 0.5f, 0.2f, 0.8f, 0.5f, 0.0f}};
  f.TERRAIN_BOUND_FACTOR_Y = {{0.5f, 0.5f, 0.45f, 0.4f, 0.25f, 0.3f, 0.1f, 0.7f, 0.3f, 0.0f}};
  f.TERRAIN_LASTBOUND_FACTOR_X = same(0.9f, 10);
  f.TERRAIN_LASTBOUND_FACTOR_Y = same(0.1f, 10);
  f.TERRAIN_FRICTION = {{0.25f, 0.25f, 0.1f, 0.2f, 0.8f, 0.5f, 1.5f, 0.1f, 0.3f, 2.0f}};
  //                         tree  leaf  grass flag  rock  pole  low pole
  f.OBJECT_BOUND_FACTOR_X = {{0.5f, 0.6f, 0.5f, 0.4f, 0.7f, 0.5f, 0.4f}};
  f.OBJECT_BOUND_FACTOR_Y = {{0.4f, 0.6f, 0.3f, 0.3f, 0.6f, 0.4f, 0.3f}};
  f.OBJECT_BOUND_BALL_SPIN_CONST = same(0.5f, 7);
  f.TOP_SPIN_ITEM_OBJECT_BOUND_FACTOR_X = f.TOP_SPIN_ITEM_OBJECT_BOUND_FACTOR_Y = same(0.05f, 7);
  f.SPIN_EFFECT_OBJECT_BOUND = same(1, 7);
  f.POLE_LOW_HEIGHT = 0.5f;
  f.TIME_LEAF_BOUND_LIMIT = 0.3f;
  f.CLUB_ANGLE_MIN_DIST = {{12, 13, 14, 15, 16, 17, 18, 20, 22, 24, 26, 28, 30, 33, 36, 39, 0, 0, 0}};
  f.CLUB_ANGLE_MAX_DIST = {{5, 5.5f, 6, 6.5f, 7, 7.5f, 8, 9.5f, 11, 12.5f, 14, 15.5f, 17, 18.5f, 21, 23.5f, 0, 0, 0}};
  f.CLUB_ATTACK_ANGLE = {{3, 3, 3, 3, 3, 3, 3, 2, 1, 0, -1, -2, -3, -3, -5, -7, 0, 0, 0}};
  // With the maxima below, the first sixteen ranges overlap, so a distance from 20 to 230 lies in
  // at least one of them. The last three are only 0.1 wide, such as 30 to 30.1.
  f.CLUB_MIN_DIST = {{190, 185, 180, 175, 170, 168, 163, 155, 151, 137, 127, 123, 116, 91, 85, 20, 30, 15, 5}};
  f.CLUB_MAX_DIST = {
      {230, 220, 210, 200, 190, 185, 180, 170, 160, 152, 140, 130, 124, 117, 92, 86, 30.1f, 15.1f, 5.1f}};
  f.GUIDE_RATE_MAX = 8;
  f.TOP_SPIN_ITEM_BOUND_FACTOR_X = f.TOP_SPIN_ITEM_BOUND_FACTOR_Y = same(0.1f, 10);
  f.TOP_SPIN_ITEM_BOUND_BACKSPIN_FACTOR = 0.5f;
  f.MAX_SLOW_ROLL = 0.5f;
  f.MAX_SLOW_ROLL_BREAK = 100;
  f.HOLE_UPPER_BOUND_FACTOR_X = 0.5f;
  f.HOLE_UPPER_BOUND_FACTOR_Y = 0.5f;
  f.SPIN_TOP_ACC = f.SPIN_BACK_ACC = 10;
  f.SPIN_TOP_VEL = f.SPIN_BACK_VEL = 0.5f;
  f.ADD_ANGLE_SIDE = 10;
  f.ADD_ANGLE_LOFT_FRONT = f.ADD_ANGLE_LOFT_BACK = 1;
  f.ADD_ANGLE_ATTACK_FRONT = f.ADD_ANGLE_ATTACK_BACK = 0.5f;
  f.MAX_OBJECT_STOP_VELOCITY = 1e-3f;
  f.CLUB_LASTBOUND_FACTOR_X = f.CLUB_LASTBOUND_FACTOR_Y = same(1, 19);
  f.MAX_SLOW_OBJECT_BOUND = 5;
  f.MAX_STOP_BOUND_COUNT = 30;
  return f;
}

inline golf::tb_Shot_Balance Balance() {
  golf::tb_Shot_Balance b;
  // The two aim tables have sixteen entries, three fewer than the tables by club, so an index
  // above 15 has no value in them.
  b.DEFAULT_AIM_RADIUS = std::vector<float>(16, 2.0f);
  b.AIM_SIZE_DOWN_PER_ACCURACY = std::vector<float>(16, 0.5f);
  b.AIM_GRADE_MAX = 5;
  b.POWER_DRAG_MAX = 1.2f;
  b.POW_DRAG_CRITICAL = 1.05f;
  b.WIND_EFFECT_POWER_RATE = {{0.2f, 0.5f, 1.0f}};
  b.CLUB_MIN_DISTANCE_RATE = std::vector<float>(19, 0.5f);
  b.AIM_POSITION_TO_HOLE_CONST = 0.9f;
  b.IMPACT_ARROW_BAD_RATE = 2;
  b.IMPACT_ARROW_ANGLE_ADJUST_UNIT = 20;
  b.SHOT_POWER_ON_IMPACT_ANGLE_ERROR = {{0, 0.05f, 0.1f}};
  b.SHOT_IMPACT_ANGLE_PERFECT = b.PUTTING_IMPACT_ANGLE_PERFECT = 2;
  b.SHOT_IMPACT_ANGLE_NICE = b.PUTTING_IMPACT_ANGLE_NICE = 8;
  b.SHOT_IMPACT_ANGLE_GOOD = b.PUTTING_IMPACT_ANGLE_GOOD = 15;
  return b;
}

// Flat ground without a cup nearby, on which a test decides what lies where.
struct Ground : TerrainModelFlat {
  std::function<SurfaceInfo(Vector3)> At;  // the surface at a place; without it there is the flat model's fairway

  // A wall that stands across the way to the north.
  ColliderObject Wall;
  // Infinity means no wall: the way to it is then infinite too and exceeds any finite distance of
  // a ray.
  float WallZ = std::numeric_limits<float>::infinity();
  bool CastObjects(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits,
                   const ColliderObject*& info) override {
    // Steps along the ray until z reaches the wall: from z 100 to a wall at 160 with direction.z
    // of 1 that is 60. A ray along the wall divides by zero, and the infinity or NaN that comes
    // out fails the comparisons below, so it is no hit.
    const float away = (WallZ - pos.z) / direction.z;
    info = away >= 0 && away <= distance ? &Wall : nullptr;
    // The normal points south whichever side the ball comes from. On a miss the hits stay
    // untouched.
    if (info != nullptr) hits[0] = {pos + direction * away, {0, 0, -1}, away, nullptr, 0, {}};
    return info != nullptr;
  }

  using TerrainModelFlat::GetPosInfo;
  bool GetPosInfo(Vector3 pos, SurfaceInfo& info, HOLE_TERRAIN_TYPE& holeType) override {
    if (!At) return TerrainModelFlat::GetPosInfo(pos, info, holeType);
    // A surface given by a function has no cup, whatever its type.
    holeType = HOLE_TERRAIN_TYPE::NONE;
    info = At(pos);
    // Derived here, so that a function has to give only height, normal and type.
    info.Group = Terrain::GetTerrainGroupFromTerrainType(info.Type);
    return info.Type != SURFACE::NOWHERE;
  }
  bool CastTerrain(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits,
                   TERRAIN_TYPE& type) override {
    if (!At) return TerrainModelFlat::CastTerrain(pos, direction, distance, hits, type);
    const SurfaceInfo below = At(pos);  // the surface counts as a plane
    type = below.Type;
    // Meets the ray with the plane through the surface point straight below. From 4 m above level
    // ground with direction (0.6, -0.8, 0) this is -4 / -0.8 = 5.
    const float away = Dot(Vector3{pos.x, below.Height, pos.z} - pos, below.Normal) / Dot(direction, below.Normal);
    // Written as a negation so that NaN is refused too; it comes up when a ray starts on the plane
    // and runs along it. The type has been set by then, even if there is no hit.
    if (type == SURFACE::NOWHERE || !(away >= 0 && away <= distance)) return false;
    hits[0] = {pos + direction * away, below.Normal, away, nullptr, 0, {}};
    return true;
  }
};

class World : public FlightHost {
 public:
  World() {
    TheTerrain().RegisterModel(Earth);
    TheTerrain().SetCurModel(TERRAIN_MODEL::FLAT);
    // Runs after the members are built, because the constants come from this object. A test that
    // changes the time steps calls it again.
    Model.InitFactor();
  }
  // The body runs before the members are destroyed, so the terrain lets go of the ground while it
  // still exists.
  ~World() override { TheTerrain().UnRegisterModel(TERRAIN_MODEL::FLAT); }

  const golf::FactorModel* FactorModel() override { return &Constants; }
  const golf::tb_Shot_Balance& ShotBalance() override { return Shots; }
  // A null pointer stands for no choice of clubs on the green, which is different from an empty
  // bag.
  const std::vector<CLUB>* Clubs(SURFACE surface) override { return surface == SURFACE::GREEN ? nullptr : &Bag; }

  // Stands above the tables and the model, so it is built before them and destroyed after them.
  // While it is being built, nothing may read the tables through this host yet.
  const UseHost<FlightHost> Used{*this};
  golf::FactorModel Constants = Factors();
  golf::tb_Shot_Balance Shots = Balance();
  std::vector<CLUB> Bag = {CLUB::TYPE_SW, CLUB::TYPE_9I, CLUB::TYPE_5I, CLUB::TYPE_1W};  // shortest first
  Ground Earth;
  BallPhysicModelParabola Model;

  // Looks the value up at each call, so changed constants count at once. It holds this object's
  // address and is of no use to a copy.
  BallPhysicModelParabola::GetPower Least = [this](CLUB club) {
    return BallFactors::Entry(Constants.CLUB_MIN_DIST, club);
  };
  BallPhysicModelParabola::GetPower Most = [this](CLUB club) {
    return BallFactors::Entry(Constants.CLUB_MAX_DIST, club);
  };

  // Far from the flat model's cup at (1, 1, 1).
  static constexpr Vector3 Start{100, 0.021335f, 100};

  // Aims a full shot over that distance to the north, with the club that suits it.
  void Aim(SwingInfoEx& swing, float distance) {
    // The height of the start equals the ball's radius, so the ball rests on ground at height 0.
    // The target has the same height.
    swing.srcPos = Start;
    swing.destPos = Start + Vector3{0, 0, distance};
    Model.FindSwingSpeedSync(swing, Least, Most);
  }
  // Aims a putt over that distance on level ground.
  void Putt(SwingInfoEx& swing, float distance) {
    swing.club = CLUB::TYPE_MP;
    swing.srcPos = Start;
    swing.destPos = Start + Vector3{0, 0, distance};
    // Sets the club, both places and the speed. Spin, wind and angles of a shot that is used again
    // stay as they were.
    swing.swingspeed = TheBall().CalPuttingSwingSpeed(distance);
  }
  void Fly(SwingInfoEx& swing, BallTrajectoryData& data) {
    Model.FireInit(swing, data);
    // Each call flies a further part and returns true while there is more, so the work is done in
    // the condition.
    while (Model.FireProcess(swing, data)) {
    }
  }
};

// Adds the bits of a position to a checksum.
inline std::uint32_t Mix(std::uint32_t sum, Vector3 position) {
  for (const float value : {position.x, position.y, position.z}) {
    std::uint32_t bits;
    // Copies the bits without converting the number, so even 0 and -0 give different sums.
    std::memcpy(&bits, &value, sizeof bits);
    // The exclusive or comes before the multiplication, which makes the order of the values count.
    // Unsigned numbers wrap around by definition, so the result is the same everywhere.
    sum = (sum ^ bits) * 16777619u;
  }
  return sum;
}

// A checksum over the bits of all positions.
inline std::uint32_t Checksum(const BallTrajectoryData& data, std::uint32_t sum = 2166136261u) {
  // A sum from an earlier flight can be passed in to chain several flights. Without positions it
  // comes back unchanged.
  for (int i = 0; i < data.mBallPosCount; ++i) sum = Mix(sum, data.mBallPos[i]);
  return sum;
}

// A checksum over flights of many kinds.
inline std::uint32_t Fingerprint() {
  World world;
  BallTrajectoryData data;
  std::uint32_t sum = 2166136261u;
  const auto fly = [&](SwingInfoEx& swing) {
    world.Fly(swing, data);
    sum = Checksum(data, sum);
  };
  // The distances run from 12 to 12 + 23 * 9.7 = 235.1 m. Wind, top spin and side spin repeat
  // after 2, 5 and 3 shots, so the same mix would return only after 30, and no two of the 24 shots
  // share it.
  for (int i = 0; i < 24; ++i) {
    const float step = static_cast<float>(i);
    SwingInfoEx swing;
    world.Aim(swing, 12 + step * 9.7f);
    swing.useWind = i % 2 == 0;
    swing.windDir = i * 37;
    swing.windPower = step * 0.3f;
    swing.topspin = static_cast<float>(i % 5) * 0.5f - 1;
    swing.sidespin = static_cast<float>(i % 3) * 0.5f - 0.5f;
    swing.SetAngle(step * 0.7f - 8, 1.3f);
    fly(swing);
  }
  world.Earth.At = [](Vector3 pos) {
    const Vector3 normal = Vector3{0.03f, 1, 0.02f}.Normalized();
    // Height and normal have to describe the same plane: a fall of 0.03 per metre east and 0.02
    // per metre north belongs to a normal along (0.03, 1, 0.02).
    return SurfaceInfo{(pos.x - World::Start.x) * -0.03f + (pos.z - World::Start.z) * -0.02f, normal, SURFACE::GREEN};
  };
  for (const float distance : {0.7f, 3.0f, 9.0f, 21.0f}) {
    SwingInfoEx swing;
    world.Putt(swing, distance);
    fly(swing);
  }
  return sum;
}

}  // namespace flight

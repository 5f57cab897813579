#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/Missing.hpp"
#include "engine/maths/Vector.hpp"
#include "protocol/BattleEnums.hpp"

namespace golf {
struct FactorModel;
}

// Where the flight simulator gets its numbers: the current physics table, what follows from it, and sums over its
// columns. Metres, milliseconds, revolutions per millisecond; angles in degrees unless said.
class BallFactors {
 public:
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;
  using CLUB_GROUP = PinewickRTNetClass::CLUB_GROUP;
  using TERRAIN_TYPE = PinewickRTNetClass::TERRAIN_TYPE;
  using TERRAIN_GROUP = PinewickRTNetClass::TERRAIN_GROUP;
  using Column = Maybe<std::vector<float>>;

  static BallFactors& Instance() {
    static BallFactors instance;
    return instance;
  }

  // Keeps a copy. A table that a flight can't run with is logged and leaves no current model.
  void SetFactor(const golf::FactorModel* model);
  // None until a sound table was set.
  const golf::FactorModel* mCurModel = nullptr;
  // Throws Missing when there is none.
  const golf::FactorModel& Model() const {
    if (mCurModel == nullptr) ThrowMissing("no physics table is loaded");
    return *mCurModel;
  }

  float BALL_DIAMETER = 0;
  float BALL_AREA = 0.0013267f;
  float BALL_CIRCUM = 0;
  float HOLE_MESH_DIAMETER = 0;
  float HOLE_IN_ADJUST = 1;
  bool HOLE_IN_ADJUST_APPLY = false;
  float HOLE_DIAMETER = 0;
  float HOLE_RADIUS = 0;
  float HOLE_DEPTH = 0;  // set by the terrain model that sizes the cup
  int MAX_GUIDE_POINT = 30;
  float TIME_DELTA_UNIT = 50;
  // Parts of the spin that are left after a second.
  float SPIN_REDUCE_RATE_ROLL = 0;
  float SPIN_REDUCE_RATE_ROLL_GREEN = 0;
  float SPIN_REDUCE_RATE_FLY = 0;
  std::array<Vector2, 19> EFFECT_BOUND_FIRST{};  // bounce along the surface and along its normal, by club type

  // The time that one recorded sample stands for.
  float TIME_DELTA_MIN() const { return Model(), TIME_DELTA_UNIT; }

  // An entry of a column; 0 outside it.
  static float Entry(const Column& column, int index);
  template <class E>
  static float Entry(const Column& column, E index) {
    return Entry(column, static_cast<int>(index));
  }
  // An entry by surface group. Surfaces that a column doesn't reach count as road.
  static float GroupEntry(const Column& column, TERRAIN_GROUP group);

  // --- Clubs
  static bool IsPutter(CLUB_TYPE type) { return type > CLUB_TYPE::TYPE_SW; }
  static bool IsDriver(CLUB_TYPE type) { return type == CLUB_TYPE::TYPE_1W; }
  static bool IsWood(CLUB_TYPE type) { return IsDriver(type); }
  static CLUB_GROUP GetClubGroup(CLUB_TYPE type);
  // The shortest club of the table that goes farther than this, and how far; the driver when none does.
  CLUB_TYPE CalClub(float distance, float& maxDistance) const;
  // The launch angle of a club whose longest shot is clubmax.
  float CalClubAngle(CLUB_TYPE club, float clubmax) const;
  float CalClubAngle(CLUB_TYPE club, float minDist, float maxDist, float clubmax) const;
  static float CalClubAngle(float minAngle, float maxAngle, float minDist, float maxDist, float clubMax);
  float CalClubTopSpin(float ballspeedKmph, float yangle, CLUB_TYPE type) const;
  float GetClubDistanceRate(CLUB_TYPE type, float distance) const;
  // The speed in km/h at which a ball on the green stops after that distance.
  float CalPuttingSwingSpeed(float distance) const;

  // The scale of the aim circle; `control` is the club's accuracy.
  float GetAimScale(CLUB_TYPE type, float distance, int control) const;

  // --- Launch
  // What top spin takes from the loft and from the attack angle.
  float CalTopSpinLoft(float topspin) const;
  float CalTopSpinAttack(float topspin) const;
  // The spin as a vector: top spin about the horizontal axis square to the flight, side spin about the vertical one.
  static Vector3 CalSpin(float tspin, float sspin, Vector3 velocity);
  // The velocity of a ball sent along `direction`, raised by yangle radians and turned aside by xzangle degrees.
  static Vector3 CalBallVector(Vector3 direction, float speedKmph, float yangle, float xzangle);
  // The same in a plane: x goes ahead and y up.
  static Vector3 CalBallVector(float speedKmph, float angle);
  static float CalBallAnlge(float clubLoft);      // in radians, from degrees
  static float CalAirDensity(float temperature);  // kg/m³, from °C
  static float MPH2MS(float milePerHour);         // metres in a second

  // --- Contact with the ground
  bool IsDownCollisionHeight(float destY, Vector3 normal, float destTerrainY, TERRAIN_TYPE type) const;
  bool IsDownCollisionRoll(Vector3 velocity, Vector3 move, Vector3 normal, TERRAIN_TYPE type) const;
  // How high the ball's centre stands above ground whose normal has this y.
  float BallHeightOffsetWithNormal(float y, TERRAIN_GROUP group) const;

 private:
  BallFactors() = default;

  std::shared_ptr<const golf::FactorModel> _model;
};

inline BallFactors& TheBall() { return BallFactors::Instance(); }
// The columns of the current physics table.
inline const golf::FactorModel& TheFactors() { return TheBall().Model(); }

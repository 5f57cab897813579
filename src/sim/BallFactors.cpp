/*
 * Turns a table of tuning factors into the numbers a ball simulation needs: club choice, launch
 * angle, speed and spin, aim size, and tests for touching the ground. SetFactor comes first, since
 * it checks the table, keeps a copy and derives the ball, hole and spin constants from it. The
 * formulas that depend on the table read that copy through Model(), mostly by way of Entry, which
 * answers 0 for an index outside a column. The static ones work from their arguments alone.
 */
#include "sim/BallFactors.hpp"

#include <algorithm>
#include <string>

#include "engine/host/Log.hpp"
#include "engine/maths/Math.hpp"
#include "sim/FlightHost.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "tables/rows/FactorModel.hpp"
#include "tables/rows/ShotBalance.hpp"

using PinewickRTNetClass::CLUB_TYPE;
using PinewickRTNetClass::TERRAIN_GROUP;
using PinewickRTNetClass::TERRAIN_TYPE;

namespace {

// These are least lengths, not exact ones: 19 entries cover the indexes 0 to 18, and a longer
// column passes as well.
constexpr std::size_t Clubs = 19, Objects = 7, Groups = 10;
constexpr std::size_t GroupsToRoad = 8;  // enough where missing groups count as road

// Names what is wrong with a table; empty when a flight can run with it.
std::string_view faultOf(const golf::FactorModel& model) {
  using Model = golf::FactorModel;
  // The member pointer lets one loop check columns of different names.
  struct Rule {
    std::string_view Name;
    BallFactors::Column Model::*Column;
    std::size_t Least;
  };
// Makes the reported name and the member from the same word, so the two can't drift apart.
#define COLUMN(name, least) \
  Rule { #name, &Model::name, least }
  static constexpr Rule rules[] = {
      COLUMN(EFFECT_BOUND_FIRST_X, Clubs),
      COLUMN(EFFECT_BOUND_FIRST_Y, Clubs),
      COLUMN(CLUB_ANGLE_MIN_DIST, Clubs),
      COLUMN(CLUB_ANGLE_MAX_DIST, Clubs),
      COLUMN(CLUB_ATTACK_ANGLE, Clubs),
      COLUMN(CLUB_MIN_DIST, Clubs),
      COLUMN(CLUB_MAX_DIST, Clubs),
      COLUMN(CLUB_LASTBOUND_FACTOR_X, Clubs),
      COLUMN(CLUB_LASTBOUND_FACTOR_Y, Clubs),
      COLUMN(SPIN_INIT_ANGLE_RATE, Number(CLUB_TYPE::TYPE_AW) + 1),  // stands in for the shorter clubs
      COLUMN(OBJECT_BOUND_FACTOR_X, Objects),
      COLUMN(OBJECT_BOUND_FACTOR_Y, Objects),
      COLUMN(OBJECT_BOUND_BALL_SPIN_CONST, Objects),
      COLUMN(TOP_SPIN_ITEM_OBJECT_BOUND_FACTOR_X, Objects),
      COLUMN(TOP_SPIN_ITEM_OBJECT_BOUND_FACTOR_Y, Objects),
      COLUMN(SPIN_EFFECT_OBJECT_BOUND, Objects),
      COLUMN(ROLL_GRADIENT_EFFECT, Groups),
      COLUMN(SPIN_EFFECT_TERRAIN_BOUND, Groups),
      COLUMN(TOP_SPIN_ITEM_BOUND_FACTOR_X, Groups),
      COLUMN(TOP_SPIN_ITEM_BOUND_FACTOR_Y, Groups),
      COLUMN(MIN_STOP_NORMAL_Y, GroupsToRoad),
      COLUMN(TERRAIN_FRICTION, GroupsToRoad),
      COLUMN(TERRAIN_BOUND_FACTOR_X, GroupsToRoad),
      COLUMN(TERRAIN_BOUND_FACTOR_Y, GroupsToRoad),
      COLUMN(TERRAIN_LASTBOUND_FACTOR_X, GroupsToRoad),
      COLUMN(TERRAIN_LASTBOUND_FACTOR_Y, GroupsToRoad),
  };
#undef COLUMN
  // Stops at the first column that is too short. A missing column counts as empty and so fails
  // too.
  for (const Rule& rule : rules) {
    if ((model.*rule.Column).OrEmpty().size() < rule.Least) return rule.Name;
  }
  // Samples and steps are counted in these times.
  if (!(model.TIME_DELTA_ROLL_GREEN > 0)) return "TIME_DELTA_ROLL_GREEN";
  // Written as a negated comparison so that NaN is refused along with zero and negative values.
  if (!(model.TIME_DELTA_ROLL_OUTGREEN > 0)) return "TIME_DELTA_ROLL_OUTGREEN";
  if (!(model.TIME_DELTA_FLY > 0)) return "TIME_DELTA_FLY";
  return {};
}

// The table holds half-lives in thousands of seconds.
float leftAfterSecond(float halfLife) { return Math::Exp2(-0.001f / halfLife); }

}  // namespace

// Takes over a table only if faultOf finds nothing wrong. A null or unusable one is logged and
// leaves no model set, not even the earlier one.
void BallFactors::SetFactor(const golf::FactorModel* model) {
  const std::string_view fault = model != nullptr ? faultOf(*model) : "not loaded";
  if (!fault.empty()) {
    Log::Error("BallFactors: the table FactorModel can't be used: " + std::string(fault));
    _model.reset();
    mCurModel = nullptr;
    return;
  }
  // mCurModel points into this copy, not at the caller's object, so the two members have to change
  // together.
  _model = std::make_shared<const golf::FactorModel>(*model);
  mCurModel = _model.get();
  TIME_DELTA_UNIT = mCurModel->TIME_DELTA_ROLL_GREEN;
  for (std::size_t club = 0; club < EFFECT_BOUND_FIRST.size(); ++club) {
    EFFECT_BOUND_FIRST[club] = {Entry(mCurModel->EFFECT_BOUND_FIRST_X, club),
                                Entry(mCurModel->EFFECT_BOUND_FIRST_Y, club)};
  }
  // The order matters from here on, as each size builds on the one before. A radius of 0.02 and a
  // hole rate of 2.5 give a ball diameter of 0.04 and a hole mesh of 0.1.
  BALL_DIAMETER = mCurModel->BALL_RADIUS + mCurModel->BALL_RADIUS;
  BALL_CIRCUM = BALL_DIAMETER * Math::Pi;
  HOLE_MESH_DIAMETER = BALL_DIAMETER * mCurModel->HOLE_RADIUS_RATE;
  // With the adjustment switched off, the hole that counts is as wide as its mesh.
  if (!HOLE_IN_ADJUST_APPLY) HOLE_IN_ADJUST = 1;
  HOLE_DIAMETER = HOLE_MESH_DIAMETER * HOLE_IN_ADJUST;
  HOLE_RADIUS = HOLE_DIAMETER * 0.5f;
  // A table value of 0.001 is a half-life of one second and leaves 0.5 of the spin after a second;
  // 0.002 leaves about 0.71.
  SPIN_REDUCE_RATE_ROLL = leftAfterSecond(mCurModel->SPIN_REDUCE_RATE_ROLL);
  SPIN_REDUCE_RATE_ROLL_GREEN = leftAfterSecond(mCurModel->SPIN_REDUCE_RATE_ROLL_GREEN);
  SPIN_REDUCE_RATE_FLY = leftAfterSecond(mCurModel->SPIN_REDUCE_RATE_FLY);
}

float BallFactors::Entry(const Column& column, int index) {
  const std::vector<float>& list = column.OrEmpty();
  return index >= 0 && index < static_cast<int>(list.size()) ? list[index] : 0;
}

float BallFactors::GroupEntry(const Column& column, TERRAIN_GROUP group) {
  const int index = Number(group);
  const int count = static_cast<int>(column.OrEmpty().size());
  // A group the column has no entry for behaves like road.
  return Entry(column, index >= 0 && index < count ? index : Number(TERRAIN_GROUP::ROAD));
}

// Looks up the club's distance range; the next overload adds its angle range, and the last one
// does the arithmetic.
float BallFactors::CalClubAngle(CLUB_TYPE club, float clubmax) const {
  return CalClubAngle(club, Entry(Model().CLUB_MIN_DIST, club), Entry(Model().CLUB_MAX_DIST, club), clubmax);
}

float BallFactors::CalClubAngle(CLUB_TYPE club, float minDist, float maxDist, float clubmax) const {
  return CalClubAngle(Entry(Model().CLUB_ANGLE_MIN_DIST, club), Entry(Model().CLUB_ANGLE_MAX_DIST, club), minDist,
                      maxDist, clubmax);
}

float BallFactors::CalClubAngle(float minAngle, float maxAngle, float minDist, float maxDist, float clubMax) {
  // Equal distances would divide by zero below. This way out also skips the lower limit of 1.
  if (minDist >= maxDist) return minAngle;
  // Linear between the two ends: angles 10 to 14 over distances 100 to 200 give 12 at 150. A
  // clubMax outside the range is not clamped and carries the line on.
  const float angle = minAngle + ((clubMax - minDist) * (maxAngle - minAngle)) / (maxDist - minDist);
  return angle < 1 ? 1 : angle;
}

// The range tests rely on the order of the CLUB_TYPE values. Whatever fits no range counts as a
// putter.
BallFactors::CLUB_GROUP BallFactors::GetClubGroup(CLUB_TYPE type) {
  if (IsDriver(type)) return CLUB_GROUP::DRIVER;
  if (type >= CLUB_TYPE::TYPE_2W && type <= CLUB_TYPE::TYPE_5W) return CLUB_GROUP::WOOD;
  if (type >= CLUB_TYPE::TYPE_HB && type <= CLUB_TYPE::TYPE_9I) return CLUB_GROUP::IRON;
  if (type >= CLUB_TYPE::TYPE_PW && type <= CLUB_TYPE::TYPE_SW) return CLUB_GROUP::WEDGE;
  return CLUB_GROUP::PUTTER;
}

CLUB_TYPE BallFactors::CalClub(float distance, float& maxDistance) const {
  // Searches down from TYPE_SP for the first club whose CLUB_MIN_DIST entry is above the distance,
  // and ends at club 0 if there is none. With 200, 180 and 150 for clubs 0, 1 and 2 and less for
  // the later ones, a distance of 160 gives club 1.
  int club = Number(CLUB_TYPE::TYPE_SP);
  while (club > 0 && !(Entry(Model().CLUB_MIN_DIST, club) > distance)) --club;
  maxDistance = Entry(Model().CLUB_MIN_DIST, club);
  return CLUB_TYPE(club);
}

float BallFactors::CalClubTopSpin(float ballspeedKmph, float yangle, CLUB_TYPE type) const {
  // faultOf accepts a column that ends at TYPE_AW, so a later club is reported and then uses that
  // entry.
  if (Number(type) >= static_cast<int>(Model().SPIN_INIT_ANGLE_RATE.OrEmpty().size())) {
    Host<FlightHost>().ReportProcessError("BallFactors", "SPIN_INIT_ANGLE_RATE invalid index:" + EnumName(type));
    type = CLUB_TYPE::TYPE_AW;
  }
  const float angle = Entry(Model().SPIN_INIT_ANGLE_RATE, type) * yangle;
  const float metresPerSecond = Util::KMPH2MPMS(ballspeedKmph) * 1000;
  // At 50 metres per second an angle of 20 gives 20 * 50 * 5 = 5000 turns a minute, and one of 40
  // gives 40 * 50 * 4 = 8000, before the change to milliseconds.
  return Util::RPM2RPMS((angle * metresPerSecond) * (angle > 30 ? 4.0f : 5.0f));
}

float BallFactors::GetClubDistanceRate(CLUB_TYPE type, float distance) const {
  return Math::Clamp01(distance / Entry(Model().CLUB_MAX_DIST, type));
}

float BallFactors::CalPuttingSwingSpeed(float distance) const {
  const float friction = Entry(Model().TERRAIN_FRICTION, TERRAIN_GROUP::GREEN);
  // This is v = sqrt(2 * a * d), the speed that friction uses up over the distance, so twice the
  // distance needs about 1.41 times the speed. The distance must not be negative.
  return Util::MPMS2KMPH(
      std::sqrt(friction * ((distance + distance) * Model().GRAVITY_MPMS) * Model().ROLL_FRICTION_EFFECT));
}

float BallFactors::GetAimScale(CLUB_TYPE type, float distance, int control) const {
  const golf::tb_Shot_Balance& balance = Host<FlightHost>().ShotBalance();
  const int index = Number(type);
  if (index >= static_cast<int>(balance.DEFAULT_AIM_RADIUS.OrEmpty().size())) return 1;
  const float base = Entry(balance.DEFAULT_AIM_RADIUS, index) * balance.AIM_GRADE_MAX;
  if (index >= static_cast<int>(balance.AIM_SIZE_DOWN_PER_ACCURACY.OrEmpty().size())) return base;
  const float perAccuracy = Entry(balance.AIM_SIZE_DOWN_PER_ACCURACY, index);
  // Each point of control takes perAccuracy percent off the base. A base of 10, perAccuracy 2 and
  // control 5 give 9; at half the club's distance that becomes 4.5, and 0.45 is returned.
  const float scale = base + ((base * perAccuracy) * static_cast<float>(control)) * -0.01f;
  return std::max(scale * GetClubDistanceRate(type, distance), 0.1f) * 0.1f;
}

float BallFactors::CalTopSpinLoft(float topspin) const {
  return topspin * (topspin >= 0 ? Model().ADD_ANGLE_LOFT_FRONT : Model().ADD_ANGLE_LOFT_BACK);
}

float BallFactors::CalTopSpinAttack(float topspin) const {
  return topspin * (topspin > 0 ? Model().ADD_ANGLE_ATTACK_FRONT : Model().ADD_ANGLE_ATTACK_BACK);
}

Vector3 BallFactors::CalSpin(float tspin, float sspin, Vector3 velocity) {
  const float speed = Util::GetMagXZ(velocity);
  // Without horizontal motion there is no heading to lay the top spin across, and the division
  // below would fail.
  if (speed <= 0) return {0, sspin, 0};
  // The top spin axis lies flat and at right angles to the travel: moving along z with a tspin of
  // 5 gives x = -5 and z = 0.
  return {-(tspin * (velocity.z / speed)), sspin, (velocity.x / speed) * tspin};
}

Vector3 BallFactors::CalBallVector(Vector3 direction, float speedKmph, float yangle, float xzangle) {
  const Vector3 heading = Util::GetXZVector(direction).Normalized();
  // xzangle comes in degrees but yangle in radians, as CalBallAnlge returns it. A turn of 90 takes
  // a heading along x to one along z.
  const float turn = xzangle * Math::ToRadians;
  const float sy = Math::Sin(turn), cy = Math::Cos(turn);
  const float x = cy * heading.x - sy * heading.z;
  const float z = sy * heading.x + cy * heading.z;
  const float se = Math::Sin(yangle), ce = Math::Cos(yangle);
  const float speed = Util::KMPH2MPMS(speedKmph);
  return {speed * (ce * x), se * speed, speed * (ce * z)};
}

Vector3 BallFactors::CalBallVector(float speedKmph, float angle) {
  const float speed = Util::KMPH2MPMS(speedKmph);
  return {Math::Cos(angle) * speed, Math::Sin(angle) * speed, 0};
}

float BallFactors::CalBallAnlge(float clubLoft) { return ((clubLoft + 3) / 180) * Math::Pi; }
// The ideal gas law for dry air at 100000 pascals, with the temperature in Celsius: 15 degrees
// gives about 1.21 kilograms per cubic metre.
float BallFactors::CalAirDensity(float temperature) { return 100000 / ((temperature + 273.15f) * 287.058f); }
float BallFactors::MPH2MS(float milePerHour) { return milePerHour * 1.4666667f * 0.3048006f; }

bool BallFactors::IsDownCollisionHeight(float destY, Vector3 normal, float destTerrainY, TERRAIN_TYPE type) const {
  // On a slope the ball's centre sits radius / normal.y above the ground, measured straight down:
  // 0.02 / 0.8 = 0.025. normal.y must not be zero.
  if (destY - Model().BALL_RADIUS / normal.y > destTerrainY) return false;
  // A centre already at or below the ground counts only over the hole.
  return destY > destTerrainY || type == TERRAIN_TYPE::HOLE;
}

bool BallFactors::IsDownCollisionRoll(Vector3 velocity, Vector3 move, Vector3 normal, TERRAIN_TYPE type) const {
  if (type == TERRAIN_TYPE::WATERHAZARD) return true;
  // Negative when the ball moves into the surface, hence the changed sign in the next test.
  const float speed = Dot(velocity, normal);
  if (Model().MIN_BOUND_VELOCITY < -speed && Terrain::IsBoundAngle(move, normal)) return true;
  return speed < 0 && Terrain::IsBoundNormal(normal);
}

float BallFactors::BallHeightOffsetWithNormal(float y, TERRAIN_GROUP group) const {
  if (y > Model().MIN_ROLL_NORMAL_Y) return Model().BALL_RADIUS;
  // Keeps the divisor from getting too small on steep ground. With a radius of 0.02 and a table
  // entry of 0.75 the limit is 0.25, so a y of 0.5 gives 0.04, while 0.1 gives 0.08 instead of
  // 0.2.
  const float least = 1 - GroupEntry(Model().MIN_STOP_NORMAL_Y, group);
  return Model().BALL_RADIUS / (least < y ? y : least);
}

#include "sim/Terrain.hpp"

#include <algorithm>
#include <cctype>

#include "engine/Math.hpp"
#include "engine/Missing.hpp"
#include "sim/BallFactors.hpp"
#include "sim/Util.hpp"
#include "tables/rows/FactorModel.hpp"

namespace {

// Above any course.
constexpr float SkyHeight = 1000;
constexpr int RimStep = 10;  // degrees
// How far over the rim a ball must be to escape, in ball radiuses.
constexpr float RimEscape = 0.5f;

const BallFactors& ball() { return BallFactors::Instance(); }
const golf::FactorModel& factors() {
  const golf::FactorModel* model = ball().mCurModel;
  if (model == nullptr) ThrowMissing("no physics table is loaded");
  return *model;
}

}  // namespace

Terrain& Terrain::Instance() {
  static Terrain instance;
  return instance;
}

void Terrain::RegisterModel(TerrainModelBase& model) { _models[model.TerrainModel()] = &model; }

void Terrain::UnRegisterModel(TERRAIN_MODEL type) {
  const auto found = _models.find(type);
  if (found == _models.end()) return;
  if (_model == found->second) _model = nullptr;
  _models.erase(found);
}

void Terrain::SetCurModel(TERRAIN_MODEL type) {
  const auto found = _models.find(type);
  if (found == _models.end()) ThrowMissing("no terrain model of this kind is registered");
  _model = found->second;
}

TerrainModelBase& Terrain::model() const {
  if (_model == nullptr) ThrowMissing("no terrain model is set");
  return *_model;
}

Terrain::TERRAIN_TYPE Terrain::GetTerrainType(Vector3 pos) const {
  return _model == nullptr ? TERRAIN_TYPE::NOWHERE : _model->GetTerrainType(pos);
}

Vector3 Terrain::GetSnappedPos(Vector3 pos, bool ignoreHolecup) const {
  TERRAIN_TYPE unused;
  return GetSnappedPos(pos, unused, ignoreHolecup);
}

Vector3 Terrain::GetSnappedPos(Vector3 pos, TERRAIN_TYPE& type, bool ignoreHolecup) const {
  const bool before = model().IgnoreHolecup();
  model().SetIgnoreHolecup(ignoreHolecup);
  const Vector3 snapped = model().GetSnappedPos({pos.x, SkyHeight, pos.z}, type);
  model().SetIgnoreHolecup(before);
  return snapped;
}

Vector3 Terrain::GetHolePos(TERRAIN_MODEL type) const {
  const auto found = _models.find(type);
  if (found == _models.end()) ThrowMissing("no terrain model of this kind is registered");
  return found->second->GetHolePos();
}

float Terrain::GetHoleDistance(Vector3 pos) const { return Util::GetXZDistance(GetHolePos(), pos); }
float Terrain::GetHoleCupBallHegiht() const { return GetHoleCupBottomHegiht() + factors().BALL_RADIUS; }
float Terrain::GetHoleCupOutRange() const { return ball().HOLE_RADIUS + factors().BALL_RADIUS; }

float Terrain::GetHolecupOutPos(Vector3 pos) const {
  const Vector3 hole = GetHolePos();
  // The bearing has no sign: a point west of the cup reads the rim at its mirror image in the east.
  const float bearing = Angle({pos.x - hole.x, 0, pos.z - hole.z}, Vector3::Forward());
  int index = Math::ToInt(bearing / RimStep);
  if (bearing + 5 >= static_cast<float>((index + 1) * RimStep)) ++index;
  return static_cast<std::size_t>(index) < _rimHeights.size() ? _rimHeights[index] : pos.y;
}

bool Terrain::IsInHolecupXZ(Vector3 pos) const { return ball().HOLE_RADIUS > GetHoleDistance(pos); }
bool Terrain::IsAroundHolecup(Vector3 pos) const { return ball().HOLE_DIAMETER > GetHoleDistance(pos); }
bool Terrain::IsHoleBottomCollision(float destY) const {
  return destY <= GetHoleCupBottomHegiht() + factors().BALL_RADIUS * 1.1f;
}
bool Terrain::IsHoleUpperBound(Vector3 hitPos) const {
  return GetHolecupOutPos(hitPos) - factors().BALL_RADIUS < hitPos.y;
}
bool Terrain::IsHoleUpperBoundEscape(Vector3 hitPos) const {
  return GetHolecupOutPos(hitPos) - factors().BALL_RADIUS * RimEscape < hitPos.y;
}
bool Terrain::IsHoleCupUpperBoundVelocity(Vector3 velocity) { return std::abs(velocity.Normalized().y) > 0.8f; }
bool Terrain::IsHoleCupEdgeXZ(Vector3 pos) const {
  const float reach = GetHoleDistance(pos) + factors().BALL_RADIUS, rim = ball().HOLE_DIAMETER * 0.5f;
  return reach <= rim && reach >= rim - factors().BALL_RADIUS;
}
bool Terrain::IsHoleCupEdgeY(Vector3 pos) const {
  const float rim = GetHolePos().y;
  return rim < pos.y && pos.y < rim + factors().BALL_RADIUS;
}

bool Terrain::IsBallPosIsOnTee(Vector3 worldPos) const {
  return ball().BALL_DIAMETER >= Distance(_ballPosOnTee, worldPos);
}
bool Terrain::IsTeeShot(Vector3 pos, TERRAIN_TYPE type) const {
  return (type == TERRAIN_TYPE::TEE || type == TERRAIN_TYPE::NOWHERE) && _ballPosOnTee == pos;
}

bool Terrain::IsStopSpeed(Vector3 velocity) { return velocity.Magnitude() < factors().MAX_STOP_VELOCITY; }
bool Terrain::IsStopAccelation(Vector3 acceleration) {
  return acceleration.Magnitude() < factors().MAX_STOP_ACCELLATION;
}
bool Terrain::IsStopNormal(Vector3 normal, TERRAIN_GROUP group) {
  return normal.y > BallFactors::GroupEntry(factors().MIN_STOP_NORMAL_Y, group);
}
bool Terrain::IsRollToFlyHeight(float current, float next) { return factors().ROLL_MIN_FLY_HEGIHTGAP < current - next; }
bool Terrain::IsBoundNormal(Vector3 normal) { return normal.y <= factors().MIN_ROLL_NORMAL_Y; }
bool Terrain::IsBoundAngle(Vector3 direction, Vector3 normal) {
  return factors().MIN_BOUND_DEGREE < std::abs(Angle(direction, normal)) - 90;
}

Vector2 Terrain::GetBoundFactor(bool first, TERRAIN_GROUP group, CLUB_TYPE club) {
  const golf::FactorModel& f = factors();
  const Vector2 byClub =
      first && !BallFactors::IsPutter(club) ? ball().EFFECT_BOUND_FIRST[Number(club)] : Vector2{1, 1};
  return {byClub.x * BallFactors::GroupEntry(f.TERRAIN_BOUND_FACTOR_X, group),
          byClub.y * BallFactors::GroupEntry(f.TERRAIN_BOUND_FACTOR_Y, group)};
}
Vector2 Terrain::GetLastBoundFactor(TERRAIN_GROUP group, CLUB_TYPE club) {
  const golf::FactorModel& f = factors();
  return {BallFactors::GroupEntry(f.TERRAIN_LASTBOUND_FACTOR_X, group) *
              BallFactors::Entry(f.CLUB_LASTBOUND_FACTOR_X, club),
          BallFactors::GroupEntry(f.TERRAIN_LASTBOUND_FACTOR_Y, group) *
              BallFactors::Entry(f.CLUB_LASTBOUND_FACTOR_Y, club)};
}
float Terrain::GetFrictionFactor(TERRAIN_GROUP group) {
  return BallFactors::GroupEntry(factors().TERRAIN_FRICTION, group);
}

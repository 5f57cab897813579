/*
 * Answers what a ball meets: which kind of ground or obstacle a collider is, where the ground lies
 * under a point, where cup and tee are, and whether a ball may stop, roll or bounce. Init picks
 * the current model, records the colliders of the HolePreset, starts the models and then measures
 * cup rim and tee through them, so the models have to be registered before it. Ray hits are looked
 * up by collider in two tables, one for ground and one for obstacles.
 */
#include "sim/Terrain.hpp"

#include <algorithm>

#include "engine/Missing.hpp"
#include "engine/host/Log.hpp"
#include "engine/maths/Math.hpp"
#include "engine/physics/MeshCollider.hpp"
#include "engine/physics/MeshRenderer.hpp"
#include "engine/text/Text.hpp"
#include "sim/BallFactors.hpp"
#include "sim/HolePreset.hpp"
#include "sim/Util.hpp"
#include "tables/rows/FactorModel.hpp"

namespace {

// Above any course.
constexpr float SkyHeight = 1000;
constexpr int RimStep = 10;  // degrees
// How far over the rim a ball must be to escape, in ball radiuses.
constexpr float RimEscape = 0.5f;

// Looked up on every call, so a newly chosen table takes effect at once. Throws while none is
// loaded.
const golf::FactorModel& factors() {
  const golf::FactorModel* model = TheBall().mCurModel;
  if (model == nullptr) ThrowMissing("no physics table is loaded");
  return *model;
}

// Between the normals of the triangle's corners.
Vector3 smoothNormal(const RaycastHit& hit, const Mesh& mesh, const std::vector<int>& triangles) {
  const std::vector<Vector3>& normals = mesh.Normals;
  // Falls back to the flat normal when the hit names no triangle or the mesh lacks a normal for
  // each vertex.
  if (hit.TriangleIndex < 0 || normals.size() != mesh.Vertices.size()) return hit.Normal;
  // Each triangle takes three indices: triangle 5 starts at index 15.
  const int* corners = &triangles[static_cast<std::size_t>(hit.TriangleIndex) * 3];
  const Vector3 weights = hit.Barycentric;
  const Vector3 normal =
      (normals[corners[0]] * weights.x + normals[corners[1]] * weights.y) + normals[corners[2]] * weights.z;
  // Mesh normals are in the object's own space and have to turn with it.
  return hit.Collider->Component->Object().Rotation() * normal.Normalized();
}

}  // namespace

Terrain::Terrain() = default;
Terrain::~Terrain() = default;

void Terrain::Init(int teeIndex) {
  SetCurModel(TERRAIN_MODEL::REF);
  InitColliders();
  for (const auto& [type, model] : _models) {
    if (!model->IsDestroyed()) model->Init();
  }
  initRimHeights();
  initTeePos(teeIndex);
}

// --- Models

void Terrain::RegisterModel(TerrainModelBase& model) { _models[model.TerrainModel()] = &model; }

void Terrain::UnRegisterModel(TERRAIN_MODEL type) {
  const auto found = _models.find(type);
  if (found != _models.end()) UnRegisterModel(*found->second);
}

// Takes a model out, unless another one of its kind has its place already: the next hole's, when scenes change.
void Terrain::UnRegisterModel(const TerrainModelBase& model) {
  if (_model == &model) _model = nullptr;
  std::erase_if(_models, [&](const auto& entry) { return entry.second == &model; });
}

void Terrain::SetTerrainMesh(const MeshFilter& mesh) {
  for (const auto& [type, model] : _models) {
    model->SetTerrainMesh(mesh);
    model->Init();
  }
}

void Terrain::SetCurModel(TERRAIN_MODEL type) {
  const auto found = _models.find(type);
  if (found == _models.end()) ThrowMissing("no terrain model of this kind is registered");
  _model = found->second;
}

// Throws without a model, unlike GetTerrainType, which answers NOWHERE.
TerrainModelBase& Terrain::model() const {
  if (_model == nullptr) ThrowMissing("no terrain model is set");
  return *_model;
}

// --- What the meshes of the scene are

void Terrain::ClearColliders() {
  _grounds.clear();
  _objects.clear();
}

void Terrain::InitColliders() {
  ClearColliders();
  // AddColliderTerrain only enlarges this area, so it has to start anew for each hole.
  _cameraBound = {};
  const Ref<HolePreset>& hole = HolePreset::Instance();
  if (!hole) return Log::Error("HolePreset.Instance == null");
  if (!hole->mTerrainRoot) return Log::Error("HolePreset.Instance.mTerrainRoot == null");
  AddColliderTerrain(*hole->mTerrainRoot);
  if (!hole->mObjectRoot) return Log::Error("HolePreset.Instance.mObjectRoot == null");
  for (const Ref<SceneObject>& group : hole->mObjectRoot->Children()) {
    // A group is out of bounds when its name starts with OB in capitals.
    AddColliderObject(*group, group->Name().starts_with("OB"));
  }
}

void Terrain::AddColliderTerrain(const SceneObject& root, Maybe<TERRAIN_TYPE> forceType) {
  for (const Ref<MeshCollider>& collider : root.All<MeshCollider>()) {
    const Ptr<const Mesh>& mesh = collider->SharedMesh();
    // The first entry for a collider stays. To force a type, call with it before a general pass
    // over the same objects.
    if (!mesh || _grounds.contains(collider->Collider())) continue;
    const std::string& name = collider->Name();
    // Keeps the triangle list beside the mesh, so that GetSmoothNormal needn't ask for it at each
    // hit.
    _grounds[collider->Collider()] = {forceType.ValueOr(GetTerrainTypeFromName(name)), mesh, mesh->Triangles()};
    const Ref<MeshRenderer> renderer = collider->Object().Get<MeshRenderer>();
    // Ground out of bounds doesn't widen the area in which GetClampedPosit keeps the camera.
    if (renderer && ToUpper(name).find("OB") == name.npos) _cameraBound.Encapsulate(renderer->WorldBounds());
  }
}

void Terrain::AddColliderObject(const SceneObject& root, bool outOfBounds, Maybe<OBJECT_TYPE> forceType) {
  for (const Ref<MeshCollider>& collider : root.All<MeshCollider>()) {
    const Ptr<const Mesh>& mesh = collider->SharedMesh();
    if (!mesh || _objects.contains(collider->Collider())) continue;
    _objects[collider->Collider()] = {forceType ? *forceType : GetObjectTypeFromName(mesh->Name), outOfBounds};
  }
}

Terrain::TERRAIN_TYPE Terrain::GetTerrainTypeFromCollider(const RaycastHit& hit) const {
  const auto found = _grounds.find(hit.Collider);
  if (found == _grounds.end()) return TERRAIN_TYPE::NOWHERE;
  const TERRAIN_TYPE type = found->second.Type;
  // A mesh of type HOLE may reach beyond the cup; there it counts as green.
  return type == TERRAIN_TYPE::HOLE && !IsInHolecupXZ(hit.Point) ? TERRAIN_TYPE::GREEN : type;
}

// Null for an unknown collider. The pointer goes stale with ClearColliders.
const ColliderObject* Terrain::GetColliderObjectInfo(const Collider* collider) const {
  const auto found = _objects.find(collider);
  return found == _objects.end() ? nullptr : &found->second;
}
Terrain::OBJECT_TYPE Terrain::GetObjectTypeFromCollider(const Collider* collider) const {
  const ColliderObject* info = GetColliderObjectInfo(collider);
  return info == nullptr ? OBJECT_TYPE::NOWHERE : info->mType;
}
bool Terrain::IsOBObject(const Collider* collider) const {
  const ColliderObject* info = GetColliderObjectInfo(collider);
  return info != nullptr && info->mOB;
}

// Colliders outside the ground table give their plain normal; NormalExtend smooths those too.
Vector3 Terrain::GetSmoothNormal(const RaycastHit& hit) const {
  const auto found = _grounds.find(hit.Collider);
  if (found == _grounds.end()) return hit.Normal;
  if (hit.TriangleIndex < 0) {
    Log::Error("컬리더 이상 " + hit.Collider->Component->Name());
    return Vector3::Up();
  }
  return smoothNormal(hit, *found->second.Surface, found->second.Triangles);
}

// Works without the ground table, but needs the collider's mesh to be there and fetches its
// triangles for each hit.
Vector3 NormalExtend::SmoothedNormal(const RaycastHit& hit) {
  if (hit.Collider == nullptr || hit.Collider->Component == nullptr) return hit.Normal;
  const Mesh& mesh = *hit.Collider->Component->SharedMesh();
  return smoothNormal(hit, mesh, mesh.Triangles());
}

// --- What lies under a point

Terrain::TERRAIN_TYPE Terrain::GetTerrainType(Vector3 pos) const {
  return _model == nullptr ? TERRAIN_TYPE::NOWHERE : _model->GetTerrainType(pos);
}

Vector3 Terrain::GetSnappedPos(Vector3 pos, bool ignoreHolecup) const {
  TERRAIN_TYPE unused;
  return GetSnappedPos(pos, unused, ignoreHolecup);
}

Vector3 Terrain::GetSnappedPos(Vector3 pos, TERRAIN_TYPE& type, bool ignoreHolecup) const {
  // The setting belongs to the shared model, so it is changed for this one query and then put
  // back.
  const bool before = model().IgnoreHolecup();
  model().SetIgnoreHolecup(ignoreHolecup);
  // Looks from far above, so the height of pos plays no part.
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
// From this distance on, ball and cup no longer overlap when seen from above.
float Terrain::GetHoleCupOutRange() const { return TheBall().HOLE_RADIUS + factors().BALL_RADIUS; }

float Terrain::GetHolecupOutPos(Vector3 pos) const {
  const Vector3 hole = GetHolePos();
  // The bearing has no sign: a point west of the cup reads the rim at its mirror image in the east.
  const float bearing = Angle({pos.x - hole.x, 0, pos.z - hole.z}, Vector3::Forward());
  // Rounds to the nearest entry: 17 degrees reads entry 2, 14 degrees entry 1. While no heights
  // are measured, the point's own height stands in.
  int index = Math::ToInt(bearing / RimStep);
  if (bearing + 5 >= static_cast<float>((index + 1) * RimStep)) ++index;
  return static_cast<std::size_t>(index) < _rimHeights.size() ? _rimHeights[index] : pos.y;
}

bool Terrain::IsInHolecupXZ(Vector3 pos) const { return TheBall().HOLE_RADIUS > GetHoleDistance(pos); }
bool Terrain::IsAroundHolecup(Vector3 pos) const { return TheBall().HOLE_DIAMETER > GetHoleDistance(pos); }
// True once the ball's centre is no more than a tenth of a radius above its resting height.
bool Terrain::IsHoleBottomCollision(float destY) const {
  return destY <= GetHoleCupBottomHegiht() + factors().BALL_RADIUS * 1.1f;
}
bool Terrain::IsHoleUpperBound(Vector3 hitPos) const {
  return GetHolecupOutPos(hitPos) - factors().BALL_RADIUS < hitPos.y;
}
// Stricter than IsHoleUpperBound: with a rim at 10 and a radius of 0.02, that one starts above
// 9.98 and this one above 9.99.
bool Terrain::IsHoleUpperBoundEscape(Vector3 hitPos) const {
  return GetHolecupOutPos(hitPos) - factors().BALL_RADIUS * RimEscape < hitPos.y;
}
// True for a course steeper than about 53 degrees from level, upwards or downwards.
bool Terrain::IsHoleCupUpperBoundVelocity(Vector3 velocity) { return std::abs(velocity.Normalized().y) > 0.8f; }
bool Terrain::IsHoleCupEdgeXZ(Vector3 pos) const {
  // True for a ball wholly within the cup whose gap to the wall is at most one radius: a rim of 5
  // and a radius of 2 take distances from 1 to 3.
  const float reach = GetHoleDistance(pos) + factors().BALL_RADIUS, rim = TheBall().HOLE_DIAMETER * 0.5f;
  return reach <= rim && reach >= rim - factors().BALL_RADIUS;
}
bool Terrain::IsHoleCupEdgeY(Vector3 pos) const {
  const float rim = GetHolePos().y;
  return rim < pos.y && pos.y < rim + factors().BALL_RADIUS;
}

void Terrain::initRimHeights() {
  const Vector3 hole = GetHolePos();
  // A millimetre outside the cup, so that the ground beside it is measured.
  const float radius = TheBall().HOLE_RADIUS + 0.001f;
  std::vector<float> heights;
  for (int degrees = 0; degrees < 360; degrees += RimStep) {
    const Vector3 direction = Quaternion::AngleAxis(static_cast<float>(degrees), Vector3::Up()) * Vector3::Forward();
    heights.push_back(GetSnappedPos(hole + radius * direction, true).y);
  }
  // Replaced only when complete, so a throw on the way leaves the old heights.
  _rimHeights = std::move(heights);
}

// --- The tee

void Terrain::initTeePos(int teeIndex) {
  const Ref<HolePreset>& hole = HolePreset::Instance();
  const Ref<SceneObject> tee = hole ? hole->GetTeePos(teeIndex) : nullptr;
  if (!tee) return;
  _teePos = GetSnappedPos(tee->Position(), true);
  // The centre is a radius plus a diameter up, which leaves a gap of one diameter below the ball.
  _ballPosOnTee = {_teePos.x, _teePos.y + (factors().BALL_RADIUS + TheBall().BALL_DIAMETER), _teePos.z};
}

bool Terrain::IsBallPosIsOnTee(Vector3 worldPos) const {
  return TheBall().BALL_DIAMETER >= Distance(_ballPosOnTee, worldPos);
}
bool Terrain::IsTeeShot(Vector3 pos, TERRAIN_TYPE type) const {
  // The position has to equal the tee's here, while IsBallPosIsOnTee allows a diameter of leeway.
  return (type == TERRAIN_TYPE::TEE || type == TERRAIN_TYPE::NOWHERE) && _ballPosOnTee == pos;
}

// Only x and z are held within the ground; the height passes through.
Vector3 Terrain::GetClampedPosit(Vector3 cameraPos) const {
  const Vector3 low = _cameraBound.Min(), high = _cameraBound.Max();
  return {std::clamp(cameraPos.x, low.x, high.x), cameraPos.y, std::clamp(cameraPos.z, low.z, high.z)};
}

// --- States of a ball

bool Terrain::IsStopSpeed(Vector3 velocity) { return velocity.Magnitude() < factors().MAX_STOP_VELOCITY; }
bool Terrain::IsStopAccelation(Vector3 acceleration) {
  return acceleration.Magnitude() < factors().MAX_STOP_ACCELLATION;
}
bool Terrain::IsStopNormal(Vector3 normal, TERRAIN_GROUP group) {
  // A level surface has a y of 1, so larger means flatter.
  return normal.y > BallFactors::GroupEntry(factors().MIN_STOP_NORMAL_Y, group);
}
bool Terrain::IsRollToFlyHeight(float current, float next) { return factors().ROLL_MIN_FLY_HEGIHTGAP < current - next; }
bool Terrain::IsBoundNormal(Vector3 normal) { return normal.y <= factors().MIN_ROLL_NORMAL_Y; }
bool Terrain::IsBoundAngle(Vector3 direction, Vector3 normal) {
  // This is the angle into the surface: straight down on level ground makes 180 - 90 = 90, grazing
  // makes 0, and moving away is negative.
  return factors().MIN_BOUND_DEGREE < std::abs(Angle(direction, normal)) - 90;
}

Vector2 Terrain::GetBoundFactor(bool first, TERRAIN_GROUP group, CLUB_TYPE club) {
  const golf::FactorModel& f = factors();
  // The club's effect counts on the first bounce only and not for putters; otherwise the ground
  // decides alone.
  const Vector2 byClub =
      first && !BallFactors::IsPutter(club) ? TheBall().EFFECT_BOUND_FIRST[Number(club)] : Vector2{1, 1};
  return {byClub.x * BallFactors::GroupEntry(f.TERRAIN_BOUND_FACTOR_X, group),
          byClub.y * BallFactors::GroupEntry(f.TERRAIN_BOUND_FACTOR_Y, group)};
}
Vector2 Terrain::GetLastBoundFactor(TERRAIN_GROUP group, CLUB_TYPE club) {
  const golf::FactorModel& f = factors();
  // Unlike in GetBoundFactor, the club counts here for putters too.
  return {BallFactors::GroupEntry(f.TERRAIN_LASTBOUND_FACTOR_X, group) *
              BallFactors::Entry(f.CLUB_LASTBOUND_FACTOR_X, club),
          BallFactors::GroupEntry(f.TERRAIN_LASTBOUND_FACTOR_Y, group) *
              BallFactors::Entry(f.CLUB_LASTBOUND_FACTOR_Y, club)};
}
float Terrain::GetFrictionFactor(TERRAIN_GROUP group) {
  return BallFactors::GroupEntry(factors().TERRAIN_FRICTION, group);
}

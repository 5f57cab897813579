/*
 * Answers probes from the scene's colliders, with a cup that can be open or closed. Init sets the
 * cup at the hole marker and measures its rim and floor, on which the later queries rely. Casts
 * and the plain point query go through RaycastModel, which decides by the state of the cup which
 * hits count; `Terrain` then turns the collider into a surface type. The cup-aware point query
 * works out the surface at the rim from distances instead of rays. Queries under a point share the
 * buffer _hits, whose contents last only until the next one.
 */
#include "sim/TerrainModelREF.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/maths/Math.hpp"
#include "engine/physics/Physics.hpp"
#include "sim/BallFactors.hpp"
#include "sim/HolePreset.hpp"
#include "sim/Layers.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "tables/rows/FactorModel.hpp"

COMPONENT(TerrainModelREF)
COMPONENT(TerrainModelFlatNormal)

namespace {

constexpr float MAX_HEIGHT = 1000;
// Dropped from MAX_HEIGHT, a ray of this length ends at height -1000.
constexpr float MAX_HEIGHT_LENGTH = 2000;
constexpr float NothingBelow = -999;
constexpr unsigned GroundAndCup = Layers::MASK_TERRAIN | Layers::MASK_HOLE;

}  // namespace

void TerrainModelREF::Init() {
  const Ref<HolePreset>& hole = HolePreset::Instance();
  if (!mHoleRoot || !hole || hole->mHole.empty()) return;
  const Vector3 marker = hole->mHole.front()->Position();
  // The types given here are what RaycastModel goes by when it passes over flag and pole while the
  // cup is closed.
  if (mHoleFlag) TheTerrain().AddColliderObject(*mHoleFlag, false, PinewickRTNetClass::OBJECT_TYPE::FLAG);
  if (mHolePoleCollider)
    TheTerrain().AddColliderObject(*mHolePoleCollider, false, PinewickRTNetClass::OBJECT_TYPE::POLE);
  TheTerrain().AddColliderTerrain(mHoleCollider->Object(), TERRAIN_TYPE::HOLE);

  const float radius = TheFactors().BALL_RADIUS, width = TheBall().HOLE_DIAMETER;
  // Has to be set before the next line, which stretches the cup to this depth.
  TheBall().HOLE_DEPTH = TheBall().BALL_DIAMETER * TheFactors().HOLE_DEPTH_RATE;
  mHoleRoot->SetLocalScale({TheBall().HOLE_MESH_DIAMETER, TheBall().HOLE_DEPTH, TheBall().HOLE_MESH_DIAMETER});
  // A little narrower than the hole: a ball leaves the green before it meets the wall.
  const float narrow = ((width + radius * -0.5f) / width) * TheBall().HOLE_IN_ADJUST;
  // For a width of 10 and a ball radius of 2 the factor is (10 - 1) / 10 = 0.9, before
  // HOLE_IN_ADJUST.
  mHoleCollider->Object().SetLocalScale({narrow, 1, narrow});

  // Closed, the cup is left out of the probe, which ends on the green: that is the rim's height.
  // The cup must then be moved there before its floor can be measured.
  SetIgnoreHolecup(true);
  _holePos = GetSnappedPos(marker);
  mHoleRoot->SetPosition(_holePos);
  // Now the same probe ends on the floor of the cup.
  SetIgnoreHolecup(false);
  // Gets through the green only if `Terrain` already reports GREEN for its collider.
  _holeBottom = GetSnappedPos(marker).y;
}

// Both limits are exclusive and come from Init: a point level with the rim or the floor is not in
// the cup.
bool TerrainModelREF::IsInHolecup(Vector3 pos) const {
  return TheTerrain().IsInHolecupXZ(pos) && _holeBottom < pos.y && pos.y < _holePos.y;
}

// --- Rays

bool TerrainModelREF::RaycastModel(Vector3 pos, Vector3 direction, std::span<RaycastHit> hits, float distance,
                                   unsigned layers) {
  const bool ignoresCup = IgnoreHolecup();
  // Without this layer the first test in `counts` fails too, so the green over the cup counts as
  // ground again.
  if (ignoresCup) layers &= ~Layers::MASK_HOLE;
  // Just the part filled by this ray; entries behind it may stem from an earlier one.
  const std::span<RaycastHit> met = hits.first(Physics::Raycast(pos, direction, distance, layers, hits));
  const auto counts = [&](const RaycastHit& hit) {
    // The green is open over the cup, and with the cup goes the flagstick.
    if ((layers & Layers::MASK_HOLE) != 0 && TheTerrain().IsInHolecupXZ(hit.Point)) {
      return TheTerrain().GetTerrainTypeFromCollider(hit) != TERRAIN_TYPE::GREEN;
    }
    if (ignoresCup && (layers & Layers::MASK_OBJECT) != 0) {
      const auto type = TheTerrain().GetObjectTypeFromCollider(hit.Collider);
      return type != PinewickRTNetClass::OBJECT_TYPE::POLE && type != PinewickRTNetClass::OBJECT_TYPE::FLAG;
    }
    return true;
  };
  // The first that counts is the nearest one only because the hits come in order of distance.
  const auto first = std::find_if(met.begin(), met.end(), counts);
  if (first == met.end()) return false;
  // Callers read hits[0] alone. If the green was passed over for the cup's floor, the floor now
  // stands in both hits[0] and hits[1].
  hits[0] = *first;
  return true;
}

bool TerrainModelREF::CastTerrain(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits,
                                  TERRAIN_TYPE& type) {
  const bool met = RaycastModel(pos, direction, hits, distance, GroundAndCup);
  type = met ? TheTerrain().GetTerrainTypeFromCollider(hits[0]) : TERRAIN_TYPE::NOWHERE;
  return met;
}

bool TerrainModelREF::CastObjects(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits,
                                  const ColliderObject*& info) {
  info = RaycastModel(pos, direction, hits, distance, Layers::MASK_OBJECT)
             ? TheTerrain().GetColliderObjectInfo(hits[0].Collider)
             : nullptr;
  // A hit on an unregistered collider has no info and so reads as a miss, though hits[0] is
  // filled.
  return info != nullptr;
}

bool TerrainModelREF::CastTerrainAll(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits,
                                     TERRAIN_TYPE& type, const ColliderObject*& info) {
  info = nullptr;
  if (RaycastModel(pos, direction, hits, distance, GroundAndCup | Layers::MASK_OBJECT)) {
    type = TheTerrain().GetTerrainTypeFromCollider(hits[0]);
    return true;
  }
  type = TERRAIN_TYPE::NOWHERE;
  return CastObjects(pos, direction, distance, hits, info);
}

// --- What lies under a point

bool TerrainModelREF::GetPosInfo(Vector3 pos, SurfaceInfo& info) {
  // From just above, so that a resting ball finds what it lies on; from the sky for a point under the ground.
  const Vector3 above{pos.x, pos.y + TheBall().BALL_DIAMETER, pos.z}, sky{pos.x, MAX_HEIGHT, pos.z};
  if (!RaycastModel(above, Vector3::Down(), _hits, MAX_HEIGHT_LENGTH, GroundAndCup) &&
      !RaycastModel(sky, Vector3::Down(), _hits, MAX_HEIGHT_LENGTH, GroundAndCup)) {
    // Type and group fall back to NOWHERE, which GetTerrainType and GetTerrainGroup pass on
    // without looking at the result.
    info = {.Height = NothingBelow};
    return false;
  }
  const RaycastHit& hit = _hits[0];
  info.Type = TheTerrain().GetTerrainTypeFromCollider(hit);
  info.Group = Terrain::GetTerrainGroupFromTerrainType(info.Type);
  info.Height = hit.Point.y;
  info.Normal = TheTerrain().GetSmoothNormal(hit);
  return true;
}

bool TerrainModelREF::GetPosInfo(Vector3 pos, SurfaceInfo& info, HOLE_TERRAIN_TYPE& holeType) {
  holeType = HOLE_TERRAIN_TYPE::NONE;
  if (IgnoreHolecup() || !TheTerrain().IsInHolecupXZ(pos)) return GetPosInfo(pos, info);
  // From one ball radius below the rim upward the rim still shapes the surface; deeper down there
  // is only the floor.
  if (pos.y >= TheTerrain().GetHolecupOutPos(pos) - TheFactors().BALL_RADIUS) {
    holeType = GetHolePosInfo(pos, info);
  } else {
    holeType = HOLE_TERRAIN_TYPE::CENTER;
    info = {_holeBottom, Vector3::Up(), TERRAIN_TYPE::HOLE, TERRAIN_GROUP::HOLE};
  }
  return true;
}

HOLE_TERRAIN_TYPE TerrainModelREF::GetHolePosInfo(Vector3 pos, SurfaceInfo& info) {
  const float ballRadius = TheFactors().BALL_RADIUS, holeRadius = TheBall().HOLE_RADIUS;
  const float distance = TheTerrain().GetHoleDistance(pos), rim = TheTerrain().GetHolecupOutPos(pos);
  // With a hole radius of 5 and a ball radius of 2, the ball fits in whole at distances below 3,
  // hangs over the rim from 3 to below 5, and is outside from 5 on.
  if (distance < holeRadius - ballRadius) {
    info = {_holeBottom, Vector3::Up(), TERRAIN_TYPE::HOLE, TERRAIN_GROUP::HOLE};
    return HOLE_TERRAIN_TYPE::CENTER;
  }
  if (!(distance < holeRadius)) {
    info = {rim, Vector3::Up(), TERRAIN_TYPE::GREEN, TERRAIN_GROUP::GREEN};
    return HOLE_TERRAIN_TYPE::OUT_HOLE;
  }
  // The ball hangs over the rim, and the rim's edge turns under it.
  const float over = holeRadius - distance;
  // Rounding may lift the quotient just above 1, where the arcsine is undefined. With the radii
  // above and distance 4, `over` is 1 and the lean is asin(1 / 2) = 30°.
  const float lean = Math::Asin(std::min(over / ballRadius, 1.0f)) * Math::ToDegrees;
  const float x = _holePos.x - pos.x, z = _holePos.z - pos.z;
  // Sets the height of the normal so that it tilts by `lean` from upright toward the cup's centre:
  // tan(60°) * 4 = 6.93 up for 4 across. The surface sinks by (1 - cos 30°) * 2 = 0.27 below the
  // rim.
  const float up = Math::Tan((90 - lean) * Math::ToRadians) * std::sqrt(x * x + z * z);
  info = {rim - (1 - Math::Cos(lean * Math::ToRadians)) * ballRadius, Vector3{x, up, z}.Normalized(),
          TERRAIN_TYPE::HOLE, TERRAIN_GROUP::HOLE};
  return over < ballRadius * 0.5f ? HOLE_TERRAIN_TYPE::OUT_WALL : HOLE_TERRAIN_TYPE::IN_WALL;
}

TerrainModelREF::TERRAIN_TYPE TerrainModelREF::GetTerrainType(Vector3 pos) {
  SurfaceInfo info;
  GetPosInfo(pos, info);
  return info.Type;
}
TerrainModelREF::TERRAIN_GROUP TerrainModelREF::GetTerrainGroup(Vector3 pos) {
  SurfaceInfo info;
  GetPosInfo(pos, info);
  return info.Group;
}
Vector3 TerrainModelREF::GetSnappedPos(Vector3 pos) {
  TERRAIN_TYPE unused;
  return GetSnappedPos(pos, unused);
}
Vector3 TerrainModelREF::GetSnappedPos(Vector3 pos, TERRAIN_TYPE& type) {
  SurfaceInfo info;
  // On a miss the height stays as it came, since info.Height then holds NothingBelow.
  if (GetPosInfo(pos, info)) pos.y = info.Height;
  type = info.Type;
  return pos;
}

// --- Surfaces by material

void TerrainModelREF::SetTerrainMesh(const MeshFilter& filter) {
  const Ref<MeshRenderer> renderer = filter.Object().Get<MeshRenderer>();
  if (!filter.Mesh || !renderer) return;
  const std::vector<std::vector<int>>& parts = filter.Mesh->SubMeshes;
  const auto eachTriangle = [&](auto visit) {
    // Parts beyond the last material are left out, and so are indices that don't make up a full
    // triangle.
    for (std::size_t part = 0; part < std::min(parts.size(), renderer->SharedMaterials.size()); ++part) {
      for (std::size_t i = 0; i + 2 < parts[part].size(); i += 3) {
        visit(part, std::array{parts[part][i], parts[part][i + 1], parts[part][i + 2]});
      }
    }
  };

  // A triangle that occurs again counts to the part in which it came first.
  std::map<std::array<int, 3>, std::size_t> firstParts;
  // Needs a pass of its own before types are given out. Corners are compared in their order, so
  // (0, 1, 2) and (1, 2, 0) are different triangles.
  eachTriangle([&](std::size_t part, const auto& corners) { firstParts.emplace(corners, part); });
  // Numbers run on across the parts: after a part of two triangles, the next part begins with 2.
  int triangle = 0;
  eachTriangle([&](std::size_t, const auto& corners) {
    const Ptr<Material>& material = renderer->SharedMaterials[firstParts[corners]];
    _triangleTypes.emplace(triangle++, Terrain::GetTerrainTypeFromName(material ? material->Name : ""));
  });
}

TerrainModelREF::TERRAIN_TYPE TerrainModelREF::GetTerrainTypeFromTriangle(int triangle) const {
  const auto found = _triangleTypes.find(triangle);
  // Triangles that SetTerrainMesh didn't number count as ROAD.
  return found == _triangleTypes.end() ? TERRAIN_TYPE::ROAD : found->second;
}

// The casts and the point query of the base class call RaycastModel virtually, so they come
// through here as well. Which hit counts, its point and its distance stay the same.
bool TerrainModelFlatNormal::RaycastModel(Vector3 pos, Vector3 direction, std::span<RaycastHit> hits, float distance,
                                          unsigned layers) {
  if (!TerrainModelREF::RaycastModel(pos, direction, hits, distance, layers)) return false;
  hits[0].Normal = Vector3::Up();
  return true;
}

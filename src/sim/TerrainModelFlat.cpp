/*
 * Answers point queries and casts by arithmetic on the plane y = 0, without colliders: points get
 * a constant surface, a ray is cut with the plane, and the cast for everything is the ground cast
 * alone.
 */
#include "sim/TerrainModelFlat.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(TerrainModelFlat)

Vector3 TerrainModelFlat::GetSnappedPos(Vector3 pos, TERRAIN_TYPE& type) {
  type = TERRAIN_TYPE::NOWHERE;
  return GetSnappedPos(pos);
}

bool TerrainModelFlat::GetPosInfo(Vector3, SurfaceInfo& info, HOLE_TERRAIN_TYPE& holeType) {
  info = {0, Vector3::Up(), TERRAIN_TYPE::FAIRWAY, TERRAIN_GROUP::FAIRWAY};
  holeType = HOLE_TERRAIN_TYPE::NONE;
  return true;
}

bool TerrainModelFlat::CastTerrain(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits,
                                   TERRAIN_TYPE& type) {
  type = TERRAIN_TYPE::FAIRWAY;
  const Vector3 end = pos + direction.Normalized() * distance;
  // An end exactly on the plane is a miss. From height 3 straight down over 5, the end is at -2,
  // the factor is 2 / -1 = -2, and the hit lies at height 0, 3 away.
  if (!(end.y < 0) || direction.y == 0) return false;
  // Back from the end of the ray, along the direction as it was given.
  const Vector3 point = end + direction * ((0 - end.y) / direction.y);
  hits[0] = {.Point = point, .Normal = Vector3::Up(), .Distance = (point - pos).Magnitude()};
  return true;
}

bool TerrainModelFlat::CastObjects(Vector3, Vector3, float, std::span<RaycastHit>, const ColliderObject*& info) {
  info = nullptr;
  return false;
}

bool TerrainModelFlat::CastTerrainAll(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits,
                                      TERRAIN_TYPE& type, const ColliderObject*& info) {
  info = nullptr;
  return CastTerrain(pos, direction, distance, hits, type);
}

/*
 * Enters a model in `Terrain` when it wakes, takes it out when it is destroyed, and supplies
 * fallbacks for models that have no cup logic or ray filter of their own.
 */
#include "sim/TerrainModelBase.hpp"

#include "engine/physics/Physics.hpp"
#include "sim/Terrain.hpp"

TerrainModelBase::~TerrainModelBase() {
  // Asks first whether `Terrain` still stands, as a model may outlive it.
  if (Terrain::IsInstance()) TheTerrain().UnRegisterModel(*this);
}

void TerrainModelBase::BeforeWake() { TheTerrain().RegisterModel(*this); }

bool TerrainModelBase::GetPosInfo(Vector3 pos, SurfaceInfo& info) {
  HOLE_TERRAIN_TYPE unused;
  return GetPosInfo(pos, info, unused);
}

HOLE_TERRAIN_TYPE TerrainModelBase::GetHolePosInfo(Vector3, SurfaceInfo& info) {
  info = {0, Vector3::Up(), TERRAIN_TYPE::ROAD, TERRAIN_GROUP::ROAD};
  return HOLE_TERRAIN_TYPE::NONE;
}

bool TerrainModelBase::RaycastModel(Vector3 pos, Vector3 direction, std::span<RaycastHit> hits, float distance,
                                    unsigned layers) {
  return Physics::Raycast(pos, direction, distance, layers, hits) > 0;
}

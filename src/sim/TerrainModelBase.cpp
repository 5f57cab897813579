#include "sim/TerrainModelBase.hpp"

bool TerrainModelBase::GetPosInfo(Vector3 pos, SurfaceInfo& info) {
  HOLE_TERRAIN_TYPE unused;
  return GetPosInfo(pos, info, unused);
}

HOLE_TERRAIN_TYPE TerrainModelBase::GetHolePosInfo(Vector3, SurfaceInfo& info) {
  info = {0, Vector3::Up(), TERRAIN_TYPE::ROAD, TERRAIN_GROUP::ROAD};
  return HOLE_TERRAIN_TYPE::NONE;
}

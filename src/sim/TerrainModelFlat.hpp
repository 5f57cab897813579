/*
 * Gives one level surface whatever point is asked, so it needs no setup in Init; heights, types
 * and normals are constants, and the input matters just for casts and snapped positions.
 */
#pragma once

#include "sim/TerrainModelBase.hpp"

// Fairway without end at height 0; no objects, no cup.
class TerrainModelFlat : public TerrainModelBase {
 public:
  using TerrainModelBase::GetPosInfo;

  TERRAIN_MODEL TerrainModel() const override { return TERRAIN_MODEL::FLAT; }
  Vector3 GetHolePos() const override { return Vector3::One(); }
  float GetHoleBottomHeight() const override { return 0; }

  TERRAIN_TYPE GetTerrainType(Vector3) override { return TERRAIN_TYPE::FAIRWAY; }
  TERRAIN_GROUP GetTerrainGroup(Vector3) override { return TERRAIN_GROUP::FAIRWAY; }
  Vector3 GetSnappedPos(Vector3 pos, TERRAIN_TYPE& type) override;
  Vector3 GetSnappedPos(Vector3 pos) override { return {pos.x, 0, pos.z}; }
  // Would hide the base's two-argument GetPosInfo but for the using-declaration above; that
  // overload calls this one and drops the hole type.
  bool GetPosInfo(Vector3 pos, SurfaceInfo& info, HOLE_TERRAIN_TYPE& holeType) override;

  bool CastTerrain(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits,
                   TERRAIN_TYPE& type) override;
  bool CastObjects(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits,
                   const ColliderObject*& info) override;
  bool CastTerrainAll(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits, TERRAIN_TYPE& type,
                      const ColliderObject*& info) override;
};

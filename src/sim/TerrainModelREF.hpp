#pragma once

#include <array>
#include <map>
#include <span>

#include "engine/SceneObject.hpp"
#include "engine/physics/MeshCollider.hpp"
#include "engine/physics/MeshRenderer.hpp"
#include "sim/TerrainModelBase.hpp"

// The ground as the meshes of the hole's scene give it, with the cup cut into the green.
class TerrainModelREF : public TerrainModelBase {
 public:
  TerrainModelREF() { SetIgnoreHolecup(true); }  // there is no cup until Init has placed it

  Ref<SceneObject> mHoleRoot;  // the cup, one metre wide and deep, with its mouth at the origin
  Ref<SceneObject> mHoleFlag;
  Ref<SceneObject> mHolePoleCollider;
  Ref<MeshCollider> mHoleCollider;
  FIELDS(mHoleRoot, mHoleFlag, mHolePoleCollider, mHoleCollider)

  TERRAIN_MODEL TerrainModel() const override { return TERRAIN_MODEL::REF; }
  void Init() override;

  Vector3 GetHolePos() const override { return _holePos; }
  float GetHoleBottomHeight() const override { return _holeBottom; }
  bool IsInHolecup(Vector3 pos) const override;
  Ref<SceneObject> GetHoleObject() const override { return mHoleCollider ? &mHoleCollider->Object() : nullptr; }

  TERRAIN_TYPE GetTerrainType(Vector3 pos) override;
  TERRAIN_GROUP GetTerrainGroup(Vector3 pos) override;
  Vector3 GetSnappedPos(Vector3 pos, TERRAIN_TYPE& type) override;
  Vector3 GetSnappedPos(Vector3 pos) override;
  bool GetPosInfo(Vector3 pos, SurfaceInfo& info) override;
  bool GetPosInfo(Vector3 pos, SurfaceInfo& info, HOLE_TERRAIN_TYPE& holeType) override;
  HOLE_TERRAIN_TYPE GetHolePosInfo(Vector3 pos, SurfaceInfo& info) override;

  bool CastTerrain(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits,
                   TERRAIN_TYPE& type) override;
  bool CastObjects(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits,
                   const ColliderObject*& info) override;
  bool CastTerrainAll(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits, TERRAIN_TYPE& type,
                      const ColliderObject*& info) override;

  // The surfaces of a mesh whose parts are told by their materials.
  void SetTerrainMesh(const MeshFilter& mesh) override;
  TERRAIN_TYPE GetTerrainTypeFromTriangle(int triangle) const;

  bool RaycastModel(Vector3 pos, Vector3 direction, std::span<RaycastHit> hits, float distance,
                    unsigned layers) override;

 private:
  Vector3 _holePos;
  float _holeBottom = 0;
  std::map<int, TERRAIN_TYPE> _triangleTypes;
  std::array<RaycastHit, 3> _hits;
};

// The same ground, flat wherever it is hit.
class TerrainModelFlatNormal : public TerrainModelREF {
 public:
  TERRAIN_MODEL TerrainModel() const override { return TERRAIN_MODEL::FLAT_NORMAL; }

  bool RaycastModel(Vector3 pos, Vector3 direction, std::span<RaycastHit> hits, float distance,
                    unsigned layers) override;
};

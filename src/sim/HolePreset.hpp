#pragma once

#include <limits>
#include <string_view>
#include <vector>

#include "engine/physics/MeshCollider.hpp"
#include "engine/physics/MeshRenderer.hpp"
#include "foundation/SingletonMono.hpp"
#include "sim/WindEffect.hpp"

// What a hole's scene consists of: cups, tees, way points, ground and obstacles.
class HolePreset : public SingletonMono<HolePreset> {
 public:
  HolePreset() { m_DontDestroy = false; }

  std::vector<Ref<SceneObject>> mHole;  // the first one marks the cup
  std::vector<Ref<SceneObject>> mTee;
  std::vector<Ref<SceneObject>> mWayPoint;  // one for each tee
  std::vector<Ref<MeshFilter>> mTerrain;
  Ref<SceneObject> mIntroCamera;
  Ref<SceneObject> mEffectRoot;
  Ref<SceneObject> mObjectRoot;  // has groups of obstacles as children
  Ref<SceneObject> mTerrainRoot;
  Ref<SceneObject> mInitCameraTarget;
  std::vector<Ref<MeshFilter>> mUnderWater;
  FIELDS(mHole, mTee, mWayPoint, mTerrain, mIntroCamera, mEffectRoot, mObjectRoot, mTerrainRoot, mInitCameraTarget,
         mUnderWater)

  // Tees count from 1. None when there is no such tee.
  Ref<SceneObject> GetTeePos(int index) const;
  // The first way point stands in for a missing one, the origin for none.
  Vector3 GetWayPoint(int index) const;
  bool HaveUnderWater() const { return !mUnderWater.empty(); }
  void SetWindEffect(int direction, float power);

  // --- Preparation of a scene after it was built: finds its parts by the names of its root objects
  void LinkHole();
  void LinkTee();
  void LinkWayPoint();
  void LinkTerrain();  // also gives the ground meshes the names of their surfaces
  void CheckWaterModel();

  static constexpr float NoWater = std::numeric_limits<float>::lowest();
  static float WaterHeight(const MeshFilter& water);
  static bool IsUnderWater(MeshCollider& water, Vector3 position, float waveHeight);
  static bool IsUnderWater(MeshCollider& water, const MeshFilter& mesh, float waveHeight);

  void OnWake() override;
  void OnStart() override;

 private:
  std::vector<Ref<WindEffect>> _windEffects;
};

#pragma once

#include <span>

#include "engine/Component.hpp"
#include "engine/maths/Vector.hpp"
#include "engine/physics/RaycastHit.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/SimEnums.hpp"

class MeshFilter;

// A registered obstacle: a tree, a rock, the flag.
struct ColliderObject {
  PinewickRTNetClass::OBJECT_TYPE mType = PinewickRTNetClass::OBJECT_TYPE::NOWHERE;
  bool mOB = false;  // the obstacle stands out of bounds
};

// What lies under a point.
struct SurfaceInfo {
  float Height = 0;
  Vector3 Normal = Vector3::Up();
  PinewickRTNetClass::TERRAIN_TYPE Type = PinewickRTNetClass::TERRAIN_TYPE::NOWHERE;
  PinewickRTNetClass::TERRAIN_GROUP Group = PinewickRTNetClass::TERRAIN_GROUP::NOWHERE;
};

// The geometry behind `Terrain`. Probes write into the caller's buffer of hits; the first is the one that counts.
class TerrainModelBase : public Component {
 public:
  using TERRAIN_TYPE = PinewickRTNetClass::TERRAIN_TYPE;
  using TERRAIN_GROUP = PinewickRTNetClass::TERRAIN_GROUP;
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;

  ~TerrainModelBase() override;

  void BeforeWake() override;  // makes it known to `Terrain`

  virtual TERRAIN_MODEL TerrainModel() const = 0;
  virtual void Init() {}
  virtual void SetTerrainMesh(const MeshFilter&) {}

  virtual Vector3 GetHolePos() const = 0;
  virtual float GetHoleBottomHeight() const = 0;
  virtual bool IsInHolecup([[maybe_unused]] Vector3 pos) const { return false; }
  virtual Ref<SceneObject> GetHoleObject() const { return nullptr; }
  // Whether probes take the ground as closed over the cup.
  virtual bool IgnoreHolecup() const { return _ignoreHolecup; }
  virtual void SetIgnoreHolecup(bool ignore) { _ignoreHolecup = ignore; }

  virtual TERRAIN_TYPE GetTerrainType(Vector3 pos) = 0;
  virtual TERRAIN_GROUP GetTerrainGroup(Vector3 pos) = 0;
  virtual Vector3 GetSnappedPos(Vector3 pos, TERRAIN_TYPE& type) = 0;
  virtual Vector3 GetSnappedPos(Vector3 pos) = 0;
  // False when nothing lies under the point.
  virtual bool GetPosInfo(Vector3 pos, SurfaceInfo& info);
  // The same, aware of the cup.
  virtual bool GetPosInfo(Vector3 pos, SurfaceInfo& info, HOLE_TERRAIN_TYPE& holeType) = 0;
  virtual HOLE_TERRAIN_TYPE GetHolePosInfo(Vector3 pos, SurfaceInfo& info);

  virtual bool CastTerrain(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits,
                           TERRAIN_TYPE& type) = 0;
  virtual bool CastObjects(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits,
                           const ColliderObject*& info) = 0;
  virtual bool CastTerrainAll(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits,
                              TERRAIN_TYPE& type, const ColliderObject*& info) = 0;
  // The nearest hit on these layers that counts, in hits[0].
  virtual bool RaycastModel(Vector3 pos, Vector3 direction, std::span<RaycastHit> hits, float distance,
                            unsigned layers);

 private:
  bool _ignoreHolecup = false;
};

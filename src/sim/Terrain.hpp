#pragma once

#include <map>
#include <span>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/SceneObject.hpp"
#include "engine/maths/Geometry.hpp"
#include "engine/physics/Mesh.hpp"
#include "engine/physics/RaycastHit.hpp"
#include "foundation/Singleton.hpp"
#include "sim/TerrainModelBase.hpp"

// The hole as the simulation sees it: what lies under a point, where cup and tee are, and whether a ball bounces,
// rolls, stops or is out of bounds there. The geometry comes from the current terrain model.
class Terrain : public Singleton<Terrain> {
 public:
  using TERRAIN_TYPE = PinewickRTNetClass::TERRAIN_TYPE;
  using TERRAIN_GROUP = PinewickRTNetClass::TERRAIN_GROUP;
  using OBJECT_TYPE = PinewickRTNetClass::OBJECT_TYPE;
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;

  Terrain();
  ~Terrain() override;

  // Reads the hole's scene. Tees count from 1.
  void Init(int teeIndex);

  // --- Models
  void RegisterModel(TerrainModelBase& model);  // takes the place of an earlier model of its kind
  // The first active one of that class in the scene, for this kind.
  template <class T>
  void RegisterModel(TERRAIN_MODEL type) {
    if (const Ref<T> model = SceneObject::FindFirst<T>()) _models[type] = model.Get();
  }
  void UnRegisterModel(TERRAIN_MODEL type);
  void UnRegisterModel(const TerrainModelBase& model);
  void SetCurModel(TERRAIN_MODEL type);
  bool AleadyInitModel() const { return _model != nullptr && !_model->IsDestroyed(); }
  void SetTerrainMesh(const MeshFilter& mesh);

  // --- What the meshes of the scene are. Both register the active colliders at and below an object.
  void AddColliderTerrain(const SceneObject& root, Maybe<TERRAIN_TYPE> forceType = {});
  void AddColliderObject(const SceneObject& root, bool outOfBounds, Maybe<OBJECT_TYPE> forceType = {});
  void InitColliders();
  void ClearColliders();
  TERRAIN_TYPE GetTerrainTypeFromCollider(const RaycastHit& hit) const;
  OBJECT_TYPE GetObjectTypeFromCollider(const Collider* collider) const;
  const ColliderObject* GetColliderObjectInfo(const Collider* collider) const;  // none for an unknown collider
  bool IsOBObject(const Collider* collider) const;
  // Between the normals of the triangle's corners.
  Vector3 GetSmoothNormal(const RaycastHit& hit) const;

  // --- Names
  static TERRAIN_TYPE GetTerrainTypeFromName(std::string_view name);
  static TERRAIN_GROUP GetTerrainGroupFromName(std::string_view name);
  static OBJECT_TYPE GetObjectTypeFromName(std::string_view name);
  static TERRAIN_GROUP GetTerrainGroupFromTerrainType(TERRAIN_TYPE type);
  static TERRAIN_TYPE GetTerrainTypeFromTerrainGroup(TERRAIN_GROUP group);

  // --- What lies under a point. `pos` is in metres, in the world.
  TERRAIN_TYPE GetTerrainType(Vector3 pos) const;  // NOWHERE without a model
  TERRAIN_GROUP GetTerrainGroup(Vector3 pos) const { return model().GetTerrainGroup(pos); }
  bool IsTerrainExist(Vector3 pos) const { return GetTerrainGroup(pos) != TERRAIN_GROUP::NOWHERE; }
  bool GetPosInfo(Vector3 pos, SurfaceInfo& info) const { return model().GetPosInfo(pos, info); }
  bool GetPosInfo(Vector3 pos, SurfaceInfo& info, HOLE_TERRAIN_TYPE& holeType) const {
    return model().GetPosInfo(pos, info, holeType);
  }
  HOLE_TERRAIN_TYPE GetHolePosInfo(Vector3 pos, SurfaceInfo& info) const { return model().GetHolePosInfo(pos, info); }
  // Dropped onto the ground from height 1000; stays up there when nothing lies below.
  Vector3 GetSnappedPos(Vector3 pos, bool ignoreHolecup) const;
  Vector3 GetSnappedPos(Vector3 pos, TERRAIN_TYPE& type, bool ignoreHolecup) const;

  // --- Rays. `hits` has room for three; after a success its first one is the nearest that counts.
  bool CastTerrain(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits,
                   TERRAIN_TYPE& type) const {
    return model().CastTerrain(pos, direction, distance, hits, type);
  }
  bool CastObjects(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits,
                   const ColliderObject*& info) const {
    return model().CastObjects(pos, direction, distance, hits, info);
  }
  bool CastTerrainAll(Vector3 pos, Vector3 direction, float distance, std::span<RaycastHit> hits, TERRAIN_TYPE& type,
                      const ColliderObject*& info) const {
    return model().CastTerrainAll(pos, direction, distance, hits, type, info);
  }
  // Whether probes take the ground as closed over the cup. Whoever changes it for a probe puts it back.
  bool IgnoreHolecup() const { return model().IgnoreHolecup(); }
  void SetIgnoreHolecup(bool ignore) { model().SetIgnoreHolecup(ignore); }

  // --- The cup
  Vector3 GetHolePos() const { return model().GetHolePos(); }  // the cup's centre, at the height of its rim
  Vector3 GetHolePos(TERRAIN_MODEL type) const;
  Ref<SceneObject> GetHoleObject() const { return model().GetHoleObject(); }
  float GetHoleDistance(Vector3 pos) const;  // along the ground
  float GetHoleCupBottomHegiht() const { return model().GetHoleBottomHeight(); }
  float GetHoleCupBallHegiht() const;         // of a ball that lies in the cup
  float GetHoleCupOutRange() const;           // from the centre to a ball that touches the rim from outside
  float GetHolecupOutPos(Vector3 pos) const;  // height of the ground at the rim, toward pos
  bool IsInHolecup(Vector3 pos) const { return model().IsInHolecup(pos); }
  bool IsInHolecupXZ(Vector3 pos) const;
  bool IsAroundHolecup(Vector3 pos) const;
  bool IsHoleBottomCollision(float destY) const;
  bool IsHoleUpperBound(Vector3 hitPos) const;
  bool IsHoleUpperBoundEscape(Vector3 hitPos) const;
  static bool IsHoleCupUpperBoundVelocity(Vector3 velocity);
  bool IsHoleCupEdgeXZ(Vector3 pos) const;
  bool IsHoleCupEdgeY(Vector3 pos) const;

  // --- The tee
  Vector3 GetTeePos() const { return _teePos; }
  Vector3 GetBallPosOnTee() const { return _ballPosOnTee; }
  bool IsBallPosIsOnTee(Vector3 worldPos) const;
  bool IsTeeShot(Vector3 pos, TERRAIN_TYPE type) const;

  // Keeps a camera over the course.
  Vector3 GetClampedPosit(Vector3 cameraPos) const;

  // --- States of a ball
  static bool IsStopSpeed(Vector3 velocity);
  static bool IsStopAccelation(Vector3 acceleration);
  static bool IsStopNormal(Vector3 normal, TERRAIN_GROUP group);
  static bool IsRollToFlyHeight(float current, float next);
  static bool IsBoundNormal(Vector3 normal);
  static bool IsBoundAngle(Vector3 direction, Vector3 normal);
  static bool IsOB(TERRAIN_TYPE type) { return type >= TERRAIN_TYPE::WATERHAZARD && type <= TERRAIN_TYPE::NOWHERE; }
  static bool IsHazard(TERRAIN_TYPE type) {
    return type == TERRAIN_TYPE::WATERHAZARD || type == TERRAIN_TYPE::OB_WATERHAZARD;
  }

  // --- Factors of a surface; x works along it, y along its normal
  static Vector2 GetBoundFactor(bool first, TERRAIN_GROUP group, CLUB_TYPE club);
  static Vector2 GetLastBoundFactor(TERRAIN_GROUP group, CLUB_TYPE club);
  static float GetFrictionFactor(TERRAIN_GROUP group);

 private:
  // A ground mesh.
  struct ColliderTerrain {
    TERRAIN_TYPE Type;
    Ptr<const Mesh> Surface;
    std::vector<int> Triangles;
  };

  TerrainModelBase& model() const;
  void initTeePos(int teeIndex);
  void initRimHeights();

  std::map<TERRAIN_MODEL, TerrainModelBase*> _models;
  TerrainModelBase* _model = nullptr;
  std::unordered_map<const Collider*, ColliderTerrain> _grounds;
  std::unordered_map<const Collider*, ColliderObject> _objects;
  std::vector<float> _rimHeights;  // every 10° around the cup; empty before Init
  Vector3 _teePos;
  Vector3 _ballPosOnTee;
  Bounds _cameraBound;
};

struct TerrainExtension {
  static bool IsObjectBound(BOUND_RESULT bound) {
    return bound == BOUND_RESULT::OBJECT_DOWN || bound == BOUND_RESULT::OBJECT_FRONT;
  }
};

struct NormalExtend {
  // Of a hit on any mesh, registered or not.
  static Vector3 SmoothedNormal(const RaycastHit& hit);
};

inline Terrain& TheTerrain() { return Terrain::Instance(); }

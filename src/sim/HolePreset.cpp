/*
 * Gathers the parts of a hole's scene and answers questions about them in play. While a scene is
 * prepared, the Link methods look up root objects of the active scene by name and keep what they
 * find. LinkTerrain has to run before CheckWaterModel, which needs the terrain root and the names
 * of its meshes to list what lies under water. In play, OnStart collects the wind effects that
 * SetWindEffect then drives, so wind set earlier reaches none of them.
 */
#include "sim/HolePreset.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Scenes.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Camera.hpp"
#include "sim/Layers.hpp"
#include "sim/Terrain.hpp"

COMPONENT(HolePreset)

namespace {

using Objects = std::vector<Ref<SceneObject>>;

// Ignores case on both sides, which lets a mixed entry such as BG_Plane match.
bool contains(std::string_view name, std::string_view part) {
  return ToUpper(name).find(ToUpper(part)) != std::string::npos;
}

template <class Test>
Ref<SceneObject> firstRoot(Test test) {
  for (const Ref<SceneObject>& root : Scenes::Active().Roots()) {
    if (test(root->Name())) return root;
  }
  return nullptr;
}

// Names compare as text, so Tee10 would sort between Tee1 and Tee2; numbers need equally many
// digits to keep their order. A missing root gives an empty list.
Objects childrenByName(const Ref<SceneObject>& root) {
  if (!root) return {};
  Objects children = root->Children();
  std::stable_sort(children.begin(), children.end(),
                   [](const auto& a, const auto& b) { return a->Name() < b->Name(); });
  return children;
}

// Number 1 is element 0. Zero, negative and too large numbers give null; testing for 1 first keeps
// a negative number from turning into a huge index.
Ref<SceneObject> at(const Objects& objects, int number) {
  return number >= 1 && static_cast<std::size_t>(number) <= objects.size() ? objects[number - 1] : nullptr;
}

// Ground meshes get the name of the first surface that their own name speaks of.
struct SurfaceName {
  std::string_view Part;
  std::string_view Name;
};
// The order decides between several matches: a mesh called Green_Edge becomes EDGE, because EDGE
// stands before GREEN.
constexpr SurfaceName SurfaceNames[] = {{"TEE", "TEE"},     {"FAIRWAY", "FAIRWAY"},        {"EDGE", "EDGE"},
                                        {"GREEN", "GREEN"}, {"BUNKER", "BUNKER"},          {"ROAD", "ROAD"},
                                        {"HOLE", "HOLE"},   {"BG_Plane", "OB_ROUGH_HEAVY"}};

void nameSurface(SceneObject& mesh) {
  const auto surface = std::find_if(std::begin(SurfaceNames), std::end(SurfaceNames),
                                    [&](const SurfaceName& one) { return contains(mesh.Name(), one.Part); });
  if (surface == std::end(SurfaceNames)) return;
  mesh.SetName(std::string(surface->Name));
  mesh.SetLayer(Layers::TERRAIN);
}

// Water is told by its material.
bool hasWaves(const Material& material) {
  return material.Floats.contains("_WaveHeight") || material.Floats.contains("_RimSize");
}

// NoWater for anything without a renderer, a mesh or wave settings on its first material;
// otherwise the top of its surface in world space.
float waveHeight(const SceneObject& water) {
  const Ref<MeshRenderer> renderer = water.Get<MeshRenderer>();
  const Ref<MeshFilter> mesh = water.Get<MeshFilter>();
  if (!renderer || !mesh || renderer->SharedMaterials.empty()) return HolePreset::NoWater;
  const Ptr<Material>& material = renderer->SharedMaterials.front();
  return material && hasWaves(*material) ? HolePreset::WaterHeight(*mesh) : HolePreset::NoWater;
}

}  // namespace

Ref<SceneObject> HolePreset::GetTeePos(int index) const { return at(mTee, index); }

Vector3 HolePreset::GetWayPoint(int index) const {
  Ref<SceneObject> point = at(mWayPoint, index);
  if (!point) point = at(mWayPoint, 1);
  return point ? point->Position() : Vector3{};
}

// Switches the preset's camera off: it only keeps the place of the view from above.
void HolePreset::OnWake() {
  if (const Ref<Camera> camera = Object().Get<Camera>()) camera->SetEnabled(false);
}

void HolePreset::OnStart() {
  // A way point without children is itself the only one. The hole may have been loaded beside the active scene.
  const std::vector<SceneObject*> roots = SceneObject::Roots();
  const auto point = std::ranges::find_if(
      roots, [](const SceneObject* root) { return root->Name() == "WayPoint" && root->IsActive(); });
  // With this single entry, GetWayPoint falls back to it for every tee.
  if (point != roots.end() && (*point)->ChildCount() == 0) mWayPoint = {*point};
  if (mEffectRoot) _windEffects = mEffectRoot->All<WindEffect>(true);
}

void HolePreset::SetWindEffect(int direction, float power) {
  for (const Ref<WindEffect>& effect : _windEffects) {
    if (effect) effect->SetWind(direction, power);
  }
}

void HolePreset::LinkHole() {
  mHole = childrenByName(firstRoot([](std::string_view name) { return contains(name, "HoleCup"); }));
}
void HolePreset::LinkTee() {
  mTee = childrenByName(firstRoot([](std::string_view name) { return EqualIgnoringCase(name, "Tee"); }));
}
void HolePreset::LinkWayPoint() {
  mWayPoint = childrenByName(firstRoot([](std::string_view name) { return contains(name, "WayPoint"); }));
}

void HolePreset::LinkTerrain() {
  mTerrainRoot = firstRoot([](std::string_view name) { return EqualIgnoringCase(name, "Terrain"); });
  if (!mTerrainRoot) {
    Log::Error("Cannot Find Terrain");
    return;
  }
  mTerrain.clear();
  for (const Ref<SceneObject>& child : mTerrainRoot->Children()) {
    const Ref<MeshFilter> mesh = child->Get<MeshFilter>();
    if (!mesh || !child->Get<MeshCollider>()) continue;
    mTerrain.push_back(mesh);
    if (const Ref<MeshRenderer> renderer = child->Get<MeshRenderer>()) {
      renderer->CastsShadows = renderer->ReceivesShadows = renderer->UsesProbes = false;
      renderer->WritesMotion = renderer->HidesWhenCovered = false;
      child->SetLayer(Layers::TERRAIN);
    }
    // CheckWaterModel tells water by the names of meshes, so renaming has to be done before it
    // runs.
    nameSurface(*child);
  }
}

// Starting at the lowest float lets water below zero count: vertices at -3 and -1 give -1. Without
// a mesh or vertices the result stays NoWater.
float HolePreset::WaterHeight(const MeshFilter& water) {
  float height = NoWater;
  if (!water.Mesh) return height;
  for (const Vector3 vertex : water.Mesh->Vertices) height = std::max(height, water.Object().ToWorld(vertex).y);
  return height;
}

// The ray runs from 1000 down to -1000, so it tells whether the point lies within the water's
// outline seen from above. The height test comes first and spares the ray for points above the
// surface.
bool HolePreset::IsUnderWater(MeshCollider& water, Vector3 position, float waveHeight) {
  RaycastHit hit;
  return position.y < waveHeight && water.Raycast({{position.x, 1000, position.z}, Vector3::Down()}, 2000, hit);
}

// One vertex under water is enough.
bool HolePreset::IsUnderWater(MeshCollider& water, const MeshFilter& mesh, float waveHeight) {
  if (!mesh.Mesh) return false;
  const std::vector<Vector3>& vertices = mesh.Mesh->Vertices;
  return std::any_of(vertices.begin(), vertices.end(),
                     [&](Vector3 vertex) { return IsUnderWater(water, mesh.Object().ToWorld(vertex), waveHeight); });
}

void HolePreset::CheckWaterModel() {
  mUnderWater.clear();
  if (!mTerrainRoot) return;
  std::vector<Ref<MeshCollider>> waters = mTerrainRoot->All<MeshCollider>();
  std::erase_if(waters,
                [](const auto& one) { return !Terrain::IsHazard(Terrain::GetTerrainTypeFromName(one->Name())); });

  std::vector<Ref<MeshFilter>> meshes = SceneObject::FindAll<MeshFilter>();
  std::erase_if(meshes, [&](const auto& mesh) {
    const SceneObject& object = mesh->Object();
    const Ref<MeshCollider> collider = object.Get<MeshCollider>();
    // The water surfaces themselves must not be listed as lying under water.
    const bool isWater = collider && std::find(waters.begin(), waters.end(), collider) != waters.end();
    // The shift binds tighter than the &, so this tests the bit of the object's layer. Layer 11,
    // the leaves, counts too.
    return isWater || !object.Get<MeshRenderer>() ||
           ((Layers::MASK_WATER | Layers::MASK_TERRAIN_ALL) >> object.Layer() & 1) == 0;
  });

  for (const Ref<MeshCollider>& water : waters) {
    const float height = waveHeight(water->Object());
    if (height == NoWater) continue;
    // A mesh found under one water leaves the candidates, so a second water can't list it again.
    std::erase_if(meshes, [&](const Ref<MeshFilter>& mesh) {
      const bool isBelow = IsUnderWater(*water, *mesh, height);
      if (isBelow) mUnderWater.push_back(mesh);
      return isBelow;
    });
  }
}

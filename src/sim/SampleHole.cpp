/*
 * Builds a playable hole from formulas: Height gives the ground at a point, surfaceAt names its
 * surface, and the place functions turn both into meshes, markers, trees and a cup. Build runs
 * them and then lets HolePreset link the objects by name, so the names of root objects and meshes
 * matter as much as the shapes. Markers, trees and flagstick take their height from the same
 * formula as the ground, so they follow when it changes.
 */
#include "sim/SampleHole.hpp"

#include <map>

#include "engine/ComponentKind.hpp"
#include "engine/maths/Math.hpp"
#include "sim/Layers.hpp"
#include "sim/TerrainModelREF.hpp"

namespace {

struct Circle {
  float X, Z, Radius;
  // 0 at the centre, 1 on the edge.
  float At(float x, float z) const { return std::sqrt((x - X) * (x - X) + (z - Z) * (z - Z)) / Radius; }
};
constexpr Circle Green{10, 350, 14}, Edge{10, 350, 18}, Bunker{-14, 336, 9}, Pond{32, 170, 14};
constexpr float Left = -60, Right = 60, Back = -20, Front = 400;
constexpr float PondHeight = -1;

// The first match wins, so Green has to be tested before the larger Edge around it. The middle of
// the fairway swings up to 10 m to either side: at z = 100 it is at x = 8.4, so x = 0 is 8.4 m off
// and still FAIRWAY.
const char* surfaceAt(float x, float z) {
  const float fromMiddle = std::abs(x - 10 * Math::Sin(z * 0.01f));
  if (fromMiddle > 48) return "OB_ROUGH_HEAVY";
  if (std::abs(x) < 6 && z > -6 && z < 46) return "TEE";
  if (Green.At(x, z) < 1) return "GREEN";
  if (Edge.At(x, z) < 1) return "EDGE";
  if (Bunker.At(x, z) < 1) return "BUNKER";
  if (fromMiddle < 18 && z > 70) return "FAIRWAY";
  return fromMiddle < 28 ? "ROUGH_SEMI" : "ROUGH_HEAVY";
}

// Full depth at the centre and none from the edge on, so the ground has no step there. Half way
// out, a depth of 4 leaves 3.
float dent(const Circle& circle, float x, float z, float depth) {
  const float away = std::min(circle.At(x, z), 1.0f);
  return depth * (1 - away * away);
}

// Triangles with corners of their own.
struct Builder {
  Ptr<::Mesh> Made = Ptr<::Mesh>::Make();

  explicit Builder(std::string name) {
    Made->Name = std::move(name);
    Made->SubMeshes.resize(1);
  }
  void Corner(Vector3 position, Vector3 normal) {
    // The index is the count before the vertex is added, so this has to come first.
    Made->SubMeshes[0].push_back(static_cast<int>(Made->Vertices.size()));
    Made->Vertices.push_back(position);
    Made->Normals.push_back(normal);
  }
  // Clockwise, seen from the front.
  void Flat(std::initializer_list<Vector3> corners) {
    const Vector3* c = corners.begin();
    const Vector3 normal = Cross(c[1] - c[0], c[2] - c[0]).Normalized();
    for (std::size_t i = 2; i < corners.size(); ++i) {
      for (const Vector3 corner : {c[0], c[i - 1], c[i]}) Corner(corner, normal);
    }
  }
};

Ptr<Mesh> box(std::string name, Vector3 low, Vector3 high) {
  Builder mesh(std::move(name));
  // The bits of a corner's number choose high or low for x, y and z: corner 5 is high x, low y,
  // high z.
  const auto at = [&](int corner) {
    return Vector3{corner & 1 ? high.x : low.x, corner & 2 ? high.y : low.y, corner & 4 ? high.z : low.z};
  };
  constexpr int sides[][4] = {{0, 2, 3, 1}, {5, 7, 6, 4}, {4, 6, 2, 0}, {1, 3, 7, 5}, {2, 6, 7, 3}, {4, 0, 1, 5}};
  for (const auto& side : sides) mesh.Flat({at(side[0]), at(side[1]), at(side[2]), at(side[3])});
  return mesh.Made;
}

// One metre wide and deep, open at the top, where its origin is.
Ptr<Mesh> cup() {
  constexpr int sides = 24;
  Builder mesh("Cup");
  const auto rim = [&](int side, float height) {
    // The remainder brings corner 24 back to corner 0 exactly, which closes the ring.
    const float angle = 2 * Math::Pi * static_cast<float>(side % sides) / sides;
    return Vector3{0.5f * Math::Sin(angle), height, 0.5f * Math::Cos(angle)};
  };
  for (int i = 0; i < sides; ++i) {
    mesh.Flat({rim(i, -1), rim(i, 0), rim(i + 1, 0), rim(i + 1, -1)});
    mesh.Flat({{0, -1, 0}, rim(i, -1), rim(i + 1, -1)});
  }
  return mesh.Made;
}

SceneObject& place(std::string name, SceneObject* parent, Ptr<const Mesh> mesh, int layer, Vector3 position = {}) {
  SceneObject& object = SceneObject::Create(std::move(name), parent);
  object.SetLocalPosition(position);
  object.SetLayer(layer);
  object.Add<MeshFilter>().Mesh = mesh;
  // Each object gets a material of its own, so that the wave setting on the pond doesn't reach the
  // others.
  object.Add<MeshRenderer>().SharedMaterials = {Ptr<Material>::Make()};
  object.Add<MeshCollider>().SetSharedMesh(std::move(mesh));
  return object;
}

Vector3 onGround(float x, float z) { return {x, SampleHole::Height(x, z), z}; }

void placeGround(float step) {
  std::map<std::string, Builder> surfaces;
  const auto corner = [](Builder& mesh, float x, float z) {
    constexpr float near = 0.1f;
    // The normal comes from the slope of Height around the corner, not from the triangle, so that
    // it agrees across neighbouring squares and surfaces.
    const Vector3 along{2 * near, SampleHole::Height(x + near, z) - SampleHole::Height(x - near, z), 0};
    const Vector3 ahead{0, SampleHole::Height(x, z + near) - SampleHole::Height(x, z - near), 2 * near};
    mesh.Corner(onGround(x, z), Cross(ahead, along).Normalized());
  };
  // A step of 2 gives 60 by 210 squares, which is 25,200 triangles.
  const int columns = Math::ToInt((Right - Left) / step), rows = Math::ToInt((Front - Back) / step);
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      // Computed from the numbers, so that neighbours have the same corners.
      const float x = Left + static_cast<float>(column) * step, x2 = Left + static_cast<float>(column + 1) * step;
      const float z = Back + static_cast<float>(row) * step, z2 = Back + static_cast<float>(row + 1) * step;
      const std::string name = surfaceAt((x + x2) / 2, (z + z2) / 2);
      Builder& mesh = surfaces.try_emplace(name, name).first->second;
      corner(mesh, x, z), corner(mesh, x, z2), corner(mesh, x2, z);
      corner(mesh, x2, z), corner(mesh, x, z2), corner(mesh, x2, z2);
    }
  }
  SceneObject& root = SceneObject::Create("Terrain");
  for (const auto& [name, mesh] : surfaces) place(name, &root, mesh.Made, Layers::TERRAIN);

  Builder water("Water");
  const float r = Pond.Radius;
  water.Flat({{-r, 0, -r}, {-r, 0, r}, {r, 0, r}, {r, 0, -r}});
  SceneObject& pond = place("WATERHAZARD", &root, water.Made, Layers::TERRAIN, {Pond.X, PondHeight, Pond.Z});
  // CheckWaterModel passes over water whose material has no wave setting like this one.
  pond.Get<MeshRenderer>()->SharedMaterials.front()->Floats["_WaveHeight"] = 0.05f;
}

void placeMarkers() {
  SceneObject& tees = SceneObject::Create("Tee");
  SceneObject& wayPoints = SceneObject::Create("WayPoint");
  for (int i = 1; i <= 3; ++i) {
    SceneObject::Create("Tee" + std::to_string(i), &tees).SetPosition(onGround(0, static_cast<float>(i - 1) * 20));
    SceneObject::Create("WayPoint" + std::to_string(i), &wayPoints).SetPosition(onGround(6, 210));
  }
  SceneObject::Create("HoleCup1", &SceneObject::Create("HoleCup")).SetPosition(onGround(Green.X, Green.Z));
}

void placeObstacles(HolePreset& hole) {
  SceneObject& root = SceneObject::Create("Objects");
  // Terrain reads an obstacle's kind from the name of the mesh, not of the object. The trunk
  // starts a metre below the ground, so that no gap opens on slopes.
  const Ptr<Mesh> trunk = box("Tree", {-0.3f, -1, -0.3f}, {0.3f, 5, 0.3f}),
                  leaves = box("Leaf", {-2, 3, -2}, {2, 8, 2});
  const auto plant = [&](std::string group, float x, float firstZ) {
    SceneObject& trees = SceneObject::Create(std::move(group), &root);
    for (float z = firstZ; z < Front; z += 45) {
      place("Trunk", &trees, trunk, Layers::OBJECT, onGround(x, z));
      place("Leaves", &trees, leaves, Layers::OBJECT + 1, onGround(x, z));
    }
  };
  plant("Trees", -32, 90);
  // The OB at the start of the name makes Terrain treat this row as out of bounds.
  plant("OB_Trees", 58, 60);
  hole.mObjectRoot = root;
}

void placeCup() {
  TerrainModelREF& model = SceneObject::Create("TerrainModel").Add<TerrainModelREF>();
  SceneObject& root = SceneObject::Create("Cup");
  model.mHoleRoot = root;
  model.mHoleCollider = place("CupCollider", &root, cup(), Layers::HOLE).Get<MeshCollider>();
  SceneObject& stick = SceneObject::Create("Flagstick");
  stick.SetPosition(onGround(Green.X, Green.Z));
  model.mHolePoleCollider =
      place("Pole", &stick, box("Pole", {-0.008f, -0.1f, -0.008f}, {0.008f, 2, 0.008f}), Layers::OBJECT);
  model.mHoleFlag = place("Flag", &stick, box("Flag", {0.01f, 1.6f, -0.005f}, {0.5f, 2, 0.005f}), Layers::OBJECT);
}

}  // namespace

// The cup's place is the peak of both cosines: 1.5 + 0.03 makes 1.53 m there. Bunker and pond are
// then cut out of the rolling ground.
float SampleHole::Height(float x, float z) {
  // The cup is on top of a swell, where putts break least.
  const float rolling = 1.5f * Math::Cos((z - Green.Z) * 0.0224f) * Math::Cos((x - Green.X) * 0.017f) + x * 0.003f;
  return rolling - dent(Bunker, x, z, 0.7f) - dent(Pond, x, z, 4);
}

HolePreset& SampleHole::Build(float step) {
  placeGround(step);
  placeMarkers();
  placeCup();
  HolePreset& hole = SceneObject::Create("HolePreset").Add<HolePreset>();
  // The trees must stand before CheckWaterModel runs, which looks through the meshes of the scene.
  placeObstacles(hole);
  hole.LinkHole();
  hole.LinkTee();
  hole.LinkWayPoint();
  hole.LinkTerrain();
  hole.CheckWaterModel();
  return hole;
}

namespace {

// Lets a scene file have the hole.
class SampleHoleBuilder : public Component {
 public:
  void OnWake() override { SampleHole::Build(); }
};

}  // namespace

COMPONENT(SampleHoleBuilder)

#include "view3d/BallShapes.hpp"

#include "engine/SceneObject.hpp"
#include "engine/maths/Math.hpp"
#include "engine/physics/MeshRenderer.hpp"

Ptr<const Mesh> BallShapes::Turned(std::string name, const std::vector<Vector2>& outline) {
  constexpr int sides = 16;
  const auto mesh = Ptr<Mesh>::Make();
  mesh->Name = std::move(name);
  mesh->SubMeshes.resize(1);
  for (const Vector2 point : outline) {
    for (int side = 0; side <= sides; ++side) {
      const float angle = 2 * Math::Pi * static_cast<float>(side) / sides;
      const Vector3 corner{Math::Sin(angle) * point.x, point.y, Math::Cos(angle) * point.x};
      mesh->Vertices.push_back(corner);
      mesh->Normals.push_back(point.y == 0 && outline.size() == 2 ? Vector3::Up() : corner.Normalized());
    }
  }
  constexpr int row = sides + 1;
  for (int ring = 0; ring + 1 < static_cast<int>(outline.size()); ++ring) {
    for (int side = 0; side < sides; ++side) {
      const int above = ring * row + side, below = above + row;
      for (const int corner : {above, below, above + 1, above + 1, below, below + 1}) {
        mesh->SubMeshes[0].push_back(corner);
      }
    }
  }
  return mesh;
}

const Ptr<const Mesh>& BallShapes::Ball() {
  static const Ptr<const Mesh> ball = [] {
    constexpr int rings = 10;
    std::vector<Vector2> outline;
    for (int i = 0; i <= rings; ++i) {
      const float angle = Math::Pi * static_cast<float>(i) / rings;
      outline.push_back({0.5f * Math::Sin(angle), 0.5f * Math::Cos(angle)});
    }
    return Turned("Ball", outline);
  }();
  return ball;
}

SceneObject& BallShapes::Show(SceneObject* parent, std::string name, Ptr<const Mesh> mesh) {
  SceneObject& object = SceneObject::Create(std::move(name), parent);
  object.Add<MeshFilter>().Mesh = std::move(mesh);
  const auto look = Ptr<Material>::Make();
  look->Name = object.Name();
  object.Add<MeshRenderer>().SharedMaterials = {look};
  return object;
}

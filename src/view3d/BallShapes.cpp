/*
 * Builds simple meshes in code, as lists of vertices, normals and triangle corners. Turned() spins
 * an outline around the y axis, and the plain ball and the stripe come from it; the golf ball is a
 * copy of the plain ball with dimples added. Ball, golf ball, stripe and cube are each made at the
 * first call and then shared as const meshes, while Turned() and Quarter() make a new one per
 * call. Show() hangs a mesh on a new scene object.
 */
#include "view3d/BallShapes.hpp"

#include <cmath>

#include "engine/SceneObject.hpp"
#include "engine/maths/Math.hpp"
#include "engine/physics/MeshRenderer.hpp"

// The outline holds radius and height, and has to run from top to bottom, or from the centre
// outwards for a flat disc, for the faces to point outwards or up. Each ring has 33 vertices for
// 32 sides: the last repeats the first, so the triangles need no wrap at the seam. Fewer than two
// points give no triangles.
Ptr<const Mesh> BallShapes::Turned(std::string name, const std::vector<Vector2>& outline) {
  constexpr int sides = 32;
  const auto mesh = Ptr<Mesh>::Make();
  mesh->Name = std::move(name);
  mesh->SubMeshes.resize(1);
  for (const Vector2 point : outline) {
    for (int side = 0; side <= sides; ++side) {
      const float angle = 2 * Math::Pi * static_cast<float>(side) / sides;
      const Vector3 corner{Math::Sin(angle) * point.x, point.y, Math::Cos(angle) * point.x};
      mesh->Vertices.push_back(corner);
      // A flat disc at height 0 faces up; its centre has no direction to normalise. Otherwise the
      // normal points away from the origin, which is exact for a sphere around it.
      mesh->Normals.push_back(point.y == 0 && outline.size() == 2 ? Vector3::Up() : corner.Normalized());
    }
  }
  constexpr int row = sides + 1;
  for (int ring = 0; ring + 1 < static_cast<int>(outline.size()); ++ring) {
    for (int side = 0; side < sides; ++side) {
      // With ring 1 and side 0, above is 33 and below is 66.
      const int above = ring * row + side, below = above + row;
      for (const int corner : {above, below, above + 1, above + 1, below, below + 1}) {
        mesh->SubMeshes[0].push_back(corner);
      }
    }
  }
  return mesh;
}

// A wedge with four corners: two on the axis, at the low and high heights, and two at the middle
// height, `wide` away from the axis and 45 degrees to either side of forward. With wide = 1 these
// stand at x = -0.707 and 0.707, z = 0.707. Low must be below high for the faces to point
// outwards.
Ptr<const Mesh> BallShapes::Quarter(std::string name, float wide, Vector3 heights) {
  const auto mesh = Ptr<Mesh>::Make();
  mesh->Name = std::move(name);
  mesh->SubMeshes.resize(1);
  const auto [low, middle, high] = heights;
  const float side = wide * Math::Sin(Math::Pi / 4);
  const Vector3 corners[] = {{0, low, 0}, {0, high, 0}, {-side, middle, side}, {side, middle, side}};
  constexpr int faces[][3] = {{0, 3, 2}, {1, 2, 3}, {0, 2, 1}, {0, 1, 3}};
  for (const auto& [a, b, c] : faces) {
    const Vector3 out = Cross(corners[b] - corners[a], corners[c] - corners[a]).Normalized();
    // Corners are not shared between faces, so each face keeps its own flat normal.
    for (const int corner : {a, b, c}) {
      mesh->SubMeshes[0].push_back(int(mesh->Vertices.size()));
      mesh->Vertices.push_back(corners[corner]);
      mesh->Normals.push_back(out);
    }
  }
  return mesh;
}

const Ptr<const Mesh>& BallShapes::Ball() {
  static const Ptr<const Mesh> ball = [] {
    constexpr int rings = 16;
    std::vector<Vector2> outline;
    for (int i = 0; i <= rings; ++i) {
      const float angle = Math::Pi * static_cast<float>(i) / rings;
      // Radius 0.5 makes the ball one unit across, so its scale is its diameter.
      outline.push_back({0.5f * Math::Sin(angle), 0.5f * Math::Cos(angle)});
    }
    return Turned("Ball", outline);
  }();
  return ball;
}

// A shallow bowl that lies on the ball, and catches the light as if it were sunk into it.
static void addDimple(Mesh& mesh, Vector3 out) {
  constexpr int sides = 8;
  constexpr float wide = 0.115f, high = 0.504f, steep = 0.8f;
  // Up would be nearly parallel to a direction close to a pole, and the cross product would
  // vanish; Right takes its place there.
  const Vector3 right = Cross(out, std::abs(out.y) < 0.9f ? Vector3::Up() : Vector3::Right()).Normalized();
  const Vector3 up = Cross(right, out);
  const int middle = int(mesh.Vertices.size());
  mesh.Vertices.push_back(out * high);
  mesh.Normals.push_back(out);
  for (int i = 0; i < sides; ++i) {
    const float turn = 2 * Math::Pi * float(i) / sides;
    const Vector3 away = right * Math::Cos(turn) + up * Math::Sin(turn);
    mesh.Vertices.push_back((out + away * wide).Normalized() * high);
    // Tilted towards the middle, as the wall of a hollow would be, though the rim is no lower than
    // the middle.
    mesh.Normals.push_back((out - away * steep).Normalized());
    for (const int corner : {0, 1 + (i + 1) % sides, 1 + i}) mesh.SubMeshes[0].push_back(middle + corner);
  }
}

const Ptr<const Mesh>& BallShapes::GolfBall() {
  static const Ptr<const Mesh> ball = [] {
    const auto mesh = Ptr<Mesh>::Make(*Ball());
    constexpr int dimples = 150;
    for (int i = 0; i < dimples; ++i) {
      // Each one a golden angle further round, and a little lower: so all are about equally far apart.
      constexpr float golden = 2.39996f;
      // Equal steps in y cut a sphere into bands of equal area. The half step at the start keeps
      // dimples off the poles: y runs from 0.993 to -0.993.
      const float y = 1 - (2 * float(i) + 1) / dimples, wide = std::sqrt(1 - y * y), turn = golden * float(i);
      addDimple(*mesh, {wide * Math::Cos(turn), y, wide * Math::Sin(turn)});
    }
    return Ptr<const Mesh>(mesh);
  }();
  return ball;
}

const Ptr<const Mesh>& BallShapes::Stripe() {
  // Slightly wider than the ball's 0.5 and the dimples' 0.504, so that the band is not buried in
  // them.
  static const Ptr<const Mesh> stripe = Turned("BallStripe", {{0.507f, 0.07f}, {0.511f, 0}, {0.507f, -0.07f}});
  return stripe;
}

const Ptr<const Mesh>& BallShapes::Cube() {
  static const Ptr<const Mesh> cube = [] {
    const auto mesh = Ptr<Mesh>::Make();
    mesh->Name = "Cube";
    mesh->SubMeshes.resize(1);
    const Vector3 axes[] = {Vector3::Right(), Vector3::Up(), Vector3::Forward()};
    for (int face = 0; face < 6; ++face) {
      const Vector3 out = axes[face % 3] * (face < 3 ? 0.5f : -0.5f), u = axes[(face + 1) % 3] * 0.5f;
      // Two half-length axes give a cross product of length 0.25; doubled, v is as long as u, and
      // the cube's sides measure 1.
      const Vector3 v = Cross(out, u) * 2;
      const int first = static_cast<int>(mesh->Vertices.size());
      for (const Vector3 corner : {out - u - v, out - u + v, out + u + v, out + u - v}) {
        mesh->Vertices.push_back(corner);
        mesh->Normals.push_back(out * 2);
      }
      for (const int corner : {0, 1, 2, 0, 2, 3}) mesh->SubMeshes[0].push_back(first + corner);
    }
    return Ptr<const Mesh>(mesh);
  }();
  return cube;
}

SceneObject& BallShapes::Show(SceneObject* parent, std::string name, Ptr<const Mesh> mesh) {
  SceneObject& object = SceneObject::Create(std::move(name), parent);
  object.Add<MeshFilter>().Mesh = std::move(mesh);
  // Each object gets a material of its own, so changing one look leaves others with the same mesh
  // alone.
  const auto look = Ptr<Material>::Make();
  look->Name = object.Name();
  object.Add<MeshRenderer>().SharedMaterials = {look};
  return object;
}

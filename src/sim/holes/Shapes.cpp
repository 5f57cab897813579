/*
 * Collects triangles in one sub-mesh, each with three vertices of its own. Flat and Box give a
 * whole side one normal, so edges look sharp, while Turned blends the normals of neighbouring
 * bands and looks round. Ring, Pine and Oak only choose levels for Turned. Calls add up, so one
 * Shape can hold many parts.
 */
#include "sim/holes/Shapes.hpp"

#include <algorithm>

#include "engine/maths/Math.hpp"

Shape::Shape(std::string name) {
  _mesh->Name = std::move(name);
  _mesh->SubMeshes.resize(1);
}

void Shape::corner(Vector3 position, Vector3 normal) {
  _mesh->SubMeshes[0].push_back(static_cast<int>(_mesh->Vertices.size()));
  _mesh->Vertices.push_back(position);
  _mesh->Normals.push_back(normal);
}

void Shape::Flat(std::initializer_list<Vector3> corners) {
  const Vector3* c = corners.begin();
  // The first three corners set the normal, so they mustn't lie on one line; the fan below needs a
  // convex side. Four corners give the triangles 0 1 2 and 0 2 3.
  const Vector3 normal = Cross(c[1] - c[0], c[2] - c[0]).Normalized();
  for (std::size_t i = 2; i < corners.size(); ++i) {
    for (const Vector3 one : {c[0], c[i - 1], c[i]}) corner(one, normal);
  }
}

void Shape::Box(Vector3 low, Vector3 high) {
  // The bits of the number pick low or high: 5 is high x, low y, high z.
  const auto at = [&](int corner) {
    return Vector3{corner & 1 ? high.x : low.x, corner & 2 ? high.y : low.y, corner & 4 ? high.z : low.z};
  };
  constexpr int sides[][4] = {{0, 2, 3, 1}, {5, 7, 6, 4}, {4, 6, 2, 0}, {1, 3, 7, 5}, {2, 6, 7, 3}, {4, 0, 1, 5}};
  for (const auto& side : sides) Flat({at(side[0]), at(side[1]), at(side[2]), at(side[3])});
}

void Shape::Ring(Vector3 foot, float height, float radiusBelow, float radiusAbove, int sides) {
  Turned(foot, {{0, radiusBelow}, {height, radiusAbove}}, sides);
}

void Shape::Turned(Vector3 foot, std::initializer_list<Level> levels, int sides) {
  const Level* const all = levels.begin();
  const int last = static_cast<int>(levels.size()) - 1;
  const auto add = [&](int level, int side) {
    const auto [height, radius] = all[level];
    // The remainder makes the last side end exactly where the first began.
    const float turn = 2 * Math::Pi * static_cast<float>(side % sides) / static_cast<float>(sides);
    const Vector3 out{Math::Sin(turn), 0, Math::Cos(turn)};
    Vector3 normal;
    // Takes the bands that touch this level: one at either end, two between. It divides by their
    // heights, so neighbouring levels mustn't be equally high.
    for (int below = std::max(level - 1, 0); below <= std::min(level, last - 1); ++below) {
      const Level &low = all[below], &high = all[below + 1];
      normal += (out + Vector3{0, (low.Radius - high.Radius) / (high.Height - low.Height), 0}).Normalized();
    }
    if (radius <= 0) normal = {0, level == 0 ? -1.0f : 1.0f, 0};  // all sides meet in the tip
    corner(foot + Vector3{0, height, 0} + out * radius, normal.Normalized());
  };
  for (int level = 0; level < last; ++level) {
    for (int side = 0; side < sides; ++side) {
      if (all[level].Radius > 0) add(level, side), add(level, side + 1), add(level + 1, side);
      if (all[level + 1].Radius > 0) add(level, side + 1), add(level + 1, side + 1), add(level + 1, side);
    }
  }
}

void Shape::Pine(Vector3 foot, float height) {
  // Shares of the height: at 10 m the lowest cone runs from 1.6 m to 6 m and the next starts
  // inside it, at 4.2 m.
  constexpr struct {
    float From, To, Radius;
  } tiers[] = {{0.16f, 0.6f, 0.21f}, {0.42f, 0.82f, 0.16f}, {0.66f, 1, 0.1f}};
  for (const auto& tier : tiers) {
    Ring(foot + Vector3{0, height * tier.From, 0}, height * (tier.To - tier.From), height * tier.Radius, 0, 7);
  }
}

void Shape::Oak(Vector3 foot, float height) {
  // A ball, higher than wide.
  Turned(foot,
         {{height * 0.28f, 0},
          {height * 0.42f, height * 0.27f},
          {height * 0.72f, height * 0.3f},
          {height * 0.92f, height * 0.18f},
          {height, 0}},
         8);
}

#include "sim/holes/Shapes.hpp"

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
  const Vector3 normal = Cross(c[1] - c[0], c[2] - c[0]).Normalized();
  for (std::size_t i = 2; i < corners.size(); ++i) {
    for (const Vector3 one : {c[0], c[i - 1], c[i]}) corner(one, normal);
  }
}

void Shape::Box(Vector3 low, Vector3 high) {
  const auto at = [&](int corner) {
    return Vector3{corner & 1 ? high.x : low.x, corner & 2 ? high.y : low.y, corner & 4 ? high.z : low.z};
  };
  constexpr int sides[][4] = {{0, 2, 3, 1}, {5, 7, 6, 4}, {4, 6, 2, 0}, {1, 3, 7, 5}, {2, 6, 7, 3}, {4, 0, 1, 5}};
  for (const auto& side : sides) Flat({at(side[0]), at(side[1]), at(side[2]), at(side[3])});
}

void Shape::Ring(Vector3 foot, float height, float radiusBelow, float radiusAbove, int sides) {
  const float slant = (radiusBelow - radiusAbove) / height;
  const auto outwards = [&](int side) {
    const float turn = 2 * Math::Pi * static_cast<float>(side % sides) / static_cast<float>(sides);
    return Vector3{Math::Sin(turn), 0, Math::Cos(turn)};
  };
  for (int i = 0; i < sides; ++i) {
    const Vector3 a = outwards(i), b = outwards(i + 1), up{0, height, 0}, lean{0, slant, 0};
    const Vector3 normalA = (a + lean).Normalized(), normalB = (b + lean).Normalized();
    const Vector3 lowA = foot + a * radiusBelow, lowB = foot + b * radiusBelow;
    const Vector3 highA = foot + up + a * radiusAbove, highB = foot + up + b * radiusAbove;
    if (radiusBelow > 0) corner(lowA, normalA), corner(lowB, normalB), corner(highA, normalA);
    if (radiusAbove > 0) corner(lowB, normalB), corner(highB, normalB), corner(highA, normalA);
  }
}

void Shape::Pine(Vector3 foot, float height) {
  constexpr struct {
    float From, To, Radius;
  } tiers[] = {{0.16f, 0.6f, 0.21f}, {0.42f, 0.82f, 0.16f}, {0.66f, 1, 0.1f}};
  for (const auto& tier : tiers) {
    Ring(foot + Vector3{0, height * tier.From, 0}, height * (tier.To - tier.From), height * tier.Radius, 0, 7);
  }
}

void Shape::Oak(Vector3 foot, float height) {
  // A ball, higher than wide, in three rings.
  constexpr struct {
    float From, To, Below, Above;
  } rings[] = {
      {0.28f, 0.42f, 0, 0.27f}, {0.42f, 0.72f, 0.27f, 0.3f}, {0.72f, 0.92f, 0.3f, 0.18f}, {0.92f, 1, 0.18f, 0}};
  for (const auto& ring : rings) {
    Ring(foot + Vector3{0, height * ring.From, 0}, height * (ring.To - ring.From), height * ring.Below,
         height * ring.Above, 8);
  }
}

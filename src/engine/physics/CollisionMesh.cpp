/*
 * Packs triangles in fours and finds the nearest one whose front a ray meets. The constructor
 * boxes each triangle, builds the tree over the boxes and the map over the tree's leaves; a leaf
 * has the same number in the tree, the map and _fours. Cast picks the main axis of the ray, and
 * castAlong tests the leaves that the map or the tree brings.
 */
#include "engine/physics/CollisionMesh.hpp"

namespace {

std::array<float, 3> axes(Vector3 v) { return {v.x, v.y, v.z}; }
bool isFinite(Vector3 v) { return std::isfinite(v.x) && std::isfinite(v.y) && std::isfinite(v.z); }

}  // namespace

CollisionMesh::CollisionMesh(std::span<const Vector3> vertices, std::span<const int> triangles) {
  const auto usable = [&](int vertex) {
    // The range is checked before the vertex is read.
    return vertex >= 0 && static_cast<std::size_t>(vertex) < vertices.size() && isFinite(vertices[vertex]);
  };
  std::vector<Box> boxes(triangles.size() / 3);
  for (std::size_t i = 0; i < boxes.size(); ++i) {
    const auto corners = triangles.subspan(i * 3, 3);
    // A skipped triangle keeps its place in `boxes`, because the tree's item numbers serve as
    // triangle numbers.
    if (!std::all_of(corners.begin(), corners.end(), usable)) continue;
    for (const int corner : corners) boxes[i].Add(vertices[corner]);
    _bounds.Add(boxes[i]);
  }

  _tree = BoxTree(boxes);
  std::vector<Box> leafBoxes;
  for (const BoxTree::Items& leaf : _tree.Leaves()) {
    Four& four = _fours.emplace_back();
    four.Triangles = leaf;
    Box& box = leafBoxes.emplace_back();
    for (int i = 0; i < BoxTree::Width && leaf[i] >= 0; ++i) {
      box.Add(boxes[leaf[i]]);
      for (int corner = 0; corner < 3; ++corner) {
        const auto position = axes(vertices[triangles[leaf[i] * 3 + corner]]);
        for (int axis = 0; axis < 3; ++axis) four.Corners[corner][axis][i] = position[axis];
      }
    }
  }
  _map = GroundMap(leafBoxes);
}

bool CollisionMesh::Cast(Lanes origin, Lanes direction, float reach, Hit& hit) const {
  const float x = std::abs(direction[0]), y = std::abs(direction[1]), z = std::abs(direction[2]);
  const auto cast = [&](int axis, auto rising, auto falling) {
    return (this->*(direction[axis] < 0 ? falling : rising))(origin, direction, reach, hit);
  };
  using Mesh = CollisionMesh;
  // The largest part becomes the divisor, which keeps both slants within -1 and 1. A direction of
  // 0 ends here, before any division. For a falling ray the first two axes trade places, or fronts
  // would become backs.
  if (y >= x && y >= z) return y > 0 && cast(1, &Mesh::castAlong<2, 0, 1>, &Mesh::castAlong<0, 2, 1>);
  if (x > z) return cast(0, &Mesh::castAlong<1, 2, 0>, &Mesh::castAlong<2, 1, 0>);
  return cast(2, &Mesh::castAlong<0, 1, 2>, &Mesh::castAlong<1, 0, 2>);
}

// Looks at the triangles along the ray, as if it ran straight up the axis Z that is nearest to it. Then two neighbours
// see their common edge with the same numbers, and no ray passes between them. The axes X and Y keep fronts in front.
template <int X, int Y, int Z>
bool CollisionMesh::castAlong(Lanes origin, Lanes direction, float reach, Hit& hit) const {
  const float slantX = direction[X] / direction[Z], slantY = direction[Y] / direction[Z];
  // The tie rule and the result below read this, so nothing may remain from an earlier cast.
  hit.Triangle = -1;
  const auto visit = [&](int leaf) {
    const Four& four = _fours[static_cast<std::size_t>(leaf)];
    Lanes x[3], y[3], z[3];
    for (int i = 0; i < 3; ++i) {
      z[i] = four.Corners[i][Z] - origin[Z];
      // Shifts each corner against the slant, so that the ray stands at 0, 0.
      x[i] = (four.Corners[i][X] - origin[X]) - slantX * z[i];
      y[i] = (four.Corners[i][Y] - origin[Y]) - slantY * z[i];
    }
    // Each is twice the area between the ray and the edge opposite a corner. Corners (0, 1), (1,
    // -1), (-1, -1) give 2, 1 and 1, so weights 0.5, 0.25 and 0.25. Seen from behind, the signs
    // turn over.
    const Lanes a = x[2] * y[1] - y[2] * x[1];
    const Lanes b = x[0] * y[2] - y[0] * x[2];
    const Lanes c = x[1] * y[0] - y[1] * x[0];
    const Lanes whole = (a + b) + c;
    // The weighted height over the part of the direction along Z: height 6 at 0.6 is distance 10.
    const Lanes distance = ((a * z[0] + b * z[1]) + c * z[2]) / (whole * direction[Z]);
    for (unsigned met = LanesThatHold(Min(Min(a, b), c) >= 0); met != 0; met &= met - 1) {
      const int i = std::countr_zero(met), triangle = four.Triangles[i];
      // Written as a negation because 0 / 0 gives NaN, which fails every comparison.
      if (!(distance[i] >= 0 && distance[i] <= reach)) continue;  // also where the triangle has no width
      if (distance[i] == reach && hit.Triangle >= 0 && hit.Triangle < triangle) continue;
      // The tree holds this same variable by reference, so each hit spares it the boxes farther
      // off.
      reach = distance[i];
      hit = {reach, triangle, Lanes{a[i], b[i], c[i], 0} / whole[i], {}};
      for (int corner = 0; corner < 3; ++corner) {
        const auto& axes = four.Corners[corner];
        hit.Corners[corner] = Lanes{axes[0][i], axes[1][i], axes[2][i], 0};
      }
    }
  };
  if (!_map.Cast(origin, direction, reach, visit)) {
    _tree.Cast(BoxTreeRay(origin, direction, reach), reach, visit);
  }
  return hit.Triangle >= 0;
}

/*
 * Finds the nearest front-facing triangle on a ray. The constructor groups the triangles into the
 * leaves of a BoxTree and copies their corners to _fours in the same order, so one leaf number
 * serves both. It also builds a GroundMap from the leaf boxes. Cast tests the triangles of a leaf
 * side by side and shortens the reach with each hit.
 */
#include "engine/CollisionMesh.hpp"

namespace {

std::array<float, 3> axes(Vector3 v) { return {v.x, v.y, v.z}; }
bool isFinite(Vector3 v) { return std::isfinite(v.x) && std::isfinite(v.y) && std::isfinite(v.z); }

}  // namespace

CollisionMesh::CollisionMesh(std::span<const Vector3> vertices, std::span<const int> triangles) {
  const auto usable = [&](int vertex) {
    return vertex >= 0 && static_cast<std::size_t>(vertex) < vertices.size() && isFinite(vertices[vertex]);
  };
  // The division drops an incomplete triangle at the end.
  std::vector<Box> boxes(triangles.size() / 3);
  for (std::size_t i = 0; i < boxes.size(); ++i) {
    const auto corners = triangles.subspan(i * 3, 3);
    // A skipped triangle keeps its empty box, so that an index into boxes remains the triangle's
    // number.
    if (!std::all_of(corners.begin(), corners.end(), usable)) continue;
    for (const int corner : corners) boxes[i].Add(vertices[corner]);
    _bounds.Add(boxes[i]);
  }

  _tree = BoxTree(boxes);
  std::vector<Box> leafBoxes;
  for (const BoxTree::Items& leaf : _tree.Leaves()) {
    Four& four = _fours.emplace_back();
    Box& box = leafBoxes.emplace_back();
    for (int i = 0; i < BoxTree::Width && leaf[i] >= 0; ++i) {
      box.Add(boxes[leaf[i]]);
      for (int corner = 0; corner < 3; ++corner) {
        const auto position = axes(vertices[triangles[leaf[i] * 3 + corner]]);
        for (int axis = 0; axis < 3; ++axis) four[corner][axis][i] = position[axis];
      }
    }
  }
  _map = GroundMap(leafBoxes);
}

// Looks at the triangles along the ray, as if it ran straight up the axis nearest to it. Then two neighbours see their
// common edge with the same numbers, and no ray passes between them.
bool CollisionMesh::Cast(Vector3 origin, Vector3 direction, float reach, Hit& hit) const {
  const auto o = axes(origin), d = axes(direction);
  // Picks the longest axis, which keeps both slants between -1 and 1. For the direction (0, -1,
  // 0.5) z becomes 1; after the swap x is 0 and y is 2, with slants 0 and -0.5.
  int z = std::abs(d[0]) > std::abs(d[1]) ? 0 : 1;
  if (std::abs(d[2]) > std::abs(d[z])) z = 2;
  if (d[z] == 0) return false;
  int x = (z + 1) % 3, y = (z + 2) % 3;
  if (d[z] < 0) std::swap(x, y);  // keeps fronts in front
  const float slantX = d[x] / d[z], slantY = d[y] / d[z];

  hit.Triangle = -1;
  const auto visit = [&](int leaf) {
    const Four& four = _fours[leaf];
    Lanes cx[3], cy[3], cz[3];
    for (int i = 0; i < 3; ++i) {
      cz[i] = four[i][z] - o[z];
      cx[i] = (four[i][x] - o[x]) - slantX * cz[i];
      cy[i] = (four[i][y] - o[y]) - slantY * cz[i];
    }
    const Lanes a = cx[2] * cy[1] - cy[2] * cx[1];
    const Lanes b = cx[0] * cy[2] - cy[0] * cx[2];
    const Lanes c = cx[1] * cy[0] - cy[1] * cx[0];
    const Lanes whole = (a + b) + c;
    // A zero weight still counts, so edges and corners belong to the triangle. A whole of 0 or
    // less means a triangle without area or seen from behind.
    unsigned met = LanesThatHold((a >= 0) & (b >= 0) & (c >= 0) & (whole > 0));
    // Clears the lowest set bit each time: 0b1010 visits lane 1 and then lane 3.
    for (; met != 0; met &= met - 1) {
      const int i = std::countr_zero(met);
      // The weighted mean of the corners' offsets along z, divided by the direction's share:
      // offsets of -5 with d[z] = -1 give 5.
      const float distance = ((a[i] * cz[0][i] + b[i] * cz[1][i]) + c[i] * cz[2][i]) / (whole[i] * d[z]);
      const int triangle = _tree.Leaves()[leaf][i];
      // Written as a negation so that NaN is rejected too.
      if (!(distance >= 0 && distance <= reach)) continue;
      // At equal distance the lower triangle number wins, whatever the order of the visits.
      if (distance == reach && hit.Triangle >= 0 && hit.Triangle < triangle) continue;
      reach = distance;
      hit = {distance, triangle, Vector3{a[i], b[i], c[i]} / whole[i], {}};
      for (int corner = 0; corner < 3; ++corner) {
        hit.Corners[corner] = {four[corner][0][i], four[corner][1][i], four[corner][2][i]};
      }
    }
  };
  // The tree is searched when the map's Cast returns false.
  if (!_map.Cast(origin, direction, reach, visit)) _tree.Cast(BoxTreeRay(origin, direction, reach), reach, visit);
  return hit.Triangle >= 0;
}

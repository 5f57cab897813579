/*
 * Builds the tree from the top down and prepares rays for its walk. The constructor lists the
 * numbers of the usable boxes; build then parts that one list in place and calls itself on pieces
 * of it, adding to _nodes and _leaves. The boxes are read only during construction, so moved boxes
 * need a new tree.
 */
#include "engine/physics/BoxTree.hpp"

namespace {

// Puts the `count` lowest items first, along the axis on which the boxes are spread most.
void part(std::span<const Box> boxes, std::span<int> items, std::size_t count) {
  if (count >= items.size()) return;
  // Twice the middle, which sorts just as well.
  const auto middle = [&](int item) { return boxes[item].Low + boxes[item].High; };
  Box spread;
  for (const int item : items) spread.Add(middle(item));
  const Vector3 size = spread.High - spread.Low;
  float Vector3::*const axis = size.x >= size.y && size.x >= size.z ? &Vector3::x
                               : size.z >= size.y                   ? &Vector3::z
                                                                    : &Vector3::y;
  std::nth_element(items.begin(), items.begin() + static_cast<std::ptrdiff_t>(count), items.end(), [&](int a, int b) {
    const float x = middle(a).*axis, y = middle(b).*axis;
    // Equal middles are told apart by number, so which items come first is always settled.
    return x != y ? x < y : a < b;
  });
}

}  // namespace

BoxTreeRay::BoxTreeRay(Lanes o, Lanes d, float reach) {
  const auto largest = [](Lanes v) { return std::max({std::abs(v[0]), std::abs(v[1]), std::abs(v[2])}); };
  const float margin = 1e-6f * (largest(o) + largest(d) * reach);
  for (int i = 0; i < 3; ++i) {
    // Moves the entry origin forward and the exit origin back along the ray, so every box is
    // entered earlier and left later. With an origin at 100, a unit direction along an axis and a
    // reach of 50, the margin is 0.00015.
    const float ahead = std::copysign(margin, d[i]);
    // Finite for a level ray too, so that a start right on the side of a box gives a number.
    const float inverse = std::abs(d[i]) > 1e-30f ? 1 / d[i] : std::copysign(1e30f, d[i]);
    // The sign bit, unlike a comparison with 0, tells -0 from 0 and so agrees with the sign of the
    // inverse.
    Axes[i] = {o[i] + ahead, o[i] - ahead, inverse, std::signbit(d[i])};
  }
}

BoxTree::BoxTree(std::span<const Box> boxes, int itemsPerLeaf) : _itemsPerLeaf(itemsPerLeaf) {
  std::vector<int> items;
  for (std::size_t i = 0; i < boxes.size(); ++i) {
    if (boxes[i].IsUsable()) items.push_back(static_cast<int>(i));
  }
  if (!items.empty()) _root = build(boxes, items);
}

int BoxTree::build(std::span<const Box> boxes, std::span<int> items) {
  if (items.size() <= _itemsPerLeaf) {
    _leaves.push_back({-1, -1, -1, -1});
    std::copy(items.begin(), items.end(), _leaves.back().begin());
    // Leaf 0 becomes -1, so a leaf is negative and can't be taken for node 0.
    return ~static_cast<int>(_leaves.size() - 1);
  }
  // How many items a full child holds. All children but the last one are full.
  std::size_t full = _itemsPerLeaf;
  while (full * Width < items.size()) full *= Width;
  // 40 items at 4 per leaf make `full` 16 and children of 16, 16 and 8. The first parting cuts
  // after two full children, the next two cut each side after one.
  part(boxes, items, full * 2);
  part(boxes, items.first(std::min(full * 2, items.size())), full);
  if (items.size() > full * 2) part(boxes, items.subspan(full * 2), full);

  const auto index = _nodes.size();
  _nodes.emplace_back();
  for (int i = 0; i < Width; ++i) {
    const std::size_t start = std::min(i * full, items.size());
    const std::span<int> some = items.subspan(start, std::min(full, items.size() - start));
    Box around;
    for (const int item : some) around.Add(boxes[item]);
    const int child = some.empty() ? 0 : build(boxes, some);
    // Fetched only after build has returned, since the nodes added there may move the whole
    // vector.
    Node& node = _nodes[index];
    node.Children[i] = child;
    node.Sides[0][0][i] = around.Low.x;
    node.Sides[0][1][i] = around.High.x;
    node.Sides[1][0][i] = around.Low.y;
    node.Sides[1][1][i] = around.High.y;
    node.Sides[2][0][i] = around.Low.z;
    node.Sides[2][1][i] = around.High.z;
  }
  return static_cast<int>(index);
}

/*
 * Finds the nearest hits of a ray among many colliders, sorted by distance. sort groups the
 * colliders by layer with a tree for each, and Raycast calls it first when _isStale is set.
 * Colliders are kept as bare pointers, so each must be removed before it goes away.
 */
#include "engine/physics/CollisionWorld.hpp"

void CollisionWorld::Add(Collider& collider) {
  collider._order = ++_lastOrder;
  _colliders.push_back(&collider);
  Refresh();
}

void CollisionWorld::Remove(Collider& collider) {
  std::erase(_colliders, &collider);
  Refresh();
}

void CollisionWorld::sort() {
  _layers.clear();
  // A collider with a layer outside 0 to 31 joins no group and is never met.
  for (int layer = 0; layer < 32; ++layer) {
    Layer found;
    found.Bit = 1u << layer;
    std::vector<Box> boxes;
    for (Collider* collider : _colliders) {
      if (collider->Layer != layer) continue;
      found.Colliders.push_back(collider);
      boxes.push_back(collider->Around());
    }
    if (boxes.empty()) continue;
    // With one item per leaf, a leaf's first item is the place in `Colliders`, which is filled in
    // step with `boxes`.
    found.Tree = BoxTree(boxes, 1);
    _layers.push_back(std::move(found));
  }
  _isStale = false;
}

bool CollisionWorld::MakeUsable(Lanes origin, Lanes& direction, float& length) {
  constexpr float longest = 1e6f;  // beyond any scene; keeps all sums finite
  const float size = Magnitude(direction);
  const bool isNear = LanesThatHold((origin < longest) & (origin > -longest)) == 15;
  // Phrased so that NaN is refused too. An infinite length passes and is cut to `longest`.
  if (!isNear || !(size > 0 && size < INFINITY) || !(length >= 0)) return false;
  direction /= size;
  length = std::min(length, longest);
  return true;
}

int CollisionWorld::Raycast(Vector3 from, Vector3 to, float length, unsigned layers, std::span<RaycastHit> hits) {
  const Lanes origin = ToLanes(from);
  Lanes direction = ToLanes(to);
  if (hits.empty() || !MakeUsable(origin, direction, length)) return 0;
  if (_isStale) sort();

  const auto isBefore = [](const RaycastHit& a, const RaycastHit& b) {
    return a.Distance != b.Distance ? a.Distance < b.Distance : a.Collider->_order < b.Collider->_order;
  };
  std::size_t count = 0;
  RaycastHit oneMore;
  const auto take = [&](const Collider& collider) {
    const bool isFull = count == hits.size();
    // Once all places are taken, a hit is tried in `oneMore`, so that a worse one overwrites
    // nothing.
    RaycastHit& hit = isFull ? oneMore : hits[count];
    if (!collider.cast(origin, direction, length, hit)) return;
    if (!isFull) {
      ++count;
    } else if (isBefore(hit, hits.back())) {
      hits.back() = hit;
    }
    for (std::size_t i = count - 1; i > 0 && isBefore(hits[i], hits[i - 1]); --i) std::swap(hits[i], hits[i - 1]);
    // With two places holding 5 and 9, a hit at 7 replaces the 9 and the ray ends at 7. The tree
    // shares this length. A later hit at exactly 7 is still found, and _order decides between
    // them.
    if (count == hits.size()) length = hits.back().Distance;
  };
  for (const Layer& layer : _layers) {
    if ((layers & layer.Bit) == 0) continue;
    if (layer.Colliders.size() == 1) {
      take(*layer.Colliders.front());
      continue;
    }
    layer.Tree.Cast(BoxTreeRay(origin, direction, length), length,
                    [&](int leaf) { take(*layer.Colliders[layer.Tree.Leaves()[leaf][0]]); });
  }
  return static_cast<int>(count);
}

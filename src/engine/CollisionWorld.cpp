/*
 * Keeps a list of colliders and finds the nearest hits of a ray in the chosen layers. Raycast has
 * sort rebuild one tree for each layer in use when _isStale is set, then gathers hits in order of
 * distance. The list holds plain pointers, so a collider has to be removed before its life ends.
 */
#include "engine/CollisionWorld.hpp"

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
  // Each layer is one bit of the mask, so layer 5 has the bit 32. A collider with a layer outside
  // 0 to 31 gets into no tree.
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
    // One collider to a leaf, which is why Raycast reads only entry 0 of a leaf.
    found.Tree = BoxTree(boxes, 1);
    _layers.push_back(std::move(found));
  }
  _isStale = false;
}

bool CollisionWorld::MakeUsable(Vector3 origin, Vector3& direction, float& length) {
  constexpr float longest = 1e6f;  // beyond any scene; keeps all sums finite
  const float size = direction.Magnitude();
  // The negated comparisons also turn away NaN.
  if (!(size > 0 && size < INFINITY) || !(length >= 0) ||
      !(std::abs(origin.x) + std::abs(origin.y) + std::abs(origin.z) < longest)) {
    return false;
  }
  direction = direction / size;
  length = std::min(length, longest);
  return true;
}

int CollisionWorld::Raycast(Vector3 origin, Vector3 direction, float length, unsigned layers,
                            std::span<RaycastHit> hits) {
  if (hits.empty() || !MakeUsable(origin, direction, length)) return 0;
  if (_isStale) sort();

  const auto isBefore = [](const RaycastHit& a, const RaycastHit& b) {
    return a.Distance != b.Distance ? a.Distance < b.Distance : a.Collider->_order < b.Collider->_order;
  };
  std::size_t count = 0;
  const auto take = [&](const Collider& collider) {
    RaycastHit hit;
    if (!collider.cast(origin, direction, length, hit)) return;
    if (count == hits.size() && !isBefore(hit, hits[count - 1])) return;
    std::size_t place = count < hits.size() ? count++ : count - 1;
    // Moves farther hits back to make room. With 2 and 5 in a full span of two, a hit at 3
    // replaces the 5.
    for (; place > 0 && isBefore(hit, hits[place - 1]); --place) hits[place] = hits[place - 1];
    hits[place] = hit;
    // Only a full span may shorten the ray; before that, farther hits still have a place.
    if (count == hits.size()) length = hits[count - 1].Distance;
  };
  const BoxTreeRay ray(origin, direction, length);
  for (const Layer& layer : _layers) {
    if ((layers & layer.Bit) == 0) continue;
    layer.Tree.Cast(ray, length, [&](int leaf) { take(*layer.Colliders[layer.Tree.Leaves()[leaf][0]]); });
  }
  return static_cast<int>(count);
}

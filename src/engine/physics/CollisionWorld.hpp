#pragma once

#include <span>
#include <vector>

#include "engine/physics/Collider.hpp"

// All that rays can meet. The colliders stay their owners'; whoever destroys one removes it first.
class CollisionWorld {
 public:
  void Add(Collider& collider);
  void Remove(Collider& collider);
  // After a collider was placed anew or given another layer.
  void Refresh() { _isStale = true; }

  // Casts a ray against the colliders whose layer is among `layers`, one bit each. Writes the nearest hit of each, the
  // nearest ones first, as many as there is room for; of equal ones, the collider that was added first. Answers how
  // many. The direction may have any length but 0.
  int Raycast(Vector3 origin, Vector3 direction, float length, unsigned layers, std::span<RaycastHit> hits);

  // Gives the direction length 1. False for a ray that can't meet anything.
  static bool MakeUsable(Lanes origin, Lanes& direction, float& length);

 private:
  void sort();

  struct Layer {
    unsigned Bit = 0;
    std::vector<Collider*> Colliders;
    BoxTree Tree;
  };

  std::vector<Collider*> _colliders;
  std::vector<Layer> _layers;  // only layers in use: a ray after the ground has nothing to do with the trees above
  bool _isStale = false;
  int _lastOrder = 0;
};

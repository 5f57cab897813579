#pragma once

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <span>
#include <vector>

#include "engine/maths/Box.hpp"
#include "engine/maths/Lanes.hpp"

struct BoxTreeRay {
  // Takes boxes for a little larger than they are, by more than sums over a ray of this reach round off.
  BoxTreeRay(Lanes origin, Lanes direction, float reach);

  struct Axis {
    float EntryOrigin, ExitOrigin;
    float Inverse;  // of the direction
    bool Falling;   // toward lower numbers
  };
  std::array<Axis, 3> Axes;
};

// Finds those of many boxes that a ray may meet. Up to four items share a leaf, and four leaves or nodes a node; all
// but the last ones are full, so that few steps lead down to a short ray.
class BoxTree {
 public:
  static constexpr int Width = 4;
  using Items = std::array<int, Width>;  // -1 for an empty place

  // Leaves out the boxes that aren't usable.
  explicit BoxTree(std::span<const Box> boxes = {}, int itemsPerLeaf = Width);

  const std::vector<Items>& Leaves() const { return _leaves; }

  // Calls visit(leaf) for every leaf that lies within `reach` along the ray, near ones first. The visitor may shorten
  // the reach, which it shares.
  template <class Visit>
  void Cast(const BoxTreeRay& ray, const float& reach, Visit visit) const {
    if (_leaves.empty()) return;
    struct Step {
      int Node;
      float Distance;
    };
    std::array<Step, 64> open;
    int count = 0;
    Step step{_root, 0};
    while (true) {
      if (step.Node < 0) {
        visit(~step.Node);
      } else {
        const Node& node = _nodes[step.Node];
        Lanes entry = Lanes{}, exit = Lanes{} + reach;
        for (int i = 0; i < 3; ++i) {
          const BoxTreeRay::Axis& axis = ray.Axes[i];
          const Lanes first = (node.Sides[i][axis.Falling] - axis.EntryOrigin) * axis.Inverse;
          const Lanes last = (node.Sides[i][!axis.Falling] - axis.ExitOrigin) * axis.Inverse;
          entry = first > entry ? first : entry;
          exit = last < exit ? last : exit;
        }
        unsigned met = LanesThatHold(entry <= exit);
        if (met != 0 && (met & (met - 1)) == 0) {
          step.Node = node.Children[std::countr_zero(met)];
          continue;
        }
        // The nearest one ends on top.
        for (const int before = count; met != 0; met &= met - 1) {
          const int i = std::countr_zero(met);
          int place = count++;
          for (; place > before && open[place - 1].Distance < entry[i]; --place) open[place] = open[place - 1];
          open[place] = {node.Children[i], entry[i]};
        }
      }
      do {
        if (count == 0) return;
        step = open[--count];
      } while (step.Distance > reach);
    }
  }

 private:
  struct alignas(64) Node {
    Lanes Sides[3][2];                // low and high ends along each axis
    std::array<int, Width> Children;  // ~leaf for a leaf
  };

  int build(std::span<const Box> boxes, std::span<int> items);

  std::vector<Node> _nodes;
  std::vector<Items> _leaves;
  std::size_t _itemsPerLeaf = Width;
  int _root = 0;
};

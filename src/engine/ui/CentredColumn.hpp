#pragma once

#include "engine/Component.hpp"

// Those of its parts that are to be seen stand below each other in the middle of its height, so that a row with one
// line looks as good as one with three.
class CentredColumn : public Component {
 public:
  void OnEnable() override { arrange(); }
  void OnLateFrame() override { arrange(); }

 private:
  void arrange();
};

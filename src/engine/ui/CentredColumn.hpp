#pragma once

#include "engine/Component.hpp"

// Stacks its visible children in the middle of its height, so that a row with one line looks as good as one with three.
class CentredColumn : public Component {
 public:
  void OnEnable() override { arrange(); }
  void OnLateFrame() override { arrange(); }

 private:
  void arrange();
};

#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"

// A tile at the right edge of the first screen, wherever it comes from. They stand close: one that is hidden leaves no
// gap.
class SideTile : public Component {
 public:
  int Order = 0;
  FIELDS(Order)

  void OnEnable() override;
  void OnDisable() override;
};

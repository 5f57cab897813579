#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"

// A tile at the right edge of the first screen, whatever part of the lobby it belongs to. Tiles stand close: a hidden
// one leaves no gap.
class SideTile : public Component {
 public:
  int Order = 0;
  FIELDS(Order)

  void OnEnable() override;
  void OnDisable() override;
};

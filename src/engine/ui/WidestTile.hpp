#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"

// Lets tiles side by side take more than their LayoutElement asks for, where the row has room.
class WidestTile : public Component {
 public:
  float Width = 0;
  FIELDS(Width)
};

#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"

// Changes how the graphics of its object are drawn, for instance greys them out; 1 in full, 0 not at all.
class UiEffect : public Component {
 public:
  float Strength = 1;
  FIELDS(Strength)
};

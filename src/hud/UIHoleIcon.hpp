#pragma once

#include "engine/Component.hpp"

// Number and par of the hole.
class UIHoleIcon : public Component {
 public:
  void ShowData([[maybe_unused]] bool show) {}
};

#pragma once

#include "engine/Component.hpp"

// Keeps all that stands in its scene for the whole game, whatever scenes come and go.
class LastingScene : public Component {
 public:
  void OnStart() override;
};

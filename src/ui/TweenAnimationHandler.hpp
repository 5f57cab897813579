#pragma once

#include <vector>

#include "engine/shows/TweenAnimation.hpp"

// Restarts tweens whenever its object is shown: those that are listed, or all below it.
class TweenAnimationHandler : public Component {
 public:
  bool activeRestart = false;
  std::vector<Ref<TweenAnimation>> tweenComponents;
  FIELDS(activeRestart, tweenComponents)
  void OnStart() override;
  void OnEnable() override;
};

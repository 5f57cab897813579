#pragma once

#include "foundation/SingletonMono.hpp"

// Where the buttons of the bottom menu are.
class UiHomeMenuTransforms : public SingletonMono<UiHomeMenuTransforms> {
 public:
  Ref<SceneObject> bagTransform;
  FIELDS(bagTransform)
};

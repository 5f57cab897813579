#pragma once

#include <string>

#include "engine/Fields.hpp"
#include "engine/SceneObject.hpp"

class RectTransform;

// Something that a player sees or touches.
class Widget : public Component {
 public:
  RectTransform& Rect() const;

  // What a person would say of it: `"Buy"`, `button off`, `slider 0.5`. Empty when there is nothing to be seen.
  virtual std::string Describe() const { return {}; }
};

#pragma once

#include <string>
#include <vector>

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/ui/Image.hpp"

// Moves an image to the place that goes with its sprite. The first entry whose name the sprite's begins with counts.
class AdjustYposBySpriteName : public Component {
 public:
  struct NameAndPos {
    std::string spriteName;
    Vector2 pos;
    FIELDS(spriteName, pos)
  };
  std::vector<NameAndPos> nameAndPos;
  FIELDS(nameAndPos)

  void OnWake() override;
  void OnFrame() override;

 private:
  void place();
  Ref<Image> _image;
  Vector2 _defaultPos;
  std::string _placedFor;
};

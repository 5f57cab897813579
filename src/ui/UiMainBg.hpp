#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"

// Places the game's icon higher the more the screen differs from 9:16.
class UiMainBg : public Component {
 public:
  float originYPos = 483;
  float valueByResolusionDiff = 525.6f;
  Ref<SceneObject> gameIcon;
  FIELDS(originYPos, valueByResolusionDiff, gameIcon)

  void SetIconPos();
  void OnStart() override;
};

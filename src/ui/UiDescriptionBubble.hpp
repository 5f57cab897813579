#pragma once

#include <string>

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/Operations.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"

// An explanation that goes with the next touch.
class UiDescriptionBubble : public Component {
 public:
  Ref<SceneObject> rootObject;
  Ref<Label> descriptionText;
  std::string stringKey;
  OptionalRef<Button> sign;  // a tap on it shows the bubble
  FIELDS(rootObject, descriptionText, stringKey, sign)

  void ShowBubble() { rootObject->SetActive(true); }
  OPERATIONS(ShowBubble)
  void OnWake() override;
  void OnFrame() override;
};

#pragma once

#include <string>

#include "engine/Event.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"

// Popups for scenes that have none of their own. The game has its own.
namespace Norvik {

class BasePopup : public Component {
 public:
  Ref<SceneObject> Background;  // holds everything that is seen of the popup
  Ref<Button> OK;
  Ref<Button> Cancel;
  FIELDS(Background, OK, Cancel)

  bool Active() const { return Background->IsActiveSelf(); }
  void SetShown(bool shown);

  void OnWake() override;

 protected:
  virtual void OnActive() {}
  virtual void OnClicked() {}
};

class ConfirmPopup : public BasePopup {
 public:
  Event<> EventHandler;

 protected:
  void OnClicked() override;
};

// Asks the player for a text, and tells it to the caller.
class InputPopup : public BasePopup {
 public:
  Ref<Label> title;
  Ref<Label> label;
  Ref<Label> placeholder;
  Ref<InputField> field;
  FIELDS_OF(BasePopup, title, label, placeholder, field)

  Event<std::string> EventHandler;

 protected:
  void OnActive() override { field->SetText(""); }
  void OnClicked() override;
};

}  // namespace Norvik

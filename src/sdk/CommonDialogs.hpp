#pragma once

#include <string>

#include "engine/Callback.hpp"
#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"

namespace Norvik {

// The window of a common dialog, with the buttons of all kinds; those that a kind doesn't have are removed.
class DialogWindow : public Component {
 public:
  Ref<Label> DialogTitle;
  Ref<SceneObject> DialogContent;  // gets the lines of the message
  Ref<Button> DialogYes;
  Ref<Button> DialogNo;
  Ref<Button> DialogOk;
  FIELDS(DialogTitle, DialogContent, DialogYes, DialogNo, DialogOk)
};

// Dialogs that work before the game has its own texts and popups. The caller brings the templates of the window and of
// a line, and the canvas. A message has its line ends at each "|".
class CommonDialogs {
 public:
  ENUM_MEMBER(ButtonType, std::int32_t, Yes, No, Ok)
  using OnButtonDelegate = Callback<ButtonType>;

  static void ShowYesNoDialog(const Template<DialogWindow>& window, const Template<Label>& line, SceneObject& canvas,
                              const std::string& title, const std::string& message, const OnButtonDelegate& onButton);
  // The back key counts as No. An empty label leaves the button's own.
  static void ShowMessageDialog(const Template<DialogWindow>& window, const Template<Label>& line, SceneObject& canvas,
                                const std::string& title, const std::string& message, const OnButtonDelegate& onButton,
                                const std::string& buttonLabel = "");
};

}  // namespace Norvik

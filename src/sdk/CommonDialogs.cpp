#include "sdk/CommonDialogs.hpp"

#include "engine/ComponentKind.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"

namespace Norvik {

COMPONENT(DialogWindow)

namespace {

using ButtonType = CommonDialogs::ButtonType;

void addLines(SceneObject& content, const Template<Label>& line, const std::string& message) {
  int number = 0;
  for (std::size_t start = 0, end = 0; end != std::string::npos; start = end + 1) {
    end = message.find('|', start);
    Label& label = line.Make(&content);
    label.Object().SetName(std::to_string(number++));
    label.SetText(message.substr(start, end - start));
  }
}

// Closes first, so that the callback can open the next dialog.
Callback<> closing(DialogWindow& window, ButtonType button, const CommonDialogs::OnButtonDelegate& onButton) {
  return [dialog = Ref<DialogWindow>(window), button, onButton] {
    if (!dialog) return;
    ThreadSafeDispatcher::Instance()->PopSystemBackKeyListener();
    dialog->Object().Destroy();
    onButton(button);
  };
}

DialogWindow& open(const Template<DialogWindow>& original, const Template<Label>& line, SceneObject& canvas,
                   const std::string& title, const std::string& message,
                   const CommonDialogs::OnButtonDelegate& onButton) {
  DialogWindow& window = original.Make(&canvas);
  window.Object().SetLocalPosition({});
  window.Object().SetLocalScale(Vector3::One());
  window.DialogTitle->SetText(title);
  addLines(*window.DialogContent, line, message);
  ThreadSafeDispatcher::Instance()->PushSystemBackKeyListener(closing(window, ButtonType::No, onButton));
  return window;
}

void setButton(DialogWindow& window, Button& button, ButtonType type, const CommonDialogs::OnButtonDelegate& onButton) {
  window.Own(button.Clicked.Subscribe(closing(window, type, onButton)));
}

}  // namespace

void CommonDialogs::ShowYesNoDialog(const Template<DialogWindow>& original, const Template<Label>& line,
                                    SceneObject& canvas, const std::string& title, const std::string& message,
                                    const OnButtonDelegate& onButton) {
  DialogWindow& window = open(original, line, canvas, title, message, onButton);
  window.DialogOk->Object().Destroy();
  setButton(window, *window.DialogYes, ButtonType::Yes, onButton);
  setButton(window, *window.DialogNo, ButtonType::No, onButton);
}

void CommonDialogs::ShowMessageDialog(const Template<DialogWindow>& original, const Template<Label>& line,
                                      SceneObject& canvas, const std::string& title, const std::string& message,
                                      const OnButtonDelegate& onButton, const std::string& buttonLabel) {
  DialogWindow& window = open(original, line, canvas, title, message, onButton);
  window.DialogYes->Object().Destroy();
  window.DialogNo->Object().Destroy();
  setButton(window, *window.DialogOk, ButtonType::Ok, onButton);
  const Ref<Label> label = window.DialogOk->Object().First<Label>();
  if (label && !buttonLabel.empty()) label->SetText(buttonLabel);
}

}  // namespace Norvik

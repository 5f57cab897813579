#pragma once

#include <string>

#include "engine/ui/Button.hpp"

// A text that the player writes.
class InputField : public Control {
 public:
  Event<std::string> Changed;  // also when code writes
  Event<std::string> Ended;    // the player is done

  const std::string& Text() const { return _text; }
  void SetText(std::string text);
  // In UTF-16 units; 0 for no limit.
  int CharacterLimit = 0;
  std::string Hint;  // key of the text to show while the field is empty

  // The field that has the keyboard.
  static Ref<InputField> Focused();
  bool IsFocused() const { return _focused; }
  void Focus();
  void End();  // closes the keyboard

  // Types a text, as the player would on the keyboard.
  void Write(std::string_view text) { SetText(_text + std::string(text)); }
  void EraseLast();

  void OnTap() override { Focus(); }
  std::string Describe() const override { return describe("field \"" + _text + '"'); }

  FIELDS_OF(Control, _text, CharacterLimit, Hint)

 private:
  std::string _text;
  bool _focused = false;
};

#pragma once

#include <string>
#include <string_view>

#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"

// Lets the player write a name, and takes out of it what a name can't have while he writes. Lengths count in UTF-16
// units.
class UiNickNameInputBoard : public Component {
 public:
  static constexpr int CharacterLimit = 12;

  Ref<Label> title;
  Ref<InputField> inputField;
  Ref<Label> description;
  Ref<Image> checkIcon;
  Sprite okIcon, failIcon;
  Ref<Button> closeButton, confirmButton;
  bool noWhiteSpace = true;
  int characterMinLimit = 2;
  FIELDS(title, inputField, description, checkIcon, okIcon, failIcon, closeButton, confirmButton, noWhiteSpace,
         characterMinLimit)

  virtual int characterLimit() const { return CharacterLimit; }
  void OnValueChanged(const std::string& text);
  virtual void OnClickConfirmButton();
  virtual void OnClickConfirmButtonImple();
  virtual void ActiveConfirmButton(bool active, bool changeLayOut);

  // --- For every text that players write
  // Without emoji, and with `trim` without white space around it.
  static std::string FilterEmoji(std::string_view text, bool trim);
  static bool IsValidCharacter(char16_t unit);
  static bool IsValidName(std::string_view text);

  void OnWake() override;

 private:
  bool _isFiltering = false;
};

// Changes the player's own name: free at first, for gems later.
class UiOptionNickNameInputBoard : public UiNickNameInputBoard {
 public:
  Ref<Label> freeText, gemText;  // they stand on the button
  Ref<Label> freeGemText;        // gems that the first change brings
  FIELDS_OF(UiNickNameInputBoard, freeText, gemText, freeGemText)

  static bool IsFree();  // whether the next change is free
  void ShowNickNameBoard() { SetActive(!Object().IsActiveSelf()); }
  // Shows the board, which is made below `parent` when there is none.
  static void Show(SceneObject* parent);
  void OnClickConfirmButton() override;
  void ActiveConfirmButton(bool active, bool changeLayOut) override;

  void OnWake() override;
  void OnEnable() override;

 private:
  void whenChanged();
};

#pragma once

#include <string>

#include "engine/Signal.hpp"
#include "engine/Template.hpp"
#include "screens/home/UiNickNameInputBoard.hpp"

// Lets the player write the name of a clan. A text that others mustn't read is refused.
class ClanNameInputBoard : public UiNickNameInputBoard {
 public:
  ClanNameInputBoard();

  // Opens with the text of a field.
  virtual void Show(const InputField& field);
  Signal<std::string> WhenConfirmButtonClicked;

  void ActiveConfirmButton(bool active, bool changeLayOut) override;
  void OnClickConfirmButtonImple() override;

  void OnWake() override;
  void OnEnable() override { OnValueChanged(""); }
};

// The same for what a clan says of itself, and to its new members: as much as the field takes, or nothing.
class ClanDescInputBoard : public ClanNameInputBoard {
 public:
  Ref<Label> textLength;
  FIELDS_OF(ClanNameInputBoard, textLength)

  void Show(const InputField& field) override;
  int characterLimit() const override { return _longest; }
  void ActiveConfirmButton(bool active, bool changeLayOut) override;
  void OnClickConfirmButtonImple() override;

 private:
  int _longest = 0;
};

// Lies over a field with such a text: a tap opens the board on which it is written.
class ClanInputButton : public Component {
 public:
  Ref<Button> button;
  Template<ClanNameInputBoard> inputBoard;
  FIELDS(button, inputBoard)

  void OnWake() override;
  void OnDisable() override;

 private:
  void open();
  Ref<ClanNameInputBoard> _board;
};

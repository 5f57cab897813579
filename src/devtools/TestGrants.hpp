#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Dropdown.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/game/ChestRecords.hpp"

// Tools that ask a game server for goods. Such a server grants them to developers.

// Gets balls of any kind but the one that everybody has.
class BallBuyForTest : public Component {
 public:
  Ref<Image> icon;
  Ref<Label> selectedName;
  Ref<Dropdown> dropdown;  // the balls by their indexes
  Ref<InputField> countInput;
  Ref<Button> okButton;
  FIELDS(icon, selectedName, dropdown, countInput, okButton)

  void OnValueChanged(int option);
  void OnTextChanged(const std::string& text);  // a text that is no number leaves the last amount
  void OnButtonClick();

  void OnWake() override;

 private:
  struct BallOptionData {
    std::string Name;
    Sprite Icon;
    std::int32_t Index;
  };
  std::vector<BallOptionData> _ballItems;
  PinewickCommon::BallItem _ball;
};

class ChestBuyForTest : public Component {
 public:
  Ref<Label> boxDescriptionText;
  Ref<Dropdown> boxIndexDropdown;
  Ref<InputField> boxIndexInput;
  Ref<Button> okButton;
  FIELDS(boxDescriptionText, boxIndexDropdown, boxIndexInput, okButton)

  void OnValueChanged(int option);
  void OnTextChanged(const std::string& text);  // a text that is no chest leaves the last one
  void OnButtonClick();

  void OnWake() override;

 private:
  std::int32_t _chest = 0;
};

// Gets cards of clubs, and gold and gems.
class UiClubBuyForTest : public Component {
 public:
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;

  Ref<Dropdown> selectClubType, selectClub;
  Ref<InputField> cards;
  Ref<Button> okButton, soundButton;
  Ref<InputField> money;
  Ref<Button> goldButton, gemButton;
  FIELDS(selectClubType, selectClub, cards, okButton, soundButton, money, goldButton, gemButton)

  void WhenClubTypeChanged(int option);
  void WhenClubChanged(int option);
  void OnClickOkButton();
  void OnClickSoundButton();  // plays the sound of a strike with the club

  void OnWake() override;

 private:
  struct ClubsOfType {
    std::vector<std::int32_t> Indexes;
    std::vector<std::string> Names;
  };
  // The clubs of this type that can be upgraded.
  const ClubsOfType& clubsOf(CLUB_TYPE type);

  std::vector<CLUB_TYPE> _selectableClubList;
  std::map<CLUB_TYPE, ClubsOfType> _clubOptions;
  CLUB_TYPE _selectedClubType{};
  std::int32_t _selectedClubIdx = 0;
};

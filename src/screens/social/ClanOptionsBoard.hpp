#pragma once

#include <string>
#include <vector>

#include "engine/ui/InputField.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "protocol/common/Clans.hpp"
#include "screens/social/UiClanIconMakeBoard.hpp"
#include "tables/TablesFwd.hpp"

// A choice of some values in their order, between two arrows.
class ClanStepper : public Component {
 public:
  Ref<Button> leftButton, rightButton;
  Ref<Label> valueText;
  FIELDS(leftButton, rightButton, valueText)

  // Offers the values from 1 to `last`. A value outside becomes the nearest one.
  void Setup(std::int32_t last, std::function<std::string(std::int32_t)> termOf);
  void Set(std::int32_t value);
  std::int32_t Value() const { return _value; }

  void OnWake() override;

 private:
  std::int32_t _value = 1, _last = 1;
  std::function<std::string(std::int32_t)> _termOf;
};

class ClanNationChangeViewCell : public ListRowOf<golf::TbNationList> {
 public:
  Ref<Image> flagIcon;
  Ref<Label> nationName;
  Ref<SceneObject> selectedFrame;  // marks the nation that is chosen
  Ref<Button> button;
  FIELDS(flagIcon, nationName, selectedFrame, button)

  void UpdateItemData(const Ptr<golf::TbNationList>& nation) override;
  void OnWake() override;

 private:
  Ptr<golf::TbNationList> _nation;
};

// Lets the player choose where a clan is at home. "global" is everywhere.
class ClanNationChangeBoard : public Component {
 public:
  Ref<RecyclingList> infiniteScroll;
  Template<ClanNationChangeViewCell> itemBase;
  Ref<Button> confirmButton, closeButton;
  FIELDS(infiniteScroll, itemBase, confirmButton, closeButton)

  Signal<std::string> WhenConfirmButtonClicked;  // brings the code of the nation
  // Opens the list at the nation with this code; at the player's own for an empty code.
  void Show(const std::string& code);
  void Select(const std::string& code);
  const std::string& Current() const { return _savedCode; }

  void OnWake() override;

 private:
  std::size_t chosen() const;  // place in the list; the first one for an unknown nation
  std::vector<Ptr<golf::TbNationList>> _nations;
  std::string _savedCode;
};

// The settings of a clan that its owner decides about, for a new clan and for one that there is.
class ClanOptionsBoard : public Component {
 public:
  Ref<UiClanIcon> createdClanIcon;
  Ref<Button> clanIconMakeButton;
  Ref<InputField> noticeInput;
  Ref<Label> noticeLength;
  Ref<Button> nationButton;
  Ref<Image> flagImage;
  Ref<Label> nationName;
  Ref<ClanStepper> joinType, minLeague;
  Ref<UiClanIconMakeBoard> uiClanIconMakePopup;
  Ref<ClanNationChangeBoard> nationChangePopup;
  FIELDS(createdClanIcon, clanIconMakeButton, noticeInput, noticeLength, nationButton, flagImage, nationName, joinType,
         minLeague, uiClanIconMakePopup, nationChangePopup)

  void Show(const PinewickCommon::tblClan& clan);
  void ShowDefault();
  PinewickCommon::CreateClanParameter Read() const;  // everything but the name
  void SetNation(const std::string& code);           // an empty code stands for the player's own nation

  static std::string JoinTypeTerm(std::int32_t joinType);
  static std::string LeagueTerm(std::int32_t league);
  static std::string NationTerm(std::string_view code);  // empty for an unknown code
  // Whether a text may be read by others. If it mustn't, the player is told.
  static bool IsDecent(const std::string& text);

  void OnWake() override;
  void OnDisable() override;

 private:
  std::string _countryCode;
  Maybe<PinewickCommon::tblClan> _shown;  // may be set before this component wakes
};

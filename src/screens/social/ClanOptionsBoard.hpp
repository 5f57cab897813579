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

  // From 1 to `last`. A value outside becomes the nearest one.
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
  Ref<SceneObject> selectedFrame;  // on the one that holds now
  Ref<Button> button;
  FIELDS(flagIcon, nationName, selectedFrame, button)

  void UpdateItemData(const Ptr<golf::TbNationList>& nation) override;
  void OnWake() override;

 private:
  Ptr<golf::TbNationList> _nation;
};

// Chooses where a clan is at home. "global" is everywhere.
class ClanNationChangeBoard : public Component {
 public:
  Ref<RecyclingList> infiniteScroll;
  Template<ClanNationChangeViewCell> itemBase;
  Ref<Button> closeButton;
  FIELDS(infiniteScroll, itemBase, closeButton)

  Signal<std::string> WhenConfirmButtonClicked;  // with the code
  // Opens at the one that holds now; the player's own for an empty code.
  void Show(const std::string& code);
  const std::string& Current() const { return savedCode; }

  void OnWake() override;

 private:
  std::vector<Ptr<golf::TbNationList>> _nations;
  std::string savedCode;
};

// What the owner of a clan decides about it, for a new one and for one that there is.
class ClanOptionsBoard : public Component {
 public:
  static constexpr int NoticeLimit = 100, WelcomeLimit = 30;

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
  PinewickCommon::CreateClanParameter Read() const;  // without a name
  void SetNation(const std::string& code);           // an empty one: the player's own

  static std::string JoinTypeTerm(std::int32_t joinType);
  static std::string LeagueTerm(std::int32_t league);
  static std::string NationTerm(std::string_view code);  // empty for an unknown one
  // False, and the player is told, for words that nobody should read.
  static bool IsDecent(const std::string& text);
  // Without what a text of players can't have, also while he writes.
  static void Filter(InputField& field, int limit);

  void OnWake() override;
  void OnDisable() override;

 private:
  std::string countryCode;
  Maybe<PinewickCommon::tblClan> _shown;  // perhaps before this wakes
};

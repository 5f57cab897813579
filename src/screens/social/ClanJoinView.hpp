#pragma once

#include "engine/ui/Toggle.hpp"
#include "screens/social/ClanJoinViewModel.hpp"
#include "screens/social/ClanOptionsBoard.hpp"
#include "ui/View.hpp"

// A row of the list of clans.
class ClanListElement : public ListRowOf<PinewickCommon::tblClan> {
 public:
  Ref<UiClanIcon> clanIcon;
  Ref<Label> clanName, point;
  Ref<Label> members;  // the parameters "0" and "1" are the members and the places
  Ref<Image> nationImage, clanLeagueIcon;
  Ref<Button> button;
  FIELDS(clanIcon, clanName, point, members, nationImage, clanLeagueIcon, button)

  void UpdateItemData(const Ptr<PinewickCommon::tblClan>& clan) override;
  void OnWake() override;

 private:
  std::int64_t _clan = 0;
};

// The popup in which the player describes the clans that he looks for.
class ClanSearchPopupView : public Component {
 public:
  Ref<InputField> nameInput;
  Ref<Toggle> internationalToggle;  // looks for clans of all nations, or of one
  Ref<Button> nationButton;
  Ref<Image> nationFlag;
  Ref<Label> nationName;
  Ref<Toggle> fullClans, inviteOnlyClans, availableClans;
  Ref<ClanStepper> minLeague;
  Ref<ClanNationChangeBoard> nationChangePopup;
  Ref<Button> defaultButton, closeButton, searchButton;
  FIELDS(nameInput, internationalToggle, nationButton, nationFlag, nationName, fullClans, inviteOnlyClans,
         availableClans, minLeague, nationChangePopup, defaultButton, closeButton, searchButton)

  void ResetSearchParam();
  PinewickCommon::ClanSearchParamter Read() const;

  void OnWake() override;
  void OnDisable() override {
    if (nationChangePopup) nationChangePopup->SetActive(false);
  }

 private:
  void setNation(const std::string& code);
  void showWhetherNationCounts();
  std::string _countryCode;  // the chosen nation; kept while all are looked for
};

class ClanJoinView : public MonoView<ClanJoinViewModel> {
 public:
  Ref<RecyclingList> scrollRect;
  Template<ClanListElement> baseElement;
  Ref<Label> searchResultText;
  Ref<Button> renewButton, searchButton;
  Ref<ClanSearchPopupView> searchPopup;
  FIELDS(scrollRect, baseElement, searchResultText, renewButton, searchButton, searchPopup)

  void OnAwake() override;
  void OnDisable() override {
    if (searchPopup) searchPopup->SetActive(false);
  }

 private:
  void showClans();
  void showSearch();  // shows that a search is on its way
};

class ClanCreateView : public Component {
 public:
  Ref<InputField> clanNameInput;
  Ref<ClanOptionsBoard> options;
  Ref<Button> createButton;
  Ref<Label> priceText;
  Ref<Image> priceIcon;  // the currency of the price
  FIELDS(clanNameInput, options, createButton, priceText, priceIcon)

  void OnWake() override;
  void OnEnable() override { checkName(); }

 private:
  void checkName();
  void create();
  static bool canPay();
};

// Lets a player who is in no clan join one, or found one.
class ClanJoinOrCreateView : public Component {
 public:
  Ref<Button> joinTab, createTab;
  Ref<ClanJoinView> joinView;
  Ref<ClanCreateView> createView;
  FIELDS(joinTab, createTab, joinView, createView)

  // False when the last tap on these pages, or the change of the tab, was too short a time ago.
  static bool CanButtonClick(double seconds);

  void OnWake() override;
  void OnEnable() override;

 private:
  void show(bool isJoining);
};

#pragma once

#include <array>
#include <vector>

#include "engine/Template.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Toggle.hpp"
#include "protocol/Reward.hpp"
#include "screens/shop/PriceButton.hpp"
#include "screens/shop/ShopNotiElementView.hpp"
#include "screens/shop/WeeklyPackageModel.hpp"
#include "ui/BackButton.hpp"
#include "ui/RedDots.hpp"
#include "ui/View.hpp"

// Shows one day of a package.
class WeeklyPackageDay : public Component {
 public:
  Ref<Image> ground, icon;
  Ref<Label> amount, description, stateText;
  Ref<Button> infoButton, claimButton;
  FIELDS(ground, icon, amount, description, stateText, infoButton, claimButton)

  void Show(const golf::TbPackageSubscription& day, const BoughtWeeklyPackage* package);
  void OnWake() override;

 private:
  Reward _reward;
};

// Sells weekly packages, with a tab for gems and one for balls. It shows one package at a time, with its days.
class UiWeeklyRewardPackagePopup : public MonoView<WeeklyPackageModel> {
 public:
  Ref<Label> titleText;
  Ref<ToggleGroup> tabGroup;
  std::array<Ref<Toggle>, 2> tabs;            // in the order of WeeklyPackageModel::Kinds
  std::array<Ref<UiBasicRedDot>, 2> redDots;  // how many days wait on the tab
  Ref<SceneObject> tabChangeObject;           // changes between the packages of a tab, where there are several
  Ref<Button> leftArrowButton, rightArrowButton;
  std::array<Ref<Button>, 2> packageButtons;
  std::array<Ref<Label>, 2> packageTexts;
  std::array<Ref<UiBasicRedDot>, 2> packageRedDots;
  Ref<Image> instantIcon;  // what comes at once
  Ref<Label> instantRewardAmountText;
  std::vector<Ref<Image>> normalIcons{3};  // what comes on the days after
  Ref<Label> normalRewardAmountText;
  Ref<Label> descriptionText;
  Ref<Label> timerText;  // how long the package lasts
  Ref<SceneObject> days;
  Template<WeeklyPackageDay> day;
  Ref<SceneObject> buyDirectionParticle;  // plays over a package that was just bought
  Ref<ShopNotiElementView> shopNotiElement;
  Ref<PriceButton> buyButton;
  Ref<Button> closeButton;
  Ref<BackButtonHandler> backButton;
  FIELDS(titleText, tabGroup, tabs, redDots, tabChangeObject, leftArrowButton, rightArrowButton, packageButtons,
         packageTexts, packageRedDots, instantIcon, instantRewardAmountText, normalIcons, normalRewardAmountText,
         descriptionText, timerText, days, day, buyDirectionParticle, shopNotiElement, buyButton, closeButton,
         backButton)

  void OnAwake() override;

 private:
  void show();
  void open();
  std::size_t shown() const { return Model->Shown[tabs[1]->IsOn()].ValueOr(0); }
  void showTotals(const Rows<golf::TbPackageSubscription>& rows) const;
  Routine celebrate();
  Rows<ShopData> products() const;  // the packages of the open tab

  Subscription _celebration;
  std::vector<Ref<WeeklyPackageDay>> _days;
};

class UiWeeklyRewardPackagePopupLink : public ViewLinker<WeeklyPackageModel, UiWeeklyRewardPackagePopup> {};

// Opens this popup from the home screen, and counts the days that wait.
class UiWeeklyRewardPackageButton : public Component {
 public:
  Ref<Button> button;
  Ref<Image> ballIcon;  // for the package of balls
  Ref<UiBasicRedDot> basicRedDot;
  FIELDS(button, ballIcon, basicRedDot)

  void OnWake() override;
};

#pragma once

#include <vector>

#include "engine/RoutineSlot.hpp"
#include "protocol/CommonEnums.hpp"
#include "screens/bag/ClubInfoPopupViewImple.hpp"
#include "screens/bag/ClubPopupModels.hpp"
#include "tables/rows/Clubs.hpp"
#include "ui/BuyButton.hpp"
#include "ui/LoadingTips.hpp"
#include "ui/TapGuard.hpp"
#include "ui/View.hpp"

// A way to pay for a fitting.
class ClubFittingPriceView : public Component {
 public:
  Ref<Image> frame;  // behind the picture of a club
  Ref<Image> image;
  Ref<Label> text;
  Ref<Label> levelText;  // says which level the club needs first
  Ref<BuyButton> button;
  FIELDS(frame, image, text, levelText, button)
};

// An option that a club has got.
class ClubFittingCardView : public Component {
 public:
  Ref<Image> star;
  Ref<Label> text, specialText;
  FIELDS(star, text, specialText)

  void Show(const ItemClub& club, const ItemClub::ClubFittingOption& option);
};

// Gives a club new options, for gold and cards of the club or for screws. The server draws the options; until it has,
// and while they are shown, the popup can't be closed.
class ClubFittingPopupView : public MonoView<ClubFittingPopupViewModel> {
 public:
  Ref<Label> titleText;
  Ref<Label> goldText;  // gold that the player has
  Ref<Image> itemCountImage;
  Ref<Label> itemCountText;  // cards of the club
  Ref<Image> screwImage;
  Ref<Label> screwText;
  Ref<ClubInfoPopupViewImple> imple;
  Ref<ClubFittingPriceView> normal, screw;
  std::vector<Ref<ClubFittingCardView>> cards{3};
  Ref<Button> tipButton, helpButton, closeButton;
  Ref<UiTip> gameTipPopup;
  FIELDS(titleText, goldText, itemCountImage, itemCountText, screwImage, screwText, imple, normal, screw, cards,
         tipButton, helpButton, closeButton, gameTipPopup)

  void OnAwake() override;

 private:
  using Currency = PinewickCommon::ClubFittingUseCurrencyType;
  using Options = std::vector<ItemClub::ClubFittingOption>;

  void redraw();
  void showPrices(const golf::TbClubFittingCost& cost);
  void payWithGold();
  void payWithScrews();
  void send(Currency currency);
  void setLocked(bool locked);
  Routine play(Options options);
  void roll(std::size_t from, std::size_t to);

  Ptr<ItemClub> _club;
  TapGuard _taps{0.5};
  RoutineSlot _show;
};
class ClubFittingPopupViewLink : public ViewLinker<ClubFittingPopupViewModel, ClubFittingPopupView> {};

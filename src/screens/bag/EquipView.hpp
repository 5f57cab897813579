#pragma once

#include <map>
#include <vector>

#include "engine/Template.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Toggle.hpp"
#include "screens/bag/EquipModel.hpp"
#include "screens/bag/ItemClubView.hpp"

class BagViewModel;
class ClubInfoPopupViewModel;

// The card of a club in the bag that is shown. After a tap it has a button that tells more of the club.
class EquipClubView : public ItemClubView {
 public:
  Ref<Label> typeNameText;
  Ref<Button> infoButton;
  FIELDS_OF(ItemClubView, typeNameText, infoButton)

  void Show(const Ptr<ItemClub>& club);
  void SetExpanded(bool expanded);

  void OnWake() override;

 protected:
  void OnTapped() override;
  bool HidesState() const override { return infoButton->Object().IsActiveSelf(); }

 private:
  Tween _growing;
};

// The switch to one of the bags.
class BagIndexToggleView : public Toggle {
 public:
  Ref<::Image> lockImage;
  Ref<Label> label;
  FIELDS_OF(Toggle, lockImage, label)

  void SetOpen(bool open);
};

// A tab of the bag screen, with a mark while there is something new on it.
class BagCategoryToggle : public Toggle {
 public:
  Ref<Label> label;
  Ref<Label> redDot;
  FIELDS_OF(Toggle, label, redDot)
};

// The top of the bag screen: its tabs, the bags, and the clubs of the one that is in use.
class EquipView : public Component {
 public:
  Ref<SceneObject> gridCategory, gridEquipIndex;
  Ref<ToggleGroup> clubsOrBallsToggleGroup, bagToggleGroup;
  Template<BagCategoryToggle> category;
  Template<BagIndexToggleView> bagToggle;
  Ref<Button> newBagOpenButton;
  Ref<SceneObject> gridSlot;
  Template<EquipClubView> card;
  FIELDS(gridCategory, gridEquipIndex, clubsOrBallsToggleGroup, bagToggleGroup, category, bagToggle, newBagOpenButton,
         gridSlot, card)

  std::vector<Ref<BagCategoryToggle>> categories;          // by EquipCategory
  std::vector<Ref<BagIndexToggleView>> equipIndexToggles;  // by bag

  void OnWake() override;
  void OnEnable() override { showRedDots(); }

 private:
  void listenToCategories();
  void listenToBags();
  void showOpenBags();
  void showCategory(EquipCategory category);
  void showClubs();
  void expand(std::int32_t clubIndex);
  void showRedDots();

  Ptr<BagViewModel> _bag;
  Ptr<EquipModel> _equipment;
  std::map<EquipModel::CLUB_TYPE, Ref<EquipClubView>> _cards;
};

#pragma once

#include <cstdint>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/ScrollView.hpp"
#include "screens/competition/TourConditionsView.hpp"
#include "tables/rows/Chests.hpp"
#include "tables/rows/Tours.hpp"

class UiTourInfoBoxView : public Component {
 public:
  Ref<Image> chestIcon;
  Ref<Label> cardCount;
  Ref<Button> button;
  FIELDS(chestIcon, cardCount, button)

  using Tapped = Callback<Ptr<golf::TbChest>>;
  void Initialize(const Ptr<golf::TbChest>& chest, Tapped callBack);
  void OnWake() override;

 private:
  Ptr<golf::TbChest> _chest;
  Tapped _tapped;
};

// Shows a club by its picture, or by the larger one that packages have.
class UiTourInfoClubView : public Component {
 public:
  Ref<Image> frame, icon;
  Ref<Button> button;
  FIELDS(frame, icon, button)

  using Tapped = Callback<std::int32_t>;
  void Initialize(std::int32_t clubIdx, Tapped onClickClubIcon, bool usePackageImage);
  void OnWake() override;

 private:
  std::int32_t _club = 0;
  Tapped _tapped;
};

// Shows what a tour is like: its tee, wind and gauge, the chests for all its trophies, and the clubs it unlocks.
class UiTourInfoPopup : public Component {
 public:
  Ref<Label> title;
  Ref<TourConditionsView> conditions;
  Ref<Label> chestsTitle;
  Ref<SceneObject> chestParent;
  Template<UiTourInfoBoxView> chestTemplate;
  Ref<Label> clubsTitle, allUnlocked;
  Ref<ScrollView> clubParent;
  Template<UiTourInfoClubView> clubTemplate;
  Ref<Button> closeButton;
  FIELDS(title, conditions, chestsTitle, chestParent, chestTemplate, clubsTitle, allUnlocked, clubParent, clubTemplate,
         closeButton)

  void Initialize(std::int32_t tourNo);  // does nothing for an unknown tour
  void OnClickCloseButton() { SetActive(false); }
  void OnWake() override;
  void OnFrame() override;

 private:
  void setWinningReward(const golf::TbTour& tour);
  void setUnlockClub(std::int32_t tourNo);

  std::vector<Ref<UiTourInfoBoxView>> _tourInfoBoxView;
  std::vector<Ref<UiTourInfoClubView>> _tourInfoClubView;
};

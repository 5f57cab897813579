#pragma once

#include <vector>

#include "engine/RoutineSlot.hpp"
#include "engine/shows/Tween.hpp"
#include "screens/bag/AbilityView.hpp"
#include "screens/bag/ClubPopupModels.hpp"
#include "screens/bag/ItemClubView.hpp"
#include "ui/View.hpp"

// Shows how a club gets better: its cards are spent, its level rises, and its abilities grow. A tap hurries the show.
class ClubUpgradePopupView : public MonoView<ClubUpgradePopupViewModel> {
 public:
  Ref<Label> titleText;
  Ref<ItemClubView> itemClubView;
  Ref<AbilityListView> abilities;
  Ref<Button> skipFrame, tapToClose;
  FIELDS(titleText, itemClubView, abilities, skipFrame, tapToClose)

  float gaugeFilldurationSec = 0.39f;
  float gaugeFillDelaySec = 0.1f;

  void OnAwake() override;
  void OnDisable() override;

 private:
  Routine play(ClubUpgradeInfo info);
  void grow(const AbilityView& ability);

  RoutineSlot _show;
  std::vector<Tween> _tweens;
};
class ClubUpgradePopupViewLink : public ViewLinker<ClubUpgradePopupViewModel, ClubUpgradePopupView> {};

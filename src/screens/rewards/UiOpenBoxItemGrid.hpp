#pragma once

#include <vector>

#include "engine/Template.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/Reward.hpp"

// One reward in the summary of a chest.
class UiBoxOpenGridView : public Component {
 public:
  Ref<Image> frameImage, iconImage;
  Ref<Image> medalObject;        // stands alone, without a frame
  Ref<SceneObject> redDot;       // the player hasn't looked at the item in the bag
  Ref<SceneObject> bonusObject;  // marks an extra card for the player's league
  Ref<Label> itemName, itemNum;
  Ref<Image> levelIcon;
  Ref<Label> levelText;
  Ref<SceneObject> gaugeBg;
  Ref<Image> gaugeInner;
  Ref<Label> gaugeText;
  Ref<SceneObject> levelUpGauge, maxGauge;
  FIELDS(frameImage, iconImage, medalObject, redDot, bonusObject, itemName, itemNum, levelIcon, levelText, gaugeBg,
         gaugeInner, gaugeText, levelUpGauge, maxGauge)

  void Initialize(const Reward& reward, bool isBonus);

 private:
  void setGauge(const Reward& reward);
};

// Sums up a chest: a cell for each reward.
class UiOpenBoxItemGrid : public Component {
 public:
  Template<UiBoxOpenGridView> uiBoxOpenGridViewTemplate;
  Ref<SceneObject> grid;
  FIELDS(uiBoxOpenGridViewTemplate, grid)

  // The last `bonusCount` ones are extra cards.
  void Initialize(const std::vector<Reward>& rewards, int bonusCount);

 private:
  std::vector<Ref<UiBoxOpenGridView>> _gridViews;
};

#pragma once

#include <map>
#include <vector>

#include "engine/RoutineSlot.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "screens/bag/ItemBall.hpp"

// One thing that a ball does better, as a small badge: its sign and its level.
class BallAbilView : public Component {
 public:
  Ref<Image> icon;
  Ref<Label> skillText;
  FIELDS(icon, skillText)

  void Show(BallStatusType type, std::int32_t level, const SpriteAtlas& atlas);
};

// A kind of balls as a card.
class ItemBallView : public Component {
 public:
  Ref<Button> button;
  Ref<Image> gradeImage, iconImage;
  Ref<Label> nameText, CountText;
  Ref<Image> infinityImage;  // stands in place of a number
  Ref<Image> selectedObject;
  Ref<Label> newText;
  std::vector<Ref<BallAbilView>> abilities{2};  // the first abilities that the ball has
  SpriteAtlas itemBaseAtlas, ballStatusAtlas;
  FIELDS(button, gradeImage, iconImage, nameText, CountText, infinityImage, selectedObject, newText, abilities,
         itemBaseAtlas, ballStatusAtlas)

  void SetModel(const Ptr<ItemBall>& ball);
  Signal<Ptr<ItemBall>> WhenButtonClicked;

  void OnWake() override;
  void OnEnable() override { showNewMark(); }

 private:
  void showNewMark();
  void showAbilities();

  Ptr<ItemBall> _ball;
  Subscriptions _changes;
};

// The balls of the bag screen. A tap on one tells more of it.
class BallGroupView : public Component {
 public:
  Ref<SceneObject> grid;
  Template<ItemBallView> baseItem;
  FIELDS(grid, baseItem)

  void OnWake() override;
  void OnEnable() override { fill(); }

 private:
  void fill();
  Routine fillCards();

  std::map<std::int32_t, Ref<ItemBallView>> _cards;  // by the ball's index
  RoutineSlot _filling;
};

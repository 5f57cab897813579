#pragma once

#include <vector>

#include "engine/Template.hpp"
#include "engine/shows/Animator.hpp"
#include "screens/bag/ClubTypeGroupModel.hpp"
#include "screens/bag/ItemClubView.hpp"

// Says what a type of clubs is for, until it is tapped again, another one is opened or the list moves.
class ClubTypeInfoBubbleView : public Component {
 public:
  Ref<Button> infoButton;
  Ref<SceneObject> textObject;  // the bubble around the text
  Ref<Label> descriptText;
  FIELDS(infoButton, textObject, descriptText)

  void SetClubType(ClubTypeGroupModel::CLUB_TYPE type);
  void BubbleOff() { show(false); }

  void OnWake() override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  void show(bool isOpen);
  float _height = 0;  // height of the bubble on the screen
};

// All clubs of one type, as a row of the bag screen.
class ClubTypeGroupView : public Component {
 public:
  Ref<Label> titleText;
  Ref<ClubTypeInfoBubbleView> bubbleView;
  Ref<SceneObject> grid;
  Template<ItemClubView> card;
  Ref<Animator> animator;
  FIELDS(titleText, bubbleView, grid, card, animator)

  void SetModel(const Ptr<ClubTypeGroupModel>& group);
  void PlayAnimator() { animator->SetTrigger("Enable"); }

 private:
  std::vector<Ref<ItemClubView>> _cards;
};

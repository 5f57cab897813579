#pragma once

#include <cstdint>
#include <map>

#include "engine/Template.hpp"
#include "engine/ui/ScrollView.hpp"
#include "engine/ui/Widgets.hpp"
#include "tables/lookups/TbBallEx.hpp"

class Player;

// A ball to choose, with the number of those that are left.
class UiBallBoardView : public Component {
 public:
  static constexpr std::int32_t Unlimited = -1;

  Ref<Button> button;
  Ref<Image> ballIcon;
  Ref<Label> ballName, ballNum;
  Ref<SceneObject> SelectedIcon;
  Ref<SceneObject> infiniteMask;  // instead of a number
  FIELDS(button, ballIcon, ballName, ballNum, SelectedIcon, infiniteMask)

  void Initialize(const golf::TbBall& ball);
  void SetBallNum(std::int32_t count);
  void SetRaycastTarget(bool takesTouches) { button->SetInteractable(takesTouches); }
  void ShowSelectedIcon(bool show) { SelectedIcon->SetActive(show); }
};

// The board on which a player chooses a ball: the common ones and those that the player owns. The choice goes to the
// other players at once. For another player it only shows that player's balls and choice.
class UiBallSelectBoard : public Component {
 public:
  Template<UiBallBoardView> uiBallBoardView;
  Ref<ScrollView> scrollRect;
  FIELDS(uiBallBoardView, scrollRect)

  // The ball that is shown as chosen.
  Property<std::int32_t> WhenCurrentUserBallChanged{TbBallEx::defaultBallIdx};
  // Whether a ball was chosen since the last shot. Whoever counts the shots with special balls sets it back.
  bool specialBallSelected = true;
  void SetSpecialBallSelectFlag(bool selected) { specialBallSelected = selected; }

  void SetTarget(const Player& player);
  void OnReceiveEquipBallPacket(const Player& player);
  void SendEquipBallPacket(std::int32_t ball);
  void CheckInventory(const Player& player);
  bool IsOffered(std::int32_t ball) const;

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override { sendOpen(false); }

 private:
  void makeCommonButtons();
  void makeButton(const golf::TbBall& ball);
  void showCounts(const Player& player);
  void choose(std::int32_t ball);
  void scrollToChosen();
  void sendOpen(bool open) const;

  std::map<std::int32_t, Ref<UiBallBoardView>> _balls;
  Subscription _scroll;
};

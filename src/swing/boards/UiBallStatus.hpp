/*
 * Declares a board for the strengths of a chosen ball and the view that shows a single one. A view
 * keeps its type, level and value behind getters, and its signal carries the view itself, so a
 * listener reads all three from the argument. The board has one description object for all views.
 */
#pragma once

#include <vector>

#include "engine/ui/Widgets.hpp"
#include "protocol/BallStatusType.hpp"
#include "tables/rows/Clubs.hpp"

// One thing that a ball does better than a common one.
class UiBallStatusView : public Component {
 public:
  Ref<Image> icon;
  Ref<Label> title;
  Ref<Button> button;
  FIELDS(icon, title, button)

  void SetInfo(BallStatusType type, int level, int value, const SpriteAtlas& atlas);
  BallStatusType StatusType() const { return _statusType; }
  int Value() const { return _value; }
  int Level() const { return _level; }
  std::string ToolTipText() const;
  Signal<UiBallStatusView*> WhenButtonClicked;

  void OnWake() override;

 private:
  BallStatusType _statusType{};
  int _level = 0, _value = 0;
};

// What the chosen ball does better, with an explanation of each thing that is touched.
class UiBallStatus : public Component {
 public:
  // The braces hold a size, not an element: the list starts with as many empty slots as END
  // counts.
  std::vector<Ref<UiBallStatusView>> views{static_cast<std::size_t>(BallStatusType::END)};
  SpriteAtlas ballStatusAtlas;
  Ref<SceneObject> descriptionObject;
  Ref<Label> descriptionText;
  FIELDS(views, ballStatusAtlas, descriptionObject, descriptionText)

  void UpdateContents(std::int32_t ball);
  // OnDisable comes through here too, so an open description doesn't return with the board.
  void OffStatusDescription() {
    if (descriptionObject) descriptionObject->SetActive(false);
  }

  static int GetAbilLevel(const golf::TbBall& ball, BallStatusType type);
  static int GetAbilValue(const golf::TbBall& ball, BallStatusType type);

  void OnWake() override;
  void OnFrame() override;
  void OnDisable() override { OffStatusDescription(); }
};

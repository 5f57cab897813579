#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/rewards/FreeRewards.hpp"
#include "ui/Countdown.hpp"

// Gives something for a video, and then rests for a while.
class UiFreeVideoButton : public Component {
 public:
  Ref<Button> button;
  Ref<SceneObject> adObject;  // a video can be watched
  Ref<Label> amountText, timerText;
  FIELDS(button, adObject, amountText, timerText)

  void OnWake() override;

 protected:
  UiFreeVideoButton(FreeRewards::Kind kind, const char* placement) : _kind(kind), _placement(placement) {}

  // The row that is claimed; none for a player who gets nothing.
  virtual Ptr<golf::TbFreeReward> row() const;
  virtual void take(const PinewickGame::GetFreeBaseRewardRes& answer) = 0;
  virtual bool canTake() { return true; }
  virtual void updateState() {}

  bool HasDelay() const { return _remainTime > 0; }

 private:
  void startTimer(std::int32_t seconds);
  void click();

  FreeRewards::Kind _kind;
  const char* _placement;
  std::int32_t _remainTime = 0;
  Countdown _timer;
};

// Gold for a player who can hardly pay for the next match.
class UiCourseViewAdButton : public UiFreeVideoButton {
 public:
  UiCourseViewAdButton() : UiFreeVideoButton(FreeRewards::Kind::TourFreeGold, "entrance") {}
  void OnWake() override;

 protected:
  Ptr<golf::TbFreeReward> row() const override;  // the last video reward that the player's tours have unlocked
  void take(const PinewickGame::GetFreeBaseRewardRes& answer) override;
  void updateState() override;
};

// A key for the star chests.
class UiKeyPopupAdButton : public UiFreeVideoButton {
 public:
  UiKeyPopupAdButton() : UiFreeVideoButton(FreeRewards::Kind::KeyAdReward, "Key") {}

  Ref<Label> freeText;  // yellow while a key can be had
  FIELDS_OF(UiFreeVideoButton, freeText)

  void OnWake() override;

 protected:
  void take(const PinewickGame::GetFreeBaseRewardRes& answer) override;
  bool canTake() override;
  void updateState() override;
};

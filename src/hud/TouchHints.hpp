#pragma once

#include <cstdint>

#include "engine/ui/Label.hpp"

class UiFollowingTarget;

// Help for a player who doesn't go on.

// Points to the aim when nobody has touched the screen for a while. Once in a turn.
class UiAimAlarm : public Component {
 public:
  Ref<SceneObject> arrows;
  Ref<UiFollowingTarget> place;
  Ref<Label> imageFont;
  float activeTime = 5;  // seconds
  FIELDS(arrows, place, imageFont, activeTime)

  void EnterNextTurn() { _touchThisTurn = false; }

  void OnStart() override;
  void OnLateFrame() override;

 private:
  float _idle = 0;
  bool _touchThisTurn = false;
};

// Shows at the ball that it has to be drawn back.
class UiDragAlarm : public Component {
 public:
  Ref<SceneObject> uiObject;
  Ref<UiFollowingTarget> followTarget;
  float puttingOffset = -8, impactOffset = 146;  // above the ball
  float activeTime = 2;                          // seconds
  FIELDS(uiObject, followTarget, puttingOffset, impactOffset, activeTime)

  void ShowDragAlarm(bool show) { uiObject->SetActive(show); }

  void OnStart() override;
  void OnLateFrame() override;

 private:
  float _idle = 0;
};

// Says that it is somebody else's turn, when the player touches the course.
class UiDragSensor : public Component {
 public:
  Ref<SceneObject> alarmObject;
  float noticeTime = 2;  // seconds
  FIELDS(alarmObject, noticeTime)

  void ShowCantTouchAlarm();

  void OnStart() override;
  void OnLateFrame() override;
  void OnDisable() override;

 private:
  Subscription _notice;
};

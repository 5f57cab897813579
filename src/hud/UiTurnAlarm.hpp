#pragma once

#include <cstdint>

#include "engine/Callback.hpp"
#include "engine/RoutineSlot.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"

class Player;

// The banner that says whose turn it is, with which shot, and when that shot can decide the match. Where all play at
// once, it only warns of the last shot.
class UiTurnAlarm : public SingletonMono<UiTurnAlarm> {
 public:
  ENUM_MEMBER(TurnType, std::int32_t, MYTURN, OTHERSTURN)
  ENUM_MEMBER(TurnInfo, std::int32_t, NONE, CHIPINTODRAW, CHIPINTOWIN)

  Ref<SceneObject> banner;  // holds the texts
  Ref<Label> mTurnInfo, mShotInfo;
  Ref<Label> mChipInAlarm;
  Ref<SceneObject> lastShotObject, mTimeOver, holeOut;
  Ref<SceneObject> loadingObject;  // some time after the end
  Ref<Label> holeStepText;         // the round, where there are several
  float disappearTimeForFreeForAll = 2;
  FIELDS(banner, mTurnInfo, mShotInfo, mChipInAlarm, lastShotObject, mTimeOver, holeOut, loadingObject, holeStepText,
         disappearTimeForFreeForAll)

  void Initialize(std::int64_t player, std::int32_t shot, TurnType turn, TurnInfo info, Callback<> whenGone = {});
  // How long whatever comes next waits.
  float DisappearTime() const;
  // Whether this is the player's last shot on the hole, where that is announced.
  bool IsShowLastShot(std::int64_t player, std::int32_t shot) const;
  // What holing the next shot would mean for the match, where players take turns.
  static TurnInfo WhatDecides(const Player& player);
  // Whether the ball lies so that it can be holed from there.
  static bool CanPlayChipInAlarm();

  // A shot that nothing is said of, where all play at once: takes away what the last one has left.
  void StartFreeForAll(std::int32_t shot) { _show.Start(*this, startFreeForAll(shot)); }
  void ShowTimeover();
  void ShowHoleOut();
  // Whether the banner says whose turn it is, or what the shot can decide.
  bool IsTellingTurn() const { return mTurnInfo->IsActive() || mChipInAlarm->IsActive(); }
  // Whether it is gone before its time, for a swing.
  bool HasMadeWay() const { return _show.IsRunning() && !banner->IsActiveSelf(); }
  bool IsTimeOver() const { return TimeOverFlag; }
  bool TimeOverFlag = false;          // the turn is over by time: nothing is shown any more
  float ScaleEffectFinishedTime = 0;  // in seconds of the game's time; 0 for none

  Signal<> WhenFirstDirectionStarted;
  Signal<> WhenTurnAlarmDirectionEnd;

  void OnWake() override;

 private:
  Routine showTurn(std::int64_t player, std::int32_t shot, TurnType turn, TurnInfo info);
  Routine showLastShot();
  Routine showHoleOut();
  Routine endTimeOver();
  Routine startFreeForAll(std::int32_t shot);
  void showChipIn(TurnInfo info);
  void hideAll();
  void leaveToSwing();
  void grow() const;
  void leave(TurnType turn);

  bool _isFirstDirection = true;
  Callback<> _moveCompleteCallBack;
  RoutineSlot _show, _end;
  Subscription _drag;
};

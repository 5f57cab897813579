#pragma once

#include <cstdint>

#include "engine/RoutineSlot.hpp"
#include "engine/maths/Curve.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

class Player;

// What somebody made of the par, or why there is nothing to tell.
class UiShotCountInfo : public Component {
 public:
  ENUM_MEMBER(ShotCountInfoState, std::int32_t, NORMAL, DISCONNECT, FAILTOHOLEOUT)

  Ref<Image> shotCountImage;
  FIELDS(shotCountImage)

  void InitShotCount(std::int32_t shots, bool holeIn);
  void SetShotCountState(ShotCountInfoState state);
};

class UiDroppedOutView : public Component {
 public:
  Ref<Image> userProfile;
  Ref<Label> userName, shotCount;
  Ref<UiShotCountInfo> shotCountInfo;
  FIELDS(userProfile, userName, shotCount, shotCountInfo)

  void Initialize(const Ptr<Player>& player);
};

// Sets a player who can't reach the cup in time any more beside the one whose ball is in it.
class UiDroppedOut : public Component {
 public:
  Ref<UiDroppedOutView> myUserView, winnerUserView;
  FIELDS(myUserView, winnerUserView)

  void Initialize(const Ptr<Player>& winner);
  void OnWake() override;
  void OnStart() override { Object().SetIndex(-1); }

 private:
  Routine show();
  RoutineSlot _showing;
};

// Announces for a moment that another player is done with the hole, where all play at once.
class UiCutInBoard : public Component {
 public:
  Ref<SceneObject> elementsParnet;
  Ref<Image> mCutInPlayerImage;
  Ref<Label> description;
  Curve mAlphaCurve = {{{0, 0}, {0.2f, 1}, {0.8f, 1}, {1, 0}}};
  float mWaitTime = 1;  // seconds
  FIELDS(elementsParnet, mCutInPlayerImage, description, mAlphaCurve, mWaitTime)

  void UpdateUserInfo(const Ptr<Player>& player, std::int32_t shots);
  bool IsRender() const { return _fade.IsRunning(); }
  void DisableCutInBoard();

  void OnWake() override;

 private:
  Routine fade();
  RoutineSlot _fade;
};

// Adds up the gold that passes between four players.
class UiInGameScratch : public Component {
 public:
  Ref<Label> goldText;
  FIELDS(goldText)

  void UpdateGold(bool isWinner, std::int32_t gold);
  void OnDisable() override { _totalGold = 0; }

 private:
  std::int32_t _totalGold = 0;
};

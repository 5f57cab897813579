#pragma once

#include <cstdint>
#include <vector>

#include "engine/Operations.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Label.hpp"

class Animator;
class UiMatchingWinningStreak;
class UiSlotMachineController;

// Shows who will play: this player at once, and reels for the others until the match is made.
class UiMatchingBoardBase : public Component {
 public:
  virtual void StartSlotMachine() = 0;
  // Called when the match is made: the reels stop on its players.
  virtual void StopSlotMachine() {}
  virtual std::int32_t GetPrize() const { return 0; }  // 0 for none to be shown
  // The places of the other players, from which their gold flies.
  virtual std::vector<Ref<UiSlotMachineController>> Opponents() const { return {}; }

  // What four players play for when single strokes cost nothing.
  static std::int32_t GetSkinsPrize();
};

// The board of a match against one opponent, and of a player alone.
class UiOneOnOneMatchingBoard : public UiMatchingBoardBase {
 public:
  Ref<UiSlotMachineController> mySlotMachine, otherUserSlotMachine;
  Ref<UiMatchingWinningStreak> myWinningStreakBoard, otherWinningStreakBoard;
  Ref<Animator> directionAnimator;
  Ref<SceneObject> vsEffect;
  Ref<SceneObject> help;  // says what a duel is
  FIELDS(mySlotMachine, otherUserSlotMachine, myWinningStreakBoard, otherWinningStreakBoard, directionAnimator,
         vsEffect, help)

  void StartSlotMachine() override;
  void StopSlotMachine() override;
  std::int32_t GetPrize() const override;
  std::vector<Ref<UiSlotMachineController>> Opponents() const override { return {otherUserSlotMachine}; }

  void VsEffectOn() { vsEffect->SetActive(true); }
  OPERATIONS(VsEffectOn)

  void OnWake() override;
};

// The board of a match against several others, each of whom gets a place.
class UiOneToThreeMatchingBoard : public UiMatchingBoardBase {
 public:
  Ref<UiSlotMachineController> mySlotMachine;
  Ref<SceneObject> grid;
  Template<UiSlotMachineController> placeTemplate;
  FIELDS(mySlotMachine, grid, placeTemplate)

  void StartSlotMachine() override;
  void StopSlotMachine() override;
  std::int32_t GetPrize() const override { return GetSkinsPrize(); }
  std::vector<Ref<UiSlotMachineController>> Opponents() const override { return _otherUserSlotMachine; }

 private:
  std::vector<Ref<UiSlotMachineController>> _otherUserSlotMachine;
};

// The same board for matches in which the first one wins all.
class UiFreeForAllMatchingBoard : public UiOneToThreeMatchingBoard {
 public:
  std::int32_t GetPrize() const override;
};

// The board of a player who waits only for a server, which takes its time.
class UiNearPinChallengeMatchingBoard : public UiMatchingBoardBase {
 public:
  Ref<UiSlotMachineController> mySlotMachine;
  Ref<Label> textServerConnect;
  FIELDS(mySlotMachine, textServerConnect)

  void StartSlotMachine() override;

  void OnWake() override;

 private:
  std::int32_t _serverConnectCount = 0;
};

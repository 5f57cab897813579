#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"

class UiSlotMachineController;

// How many matches in a row a player has won, if that is worth telling.
class UiMatchingWinningStreak : public Component {
 public:
  Ref<Label> winningStreakCount;
  std::int32_t minWinCount = 2;
  FIELDS(winningStreakCount, minWinCount)

  void Initialize(std::int32_t winningStreak);
};

// Ends the search. Into a match near the pin everybody comes who has played before it: there is no way out.
class UiMatchingCancelButton : public Component {
 public:
  void CheckActive();
  void OnEnable() override { CheckActive(); }
};

// Shows the gold of each opponent leave his place.
class UiMatchingEightModeGoldEfect : public Component {
 public:
  std::vector<Ref<SceneObject>> effects{7};
  FIELDS(effects)

  void Initialize(std::int32_t userNum, const std::vector<Ref<UiSlotMachineController>>& slotMachines);
};

// What can be won, on a ribbon in the colours of the tour.
class UIPrizeView : public Component {
 public:
  Ref<Label> prize;
  Ref<Image> ribbonFrame;
  FIELDS(prize, ribbonFrame)

  void Initialize(std::int32_t amount);
  void SetRibbonFrame();
};

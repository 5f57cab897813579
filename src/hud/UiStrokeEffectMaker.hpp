#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/RoutineSlot.hpp"
#include "engine/ui/Image.hpp"

namespace PinewickRTNetClass {
struct NtStrokeMoneyInfo;
}

class UiInGameScratch;

// Lets gold pass between four players after somebody has holed out: from those who pay to the middle of the screen, and
// from there to those who win.
class UiStrokeEffectMaker : public Component {
 public:
  using Stakes = std::map<std::int64_t, std::int32_t>;
  struct Debt {
    std::int64_t Payer = 0, Winner = 0;
  };

  Ref<SceneObject> root;  // on show while gold passes
  Ref<Image> descriptionIcon;
  Sprite penaltyIcon{"stroke_penalty"}, prizeIcon{"stroke_prize"};
  Ref<SceneObject> effectStartPos;  // the middle
  Ref<Image> goldIcon;
  Ref<UiInGameScratch> scratch;  // what this player has won or lost in all
  FIELDS(root, descriptionIcon, penaltyIcon, prizeIcon, effectStartPos, goldIcon, scratch)

  void StartDirection(const PinewickRTNetClass::NtStrokeMoneyInfo& money, Callback<> directionEndCallBack);

  bool IsPlaying() const { return _show.IsRunning(); }

  // Who pays whom for the stroke.
  static std::vector<Debt> DebtsOf(const PinewickRTNetClass::NtStrokeMoneyInfo& money);
  // The gold that the player and each of the others win (above 0) or pay.
  static Stakes StakesOf(const PinewickRTNetClass::NtStrokeMoneyInfo& money);

  void OnWake() override { root->SetActive(false); }

 private:
  Routine play(Stakes stakes, std::vector<Debt> debts, Callback<> whenOver);
  void send(Vector3 from, Vector3 to, bool hasEndEffect) const;
  RoutineSlot _show;
};

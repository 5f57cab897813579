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

  Ref<SceneObject> root;  // on show while it plays
  Ref<Image> descriptionIcon;
  Sprite penaltyIcon{"stroke_penalty"}, prizeIcon{"stroke_prize"};
  Ref<SceneObject> effectStartPos;  // the middle
  Ref<Image> goldIcon;
  Ref<UiInGameScratch> scratch;  // what all of it has come to
  FIELDS(root, descriptionIcon, penaltyIcon, prizeIcon, effectStartPos, goldIcon, scratch)

  void StartDirection(const PinewickRTNetClass::NtStrokeMoneyInfo& money, Callback<> directionEndCallBack);

  bool IsPlaying() const { return _show.IsRunning(); }

  // Who pays the stake to whom.
  static std::vector<Debt> DebtsOf(const PinewickRTNetClass::NtStrokeMoneyInfo& money);
  // What the player himself wins or pays, and the others to him.
  static Stakes StakesOf(const PinewickRTNetClass::NtStrokeMoneyInfo& money);

  void OnWake() override { root->SetActive(false); }

 private:
  Routine play(Stakes stakes, std::vector<Debt> debts, Callback<> whenOver);
  void send(Vector3 from, Vector3 to, bool hasEndEffect) const;
  RoutineSlot _show;
};

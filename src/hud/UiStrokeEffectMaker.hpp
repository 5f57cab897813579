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

  Ref<SceneObject> root;  // on show while it plays
  Ref<Image> descriptionIcon;
  Sprite penaltyIcon{"stroke_penalty"}, prizeIcon{"stroke_prize"};
  Ref<SceneObject> effectStartPos;  // the middle
  Ref<Image> goldIcon;
  Ref<UiInGameScratch> scratch;  // what all of it has come to
  FIELDS(root, descriptionIcon, penaltyIcon, prizeIcon, effectStartPos, goldIcon, scratch)

  void StartDirection(const PinewickRTNetClass::NtStrokeMoneyInfo& money, Callback<> directionEndCallBack);

  // Who wins how much, or pays it.
  static Stakes StakesOf(const PinewickRTNetClass::NtStrokeMoneyInfo& money);

  void OnWake() override { root->SetActive(false); }

 private:
  Routine play(Stakes stakes, Callback<> whenOver);
  void send(Vector3 from, Vector3 to, bool hasEndEffect) const;
  RoutineSlot _show;
};

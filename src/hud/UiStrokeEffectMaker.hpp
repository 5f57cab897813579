#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/RoutineSlot.hpp"
#include "engine/ui/Image.hpp"

class UiInGameScratch;

// Lets gold pass between four players after somebody has holed out: from those who pay to the middle of the screen, and
// from there to those who win.
class UiStrokeEffectMaker : public Component {
 public:
  Ref<SceneObject> root;  // on show while it plays
  Ref<Image> descriptionIcon;
  Sprite penaltyIcon{"stroke_penalty"}, prizeIcon{"stroke_prize"};
  Ref<SceneObject> effectStartPos;  // the middle
  Ref<Image> goldIcon;
  Ref<UiInGameScratch> scratch;  // what all of it has come to
  FIELDS(root, descriptionIcon, penaltyIcon, prizeIcon, effectStartPos, goldIcon, scratch)

  void StartDirection(Callback<> directionEndCallBack);

  // Who wins how much, or pays it.
  static std::map<std::int64_t, std::int32_t> Stakes();

  void OnWake() override { root->SetActive(false); }

 private:
  Routine play(Callback<> whenOver);
  void send(Vector3 from, Vector3 to, bool hasEndEffect) const;
  RoutineSlot _show;
};

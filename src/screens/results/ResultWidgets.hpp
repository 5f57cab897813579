#pragma once

#include <cstdint>
#include <vector>

#include "engine/RoutineSlot.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

// Small things of the result screen that work by themselves.

// Tells for a moment what the tour's chest still needs.
class UiResultChestDescription : public Component {
 public:
  Ref<SceneObject> messageObject;
  float scaleTime = 0.3f;
  FIELDS(messageObject, scaleTime)

  void ShowAlarmText();
  void OnWake() override { messageObject->SetActive(false); }

 private:
  Routine show();
  RoutineSlot _disbleRoutine;
};

// Tells the same of a chest that is only a picture.
class UiResultChestDummyDescription : public Component {
 public:
  Ref<SceneObject> messageObject;
  FIELDS(messageObject)

  void OnClickChestButton();
  void OnWake() override;

 private:
  Routine hide();
  RoutineSlot _disbleRoutine;
};

// Shows the player's keys, of the sort that come by themselves.
class UiResultKeyBoard : public Component {
 public:
  Ref<Label> keyText;
  FIELDS(keyText)

  void OnWake() override;
};

class UiResultMissionStars : public Component {
 public:
  std::vector<Ref<Image>> stars;
  FIELDS(stars)

  void ActiveStar(std::int32_t count);
};

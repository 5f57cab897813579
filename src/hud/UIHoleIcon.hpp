#pragma once

#include <vector>

#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/BattleEnums.hpp"

class UiFollowingTarget;

// A mark over the flag that grows as the camera comes near. While a ball flies it also tells how far that is from the
// cup, and how much higher the cup lies.
class UIHoleIcon : public Component {
 public:
  using CAMERA_STATE = PinewickRTNetClass::CAMERA_STATE;

  Ref<UiFollowingTarget> uiFollowingtarget;
  Ref<Image> mImage;
  Ref<SceneObject> holdstObject;  // holds height and distance
  Ref<Label> heightNoti, distanceNoti;
  Ref<Image> height_high, height_same, height_low;
  float scaleMinDistance = 20;  // metres from the flag, from where on it grows
  float maxScaleSize = 1.5f;
  std::vector<CAMERA_STATE> hideCameraStates{CAMERA_STATE::IMPACT,    CAMERA_STATE::IMPACT_TEE,
                                             CAMERA_STATE::WAIT_INIT, CAMERA_STATE::STOP_SUCCESS,
                                             CAMERA_STATE::PUTTING,   CAMERA_STATE::PUTTING_MOVE};
  FIELDS(uiFollowingtarget, mImage, holdstObject, heightNoti, distanceNoti, height_high, height_same, height_low,
         scaleMinDistance, maxScaleSize, hideCameraStates)

  void Show(bool show) { mImage->SetActive(show); }
  void ShowData(bool show) { holdstObject->SetActive(show); }

  void OnWake() override;
  void OnStart() override;
  void OnLateFrame() override;

 private:
  void follow();
  void showData() const;
};

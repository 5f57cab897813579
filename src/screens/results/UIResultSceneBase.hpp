#pragma once

#include "screens/results/UIResultBoard.hpp"
#include "ui/SceneBases.hpp"

class Camera;

// How the camera goes round the hole.
struct ResultCameraAttribute {
  float camRadius = 14;   // m
  float camHeight = 6;    // m
  float rotateSpeed = 8;  // degrees a second
  float xRotOffset = 0;   // how much further the camera looks down, in degrees
  FIELDS(camRadius, camHeight, rotateSpeed, xRotOffset)
};

// The root of the result scene. Its camera goes round the hole.
class UIResultSceneBase : public UISceneBase {
 public:
  Ref<UIResultBoard> uiResultBoard;
  Ref<Camera> resultCam;
  ResultCameraAttribute resultCameraAttributes;
  FIELDS(uiResultBoard, resultCam, resultCameraAttributes)

  void OpenResultWindow(const UIResultBoard::EndGame& endGame, UIResultBoard::ResultBoardType type, Vector3 holePos,
                        bool reward) {
    uiResultBoard->Inititlize(endGame, type, holePos, reward);
  }
  void SetNearPinEnterText(std::int32_t seconds) { uiResultBoard->SetNearPinCountdonwTimer(seconds); }

  void OnWake() override;
  void OnStep() override;
  void OnDestroyed() override;

 private:
  Routine takeOver();
  float _angle = 0;
};

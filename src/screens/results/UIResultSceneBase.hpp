/*
 * Passes the outcome of a match on to the result board and keeps the state of the camera that
 * circles behind it.
 */
#pragma once

#include "screens/results/UIResultBoard.hpp"
#include "ui/SceneBases.hpp"
#include "view3d/ResultCameraAttribute.hpp"

class Camera;

// The root of the result scene. Its camera goes round the hole.
class UIResultSceneBase : public UISceneBase {
 public:
  Ref<UIResultBoard> uiResultBoard;
  Ref<Camera> resultCam;
  // The speed is in degrees per second, so 8 makes a full round in 45 seconds.
  ResultCameraAttribute resultCameraAttributes{.camRadius = 14, .camHeight = 6, .rotateSpeed = 8, .xRotOffset = 0};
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
  // In degrees. It grows without being wrapped, which sine and cosine allow.
  float _angle = 0;
};

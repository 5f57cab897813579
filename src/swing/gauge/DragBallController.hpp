#pragma once

#include "engine/SceneObject.hpp"

// The ball that the finger draws back. It grows with the power.
class DragBallController : public Component {
 public:
  Ref<SceneObject> rendererObject;                    // the visible model of the ball
  float ballSizeFactor = 1.8f;                        // growth for each unit of power above the least one
  float adjustRendererObjectPos = 0;                  // how far the ball is pushed along the pull
  float adjustRendererObjectPosMaxDragRate = 0.666f;  // the drag rate from which on the ball is pushed in full
  FIELDS(rendererObject, ballSizeFactor, adjustRendererObjectPos, adjustRendererObjectPosMaxDragRate)

  void Drag(float power, Vector3 dragBall, float dragRate, Vector3 topBottomDir);
  void SetScale(float power);
  void SetDragInfoWhenEndDrag(float power, Vector3 position);
  static float GetDragBallSize(float power, float ballSizeFactor);
  float DragBallPlusSize() const { return _plusSize; }  // how much it has grown
  Vector3 InitScale() const { return _initScale; }
  float DragRate() const { return _rate; }  // of the latest step

  void ShowDragBall(bool show) { rendererObject->SetActive(show); }
  bool RendererEnabled() const { return rendererObject && rendererObject->IsActive(); }
  // For the parts that go along with the ball.
  Signal<bool> WhenRendererEnableChanged;

  // Takes another model in place of the ball's.
  void SetBallObject(Ref<SceneObject> ball);
  void TakeBall();  // takes a plain ball as the model

  void OnWake() override;
  void OnEnable() override { WhenRendererEnableChanged.Raise(true); }
  void OnDisable() override { WhenRendererEnableChanged.Raise(false); }

 private:
  Vector3 _initScale = Vector3::One();
  float _plusSize = 0;
  float _rate = 0;
  Ref<SceneObject> _meshObject;
};

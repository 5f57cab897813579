#pragma once

#include "swing/gauge/DragBallController.hpp"
#include "swing/gauge/TwoPointTrailLinker.hpp"

// The strip from the ball to the drawn-back one.
class DragPlaneController : public TwoPointTrailLinker {
 public:
  Color arrowNormal{0.36f, 0.74f, 1, 1};
  Color arrowPast{1, 0.79f, 0.24f, 1};  // just beyond full power
  Color arrowOver{1, 0.42f, 0.37f, 1};  // with all over-power
  float opacityValueMin = 0.5f;         // up to full power
  float opacityValueMax = 0.8f;         // with all over-power
  float scaleFactor = 0.5f;             // how much wider the strip gets as the ball grows
  // A putt is too strong or it isn't: so its strip changes colour at once. And the longer the strip, the straighter are
  // its sides.
  bool isForPutts = false;
  float curveValueMin = 0.29f;
  float curveValueMax = 3.14f;
  FIELDS_OF(TwoPointTrailLinker, arrowNormal, arrowPast, arrowOver, opacityValueMin, opacityValueMax, scaleFactor,
            isForPutts, curveValueMin, curveValueMax)

  void Init(Ref<DragBallController> dragBall, Ref<SceneObject> ball) {
    _dragBallController = std::move(dragBall);
    origin = std::move(ball);
  }
  void SetPower(float power);
  void SetDragRate(float rate);

  void OnWake() override;
  void OnLateFrame() override;

 private:
  Ref<DragBallController> _dragBallController;
  float _normalThick = 0;
};

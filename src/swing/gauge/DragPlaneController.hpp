#pragma once

#include "engine/maths/Curve.hpp"
#include "engine/physics/MeshRenderer.hpp"
#include "swing/gauge/DragBallController.hpp"

// The strip on the ground from the ball to the drawn-back one. It is on show while it is enabled.
class DragPlaneController : public Component {
 public:
  Ref<MeshRenderer> meshRender;
  FIELDS(meshRender)

  void Init(Ref<DragBallController> dragBall) { dragBallController = std::move(dragBall); }
  virtual void Curl(float angle);
  virtual void SetDragRate(float dragRate);
  virtual void SetPower(float power);
  void SetGuide(float dragRate, float power) {
    SetPower(power);
    SetDragRate(dragRate);
  }

  void OnWake() override;
  void OnEnable() override { meshRender->SetEnabled(true); }
  void OnDisable() override { meshRender->SetEnabled(false); }

 protected:
  Material& material() const { return meshRender->OwnMaterial(); }

  Ref<DragBallController> dragBallController;
  Vector3 scale = Vector3::One();  // at first
};

// That of the full swing.
class DragPlaneArrowController : public DragPlaneController {
 public:
  float MoveZ_byScaleMax = -0.07f;  // where it stands at a full drag
  float MoveZ_byScaleMin = -0.52f;  // and at none
  float scaleFactor = 15;           // how much it widens as the ball grows
  float opacityValueMin = 0.5f;
  float opacityValueMax = 0.8f;
  Curve overPowerColor;  // these two are the gauge's
  Curve arrowSpeed;
  FIELDS_OF(DragPlaneController, MoveZ_byScaleMax, MoveZ_byScaleMin, scaleFactor, opacityValueMin, opacityValueMax)

  void Curl(float angle) override;
  void SetDragRate(float dragRate) override;
  void SetPower(float power) override;

  void OnFrame() override;

 private:
  float dragRate = 0;
  float localScaleX = 1;
};

// That of the putt.
class DragPlanePuttingController : public DragPlaneController {
 public:
  Color arrowNormal{0, 0.039215688f, 1, 1};
  Color arrowOver{1, 0.078431375f, 0, 1};
  float radiusValue = 0.22f;
  float curveValueMin = 0.29f;
  float curveValueMax = 3.14f;
  float arrowSpeed = 2;
  FIELDS_OF(DragPlaneController, arrowNormal, arrowOver, radiusValue, curveValueMin, curveValueMax, arrowSpeed)

  void SetDragRate(float dragRate) override;
  void SetPower(float power) override;

  void OnWake() override;
};

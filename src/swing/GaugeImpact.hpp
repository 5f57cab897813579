#pragma once

#include "engine/Enum.hpp"
#include "engine/Ptr.hpp"
#include "engine/maths/Curve.hpp"
#include "foundation/SingletonSimulator.hpp"
#include "swing/SwingGauge.hpp"
#include "ui/ParticleObject.hpp"

class CurlController;
class DoughnutGauge;
class ImpactCircleController;
class ImpactDragParticleView;
class PowerController;
class ReadyClubMeshView;
class SwingInfoEx;
namespace PinewickRTNetClass {
struct CameraStateImpactDrag;
struct CameraStateImpactEndDrag;
}  // namespace PinewickRTNetClass

// The gauge of the full swing in one view. A drag on the ball goes through it step by step: it finds power and curl,
// keeps the timing arrow swinging, and makes the shot at the end. Whoever routes the drag also sends it to the others,
// and lets the drags that others have sent run through the same operations.
class GaugeImpact : public SingletonSimulator<GaugeImpact, SwingGauge> {
 public:
  using DragRecord = PinewickRTNetClass::CameraStateImpactDrag;
  using EndRecord = PinewickRTNetClass::CameraStateImpactEndDrag;
  using Swing = Ptr<SwingInfoEx>;

  struct ImpactInfo {
    golf::IMPACT_TYPE impactType{};
    float angle = 0;  // of the arrow as the player saw it
  };
  ENUM_MEMBER(DRAG_OBJECT_TYPE, std::int32_t, BALL, CLUB)
  // What a drag means with the finger at one place.
  struct DragStep {
    bool Cast = false;  // the finger is back on the ball or above it: letting go cancels
    float Power = 0;
    float Curl = 0;    // degrees
    Vector3 DragBall;  // in the world
    float DragRate = 0;
  };

  Ref<PowerController> powerController;
  Ref<CurlController> curlController;
  Ref<ImpactCircleController> impactCircleController;
  Ref<ImpactDragParticleView> sparks;
  float positionShakeStrenth = 0.002f;  // how far the rings tremble, in metres for each of the strength's pixels
  float rotationShakeStrenth = 0;       // how far the rings turn meanwhile, in degrees
  DRAG_OBJECT_TYPE dragObjectType = DRAG_OBJECT_TYPE::BALL;    // what the finger draws back
  Curve arrowSpeed{{{0, 0.9f}, {1, 1, 0.1f, 10}, {1.1f, 2}}};  // of the stripes on arrow and strip, by power
  FIELDS_OF(SwingGauge, mSimulator, powerController, curlController, impactCircleController, sparks,
            positionShakeStrenth, rotationShakeStrenth, dragObjectType, arrowSpeed)

  // --- One drag, in this order
  void OnStateEnter();
  void BeginDrag(const Camera& camera, float startAngle);
  void OnDrag(Vector2 touchPos, const Camera& camera, DragRecord& record);  // fills the record
  void Drag(bool cast, float power, float angle, Vector3 dragBall, float dragRate);
  void OnEndDrag(Vector2 touchPos, const Camera& camera, EndRecord& record);  // fills the record
  Swing EndDrag(const EndRecord& record);                                     // none when the drag was cancelled
  void OnStateExit();
  // In place of EndDrag for another player's drag: the arrow runs on to where that player's stopped, then `endEvent` is
  // called, which calls EndDrag.
  void WaitEndDrag(const EndRecord& record, std::function<void()> endEvent);

  // What a touch does while a drag runs; `before` stands where the camera doesn't see the point. Touches count from the
  // lower left corner of the screen.
  DragStep UpdatePower(const Camera& camera, Vector2 touch, const DragStep& before);
  // A drag to a share of the screen instead of a touch.
  void DragByDistanceRate(const Camera& camera, Vector2 rate);

  // --- Showing the gauge
  void ShowGauge();
  void ShowDoughnutGauge(bool show);
  bool DoughnutGaugeActive() const;
  void HideDragPlane();
  void SetForward(Vector3 direction);
  void ShowTutorialShotFailIcon(bool show);
  void ShowTutorialImpactGuideText(bool show);

  // A perfect hit at full over-power. `cast` is a drag that the player has let go over the edge.
  bool IsCritical(bool cast, float angle, float dragRate) const;
  bool isShot = false;  // from the shot until the camera leaves the ball

  Property<float> WhenAngleChanged;  // the curl
  Signal<Vector3> WhenForwardChanged;
  Signal<ImpactInfo> WhenShotComplete;  // of the view on the full screen only
  Signal<ImpactInfo> WhenEndDrag;       // after it

  void OnStart() override;

 private:
  golf::Simulator& view() const override;
  void putAway() override;
  void showDisplay(bool drags) override;
  void tremble(Vector2 to) override;
  void arrowTurned(float shown) override;
  Ref<ParticleObject> spark(ParticleType type) const;
  void takeObject();
  static Vector3 aboveGround(const Camera& camera, Vector3 place);
  Vector3 circlePlace(const Camera& camera, Vector3 dragBall) const;
  Swing makeSwing(const EndRecord& record);
  void judge(const EndRecord& record, const SwingInfoEx& swing, float arrowAngle);

  Vector3 _lastBall;
  float _arrowBefore = -1;
  Ref<DoughnutGauge> _doughnutGauge;
  Ref<ReadyClubMeshView> _readyClub;
};

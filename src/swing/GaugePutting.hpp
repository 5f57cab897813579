#pragma once

#include "engine/Ptr.hpp"
#include "engine/maths/Curve.hpp"
#include "foundation/SingletonSimulator.hpp"
#include "swing/SwingGauge.hpp"

class Animator;
class BallTrajectoryData;
class DragPlanePuttingController;
class SwingInfoEx;
class TrailRenderer;
namespace PinewickRTNetClass {
struct CameraStatePuttingDrag;
struct CameraStatePuttingEndDrag;
}  // namespace PinewickRTNetClass

// The gauge of the putt in one view. Each step of the drag also flies the putt, and shows on the green where it goes.
class GaugePutting : public SingletonSimulator<GaugePutting, SwingGauge> {
 public:
  // How a changed drag draws the guide again.
  ENUM_MEMBER(GuideDrawType, std::int32_t, ALLWAYS_DRAW, RESTART_AFTER_DELAY, RESTART_AFTER_DELAY_WITH_MINIMUM,
              RESTART_WHEN_DRAW_COMPLETED)
  using DragRecord = PinewickRTNetClass::CameraStatePuttingDrag;
  using EndRecord = PinewickRTNetClass::CameraStatePuttingEndDrag;
  using Swing = Ptr<SwingInfoEx>;

  Ref<DragPlanePuttingController> dragPlaneController;
  Ref<SceneObject> mArrow;
  Ref<SceneObject> mRoateteAxis;  // turned by the curl
  Ref<TrailRenderer> mGuide;
  OptionalRef<SceneObject> mHoleCupTr;  // where the cup shines when the putt would drop
  OptionalRef<Animator> flagAnim;
  OptionalRef<SceneObject> tutorialText;
  Curve PowerCurve = Curve::Linear(0, 0, 1.2f, 1.2f);  // by drag rate
  Color overPowerColor{1, 0, 0, 1};                    // of the guide
  float guideStartDelay = 0.1f;
  GuideDrawType guideDrawType = GuideDrawType::RESTART_AFTER_DELAY_WITH_MINIMUM;
  float mArrowHiccupRange = 1;  // degrees around the middle in which the arrow is drawn strongly
  float mArrowAlphaMin = 0.3f;
  float mArrowAlphaMax = 0.9f;
  float mOverPowerMinDistance = 3;  // how far beyond the cup a putt may roll, in metres
  float mOverPowerTextBlendTime = 1.5f;
  float mOverPowerTextHegiht = -0.05f;  // above the cup, in heights of the screen
  FIELDS_OF(SwingGauge, mSimulator, dragPlaneController, mArrow, mRoateteAxis, mGuide, mHoleCupTr, flagAnim,
            tutorialText, PowerCurve, overPowerColor, guideStartDelay, guideDrawType, mArrowHiccupRange, mArrowAlphaMin,
            mArrowAlphaMax, mOverPowerMinDistance, mOverPowerTextBlendTime, mOverPowerTextHegiht)

  GaugePutting();
  ~GaugePutting() override;

  // --- One putt, in this order
  void OnStateEnter();
  void BeginDrag(const Camera& camera);
  void OnDrag(Vector2 touchPos, const Camera& camera, DragRecord& record);  // fills the record
  void Drag(bool cast, float power, float angle, Vector3 dragBall);
  void SetShakePos();
  void OnEndDrag(Vector2 touchPos, const Camera& camera, EndRecord& record);  // fills the record
  Swing EndDrag(const EndRecord& record);                                     // none when the drag was cancelled
  void OnStateExit();
  // In place of EndDrag for another player's drag: the arrow runs on to where that player's stopped, then `endEvent` is
  // called, which calls EndDrag.
  void WaitEndDrag(const EndRecord& record, std::function<void()> endEvent);

  void Close();
  void HideArrow();
  void SetFlagAnim(bool up, bool forced);
  bool IsHoleInParticle() const;
  bool IsOverPower() const { return WhenPowerChanged > 1; }
  bool IsHoleHitOver() const;  // the putt touches the cup and doesn't stay

  Property<float>
      WhenHoleCupChanged;  // above 0 while the ball is drawn back, above 1 when it runs too far past the cup
  Property<float> WhenAngleChanged;
  Signal<> WhenClose;

  void OnWake() override;

 private:
  // What a finger at one place does.
  struct DragStep {
    bool Cast = false;
    float Power = 0;
    float Curl = 0;
    Vector3 DragBall;
  };
  DragStep stepAt(const Camera& camera, Vector2 touch) const;
  Swing makeSwing(float power, float curlAngle, float arrowAngle) const;

  Ptr<BallTrajectoryData> mPuttingTrajectory;  // of the putt as it is drawn back
};

#pragma once

#include "engine/Ptr.hpp"
#include "engine/maths/Curve.hpp"
#include "engine/shows/Tween.hpp"
#include "foundation/SingletonSimulator.hpp"
#include "protocol/BattleEnums.hpp"
#include "swing/SwingGauge.hpp"

class BallTrajectoryData;
class GroundCircle;
class ParticleObject;
class RingScaler;
class SwingInfoEx;
class TrailRenderer;
class TwoPointTrailLinker;
namespace PinewickRTNetClass {
struct CameraStatePuttingDrag;
struct CameraStatePuttingEndDrag;
}  // namespace PinewickRTNetClass

// The timing arrow of a putt, with the marks between which it should be caught.
class PuttingArrow : public Component {
 public:
  Ref<SceneObject> swings;
  Ref<TwoPointTrailLinker> tip;           // tells by its colour how far off the middle it is
  OptionalRef<RingScaler> perfectPlane;   // lights up while the arrow passes the middle
  OptionalRef<SceneObject> tutorialText;  // lights up in lessons while the putt would drop
  FIELDS(swings, tip, perfectPlane, tutorialText)
};

// The gauge of the putt in one view. Each step of the drag also flies the putt, and shows on the green where it goes.
class GaugePutting : public SingletonSimulator<GaugePutting, SwingGauge> {
 public:
  // How a changed drag draws the guide again.
  ENUM_MEMBER(GuideDrawType, std::int32_t, ALLWAYS_DRAW, RESTART_AFTER_DELAY, RESTART_AFTER_DELAY_WITH_MINIMUM,
              RESTART_WHEN_DRAW_COMPLETED)
  using DragRecord = PinewickRTNetClass::CameraStatePuttingDrag;
  using EndRecord = PinewickRTNetClass::CameraStatePuttingEndDrag;
  using Swing = Ptr<SwingInfoEx>;

  Ref<SceneObject> mRoateteAxis;  // turned by the curl
  Ref<PuttingArrow> mArrow;       // stands on the ball's strip
  Ref<GroundCircle> decal;        // around the ball, through the place where the putt will come to rest
  // Power by drag rate. Soft at first: most putts are short, and a finger is as wide as some of them. The curve begins
  // with the least power that there is, so no part of the drag is lost.
  Curve PowerCurve{{{0, 0.03f, 0, 0},
                    {0.25f, 0.076f, 0.4f, 0.4f},
                    {0.5f, 0.241f, 0.93f, 0.93f},
                    {0.75f, 0.545f, 1.51f, 1.51f},
                    {1, 1, 2.13f, 1},
                    {1.2f, 1.2f, 1, 1}}};
  Color mArrowAlphaColorStart{1, 1, 1, 1};        // in the middle
  Color mArrowAlphaColorEnd{1, 0.42f, 0.37f, 1};  // at either end
  Color overPowerColor{1, 0, 0, 1};               // of the guide
  float guideStartDelay = 0.1f;
  GuideDrawType guideDrawType = GuideDrawType::RESTART_AFTER_DELAY_WITH_MINIMUM;
  bool hintsAtRest = false;     // looks whether the putt will drop each time that the finger rests
  float mArrowHiccupRange = 1;  // degrees around the middle in which the arrow is drawn strongly
  float mArrowAlphaMin = 0.3f;
  float mArrowAlphaMax = 0.9f;
  Curve mPerfectPlaneAlphaCurve{{{0, 1}, {0.25f, 0.45f}, {1, 0.45f}}};  // from the middle to either end
  float mOverPowerMinDistance = 3;  // how far beyond the cup a putt may roll, in metres
  float mOverPowerTextBlendTime = 1.5f;
  float mOverPowerTextHegiht = -0.05f;  // above the cup, in heights of the screen
  FIELDS_OF(SwingGauge, mSimulator, mRoateteAxis, mArrow, decal, PowerCurve, mArrowAlphaColorStart, mArrowAlphaColorEnd,
            overPowerColor, guideStartDelay, guideDrawType, hintsAtRest, mArrowHiccupRange, mArrowAlphaMin,
            mArrowAlphaMax, mPerfectPlaneAlphaCurve, mOverPowerMinDistance, mOverPowerTextBlendTime,
            mOverPowerTextHegiht)

  OptionalRef<TrailRenderer> mGuide;  // the trail of the ball, which knows its colours; none before the first putt

  GaugePutting();
  ~GaugePutting() override;

  // --- One putt, in this order
  void OnStateEnter();
  void BeginDrag(const Camera& camera);
  void OnDrag(Vector2 touchPos, const Camera& camera, DragRecord& record);  // fills the record
  void Drag(bool cast, float power, float angle, Vector3 dragBall);
  void OnEndDrag(Vector2 touchPos, const Camera& camera, EndRecord& record);  // fills the record
  Swing EndDrag(const EndRecord& record);                                     // none when the drag was cancelled
  void OnStateExit();
  // In place of EndDrag for another player's drag: the arrow runs on to where that player's stopped, then `endEvent` is
  // called, which calls EndDrag.
  void WaitEndDrag(const EndRecord& record, std::function<void()> endEvent);

  // The putt that such a drag makes.
  Swing MakeSwing(float power, float curlAngle, float arrowAngle) const;

  void HideArrow();
  void SetFlagAnim(bool up, bool forced);
  bool IsHoleInParticle() const;
  bool IsOverPower() const { return WhenPowerChanged > 1; }
  bool IsHoleHitOver() const;  // the putt touches the cup and doesn't stay

  // Above 1 while the putt would run too far past the cup, up to the most power that there is.
  Property<float> WhenHoleCupChanged;
  Property<float> WhenAngleChanged;  // the curl
  Signal<> WhenClose;

  void OnWake() override;

 private:
  // What a drag means with the finger at one place.
  struct DragStep {
    bool Cast = false;
    float Power = 0;
    float Curl = 0;
    Vector3 DragBall;
  };
  DragStep stepAt(const Camera& camera, Vector2 touch) const;

  golf::Simulator& view() const override;
  void putAway() override;
  void showDisplay(bool drags) override;
  void tremble(Vector2 to) override;
  void arrowTurned(float shown) override;
  void turnTo(float curl);
  void fitBefore(float cup);

  // The guide
  void drawGuide();
  Routine drawLater(Color color);
  bool flyGuide(bool looksIntoCup);
  void blendOverPower(bool over);
  void endWarning();
  void showHoleIn(bool show);
  void sendGuidePoints() const;

  PinewickRTNetClass::CLUB_TYPE _putter{};
  Ptr<BallTrajectoryData> _puttingTrajectory;  // of the putt as it is drawn back, into the cup or not
  float _lastPower = 0, _lastAngle = 0;        // of the guide that was drawn to its end
  int _closes = 0;                             // how often it was closed
  RoutineSlot _pendingGuide;
  Tween _overPowerTween;
  float _overPowerTarget = 0;
  Ref<ParticleObject> _holeInParticle;
  Subscriptions _untilExit;
};

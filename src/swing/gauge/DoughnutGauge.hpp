#pragma once

#include <vector>

#include "engine/SceneObject.hpp"
#include "engine/shows/TrailRenderer.hpp"
#include "engine/ui/Camera.hpp"

class PowerController;
class RingScaler;
class TwoPointTrailLinker;
namespace golf {
class Simulator;
}

// The rings that stand around the ball during a full swing. They fill with power, turn red with over-power and lean
// with the curl; among them swings the timing arrow. The template says which rings there are.
class DoughnutGauge : public Component {
 public:
  Ref<SceneObject> shakeRoot;
  Ref<SceneObject> gaugeRoot;       // leans with the curl
  Ref<SceneObject> rotationAxis;    // and rolls
  Ref<SceneObject> baseGaugesRoot;  // the rings; on show while there is power
  Ref<SceneObject> arrowRoot;       // swings
  Ref<TwoPointTrailLinker> arrow;
  OptionalRef<TrailRenderer> trail;  // the trail that the arrow leaves as it swings
  // How broad the trail is, by the arrow's length.
  Curve overPowerMoveCurve{{{0.9f, 0.58f, 0.65f, 0.65f}, {1.6921f, 1.07f, 0.65f, 0.65f}}};
  Ref<SceneObject> aimTimingParticleTr;
  OptionalRef<SceneObject> addPerfectShotDegree;  // grows with what the club adds to a perfect hit
  OptionalRef<SceneObject> tutorialShotFailIcon, tutorialText;
  OptionalRef<Camera> DoughnutCamera;  // draws the gauge over the ground; without one a slope hides some of it
  // This ring comes with full power, and fades with over-power.
  OptionalRef<RingScaler> baseRing;
  float ImpactCircleBaseAlphaStart = 0.3f;         // the power at which the ring begins to appear
  float ImpactCircleBaseAlphaOverPowerEnd = 0.4f;  // what is left of the ring with all over-power
  // This arrow comes with a strong curl, and points to where the ball will curve.
  OptionalRef<TwoPointTrailLinker> baseArrow;
  float ImpactCircleBaseArrowStartAngle = 17;  // degrees
  float ImpactCircleBaseArrowEndAngle = 45;    // from here on the arrow is there in full
  float leastLean = 0;                         // degrees, also without a curl
  Color arrowNormal{1, 1, 1, 1};
  Color arrowOver{1, 0.42f, 0.37f, 1};
  float curX_AdjustValue = 0.3f;  // how far the rings lean for a degree of curl
  float curY_AdjustValue = 1;
  float curZ_AdjustValue = 0.3f;
  float axisZ_AdjustValue = 0.5f;
  float defaultAddPerfectShotDegreeScale = 1;
  FIELDS(shakeRoot, gaugeRoot, rotationAxis, baseGaugesRoot, arrowRoot, arrow, trail, overPowerMoveCurve,
         aimTimingParticleTr, addPerfectShotDegree, tutorialShotFailIcon, tutorialText, DoughnutCamera, baseRing,
         ImpactCircleBaseAlphaStart, ImpactCircleBaseAlphaOverPowerEnd, baseArrow, ImpactCircleBaseArrowStartAngle,
         ImpactCircleBaseArrowEndAngle, leastLean, arrowNormal, arrowOver, curX_AdjustValue, curY_AdjustValue,
         curZ_AdjustValue, axisZ_AdjustValue, defaultAddPerfectShotDegreeScale)

  // Makes the gauge from its template; none without one.
  static Ref<DoughnutGauge> Instantiate(SceneObject& parent, Ref<PowerController> bands);

  // From where that camera looks.
  void DrawOver(Camera& real);
  void SetPower(float power);         // also lengthens the arrow
  void SetArrowSpeed(float stripes);  // how many stripes run along the arrow in a second
  void SetDragRate(float dragRate);
  void Curl(float angle);
  void ShowCurl(float angle);  // on the arrow that points to where the ball will curve
  void SetSimulator(const golf::Simulator& view);
  void ShowTutorialImpactIcon(bool show);
  void ShowTutorialImpactGuideText(bool show);

  float BaseOpacity(float power) const;

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  Ref<PowerController> _powerController;
  std::vector<Ref<RingScaler>> _ringScalers;
  float _baseAlpha = 1, _baseArrowAlpha = 1;
  float _trailThickness = 0;
  Vector3 _axisRest;
};

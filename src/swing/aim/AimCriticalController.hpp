#pragma once

#include "engine/SceneObject.hpp"
#include "engine/shows/Tween.hpp"

class AimControler;
class GroundCircle;

// The second, larger circle around the aim, which pulses while a club's last reserve is called up.
class AimCriticalController : public Component {
 public:
  Ref<GroundCircle> root;
  float targetCritcalProjectorScaleFactor = 1.6f;  // in radii of the aim's own circle
  float readyDelayTime = 1.5f;                     // of an aim beyond the club's reach, in seconds
  float criticalDelayTime = 1.5f;                  // after that
  float alphaReadyMin = 0.1f, alphaReadyMax = 0.33333f;
  float alphaCriticalMin = 0.1f, alphaCriticalMax = 1;
  float timeScale = 2;
  FIELDS(root, targetCritcalProjectorScaleFactor, readyDelayTime, criticalDelayTime, alphaReadyMin, alphaReadyMax,
         alphaCriticalMin, alphaCriticalMax, timeScale)

  void Follow(AimControler& aim);

  void OnFrame() override;

 private:
  void pulse(float from, float to);
  Ref<AimControler> _aim;
  Tween _pulse;
};

/*
 * Keeps the last wind and passes it on to the mast's rotation and the cloth's material, either
 * steadily or flapping with time.
 */
#include "sim/FlagWind.hpp"

#include <utility>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"

COMPONENT(FlagWind)

void FlagWind::SetWind(float angle, float wind) {
  const bool same = std::exchange(_wind, wind) == wind;
  _angle = angle;
  _droop = Math::Lerp(mFallOffsetMin, mFallOffsetMax, wind / mFullFlagWind);
  if (!mFlag) return;
  if (SceneObject* mast = mFlag->Object().Parent()) mast->SetLocalRotation(Quaternion::Euler(0, mAdjust + angle, 0));
  // The mast has turned by now; an unchanged wind leaves the cloth's values alone.
  if (same) return;
  Material& cloth = mFlag->OwnMaterial();
  cloth.Floats["_WaveSpeed"] = mFlagMinSpeed + wind;
  cloth.Floats["_FlagFall"] = _droop;
}

void FlagWind::TakeCloth(Ref<MeshRenderer> cloth) {
  mFlag = std::move(cloth);
  // Stands in for the old wind, so that SetWind sees a change and writes to the new cloth.
  constexpr float none = -1;
  SetWind(_angle, std::exchange(_wind, none));
}

void FlagWind::Update1() {
  if (!mFlag) return;
  const float phase = _wind * static_cast<float>(Time::SinceStart());
  Material& cloth = mFlag->OwnMaterial();
  // Swings by a tenth of the wind: 14.5 to 15.5 at wind 5.
  cloth.Floats["_WaveSpeed"] = (_wind + 10) + Math::Sin(phase) * (_wind * 0.1f);
  cloth.Floats["_FlagFall"] = Math::Sin(phase + mWindOffset) * _droop;
}

#include "sim/FlagWind.hpp"

#include <utility>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/maths/Math.hpp"

COMPONENT(FlagWind)

void FlagWind::SetWind(float angle, float wind) {
  const bool same = std::exchange(_wind, wind) == wind;
  if (!mFlag) return;
  if (SceneObject* mast = mFlag->Object().Parent()) mast->SetLocalRotation(Quaternion::Euler(0, mAdjust + angle, 0));
  if (same) return;
  Material& cloth = mFlag->OwnMaterial();
  cloth.Floats["_WaveSpeed"] = mFlagMinSpeed + wind;
  cloth.Floats["_FlagFall"] = Math::Lerp(mFallOffsetMin, mFallOffsetMax, wind / mFullFlagWind);
}

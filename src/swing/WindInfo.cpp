#include "swing/WindInfo.hpp"

#include "engine/ComponentKind.hpp"
#include "sim/FlagWind.hpp"
#include "sim/HolePreset.hpp"

COMPONENT(WindInfo)

void WindInfo::SetWindInfo(float power, int direction) {
  if (mFlagWind) mFlagWind->SetWind(static_cast<float>(direction), power);
  if (const auto hole = HolePreset::Instance()) hole->SetWindEffect(direction, power);
}

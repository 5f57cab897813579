/*
 * Passes power and direction of the wind to whatever shows it or drifts in it, and gives the main
 * view a flag.
 */
#include "swing/WindInfo.hpp"

#include "engine/ComponentKind.hpp"
#include "shot/Simulator.hpp"
#include "sim/FlagWind.hpp"
#include "sim/HolePreset.hpp"
#include "view3d/HoleFlag.hpp"

COMPONENT(WindInfo)

void WindInfo::SetWindInfo(float power, int direction) {
  // Asked at each call, since the simulator may be set only after OnWake; once made, the flag is
  // kept.
  if (!Flag && mFlagWind && mSimulator && mSimulator == TheView()) {
    Flag = SceneObject::Create("HoleFlag").Add<HoleFlag>();
    Flag->Follow(mFlagWind);
  }
  if (mFlagWind) mFlagWind->SetWind(static_cast<float>(direction), power);
  if (const auto hole = HolePreset::Instance()) hole->SetWindEffect(direction, power);
}

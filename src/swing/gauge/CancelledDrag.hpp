#pragma once

#include "protocol/battle/CameraPackets.hpp"
#include "swing/ShotPower.hpp"

// What a drag of the full swing says about its end.
struct CameraStateImpactDragExtend {
  static bool IsCancel(const PinewickRTNetClass::CameraStateImpactDrag& drag) {
    return drag.mCast || drag.mPower < ShotPower::Balance().POWER_DRAG_MIN;
  }
};

#pragma once

#include <cstdint>

#include "engine/Enum.hpp"
#include "engine/Signal.hpp"
#include "engine/maths/Vector.hpp"
#include "foundation/SingletonSimulator.hpp"
#include "protocol/BattleEnums.hpp"

class SwingInfoEx;

// Shows where a full swing will carry: a circle on the course and an arrow over the aimed point.
class AimControler : public SingletonSimulator<AimControler> {
 public:
  ENUM_MEMBER(CRITICAL_MODE, std::int32_t, NONE, READY, CRITICAL)

  Vector3 DragPosition;  // the aimed point
  Vector3 LastScr;       // from where it was last aimed
  Property<CRITICAL_MODE> WhenCricitalModeChanged;

  void SnapCircleToTerrain([[maybe_unused]] Vector3 source, [[maybe_unused]] Vector3 destination,
                           PinewickRTNetClass::CLUB_TYPE) {}
  // The same, and tells when the point that the player asked for is out of the club's reach.
  void SnapCircleToTerrain(const SwingInfoEx&, [[maybe_unused]] Vector3 carry, [[maybe_unused]] Vector3 wanted) {}
  void SnapArrowToTerrain(Vector3) {}
  void RefreshContorlMoveCamTarget() {}
  void ProjectShake([[maybe_unused]] bool on) {}
  void EndDrag() {}

  void Show(bool show) { _shown = show; }
  bool IsShow() const { return _shown; }

 private:
  bool _shown = false;
};

#pragma once

#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"

namespace golf {
struct ShotFlown;
}
namespace PinewickRTNetClass {
struct NtTakeShotComplete;
struct SwingInfo;
}  // namespace PinewickRTNetClass

// The missions that follow on each other. None runs until the player's missions are known.
class ComboMissionManager : public Singleton<ComboMissionManager> {
 public:
  void CheckPerfectAndCriticalShotMission(const PinewickRTNetClass::NtTakeShotComplete&) {}
  void CheckLongDrive(const PinewickRTNetClass::SwingInfo&) {}
  void CheckFairWayChipIn(const PinewickRTNetClass::SwingInfo&) {}
  void CheckDunkShootMission() {}

 protected:
  void OnInstance() override;

 private:
  void countShot(const golf::ShotFlown& shot);

  Subscription _shots;
};

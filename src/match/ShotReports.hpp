#pragma once

#include <string>

#include "foundation/LogRecords.hpp"
#include "foundation/SingletonMono.hpp"

class BallTrajectoryData;
namespace PinewickRTNetClass {
struct SwingInfo;
}

// Tells the log server of a ball in water where there is none, and of one that nearly went in.
struct WaterErrorReport {
  static void CheckError(const PinewickRTNetClass::SwingInfo&) {}
};
struct HoleInCheckLog {
  static void CheckError(const BallTrajectoryData&) {}
};

// Measures the time between a ball's rest and the next turn.
class NtSetupLogger : public SingletonMono<NtSetupLogger> {
 public:
  void OnBallStop() {}
};

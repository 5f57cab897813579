#pragma once

#include "foundation/LogRecords.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/battle/SwingInfo.hpp"

class BallTrajectoryData;
namespace PinewickRTNetClass {
struct NtTakeShotComplete;
}

// A shot that ended elsewhere on this device than on that of its player: then one of them computes wrongly.
struct InvalidPhysicsInfo : PinewickLog::LogBase {
  InvalidPhysicsInfo() : LogBase(PinewickLog::LogId::PhysicsReport) {}

  // Nothing when both agree.
  static Maybe<InvalidPhysicsInfo> Check(const PinewickRTNetClass::NtTakeShotComplete& shot,
                                         const BallTrajectoryData& flight);

  PinewickRTNetClass::PhysicsInfo senderVersionInfo, receiverVersionInfo;
  PinewickRTNetClass::SwingInfo swingInfo;
  std::string raw;  // the same in Base64
  std::int32_t shotCount = 0;
  float diffDistance = 0;  // metres
  Vector3 calculateResult;
  std::int32_t hole = 0;
  std::int32_t positionCount = 0;
  std::int32_t gameMode = 0;
  bool nearPin = false;
  std::string device;
  FIELDS_OF(LogBase, senderVersionInfo, receiverVersionInfo, swingInfo, raw, shotCount, diffDistance, calculateResult,
            hole, positionCount, gameMode, nearPin, device)
};

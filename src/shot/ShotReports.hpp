#pragma once

#include <string>
#include <vector>

#include "battle/PacketQueue.hpp"
#include "engine/maths/Vector.hpp"
#include "foundation/LogRecords.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/BattleEnums.hpp"

class BallTrajectoryData;
namespace PinewickRTNetClass {
struct NtSetupShot;
struct SwingInfo;
}  // namespace PinewickRTNetClass

// Reports to the log server about shots that look wrong, though the match goes on.

// A ball that ended in the cup or right at it and doesn't count as holed.
struct HoleInCheckLog : RoomLog {
  HoleInCheckLog() : RoomLog(PinewickLog::LogId::HoleInCheck) {}
  static void CheckError(const BallTrajectoryData& flight);

  std::string raw;  // the shot, here and below in Base64
  float xzDist = 0, yDist = 0;
  float holeBottomHeight = 0;
  PinewickRTNetClass::TERRAIN_TYPE testTerrain{}, resultTerrain{};
  bool ignoreHolecup = false;
  Vector3 resultPos;
  FIELDS_OF(RoomLog, raw, xzDist, yDist, holeBottomHeight, testTerrain, resultTerrain, ignoreHolecup, resultPos)
};

// A ball in water where there is none.
struct WaterErrorReport : RoomLog {
  WaterErrorReport() : RoomLog(PinewickLog::LogId::WaterErrorReport) {}
  static void CheckError(const PinewickRTNetClass::SwingInfo& shot);

  std::string raw;
  FIELDS_OF(RoomLog, raw)
};

// What a developer wants to keep of a match that can be watched again.
struct ReplayLog : RoomLog {
  ReplayLog() : RoomLog(PinewickLog::LogId::ReplayLog) {}
  static void SendLog(const std::string& text);

  std::string SaveData;
  FIELDS_OF(RoomLog, SaveData)
};

// What the game has written so far, for developers.
struct ConsoleDumpLog : RoomLog {
  ConsoleDumpLog();
  static void SendLog(const std::vector<std::string>& lines);

  std::vector<std::string> consoleLog;
  FIELDS_OF(RoomLog, consoleLog)
};

// Whether the player of a phone lets apps follow him.
struct IOSAppTrackingTransparencyLog : PinewickLog::LogBase {
  explicit IOSAppTrackingTransparencyLog(std::int64_t player);

  std::int32_t getAppTrackingAuthorizationStatus = 0;
  std::int64_t Suid = 0;
  std::string ClientVersion;
  FIELDS_OF(LogBase, getAppTrackingAuthorizationStatus, Suid, ClientVersion)
};

// When the stations of a shot were passed, in seconds since the scene was loaded; 0: not yet.
struct NtSetupLog : RoomLog {
  NtSetupLog() : RoomLog(PinewickLog::LogId::NtSetupLog) {}

  float mTakeShotSendTime = 0, mBallSyncSendTime = 0, mBallSyncRecvTime = 0, mBallRenderStopTime = 0;
  float mNtSetupShotRecvTime = 0, mNtSetupShotProcTime = 0;
  FIELDS_OF(RoomLog, mTakeShotSendTime, mBallSyncSendTime, mBallSyncRecvTime, mBallRenderStopTime, mNtSetupShotRecvTime,
            mNtSetupShotProcTime)
};

// Reports when the next turn comes late after a shot.
class NtSetupLogger : public SingletonMono<NtSetupLogger> {
 public:
  void OnBallStop();
  void OnProcess(const PinewickRTNetClass::NtSetupShot& setup);
  void ResetLog() { _times = {}; }

  void OnStart() override;

 private:
  using Packet = golf::PacketQueue::Packet;

  void onSend(const Packet& packet);
  void onReceive(const Packet& packet);
  void reportIfLate(const PinewickRTNetClass::NtSetupShot& setup, float now);

  NtSetupLog _times;
};

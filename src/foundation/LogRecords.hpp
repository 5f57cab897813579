#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/DateTime.hpp"
#include "engine/Enum.hpp"
#include "engine/Fields.hpp"
#include "engine/Time.hpp"

// What the client tells the log server about itself. A record's fields are its JSON members.
namespace PinewickLog {

ENUM(LogId, std::int32_t, None, FPS, KeyValueCount, UseMemory, PhysicsReport, WaterErrorReport, NtSetupLog, NtEndGame,
     HoleInCheck, CriticalError, LoadingTime, NetClientException, ReplayLog, ConsoleDump, IOSAppTrackingTransparency,
     PacketProccessError = 9999)

struct LogBase {
  explicit LogBase(::PinewickLog::LogId id) : LogId(id) {}

  ::PinewickLog::LogId LogId;
  std::int32_t LogSubId = 0;
  std::int32_t Version = 0;
  std::string ContextId;
  DateTime time = Time::UtcNow();  // not sent

  FIELDS(LogId, LogSubId, Version, ContextId)
};

struct LogKeyValue : LogBase {
  explicit LogKeyValue(std::string key) : LogBase(::PinewickLog::LogId::KeyValueCount), Key(std::move(key)) {}

  std::string Key;

  FIELDS_OF(LogBase, Key)
};

struct ClientExceptionLog : LogBase {
  explicit ClientExceptionLog(std::string message, std::string callStack = "");

  std::int64_t PlayerId = 0;
  std::string NickName;
  std::string Message;
  std::string CallStack;

  FIELDS_OF(LogBase, PlayerId, NickName, Message, CallStack)
};

}  // namespace PinewickLog

// How smoothly the game ran on a device.
struct DeviceInfo : PinewickLog::LogBase {
  DeviceInfo() : LogBase(PinewickLog::LogId::FPS) {}

  std::string DeviceModel;
  std::string GraphicsDeviceName;
  std::string GraphicsDeviceVersion;
  std::string SceneName;
  std::int32_t MinFps = -1;  // none yet
  std::int32_t AvgFps = 0;
  std::int32_t MaxFps = 0;
  std::int32_t GraphicOption = 0;

  FIELDS_OF(LogBase, DeviceModel, GraphicsDeviceName, GraphicsDeviceVersion, SceneName, MinFps, AvgFps, MaxFps,
            GraphicOption)
};

// How long a match took to load.
struct LoadingTimeInfo : PinewickLog::LogBase {
  LoadingTimeInfo() : LogBase(PinewickLog::LogId::LoadingTime) {}

  std::string VersionSting;
  std::string DeviceModel;
  std::string GraphicsDeviceName;
  std::string SceneName;
  std::int32_t SpendTimeMs = 0;
  std::int64_t Uid = 0;
  std::uint8_t Round = 0;
  std::uint8_t CreateMode = 0;

  FIELDS_OF(LogBase, VersionSting, DeviceModel, GraphicsDeviceName, SceneName, SpendTimeMs, Uid, Round, CreateMode)
};

// A record that says in which match it was made.
struct RoomLog : PinewickLog::LogBase {
  explicit RoomLog(PinewickLog::LogId id);

  std::vector<std::int32_t> revision;  // of the physics, by PHSYSICS_VERSION
  std::int64_t senderUID = 0;
  std::int32_t gameMode = -1;
  std::int32_t hole = 0;
  std::string scene;
  std::string contextId;
  std::string nickName;

  FIELDS_OF(LogBase, revision, senderUID, gameMode, hole, scene, contextId, nickName)
};

// Fills in all that. Without a match there is nothing to say.
class RoomLogHost {
 public:
  virtual ~RoomLogHost() = default;
  virtual void Describe(RoomLog&) {}
};

// What went wrong with a packet, or around one.
struct PacketProccessError : RoomLog {
  PacketProccessError() : RoomLog(PinewickLog::LogId::PacketProccessError) {}

  std::string StackTrace;
  std::string Source;
  std::string Message;

  FIELDS_OF(RoomLog, StackTrace, Source, Message)
};

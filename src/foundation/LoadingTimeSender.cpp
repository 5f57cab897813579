/*
 * Times the way from a start signal to the end of loading, and logs it when it took 20 seconds or
 * more. Both signals are counted in one shared Measurement. An end is timed only while the two
 * counts agree; otherwise ResetSeq logs the counts themselves and sets them back to zero.
 */
#include "foundation/LoadingTimeSender.hpp"

#include "engine/Scenes.hpp"
#include "engine/Time.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/Singleton.hpp"
#include "protocol/battle/RoomInfo.hpp"

namespace LoadingTimeSender {

namespace {

constexpr std::int64_t LimitMS = 20'000;

// By the player's watch: loading makes long frames.
std::int64_t sinceStart() { return Time::Real().Ticks / TimeSpan::TicksPerMillisecond; }

struct Measurement : Singleton<Measurement> {
  Measurement() {
    const DeviceFacts& device = Host<DeviceFacts>();
    Info.VersionSting = device.ApplicationVersion;
    Info.DeviceModel = device.Model;
    Info.GraphicsDeviceName = device.GraphicsDeviceName;
    Info.Uid = LocalPlayer::Instance().UID;
  }

  void Send(std::int32_t version, std::int64_t spendTimeMs) {
    Info.Version = version;
    Info.SpendTimeMs = std::int32_t(spendTimeMs);
    Info.SceneName = Scenes::Active().Name();
    Info.time = Time::UtcNow();
    PinewickLog::GolfClientLogger::WebLog(Info);
  }

  std::int32_t startSeq = 0, endSeq = 0;
  std::int64_t StartedAt = 0;
  LoadingTimeInfo Info;  // one record for all reports: what a report doesn't set stays as the last one left it
};

}  // namespace

void DoOnReceiveStartGame() {
  ++Measurement::Instance().startSeq;
  Measurement::Instance().StartedAt = sinceStart();
}

void DoOnLoadingDone(const PinewickRTNetClass::RsGameRoomInfo* room) {
  Measurement& now = Measurement::Instance();
  // Two starts followed by one end give 2 and 1: StartedAt then belongs to the second start, and
  // nobody knows which one has ended, so no time is reported.
  if (++now.endSeq != now.startSeq) return ResetSeq();
  const std::int64_t spent = sinceStart() - now.StartedAt;
  if (spent < LimitMS) return;
  if (room != nullptr) now.Info.ContextId = room->ContextId.OrEmpty();
  now.Info.Round = room != nullptr ? std::uint8_t(room->Round) : 0;
  now.Info.CreateMode = room != nullptr ? std::uint8_t(room->byCreateMode) : 0;
  now.Send(0, spent);
}

void ResetSeq() {
  Measurement& now = Measurement::Instance();
  // Packs both counts into one number before they are cleared: 2 starts and 1 end give 2001. It
  // travels as the record's Version, which is 0 in a report of a slow load.
  const std::int32_t mismatch = now.startSeq * 1000 + now.endSeq;
  now.startSeq = now.endSeq = 0;
  now.Send(mismatch, 0);
}

}  // namespace LoadingTimeSender

/*
 * Compares finished shots with the terrain and turns with the clock, and sends a web log when they
 * don't fit. The two CheckError functions look at one finished shot and return early when it is
 * plausible. NtSetupLogger works across a whole turn: packets sent and received and the stop of
 * the ball leave their times in _times, an NtSetupShot that arrives or is processed is measured
 * against them, and OnProcess then clears them for the next shot.
 */
#include "shot/ShotReports.hpp"

#include "battle/BattleClient.hpp"
#include "battle/PacketHandlers.hpp"
#include "battle/PacketProxy.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Base64.hpp"
#include "engine/text/Text.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "foundation/LocalPlayer.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "serialization/Codec.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Balance.hpp"

COMPONENT(NtSetupLogger)

using namespace PinewickRTNetClass;
using PinewickLog::GolfClientLogger;

// The copy keeps just the SwingInfo part, so what a SwingInfoEx adds stays out of the report.
static std::string encoded(const SwingInfo& shot) { return ToBase64(Encode(SwingInfo(shot))); }

void HoleInCheckLog::CheckError(const BallTrajectoryData& flight) {
  if (flight.IsHoleIn()) return;
  Terrain& terrain = TheTerrain();
  const Vector3 end = flight.ResultPos(), hole = terrain.GetHolePos();
  const float away = Util::GetXZVector(hole - end).Magnitude();
  // One of two signs is enough to go on: an end nearer to the middle of the hole than half its
  // diameter, heights left out, or HOLE as the terrain of the result.
  if (away >= TheBall().HOLE_DIAMETER * 0.5f && flight.ResultTerrainType() != TERRAIN_TYPE::HOLE) return;

  HoleInCheckLog log;
  log.raw = encoded(flight.swingInfo);
  log.xzDist = away;
  log.yDist = end.y - hole.y;
  log.holeBottomHeight = terrain.GetHoleCupBottomHegiht();
  log.resultTerrain = flight.ResultTerrainType();
  log.resultPos = end;
  log.ignoreHolecup = terrain.IgnoreHolecup();
  // The terrain is asked with the cup in place, whatever the flag was. The flag belongs to the
  // shared terrain, so it has to be put back, or later queries would run with another setting.
  terrain.SetIgnoreHolecup(false);
  log.testTerrain = terrain.GetTerrainType(end);
  terrain.SetIgnoreHolecup(log.ignoreHolecup);
  GolfClientLogger::WebLog(log);
  Log::Error(FormatText("HoleInCheck result:({0:F2}, {1:F2}, {2:F2}) Hole:{3} Terrain:{4} ", end.x, end.y, end.z,
                        flight.swingInfo.holeNo, log.testTerrain));
}

void WaterErrorReport::CheckError(const SwingInfo& shot) {
  if (!Terrain::IsHazard(shot.resultTerrain)) return;
  constexpr float sky = 1000;
  SurfaceInfo below;
  // Asks for the surface from high above the end of the shot, so the height that the shot recorded
  // plays no part.
  TheTerrain().GetPosInfo({shot.resultPos.x, sky, shot.resultPos.z}, below);
  if (below.Type == shot.resultTerrain) return;
  WaterErrorReport report;
  report.raw = encoded(shot);
  GolfClientLogger::WebLog(report);
}

// --- For developers

void ReplayLog::SendLog(const std::string& text) {
  ReplayLog report;
  report.SaveData = text;
  GolfClientLogger::WebLog(report);
}

ConsoleDumpLog::ConsoleDumpLog() : RoomLog(PinewickLog::LogId::ConsoleDump) {
  nickName = LocalPlayer::Instance().Nickname.OrEmpty();  // also outside a match
}

void ConsoleDumpLog::SendLog(const std::vector<std::string>& lines) {
  ConsoleDumpLog report;
  report.consoleLog = lines;
  GolfClientLogger::WebLog(report);
}

// getAppTrackingAuthorizationStatus stays 0 until the caller sets it.
IOSAppTrackingTransparencyLog::IOSAppTrackingTransparencyLog(std::int64_t player)
    : LogBase(PinewickLog::LogId::IOSAppTrackingTransparency),
      Suid(player),
      ClientVersion(Host<DeviceFacts>().ApplicationVersion) {}

// --- A late turn

void NtSetupLogger::OnStart() {
  Listen(BattleClient::Instance().Processed, &NtSetupLogger::onReceive);
  const auto hub = golf::PacketProxy::Instance();
  // Without a proxy no send time is taken, and reportIfLate then stays silent.
  if (!hub) return;
  Own(hub->RegisterSendFilter([this](const Packet& packet) {
    onSend(packet);
    return true;
  }));
}

void NtSetupLogger::onSend(const Packet& packet) {
  if (packet->mID == NtBallFlightSync::Id) _times.mBallSyncSendTime = Time::SinceSceneLoad();
  if (packet->mID == NtTakeShotComplete::Id) _times.mTakeShotSendTime = Time::SinceSceneLoad();
}

void NtSetupLogger::onReceive(const Packet& packet) {
  const auto views = SimulatorManager::Instance();
  if (!views || !views->IsFocusingPlayer(packet->PlayerUID())) return;
  if (packet->mID == NtBallFlightSync::Id) _times.mBallSyncRecvTime = Time::SinceSceneLoad();
  if (const auto setup = PacketAs<NtSetupShot>(packet)) {
    // The time is stored before the call, so the report already holds it. While the ball still
    // rolls there is no stop time, and the report is left to OnProcess.
    reportIfLate(*setup, _times.mNtSetupShotRecvTime = Time::SinceSceneLoad());
  }
}

void NtSetupLogger::OnBallStop() { _times.mBallRenderStopTime = Time::SinceSceneLoad(); }

void NtSetupLogger::OnProcess(const NtSetupShot& setup) {
  const auto views = SimulatorManager::Instance();
  if (!views || !views->IsFocusingPlayer(setup.UID)) return;
  reportIfLate(setup, _times.mNtSetupShotProcTime = Time::SinceSceneLoad());
  ResetLog();
}

void NtSetupLogger::reportIfLate(const NtSetupShot& setup, float now) {
  const bool isComplete =
      _times.mTakeShotSendTime > 0 && _times.mBallSyncSendTime > 0 && _times.mBallRenderStopTime > 0;
  const auto balance = TheTables().TbBalance();
  if (setup.CurrentCount <= 1 || !isComplete || !balance) return;
  // With a limit of 10, a sync sent at second 40 and a setup at second 52 make 12 and are
  // reported; exactly 10 is not.
  if (now - _times.mBallSyncSendTime <= balance->NTSETUPSHOT_LOG_TIMEOUT) return;
  NtSetupLog report;
  // Renews only the RoomLog part, which is as old as the last reset; the collected times stay.
  static_cast<RoomLog&>(_times) = report;
  GolfClientLogger::WebLog(_times);
}

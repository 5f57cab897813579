#include "battle/PacketProxy.hpp"

#include <exception>
#include <utility>

#include "battle/BattleClient.hpp"
#include "battle/BattleHost.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "foundation/LocalPlayer.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "protocol/battle/PacketId.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomPackets.hpp"

COMPONENT(golf::PacketProxy)

namespace golf {

using namespace PinewickRTNetClass;
using enum GOLF_DATA_ID;

namespace {

constexpr float EndGameMaxDelay = 20;

bool isJoinAnswer(GOLF_DATA_ID id) { return id == CMD_PacketCSRsJoinGameRoom || id == CMD_PacketCSRsReLoginGameServer; }

bool isLocalPlayer(std::int64_t id) { return id != 0 && id == LocalPlayer::Instance().UID; }

bool endsSingleSteps(GOLF_DATA_ID id) {
  return id == CMD_PacketCSNtReLoginGameServerDone || id == CMD_PacketCSNtStartGame || id == DISCONNECT_BATTLE_SERVER ||
         id == RECONNECT_TRY_BATTLE_SERVER;
}

}  // namespace

void PreviousRecvPacketInfo::Clear() { *this = {.mRecvTime = Time::SinceStart()}; }

void PreviousRecvPacketInfo::RecvPacket(GolfDataBase& packet) {
  packet.mRcvSequence = mRecvSequence++;
  mPlayerID = packet.PlayerUID();
  mID = packet.mID;
  mRecvTime = Time::SinceStart();
}

void PacketProxy::OnStart() {
  _processed = BattleClient::Instance().Processed.Subscribe([this](const Packet& packet) { ReceivePacket(packet); });
  Clear();
  StartBroadcastPacketRoutine();
}

void PacketProxy::OnFrame() {
  broadcast();
  process();
}

void PacketProxy::Clear() {
  _last.Clear();
  _received.clear();
  _isSingleStep = false;  // nobody joins any more; practice begins without an answer that ends this
  _disconnected = BattleClient::Instance().Disconnected.Subscribe([this] { onDisconnected(); });
}

// --- Out

Subscription PacketProxy::RegisterSendFilter(std::function<bool(const Packet&)> filter) {
  return _sendFilters.Subscribe(
      [filter = std::move(filter)](const Packet& packet, bool* const& passes) { *passes = filter(packet); });
}

void PacketProxy::SendPacket(const Packet& packet) {
  bool passes = true;
  _sendFilters.RaiseWhile([&] { return passes; }, packet, &passes);
  if (!passes) return;
  packet->mSendTime = float(HolePastTime());
  BattleClient::Instance().Send(packet);
}

std::int32_t PacketProxy::HolePastTime() const {
  return _holeStart ? std::int32_t(Time::Milliseconds() - *_holeStart) : 0;
}

// --- In

void PacketProxy::ReceivePacket(const Packet& packet) {
  // A packet may come from another player and be false. Only a false room is passed on, for the match to report.
  if (!IsWhatItSays(*packet) && packet->mID != RsGameRoomInfo::Id) return LogPacketMismatch(*packet);
  _last.RecvPacket(*packet);
  if (isOwnEnd(packet)) _disconnected.End();
  _received.push_back(packet);
}

// Whether the player is out after this packet, so that the end of the connection is no news.
bool PacketProxy::isOwnEnd(const Packet& packet) {
  if (const auto left = PacketAs<NtLeaveRoomPlayer>(packet)) return isLocalPlayer(left->UID);
  if (const auto left = PacketAs<NtLeaveRoomPlayerInGame>(packet)) return isLocalPlayer(left->UID);
  if (const auto end = PacketAs<NtEndGame>(packet)) {
    _endGameSequence = end->bReward ? 0 : end->mRcvSequence;
    _endGameTime = end->bReward ? 0 : Time::SinceSceneLoad();
    return end->bReward;
  }
  return packet->mID == CMD_PacketCSRsLeaveGameRoom;
}

// The match learns of the lost connection in its turn, like of everything else.
void PacketProxy::onDisconnected() { _received = {Ptr<NtDisconnectFromBattleServer>::Make()}; }

void PacketProxy::StartBroadcastPacketRoutine() {
  _isBroadcasting = true;
  _holeStart.Reset();
}

void PacketProxy::broadcast() {
  while (_isBroadcasting && !_received.empty()) {
    if (_isSingleStep && Host<BattleHost>().HasWaitingPackets()) return;
    const Packet packet = _received.front();
    _received.pop_front();
    _isSingleStep = (_isSingleStep || isJoinAnswer(packet->mID)) && !endsSingleSteps(packet->mID);
    // The match starts the broadcast again when it has dealt with the answer.
    if (isJoinAnswer(packet->mID)) _isBroadcasting = false;
    try {
      deliver(packet);
    } catch (const std::exception& error) {
      Host<BattleHost>().ReportFailure(packet, error.what(), true);
    }
  }
}

void PacketProxy::deliver(const Packet& packet) {
  if (_isSingleStep && packet->PlayerUID() != 0) return dropStrayPacket(packet);
  Received.Raise(packet);
  startHoleClock(packet);
}

// Reports a packet that came before the players it could be for.
void PacketProxy::dropStrayPacket(const Packet& packet) {
  Host<BattleHost>().ReportFailure(packet,
                                   "UID:" + std::to_string(packet->PlayerUID()) + " PACKET:" + EnumName(packet->mID),
                                   packet->mID != CMD_PacketCSNtShotLimitCountdown);
}

void PacketProxy::startHoleClock(const Packet& packet) {
  if (_holeStart) return;
  const auto state = PacketAs<NtPingState>(packet);
  if (!state) return;
  for (const auto& player : state->PingStateAndIngameTimeInfo.OrEmpty()) {
    if (!player || !isLocalPlayer(player->UID)) continue;
    _holeStart = Time::Milliseconds() - player->IngamePlayingPastTime;
    return;
  }
}

// --- The end of a game that nobody deals with

void PacketProxy::ProcessEndGamePacket() {
  _endGameSequence = 0;
  _endGameTime = 0;
}

void PacketProxy::process() {
  // Loading a scene sets this clock back: the wait is below 0 then, and over.
  const float waited = Time::SinceSceneLoad() - _endGameTime;
  if (_endGameSequence != 0 && _endGameTime > 0 && (waited > EndGameMaxDelay || waited < 0)) {
    ProcessEndGamePacket();
    _reportLines.clear();
    _report = Report::Due;
    return;
  }
  if (_report == Report::Running) {
    _report = Report::None;
    Host<BattleHost>().ReportDelayedEnd(_reportLines);
  }
  if (_report == Report::Due) _report = Report::Running;
  Process.Raise();
}

void PacketProxy::ProcessLog(std::string_view line) {
  if (IsProcessLogOn()) Instance()->_reportLines.push_back(std::string(line) + "\n");
}

bool PacketProxy::IsNeedLogPacket(GOLF_DATA_ID id) {
  return id != CMD_PacketCSNtShotLimitCountdown && id != CMD_PacketCSNtRetireLimitCountdown &&
         id != CMD_PacketCSNtPingStateAndPlayTimeCountdown;
}

}  // namespace golf

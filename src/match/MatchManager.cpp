/*
 * Takes packets from the hub into queues and from there to their handlers. RecievePacket files
 * each one on arrival: immediate kinds in the queue that goes first, others in the match's queue
 * and, with a known sender, in that player's queue too. ProcessPacket runs on the hub's Process
 * signal and takes packets for as long as CanProcess lets the first one go, so a packet that must
 * wait holds up those behind it. ProcessPacketSystem runs the handler that listen has registered
 * and then tells the listeners.
 */
#include "match/MatchManager.hpp"

#include <exception>
#include <set>

#include "battle/ProcessLog.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "match/CriticalError.hpp"
#include "match/Player.hpp"
#include "match/ViewsHost.hpp"
#include "protocol/battle/HoleInfo.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "protocol/battle/PacketId.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "ui/SceneControler.hpp"

// How packets come in, and who deals with them. Room and players are in MatchRoom.cpp, turns and scores in
// MatchTurns.cpp, the way into a match in MatchStart.cpp.

using namespace PinewickRTNetClass;
using enum GOLF_DATA_ID;

MatchManager::MatchManager() { listen(); }
MatchManager::~MatchManager() = default;

void MatchManager::Initialize() {
  // Dropping the old subscriptions lets this be called again without each packet arriving twice.
  // Without a hub the match hears nothing until the next call.
  _hub.Clear();
  const auto hub = golf::PacketProxy::Instance();
  if (!hub) return;
  _hub += hub->Received.Subscribe([this](const Packet& packet) { RecievePacket(packet); });
  // First the views take packets from the players' queues: the match waits for that.
  _hub += hub->Process.Subscribe([this] {
    Host<ViewsHost>().ProcessPacket();
    ProcessPacket();
  });
}

void MatchManager::report(const std::string& source, const std::string& message, const std::string& details) const {
  PacketProccessError error;
  error.Source = source;
  error.Message = message;
  error.StackTrace = details;
  PinewickLog::GolfClientLogger::WebLog(error);
}

// --- In

void MatchManager::RecievePacket(const Packet& packet) {
  // Asked on arrival as well as in CanProcess, so the room can reach its end while the packet
  // still waits behind others.
  endGameUnlessBallFlies(packet->mID);
  // An immediate packet gets into no player's queue.
  if (IgnoreQueue(packet->mID)) return _packets.ImmediateEnqueue(packet);
  // A sender of 0 means that the packet belongs to no player. One from an unknown player is
  // reported together with the players who are known, and still joins the match's queue below.
  if (const std::int64_t sender = packet->PlayerUID(); sender != 0) {
    if (const Ptr<Player> player = GetPlayerByUID(sender)) {
      player->PushBackPacket(packet);
    } else {
      std::string known;
      for (const Ptr<Player>& one : Players()) known += FormatText("Player:{0} Name:{1}\n", one->UserUID, one->Name());
      report("MatchManager.RecievePacket Invaild UID Packet",
             FormatText("Packet[UID:{0}][Packet:{1}][Mode:{2}] ", sender, packet->mID, GetGameMode()), known);
    }
  }
  // The same packet may now lie in two queues: the player's, from which the views take it, and
  // this one, which waits for them in CanProcess.
  _packets.Enqueue(packet);
}

bool MatchManager::IgnoreQueue(GOLF_DATA_ID id) const {
  static const std::set immediate{RECONNECT_TRY_BATTLE_SERVER,
                                  DISCONNECT_BATTLE_SERVER,
                                  CMD_PacketCSNtRetireLimitCountdown,
                                  CMD_PacketCSNtPingStateAndPlayTimeCountdown,
                                  CMD_PacketCSRsRoomChat,
                                  CMD_PacketCSRsLeaveGameRoom,
                                  CMD_PacketCSNtPopupMessage};
  // Elsewhere the end waits for the last shot, also on a device that is behind, and so does what a faster rival says to
  // a tie.
  if (id == CMD_PacketCSNtEndGame) return IsFourBalls(GetGameMode());
  // In a single mode these kinds keep their place in the order of arrival, so a lost connection is
  // dealt with after the packets before it.
  return !IsSingleMode(GetGameMode()) && immediate.contains(id);
}

// A free-for-all is over as soon as the server says so, except for somebody who still sees the last ball drop.
void MatchManager::endGameUnlessBallFlies(GOLF_DATA_ID id) {
  if (id != CMD_PacketCSNtEndGame || !IsFreeForAll(GetGameMode())) return;
  // Only the state of the room changes here. The packet stays in its queue and is handled in its
  // turn.
  if (Host<ViewsHost>().HasSeenTheEnd()) roomInfo->RoomState = ZRGameRoomState::GAME_END;
}

void MatchManager::ClearPrefGamePacketQueue() {
  // The last immediate notice of a reconnect attempt survives, so its handler still runs.
  _packets.Clear(RECONNECT_TRY_BATTLE_SERVER);
  _playerSnapShotData.clear();
  for (const Ptr<Player>& player : Players()) player->Clear(false);
}

std::vector<std::string> MatchManager::PacketLogAll() const {
  std::vector<std::string> lines{"MatchManager Queue: " + _packets.Log()};
  for (const Ptr<Player>& player : Players()) {
    lines.push_back(FormatText("Player:{0} Queue:{1}", player->UserUID, player->PacketLog()));
  }
  return lines;
}

void MatchManager::PacketLog() const {
  const std::vector<std::string> lines = PacketLogAll();
  std::string players;
  for (std::size_t i = 1; i < lines.size(); ++i) players += lines[i] + " ";
  report("ENDGAME_DELAY", lines.front(), players);
}

// --- Out

void MatchManager::ProcessPacket() {
  ProcessLog("MatchManager ProcessPacket Start\r\n");
  // A handler may empty the queues.
  while (const Packet next = _packets.Peek()) {
    // The packet was only peeked at, so it keeps its place and is tried again at the next call.
    if (!CanProcess(next)) return;
    // It leaves the queue before its handlers run, so one that throws isn't met again in the next
    // round.
    const Packet packet = _packets.Dequeue();
    guarded(packet, "ProcessPacketSystem", [&] { ProcessPacketSystem(packet); });
    // Guarded apart from the step above, so that the report names the place that failed.
    guarded(packet, "SceneControler.Instance.ProcessPacket", [&] {
      if (const auto scenes = SceneControler::Instance()) scenes->ProcessPacket(packet);
    });
  }
}

// An error in a packet ends the match on this device, not the program.
template <class Action>
void MatchManager::guarded(const Packet& packet, const char* place, Action action) {
  try {
    action();
  } catch (const std::exception& error) {
    CriticalError::SendErrorStackTrace(CriticalError::ErrorType::MATCHMANAGER_PROCESS_PACKET_CRASH, packet, place,
                                       &error);
    CriticalError::ClearPacketAndRestartApp();
  }
}

bool MatchManager::CanProcess(const Packet& packet) {
  const GOLF_DATA_ID id = packet->mID;
  ProcessLog("MatchManager CanProcess Start ID:{0} seq:{1} mode:{2}", id, packet->mRcvSequence, GetGameMode());
  // This stands before the test for immediate kinds, so they wait for the start of the game too.
  // The comma logs the refusal and then yields false.
  if (_startGameCo.IsRunning()) return ProcessLog("MatchManager CanProcess mStartGameCo is NULL"), false;
  ProcessLog("MatchManager CanProcess Step1");
  const auto scenes = SceneControler::Instance();
  // The scene can hold back immediate packets as well. Without a scene controller there is nobody
  // to ask and the packet passes.
  if (scenes && !scenes->CanProcess(packet)) {
    return ProcessLog("MatchManager CanProcess SceneControler CanProcess fail {0}", id), false;
  }
  ProcessLog("MatchManager CanProcess Step2");
  // The last ball may have been in the air when the end arrived. Asking again each time the packet
  // is first in line notices when it has come down. While the match is being restored the state is
  // left alone.
  if (!processReconnect) endGameUnlessBallFlies(id);
  // Immediate kinds needn't wait for the views, except during a restore, when the views are asked
  // about each packet.
  const bool isImmediate = !processReconnect && IgnoreQueue(id);
  ProcessLog("MatchManager CanProcess Step3");
  if (!isImmediate && !Host<ViewsHost>().CanProcess(packet)) {
    return ProcessLog("MatchManager CanProcess SimulatorManager CanProcess fail {0}", id), false;
  }
  return ProcessLog("MatchManager CanProcess Success {0}", id), true;
}

// A direct call goes past CanProcess and guarded, so an exception from a handler reaches the
// caller.
void MatchManager::ProcessPacketSystem(const Packet& packet) {
  const bool isRoom = packet->mID == CMD_PacketCSRsGameRoomInfo;
  // Other kinds without a handler pass silently, since the scene or a listener may want them. The
  // signal below is raised either way.
  if (!_handlers.Handle(packet) && isRoom) {
    report("CMD_PacketCSRsGameRoomInfo", "CMD_PacketCSRsGameRoomInfo 패킷이 null 일 수 있다.");
  }
  WhenRecivecPacket.Raise(packet);
}

// Runs once, from the constructor, so a repeated Initialize doesn't register handlers twice.
// Handlers that keep a packet or pass it on take the Ptr, those that only read it a reference.
void MatchManager::listen() {
  _handlers.On<NtReconnectTryBattleServer>([this](auto&) { WhenApplicationPause.Raise(); });
  _handlers.On<NtDisconnectFromBattleServer>([this](auto&) {
    _waitFriendGame.End();
    TheNetwork().MaskForcedOnOff(false);  // nothing that it has waited for will come
    if (const auto scenes = SceneControler::Instance()) scenes->OnDisconnect();
    // In practice the player goes on from where his ball lies.
    if (!IsPractice(GetGameMode())) ClearPrefGamePacketQueue();
  });
  _handlers.On<NtTakeShotComplete>(
      [this](const Ptr<NtTakeShotComplete>& shot) { WhenReceivedTakeShotComplete.Raise(shot); });
  _handlers.On<NtBallFlightSync>(
      [this](const Ptr<NtBallFlightSync>& rest) { WhenReceivedNtBallFlightSync.Raise(rest); });
  _handlers.On<RsGameRoomInfo>([this](const Room& room) { OnReceiveGameRoomInfo(room); });
  _handlers.On<NtStartGame>([this](auto&) { onStartGame(); });
  _handlers.On<NtAllLoadDone>([this](auto&) { checkComboMission(); });
  _handlers.On<RqStartCountdown>([this](const Ptr<RqStartCountdown>& countdown) {
    // Set before the signal, so that its listeners already find the new order of play here.
    WhenCountdownInfoChanged = countdown;
    onReceiveCountDown.Raise();
  });
  _handlers.On<NtEnterRoomPlayer>([this](const NtEnterRoomPlayer& entered) {
    if (!entered.playerInfo) return Log::Warning("somebody entered the room without saying who");
    OnReceivedEnterPlayer(*entered.playerInfo);
  });
  _handlers.On<NtLeaveRoomPlayer>([this](const NtLeaveRoomPlayer& left) { onReceiveLeavePlayer(left.UID); });
  _handlers.On<NtLeaveRoomPlayerInGame>([this](const NtLeaveRoomPlayerInGame& left) { playerLeaveInGame(left.UID); });
  _handlers.On<RsUserBetting>([this](const Bet& bet) { takeBet(bet); });
  _handlers.On<RsRoomChat>([this](const RsRoomChat& chat) { showEmoticon(chat); });
  _handlers.On<NtLoadDonePlayer>([this](const NtLoadDonePlayer& loaded) {
    // The player may have left in the meantime, and then nothing happens.
    if (const Ptr<Player> player = GetPlayerByUID(loaded.UID)) player->OnReceiveLoadingDonePacket();
  });
  _handlers.On<NtInGamePlayerShotProcess>(
      [this](const SnapShot& state) { _playerSnapShotData.Add(state->UID, state); });
  _handlers.On<RsLeaveGameRoom>([this](const Ptr<RsLeaveGameRoom>& answer) { leaveRoom(answer); });
  _handlers.On<NtReLoginGameServerDone>([this](auto&) { onReLoginDone(); });
  _handlers.On<NtChangeMaster>([this](const NtChangeMaster& change) { masterID = change.Suid; });
  _handlers.On<NtHoleInfo>([this](const Ptr<NtHoleInfo>& info) { HoleRankInfo = info; });
  _handlers.On<NtPopupMessage>([this](const NtPopupMessage& message) { onPopupMessage(message); });
  _handlers.On<RsReLoginGameServer>([this](const RsReLoginGameServer& answer) { onReLogin(answer); });
  _handlers.On<RsJoinGameRoom>([this](const RsJoinGameRoom& answer) {
    // The zero value means that the player is in. Any other code goes to the popup as a number.
    if (answer.retCode == ClientErrorMessage{}) return onJoined(answer.GroupId);
    // The player goes when the server has answered his farewell.
    if (const auto hub = golf::PacketProxy::Instance()) hub->StartBroadcastPacketRoutine();
    PopupInvalidRoom(Number(answer.retCode));
  });
}

/*
 * Takes one player through a battle server, from the request for a match to its end. The requests
 * open a connection and store what was asked for; the handshake reads that back when it logs in
 * and asks for a room. Received packets reach the handlers from the constructor first, then the
 * subscribers of `Processed`, except for answers to login and entry. `_isRunning` lasts from
 * `begin` to `end`, while `_isOn` falls as soon as the connection is lost.
 */
#include "battle/BattleClient.hpp"

#include <stdexcept>

#include "battle/BattleHost.hpp"
#include "engine/SceneObject.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "protocol/battle/PacketId.hpp"
#include "protocol/battle/RoomPackets.hpp"

using namespace PinewickRTNetClass;
using PinewickCommon::ZRGameMode;
using PinewickRTClient::ConnectState;

namespace {

// The mode arrives as a plain number, so one without an enumerator is turned away first. The
// result only changes the text that is shown while players are sought.
bool isMatchedMode(ZRGameMode mode) {
  return IsEnumerator(mode) && mode != ZRGameMode::NONE && mode != ZRGameMode::PRACTICE && mode != ZRGameMode::MAX;
}

}  // namespace

// The reference is tested at each call. When it is empty, a client that is already in the scene is
// taken before a new one is made, so that no second one appears beside it.
BattleClient& BattleClient::Instance() {
  static Ref<BattleClient> instance;
  if (!instance) instance = SceneObject::FindFirst<BattleClient>();
  if (!instance) instance = SceneObject::Create("BattleClient").Add<BattleClient>();
  return *instance;
}

// Each physics version starts as 0 until `SetPhysicsVersion` changes it.
BattleClient::BattleClient() : PhysicsVersionInfo(std::size_t(PHSYSICS_VERSION::VERSION_COUNT)) {
  _handlers.On<RsLoginGameServer>([this](const RsLoginGameServer& answer) { onLogin(answer); });
  _handlers.On<RsReLoginGameServer>([this](const RsReLoginGameServer& answer) { onReLogin(answer); });
  _handlers.On<RsEnterGameServer>([this](const RsEnterGameServer& answer) { onEnter(answer); });
  _handlers.On<RsGameRoomInfo>([this](const RsGameRoomInfo& room) { onRoomInfo(room); });
  _handlers.On<NtAllLoadDone>([this](const NtAllLoadDone&) { Send(Ptr<NtWaitCountdown>::Make()); });
  _handlers.On<NtMoveWaitRoom>([this](const NtMoveWaitRoom&) { onMoveToWaitRoom(); });
}

void BattleClient::OnWake() { Object().KeepAcrossScenes(); }

// `InvokeDisconnected` merely clears `_isOn`; the cleaning up and the news of it follow here with
// the next frame.
void BattleClient::OnFrame() {
  if (!_isRunning) return;
  _isOn ? _netProcess.MainUpdate() : end();
}

// The order matters: `Disconnect` does nothing once `end` has cleared `_isRunning`.
void BattleClient::OnDisable() {
  Disconnect();
  end();
}

void BattleClient::ShowProgress(const char* text, const char* detail) {
  Host<BattleHost>().ShowMatchingStep(text, detail);
}

// --- Into a match

bool BattleClient::Match(const std::string& serverIp, std::int32_t serverPort, std::int32_t tourIdx,
                         std::int32_t holeIndex, std::int32_t playMode, std::int32_t gameMode, std::int64_t suid,
                         std::int64_t authToken, std::int32_t develGameMode, std::int32_t stageIndex) {
  // While a connection is running, the new wishes are dropped and the old request goes on. If the
  // start below fails, the fields of the last request also stay as they were.
  if (isOnTheWay()) return true;
  if (!_netProcess.StartConnection(serverIp, serverPort)) return false;
  begin(suid, authToken);
  ip = serverIp;
  port = serverPort;
  TourIdx = std::uint8_t(tourIdx);
  HoleIndex = holeIndex;
  PlayMode = playMode;
  GameMode = gameMode;
  DevelGameMode = develGameMode;
  StageIndex = stageIndex;
  IsJoinFriendRoom = false;
  return true;
}

bool BattleClient::FriendMatch(const std::string& serverIp, std::int32_t serverPort, std::int32_t tourIdx,
                               std::int32_t gameMode, std::int64_t suid, std::int64_t authToken,
                               const std::vector<std::int64_t>& friendSuid) {
  // `Match` would answer true for a running connection as well, and the friends of that match
  // would then be overwritten below. Hence the test comes before it.
  if (isOnTheWay()) return true;
  constexpr std::int32_t playMode = Number(ZRPlayMode::TURN_ONE_BY_ONE);
  if (!Match(serverIp, serverPort, tourIdx, 0, playMode, gameMode, suid, authToken, 1, 0)) return false;
  FriendSuidList = friendSuid;
  return true;
}

// The room knows tour and mode; what was asked for last stays here.
bool BattleClient::FriendJoinMatch(const std::string& serverIp, std::int32_t serverPort, std::int64_t suid,
                                   std::int64_t authToken, std::uint64_t roomId) {
  if (isOnTheWay()) return true;
  if (!_netProcess.StartConnection(serverIp, serverPort)) return false;
  begin(suid, authToken);
  ip = serverIp;
  port = serverPort;
  // `end` leaves this flag alone; it stays until `Match` clears it.
  IsJoinFriendRoom = true;
  FriendRoomId = roomId;
  return true;
}

bool BattleClient::ReconnectMatch(const std::string& serverIp, std::int32_t serverPort, std::int64_t suid,
                                  std::int64_t authToken) {
  if (isOnTheWay()) return true;
  if (!_netProcess.StartReConnection(serverIp, serverPort)) return false;
  begin(suid, authToken);
  return true;
}

// An empty address means that no match was asked for yet. The `_last` values are used because
// `end` sets `Suid` and `AuthToken` to 0.
bool BattleClient::ReconnectMatch() { return !ip.empty() && ReconnectMatch(ip, port, _lastSuid, _lastAuthToken); }

// More than a question: it also wipes the reason of the last disconnection and enables the
// component again, since a disabled one has ended its connection. Each way into a match begins
// with it.
bool BattleClient::isOnTheWay() {
  DisConnectReason.clear();
  SetEnabled(true);
  return _isRunning;
}

// Clears what an earlier cancellation left behind; otherwise `isCancelled` would stop the new
// login at its first step.
void BattleClient::begin(std::int64_t suid, std::int64_t authToken) {
  Suid = _lastSuid = suid;
  AuthToken = _lastAuthToken = authToken;
  IsCancelMatch = false;
  _isMoveWaitingRoom = false;
  _isOn = true;
  _isRunning = true;
}

// --- Out of the match

void BattleClient::Disconnect() {
  if (_isRunning) _netProcess.EndNetProcess();
}

// May be called twice: the exchange lets only the first call raise `Disconnected`. The signal
// comes last, when the fields are reset, so that a subscriber who starts a new match doesn't lose
// its values. Address, port and the friends' data survive.
void BattleClient::end() {
  const bool wasRunning = std::exchange(_isRunning, false);
  _isOn = false;
  TourIdx = 0;
  GameMode = Number(ZRGameMode::ONE_VS_ONE);
  HoleIndex = 0;
  PlayMode = Number(ZRPlayMode::TURN_TOP_OTHERS);
  Suid = 0;
  AuthToken = 0;
  if (wasRunning && !_isMoveWaitingRoom) Disconnected.Raise();
}

// After a successful send the connection stays open for the server's answer, and `IsCancelMatch`
// holds back the remaining steps of the handshake. If sending fails, the flag for the waiting room
// keeps the coming end from being reported as a loss.
bool BattleClient::CancelMatch() {
  IsCancelMatch = true;
  if (Send(Ptr<RqCancelMatch>::Make())) return false;
  _isMoveWaitingRoom = true;
  return true;
}

// The flag is set before `end`, which would otherwise raise `Disconnected`. `InvokeProcess` still
// hands this packet to `Processed` afterwards, when the client no longer runs.
void BattleClient::onMoveToWaitRoom() {
  _isMoveWaitingRoom = true;
  if (!_isRunning) return;
  _netProcess.EndNetProcess();
  end();
}

// --- The handshake: login, versions, entry, room

bool BattleClient::isCancelled(const char* step) const {
  if (IsCancelMatch) ShowProgress("MATCHING_BUTTON_CANCEL", step);
  return IsCancelMatch;
}

bool BattleClient::SendLoginGameServer() {
  if (isCancelled(" (1)")) return false;
  const auto login = Ptr<RqLoginGameServer>::Make();
  login->authTicket = AuthToken;
  login->UserUID = Suid;
  return Send(login);
}

bool BattleClient::SendReLoginGameServer() {
  const auto login = Ptr<RqReLoginGameServer>::Make();
  login->AuthTicket = std::uint64_t(Suid);
  return Send(login);
}

void BattleClient::InvokeProcess(const Ptr<GolfDataBase>& packet) {
  using enum GOLF_DATA_ID;
  const bool isHandled = _handlers.Handle(packet);
  const bool isLogin = packet->mID == CMD_PacketCSRsLoginGameServer || packet->mID == CMD_PacketCSRsEnterGameServer;
  // Most packets may go without a handler here. These three have one from the constructor, so when
  // none took the packet, its number and its class disagree.
  if (!isHandled && (isLogin || packet->mID == CMD_PacketCSRsReLoginGameServer)) {
    throw std::runtime_error("the answer to a login is of another class");
  }
  if (!isLogin) Processed.Raise(packet);
}

// A refusal is reported but doesn't close the connection here. On success the physics versions go
// out, so they must have been set by then.
void BattleClient::onLogin(const RsLoginGameServer& answer) {
  if (answer.retCode != 0) {
    ShowProgress("SERVER_RESPONSE_MESSAGE05", " (1)");
    AuthErrorReceived.Raise(ClientErrorMessage(answer.retCode));
    return;
  }
  if (isCancelled(" (4)")) return;
  ShowProgress("SERVER_RESPONSE_MESSAGE04", " (3)");
  const auto info = Ptr<RqUserInfo>::Make();
  info->Physics = PhysicsVersionInfo;
  Send(info);
}

// Success leads to the same state as `onEnter`, but without asking for a room.
void BattleClient::onReLogin(const RsReLoginGameServer& answer) {
  if (answer.Result == 0) return _netProcess.ChangeState(ConnectState::GAME_SERVER_STAY);
  AuthErrorReceived.Raise(ClientErrorMessage::USER_RELOGIN_FAIL);
}

void BattleClient::onEnter(const RsEnterGameServer& answer) {
  if (answer.retCode != 0) {
    ShowProgress("SERVER_RESPONSE_MESSAGE05", " (5)");
    AuthErrorReceived.Raise(ClientErrorMessage(answer.retCode));
    return;
  }
  _netProcess.ChangeState(ConnectState::GAME_SERVER_STAY);
  ShowProgress("SERVER_RESPONSE_MESSAGE04", " (6)");
  SendQuickJoinGameRoom();
}

bool BattleClient::SendQuickJoinGameRoom() {
  if (isCancelled(" (2)")) return false;
  // Must be asked before the mode: `FriendJoinMatch` doesn't set `GameMode`, which may still hold
  // the value of an earlier match or of `end`.
  if (IsJoinFriendRoom) {
    ShowProgress("MATCHING_WAIT_FRIENDS", "(1)");
    const auto join = Ptr<RqJoinGameRoom>::Make();
    join->TourId = TourIdx;
    join->roomId = FriendRoomId;
    return Send(join);
  }
  const auto mode = ZRGameMode(GameMode);
  if (IsFriends(mode)) {
    ShowProgress("MATCHING_WAIT_FRIENDS", " (2)");
    const auto create = Ptr<RqCreateGameRoom>::Make();
    create->gameMode = std::uint8_t(GameMode);
    create->TourType = TourIdx;
    create->FriendSuidList = FriendSuidList;
    return Send(create);
  }
  ShowProgress("MATCHING_SEARCHING_PLAYERS", isMatchedMode(mode) ? "" : " (1)");
  const auto join = Ptr<RqQuickJoinGameRoom>::Make();
  join->gameMode = std::uint8_t(GameMode);
  join->TourType = TourIdx;
  // The request travels by position in ten numbers: hole 4, play mode 1, development mode 0, tour
  // 2 and stage 0 give 4, 1, 0, 2, 0 and five zeros.
  join->consumableItems =
      std::vector<std::int32_t>{HoleIndex, PlayMode, DevelGameMode, TourIdx, StageIndex, 0, 0, 0, 0, 0};
  return Send(join);
}

void BattleClient::onRoomInfo(const RsGameRoomInfo& room) {
  const auto ready = Ptr<RqReadyGameRoom>::Make();
  ready->state = 1;
  Send(ready);
  // A room that is already counting down gets at once the packet that `NtAllLoadDone` would
  // otherwise call for.
  if (room.RoomState == ZRGameRoomState::WAIT_COUNTDOWN) Send(Ptr<NtWaitCountdown>::Make());
}

// --- During the match

bool BattleClient::SendForceStartGame() { return Send(Ptr<RqStartGame>::Make()); }

// A type outside the list is ignored; a negative one becomes a huge index and fails the same test.
void BattleClient::SetPhysicsVersion(PHSYSICS_VERSION type, std::int32_t version) {
  const auto index = std::size_t(type);
  if (index < PhysicsVersionInfo.size()) PhysicsVersionInfo[index] = version;
}

void BattleClient::Log(const std::string& message, const std::string& callStack, bool writeWebLog) {
  if (writeWebLog) PinewickLog::GolfClientLogger::WebLog(PinewickLog::ClientExceptionLog(message, callStack));
}

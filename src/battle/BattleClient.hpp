#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/PacketHandlers.hpp"
#include "battle/RTNetProcess.hpp"
#include "engine/Component.hpp"
#include "protocol/ClientErrorMessage.hpp"

namespace PinewickRTNetClass {
enum class PHSYSICS_VERSION : std::int32_t;
struct RsEnterGameServer;
struct RsGameRoomInfo;
struct RsLoginGameServer;
struct RsReLoginGameServer;
}  // namespace PinewickRTNetClass

// Takes the player into a room of a battle server, and keeps the connection through the match. All battle packets leave
// and arrive here. Disabling it ends the connection.
class BattleClient : public Component {
 public:
  using GolfDataBase = PinewickRTNetClass::GolfDataBase;

  // Made when there is none.
  static BattleClient& Instance();

  BattleClient();

  // --- Into a match. True when a connection is on its way, also when it is one that was started before.
  bool Match(const std::string& ip, std::int32_t port, std::int32_t tourIdx, std::int32_t holeIndex,
             std::int32_t playMode, std::int32_t gameMode, std::int64_t suid, std::int64_t authToken,
             std::int32_t develGameMode, std::int32_t stageIndex);
  bool FriendMatch(const std::string& ip, std::int32_t port, std::int32_t tourIdx, std::int32_t gameMode,
                   std::int64_t suid, std::int64_t authToken, const std::vector<std::int64_t>& friendSuid);
  bool FriendJoinMatch(const std::string& ip, std::int32_t port, std::int64_t suid, std::int64_t authToken,
                       std::uint64_t roomId);
  bool ReconnectMatch(const std::string& ip, std::int32_t port, std::int64_t suid, std::int64_t authToken);
  // To where the last match was, as the player who was in it.
  bool ReconnectMatch();
  bool IsRunning() const { return _isRunning; }  // whether a connection stands or is being made

  // Tells the server that the player wants out. True when that could not be sent; nobody will answer then.
  bool CancelMatch();
  bool SendForceStartGame();
  void Disconnect();

  bool Send(const Ptr<GolfDataBase>& packet) { return _netProcess.SendPacket(packet); }
  void SetPhysicsVersion(PinewickRTNetClass::PHSYSICS_VERSION type, std::int32_t version);
  // Logs an error, and with `writeWebLog` tells the log server too.
  static void Log(const std::string& message, const std::string& callStack, bool writeWebLog);
  bool EnableDebugEngineLog = false;  // it shall know of errors that end the connection
  double LastPacketRecvSecond() const { return _netProcess.LastPacketRecvSecond(); }
  double LastPacketSendSecond() const { return _netProcess.LastPacketSendSecond(); }

  // Every received packet but the answers to login and entry.
  Signal<Ptr<GolfDataBase>> Processed;
  Signal<ClientErrorMessage> AuthErrorReceived;
  // The connection was lost; not when this client ended it to move to a waiting room.
  Signal<> Disconnected;

  // --- What was asked for
  std::vector<std::int32_t> PhysicsVersionInfo;  // by PHSYSICS_VERSION
  std::int64_t Suid = 0;
  std::int64_t AuthToken = 0;
  std::uint8_t TourIdx = 0;
  std::int32_t HoleIndex = 0;
  std::int32_t PlayMode = 0;
  std::int32_t GameMode = 0;
  std::int32_t DevelGameMode = 0;
  std::int32_t StageIndex = 0;
  std::vector<std::int64_t> FriendSuidList;
  bool IsJoinFriendRoom = false;
  std::uint64_t FriendRoomId = 0;
  bool IsCancelMatch = false;
  std::string ip;
  std::int32_t port = 0;
  std::string DisConnectReason;  // a text key

  // --- For the connection
  // To the matching screen: a text key and what follows its translation.
  static void ShowProgress(const char* text, const char* detail);
  bool SendLoginGameServer();
  bool SendReLoginGameServer();
  bool SendQuickJoinGameRoom();
  void InvokeProcess(const Ptr<GolfDataBase>& packet);
  void InvokeDisconnected() { _isOn = false; }

  void OnWake() override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  bool isOnTheWay();
  void begin(std::int64_t suid, std::int64_t authToken);
  void end();
  void onLogin(const PinewickRTNetClass::RsLoginGameServer& answer);
  void onReLogin(const PinewickRTNetClass::RsReLoginGameServer& answer);
  void onEnter(const PinewickRTNetClass::RsEnterGameServer& answer);
  void onRoomInfo(const PinewickRTNetClass::RsGameRoomInfo& room);
  void onMoveToWaitRoom();
  bool isCancelled(const char* step) const;

  PinewickRTClient::RTNetProcess _netProcess{*this};
  PinewickRTNetClass::PacketHandlers _handlers;
  bool _isRunning = false;
  bool _isOn = false;               // the connection stands or is being made
  bool _isMoveWaitingRoom = false;  // the end of the connection is wanted and no news
  std::int64_t _lastSuid = 0;
  std::int64_t _lastAuthToken = 0;
};

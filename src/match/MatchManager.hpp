#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/PacketHandlers.hpp"
#include "engine/OrderedMap.hpp"
#include "engine/Routine.hpp"
#include "engine/Signal.hpp"
#include "engine/maths/Vector.hpp"
#include "foundation/Singleton.hpp"
#include "match/ImmediatePacketQueue.hpp"

class Player;
namespace PinewickCommon {
enum class ZRGameMode : std::int32_t;
}
namespace PinewickRTNetClass {
enum class ParResult : std::int32_t;
enum class ZRPlayMode : std::int32_t;
struct NearpinChallengePlayerInfo;
struct NtBallFlightSync;
struct NtHoleInfo;
struct NtInGamePlayerShotProcess;
struct NtPopupMessage;
struct NtStrokeMoneyInfo;
struct NtTakeShotComplete;
struct RqStartCountdown;
struct RsGameRoomInfo;
struct RsLeaveGameRoom;
struct RsReLoginGameServer;
struct RsRoomChat;
struct RsUserBetting;
struct ZRPlayerInfo;
}  // namespace PinewickRTNetClass
namespace PinewickGame {
struct BattleConnectReq;
struct BattleConnectRes;
}  // namespace PinewickGame
namespace golf {
struct TbChallenge;
struct TbCourse;
struct TbHole;
struct TbTour;
}  // namespace golf

class MissingCourse;

// The match that is being prepared or played: its room, its players, and every packet that the battle server sends.
// A packet waits here until scene and views are ready for it; then the match deals with it, the scene after it, and at
// last whoever listens to WhenRecivecPacket.
class MatchManager : public Singleton<MatchManager> {
 public:
  using GOLF_DATA_ID = PinewickRTNetClass::GOLF_DATA_ID;
  using Packet = golf::PacketQueue::Packet;
  using Room = Ptr<PinewickRTNetClass::RsGameRoomInfo>;
  template <class T>
  using Heard = Signal<Ptr<T>>;

  MatchManager();
  ~MatchManager() override;

  // Hears the packet hub from now on.
  void Initialize();

  // --- Packets (MatchManager.cpp)
  void RecievePacket(const Packet& packet);
  void ProcessPacket();  // once a frame: all that may go
  bool CanProcess(const Packet& packet);
  // Also for packets that the client makes for itself.
  void ProcessPacketSystem(const Packet& packet);
  // Whether packets of this kind go before those that wait.
  bool IgnoreQueue(GOLF_DATA_ID id) const;
  bool IsPacketEmpty() const { return _packets.IsEmpty(); }
  void ClearPrefGamePacketQueue();
  std::string GetPacketLog() const { return _packets.Log(); }
  std::vector<std::string> PacketLogAll() const;
  void PacketLog() const;  // the same to the log server

  Heard<PinewickRTNetClass::GolfDataBase> WhenRecivecPacket;  // every packet, when the match has dealt with it
  Heard<PinewickRTNetClass::NtTakeShotComplete> WhenReceivedTakeShotComplete;
  Heard<PinewickRTNetClass::NtBallFlightSync> WhenReceivedNtBallFlightSync;
  Signal<> WhenApplicationPause;  // the connection is being made again

  // --- The room; none outside a match (MatchRoom.cpp)
  Room roomInfo;
  Room lastRoomInfo;
  Signal<Room> WhenRoomInfoChanged;  // a new one has come
  void OnReceiveGameRoomInfo(const Room& room);
  PinewickCommon::ZRGameMode GetGameMode() const;
  PinewickRTNetClass::ZRPlayMode GetPlayMode() const;  // MAX without a room
  bool isNearPinMode() const;                          // the ball nearest to the pin wins
  bool hasMission() const;
  bool IsAllLoadDone() const;
  bool IsEndGame() const;
  static bool IsSingleGame() { return false; }
  bool IsLoadingComplete() const { return _isLoadingComplete; }

  std::int32_t tourIdx = 0;
  std::int32_t courseIdx = 0;
  std::int32_t holeIdx = 0;
  std::int32_t TeeIdx = 1;
  std::int32_t Par = 0;  // of the hole; in a challenge of its stage
  Ptr<golf::TbCourse> CourseData;
  Ptr<golf::TbTour> TourInfo() const;
  Ptr<golf::TbHole> HoleInfo() const;
  Ptr<golf::TbChallenge> ChallengeStage() const;  // none outside a challenge
  std::int32_t RoundPar() const;                  // of the hole that this round is played on
  std::int32_t TotalEntryFee() const;
  bool NeedToLoadScene(std::int32_t course, std::int32_t hole, std::int32_t tee) const;
  // 0 for a hole that belongs to no course.
  static std::int32_t GetCourseIdxFromHoleNo(std::int32_t hole);

  Ptr<PinewickRTNetClass::NtHoleInfo> HoleRankInfo;
  std::int64_t masterID = 0;
  std::int32_t MatchingExpectTimeSecond = 0;
  bool isNearPinModeByClient = false;

  // Forgets the players and how far the match has come. The room stays.
  void Clear();
  void RoomInfoClear();
  void ClearRoomInfo();

  // --- The players (MatchRoom.cpp)
  // In the order in which they came. It is a copy: whoever walks over it may let players come and go.
  std::vector<Ptr<Player>> Players() const;
  std::int32_t GetPlayerCount() const { return roomInfo ? PlayingUserNum() : 0; }
  std::int32_t PlayingUserNum() const { return std::int32_t(_playersByUID.size()); }
  Ptr<Player> GetPlayerByUID(std::int64_t uid) const;
  Ptr<Player> GetPlayerBySlot(std::uint8_t slot) const;
  Ptr<Player> MyPlayerData() const;
  Ptr<Player> FirstOtherPlayer() const;
  std::int32_t UidToSlotIdx(std::int64_t uid) const;  // -1 for nobody
  std::string GetPlayerNameByUID(std::int64_t uid) const;
  Vector3 CurPlayerPos(std::int64_t uid) const;
  Signal<PinewickRTNetClass::ZRPlayerInfo> WhenReceivedEnterPlayer;
  void OnReceivedEnterPlayer(const PinewickRTNetClass::ZRPlayerInfo& record);

  // Players who left, and those of the match before.
  const std::vector<Ptr<Player>>& LeavedPlayerDatas() const { return _leavedPlayerDatas; }
  Ptr<Player> GetLeavedPlayer(std::int64_t uid) const;
  Ptr<Player> TryGetLeavedInMatchPlayer(std::int64_t uid) const;
  Ptr<Player> GetPrefPlayer(std::int64_t uid) const;
  void RemoveDisconnectedPlayer();
  Signal<std::int64_t> ingameUserLeaved;  // in the middle of the play
  Heard<PinewickRTNetClass::RsLeaveGameRoom> WhenReceiveRsLeaveGameRoom;

  // --- How far everybody is, for a client that comes back (MatchRoom.cpp)
  using SnapShot = Ptr<PinewickRTNetClass::NtInGamePlayerShotProcess>;
  bool processReconnect = false;  // the match is being restored
  const OrderedMap<std::int64_t, SnapShot>& PlayerSnapShotData() const { return _playerSnapShotData; }
  bool IsPlayerTurnBySnapShotData(std::int64_t uid) const;
  SnapShot GetCurrentPlayingOtherPlayerShotData() const;

  // --- Turns (MatchTurns.cpp)
  void TurnFinish(std::int64_t uid) { _turnFinish[uid] = true; }
  bool IsTurnFinish(std::int64_t current) const;  // of everybody else
  void TurnFinishClear();
  bool IsMaster(std::int64_t uid) const { return uid == masterID; }
  static bool CanProcessTurnEnd(const PinewickRTNetClass::NtStrokeMoneyInfo& packet);
  Property<Ptr<PinewickRTNetClass::RqStartCountdown>> WhenCountdownInfoChanged;  // the order of play; none at first
  Signal<> onReceiveCountDown;
  bool isMyPlayerFirstTurn() const;
  bool IsInvalidTurnInfo() const;
  bool IsTurnMode() const;
  // Whether a player's turn is over: everybody on the hole has played as many shots.
  bool CheckTurnEnd(std::int64_t uid) const;
  bool FourBattleEndRound() const;
  bool IsMaxShotCount(std::int32_t shots) const;
  bool IsFreeForAllNearPin() const;

  // --- Watching others (MatchTurns.cpp)
  bool CanObserving() const;
  std::int32_t ObservableUserNum() const;
  std::int64_t GetObservableUserUID(std::int64_t current) const;  // the next one, or the same when there is no other
  Ptr<Player> SelectFocsingWatchTarget() const;
  bool IsLastUserInThisTurn() const;
  bool hasHoleInUser() const;
  Ptr<Player> GetLeastCountHollInPlayer() const;

  // --- Scores (MatchTurns.cpp)
  static bool IsTutorialSingleMode();
  PinewickRTNetClass::ParResult GetParResult(std::int32_t shots) const;
  static PinewickRTNetClass::ParResult GetParResult(std::int32_t shots, std::int32_t par);
  PinewickRTNetClass::ParResult GetParResultByShotCount(std::int32_t shots) const;  // by the hole's own par
  std::int32_t GetParCount(std::int32_t shots) const { return shots - Par; }
  std::int32_t GetShotResultByShotCount(std::int32_t shots) const;
  static std::int32_t GetShotResultByShotCountForTournament(std::int32_t shots, std::int32_t par);

  // --- Into a match (MatchStart.cpp). True when a connection is on its way.
  bool MatchStart(const PinewickGame::BattleConnectRes& answer, const PinewickGame::BattleConnectReq& request,
                  std::int32_t hole, std::int32_t playMode, std::int32_t gameMode, std::int32_t develGameMode);
  bool MatchFriendStart(const std::string& host, std::int32_t port, std::int32_t tour, std::int32_t gameMode,
                        std::int64_t uid, const std::vector<std::int64_t>& friends);
  bool MatchFriendJoinStart(const std::string& host, std::int32_t port, std::int32_t tour, std::int64_t uid,
                            std::int64_t authToken, std::uint64_t room);
  bool ReconnectMatchStart(const std::string& host, std::int32_t port, std::int64_t uid, std::int64_t authToken);
  bool ReconnectMatchStart();  // to where the last match was
  // Loads the hole and tells the server when that is done. Until then the match deals with no packet.
  void DoOnReceiveStartGame();
  void StopStartGame();
  void SendLoadingDone();
  float GetGameEnterDelayTime() const;  // in seconds, while the matching screen shows who plays
  void ActiveLoadedGameScene();
  bool PatchCurrentTour();  // on the way back into a match

  // Steps on the way into a match, for the matching screen: a text key and what follows its translation.
  Signal<std::string, std::string> onChangeMatchingMessage;
  void ChangeMatchingUiMessage(const std::string& mainText, const std::string& subText) {
    onChangeMatchingMessage.Raise(mainText, subText);
  }
  Signal<> onReceiveJoinRoom;
  Signal<> joinSceneRoutine;  // the match is complete, its scene can be entered
  void PopupInvalidRoom(std::int32_t code);
  Signal<> WhenInvalidRoomPopupConfirmed;

  // --- The double-up offer and chat (MatchStart.cpp)
  using Bet = Ptr<PinewickRTNetClass::RsUserBetting>;
  const std::vector<Bet>& BettingUserDatas() const { return _bettingUserDatas; }
  Signal<Bet> WhenBet;
  void RequestDoubleUpBetting(bool bet);
  std::int32_t BettingUserNum() const;  // players who accepted the double stake
  std::int32_t ReceivedBettingPacketNum() const { return std::int32_t(_bettingUserDatas.size()); }
  bool IsBettingUserByLocal(std::int64_t uid) const;
  void ClearBettingUserList() { _bettingUserDatas.clear(); }
  void SendEmoticonData(std::int16_t emoticon, std::int64_t target);  // -1: to everybody

 private:
  void listen();
  void endGameUnlessBallFlies(GOLF_DATA_ID id);
  void report(const std::string& source, const std::string& message, const std::string& details = "") const;
  template <class Action>
  void guarded(const Packet& packet, const char* place, Action action);

  void setDatas(PinewickRTNetClass::RsGameRoomInfo& room);
  void takeNearpinChallenge(const PinewickRTNetClass::NearpinChallengePlayerInfo& state);
  void onReceiveLeavePlayer(std::int64_t uid);
  void playerLeaveInGame(std::int64_t uid);
  void leaveRoom(const Ptr<PinewickRTNetClass::RsLeaveGameRoom>& answer);
  void removePlayer(std::int64_t uid);

  void begin(std::int32_t tour);
  void onStartGame();
  Routine startGame();
  Routine loadHole();
  std::string sceneOfHole() const;
  void giveUpLoading();
  void checkAndRequestLoadingDone();
  void onJoined(std::int64_t group);
  void onReLogin(const PinewickRTNetClass::RsReLoginGameServer& answer);
  void onReLoginDone();
  void onPopupMessage(const PinewickRTNetClass::NtPopupMessage& message);
  void takeBet(const Bet& bet);
  void showEmoticon(const PinewickRTNetClass::RsRoomChat& chat) const;
  void checkComboMission() const;

  PinewickRTNetClass::PacketHandlers _handlers;
  ImmediatePacketQueue _packets;
  Subscriptions _hub;

  OrderedMap<std::int64_t, Ptr<Player>> _playersByUID;
  OrderedMap<std::uint8_t, Ptr<Player>> _playersBySlot;
  OrderedMap<std::int64_t, Ptr<Player>> _prefPlayerDatas;  // of the match before
  std::vector<Ptr<Player>> _leavedPlayerDatas;
  OrderedMap<std::int64_t, Ptr<Player>> _leavedInMatchPlayerDatas;  // before the match was complete
  OrderedMap<std::int64_t, SnapShot> _playerSnapShotData;
  OrderedMap<std::int64_t, bool> _turnFinish;

  bool _isLoadingComplete = false;
  bool _isMatchingComplete = false;
  RoutineHandle _startGameCo;
  Subscription _waitFriendGame;
  Ptr<MissingCourse> _missing;
  std::vector<Bet> _bettingUserDatas;
};

inline MatchManager& TheMatch() { return MatchManager::Instance(); }

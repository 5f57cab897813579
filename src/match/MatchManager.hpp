#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/PacketQueue.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/Player.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "tables/TablesFwd.hpp"

namespace PinewickGame {
struct BattleConnectReq;
struct BattleConnectRes;
}  // namespace PinewickGame

// The match that is being prepared or played.
class MatchManager : public Singleton<MatchManager> {
 public:
  MatchManager();
  ~MatchManager() override;

  // Hears the battle client from now on.
  void Initialize() {}

  // Steps on the way into a match, for the matching screen: a text key and what follows its translation.
  Signal<std::string, std::string> onChangeMatchingMessage;
  void ChangeMatchingUiMessage(const std::string& mainText, const std::string& subText) {
    onChangeMatchingMessage.Raise(mainText, subText);
  }

  // --- The room; none outside a match
  Ptr<PinewickRTNetClass::RsGameRoomInfo> roomInfo;
  Signal<Ptr<PinewickRTNetClass::RsGameRoomInfo>> WhenRoomInfoChanged;  // a new room has come
  PinewickCommon::ZRGameMode GetGameMode() const {
    return roomInfo ? roomInfo->byGameMode : PinewickCommon::ZRGameMode::NONE;
  }
  bool isNearPinMode() const { return IsNearPinChallenge(GetGameMode()); }
  std::int32_t tourIdx = 0;
  std::int32_t holeIdx = 0;
  std::int32_t Par = 0;
  std::int32_t TeeIdx = 1;
  bool processReconnect = false;  // the match is being restored
  Ptr<golf::TbHole> HoleInfo() const;
  // 0 for a hole that belongs to no course.
  static std::int32_t GetCourseIdxFromHoleNo(std::int32_t hole);

  // --- Into a match. True when a connection is on its way.
  bool MatchStart(const PinewickGame::BattleConnectRes&, const PinewickGame::BattleConnectReq&, std::int32_t,
                  std::int32_t, std::int32_t, std::int32_t) {
    return false;
  }
  bool MatchFriendStart(const std::string&, std::int32_t, std::int32_t, std::int32_t, std::int64_t,
                        const std::vector<std::int64_t>&) {
    return false;
  }
  bool MatchFriendJoinStart(const std::string&, std::int32_t, std::int32_t, std::int64_t, std::int64_t, std::uint64_t) {
    return false;
  }
  bool ReconnectMatchStart(const std::string&, std::int32_t, std::int64_t, std::int64_t) { return false; }
  bool ReconnectMatchStart() { return false; }
  std::int32_t MatchingExpectTimeSecond = 0;
  void RoomInfoClear() { roomInfo.Reset(); }
  void ClearRoomInfo() { roomInfo.Reset(); }

  // Forgets room and players.
  void Clear() {
    roomInfo.Reset();
    Players.clear();
  }

  // --- The players, in the match's order
  std::vector<Ptr<Player>> Players;
  Ptr<Player> GetPlayerByUID(std::int64_t uid) const;
  Vector3 CurPlayerPos(std::int64_t uid) const;

  // Received packets wait here to be processed.
  void RecievePacket(const golf::PacketQueue::Packet& packet) { _packets.Enqueue(packet); }
  bool IsPacketEmpty() const { return _packets.Count() == 0; }
  void ClearPrefGamePacketQueue() { _packets.Clear(); }

 private:
  golf::PacketQueue _packets;
};

#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "peers/game/ActivePlayer.hpp"
#include "protocol/common/Social.hpp"

class Leagues;
class Players;
namespace PinewickGame {
struct AliveRes;
}
namespace PinewickRTNetClass {
struct RsGameRoomInfo;
}

// Friends, and the rooms in which they play.
class Friends {
 public:
  Friends(ActivePlayer& player, Players& players, Leagues& leagues, std::uint16_t battlePort)
      : _player(player), _players(players), _leagues(leagues), _battlePort(battlePort) {}
  void Answer(GameRules& rules);

  void Tell(PinewickGame::AliveRes& answer) const;  // of rooms into which the player is invited
  void HearOf(const PinewickRTNetClass::RsGameRoomInfo& room);
  // The room of a friend who waits for this player; null when nobody does.
  const PinewickCommon::FriendRoom* RoomFor(std::int64_t player, const PinewickRTNetClass::RsGameRoomInfo& wish) const;
  std::int32_t TakeInvitation();  // the tour of the friend's room into which the player goes; 0 for none

 private:
  void answerInvitations(GameRules& rules);
  void befriend(std::int64_t player, bool isFriend);

  struct OpenRoom {
    PinewickCommon::FriendRoom Room;
    std::vector<std::int64_t> Invited;
  };

  ActivePlayer& _player;
  Players& _players;
  Leagues& _leagues;
  const std::uint16_t _battlePort;
  const GameTables& _tables = _player.Tables;
  std::map<std::uint64_t, OpenRoom> _rooms;
  std::map<std::int64_t, OpenRoom> _closedRooms;    // the last one of each player who has opened any
  std::map<std::int64_t, std::int32_t> _invitedTo;  // for players on their way into a friend's room: its tour
};

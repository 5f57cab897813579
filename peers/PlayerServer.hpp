#pragma once

#include <atomic>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "peers/BattleWorld.hpp"
#include "peers/KeptPlayer.hpp"
#include "peers/WebServer.hpp"

class GameRules;
namespace PinewickRTNetClass {
struct RsGameRoomInfo;
struct ZRGameResult;
struct ZRPlayerInfo;
}  // namespace PinewickRTNetClass

// The game server of this machine, which keeps its players between two starts, each in a file of his own:
//
//   PlayerServer server(content, folder / "players");
//
// It answers what the lobby, bags, chests, the shop and a match ask, each request by one rule over the tables of the
// content. Whatever else is asked gets an error answer. Here are only the line, the lock, and the player who asks; the
// rules are in peers/game, where each feature has a class of its own.
class PlayerServer {
 public:
  // Without a folder the players are forgotten when the server ends. Without a battle server there are no matches,
  // without a community server nobody comes or goes.
  explicit PlayerServer(const std::filesystem::path& content, std::filesystem::path players = {},
                        std::uint16_t battlePort = 0, std::uint16_t communityPort = 0);
  ~PlayerServer();

  std::string Url() const { return _server.Url(); }
  GameServer& Server() { return _server; }  // for adding more rules
  // Grants whatever the tools of developers ask for.
  void GiveWhatIsAskedFor();
  KeptPlayer Player() const;          // the player who sent the last request
  void SetPlayer(KeptPlayer player);  // replaces that player
  // A time in place of the clock's, in seconds since 1970, since offers and seasons depend on the day; 0 for none.
  static std::atomic<std::int64_t>& StoppedAt;

  // Fills in a player for the battle server: who he is, with his clubs and balls.
  void Describe(PinewickRTNetClass::ZRPlayerInfo& player);
  // Says how a match is played for the room's first player, where the usual rules aren't enough.
  using RoomRules = std::function<BattleWorld::Rules(PinewickRTNetClass::RsGameRoomInfo&)>;
  BattleWorld::Rules Describe(PinewickRTNetClass::RsGameRoomInfo& room, const RoomRules& usual);
  // Takes the player's fee when a match begins. When he signs in before its end, he is told of the match.
  void BeginMatch(std::int64_t player, const std::vector<std::int64_t>& everybody = {});
  void LeaveMatch(std::int64_t player);
  void RecallMissions(std::int64_t player, PinewickRTNetClass::RsGameRoomInfo& room);
  void EndShot(std::int64_t player, const BattleWorld::Shot& shot);
  void EndHole(std::int64_t player, std::int32_t overPar);
  // Fills in what such a place in such a match brings, whoever has it.
  void AddPrizes(PinewickRTNetClass::ZRGameResult& result, std::int32_t players, std::int32_t sharing,
                 PinewickCommon::ZRGameMode mode, std::int32_t tour) const;
  // Called when a match that a player paid for is over. `result` has his rank among so many players, some of whom may
  // share it; this fills in what the rank brings him. Everybody hears of it when he has done something rare on the
  // hole.
  void EndMatch(PinewickRTNetClass::ZRGameResult& result, std::int32_t players, std::int32_t hole = 0,
                std::int32_t sharing = 1);
  // Called when a room of friends has changed. Invited players hear of the room until it isn't open any more.
  void TellFriends(const PinewickRTNetClass::RsGameRoomInfo& room);
  // The room of a friend who waits for this player, because both have invited each other at the same time. 0 when
  // nobody waits, or not for a match that the player wants.
  std::uint64_t RoomOfFriend(std::int64_t player, const PinewickRTNetClass::RsGameRoomInfo& wish);
  // Gives a player the product for which the store took his money. An order that is known already brings nothing more.
  void Deliver(std::int64_t player, const std::string& productId, const std::string& order);

 private:
  struct Game;

  GameRules rules();
  // Carries a change out as a whole, or not at all: a change that can't be saved is taken back.
  void carryOut(const std::function<void()>& change);
  // Makes this the player to whom the rules apply. A player without a name is the first to get one.
  void serve(std::int64_t player);
  void meetPlayer();
  // Saves the player. Throws nothing: a match goes on with a full disk, and its goods are saved with the next change.
  void keep();

  mutable std::mutex _lock;  // guards everything below
  const std::unique_ptr<Game> _game;
  GameServer _server;  // last: its thread uses everything above
};

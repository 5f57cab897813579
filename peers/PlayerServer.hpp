#pragma once

#include <atomic>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include "peers/BattleWorld.hpp"
#include "peers/game/ActivePlayer.hpp"
#include "peers/game/Bags.hpp"
#include "peers/game/Challenges.hpp"
#include "peers/game/Chests.hpp"
#include "peers/game/ClanBook.hpp"
#include "peers/game/ClanLeague.hpp"
#include "peers/game/Clans.hpp"
#include "peers/game/DailyPackages.hpp"
#include "peers/game/Events.hpp"
#include "peers/game/GameRules.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/Gifts.hpp"
#include "peers/game/Leagues.hpp"
#include "peers/game/Missions.hpp"
#include "peers/game/NearPin.hpp"
#include "peers/game/PiggyBanks.hpp"
#include "peers/game/Players.hpp"
#include "peers/game/PremiumPass.hpp"
#include "peers/game/Shop.hpp"
#include "peers/game/Storage.hpp"
#include "peers/game/Tournaments.hpp"
#include "peers/game/Wheels.hpp"
#include "protocol/AchievementType.hpp"
#include "protocol/ComboMissionType.hpp"
#include "protocol/PriceType.hpp"
#include "protocol/Reward.hpp"
#include "protocol/common/Social.hpp"
#include "protocol/game/PlayState.hpp"

struct Neighbour;
namespace golf {
struct TbChest;
struct TbClanLeague;
struct TbComboMission;
struct TbMission;
struct TbNearpinChallengeCourse;
struct TbFreeReward;
struct TbPremiumPass;
struct TbShop;
struct TbTourRoulette;
}  // namespace golf
namespace PinewickGame {
struct AliveReq;
struct AliveRes;
struct BattleConnectReq;
struct LeaguePlayerRank;
struct LeagueSeasonChange;
struct NearpinChallengeParameter;
struct NearpinRankReward;
struct PremiumPassDataRes;
struct PremiumPassTierRewardItemReq;
struct PremiumPassTierRewardItemRes;
struct ShopPackageDeal;
struct ShopProductBuyRes;
struct ShopSpecialDealInfo;
struct ShopSpecialDealItem;
struct UserDataLoadRes;
}  // namespace PinewickGame
namespace PinewickCommon {
struct NearpinChallengeRank;
}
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
// content. Whatever else is asked gets an error answer.
class PlayerServer {
 public:
  // Without a folder the players are forgotten when the server ends. Without a battle server there are no matches,
  // without a community server nobody comes or goes.
  explicit PlayerServer(const std::filesystem::path& content, std::filesystem::path players = {},
                        std::uint16_t battlePort = 0, std::uint16_t communityPort = 0);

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
  using ChestItem = PinewickCommon::ChestItem;

  GameRules rules();
  template <class Request, class Answer, class Rule>
  void on(Rule rule);
  // Carries a change out as a whole, or not at all: a change that can't be saved is taken back.
  void carryOut(const std::function<void()>& change);
  void serve(std::int64_t player);
  void fetch(std::int64_t player);
  // Saves the player. Throws nothing: a match goes on with a full disk, and its goods are saved with the next change.
  void keep();
  void answerPlayer();
  void answerMatches();
  void answerSocial();
  void answerFriends();
  void answerInvitations();
  void answerNews();
  void answerProfiles();
  void answerMail();
  void answerCompetitions();

  void meetPlayer();

  void tellCompetitions(PinewickGame::UserDataLoadRes& answer);
  PinewickGame::Result enterCompetition(const PinewickGame::BattleConnectReq& asked);
  void endCompetition(PinewickRTNetClass::ZRGameResult& result);

  void payForCompetition();

  void befriend(std::int64_t player, bool isFriend);
  void tellNews(const PinewickGame::AliveReq& asked, PinewickGame::AliveRes& answer);
  void brag(std::int64_t player, std::int32_t score, std::int32_t hole);
  void gossip();
  void describe(const Neighbour& neighbour, PinewickCommon::PlayerProfile& profile);
  void describeOwn(std::int64_t player, PinewickCommon::PlayerProfile& profile);
  void remember(const PinewickRTNetClass::ZRGameResult& result, bool isDuel, bool isTie, std::int32_t hole,
                std::vector<std::int64_t> others);
  void returnStake();

  mutable std::mutex _lock;  // guards everything below
  Storage _storage;
  const std::uint16_t _battlePort, _communityPort;
  const GameTables _tables;
  ClanBook _book{_storage, _tables};
  ActivePlayer _player{_tables, _book};
  Players _players{_storage, _player, _book};
  Tournaments _tournaments{_player, _players, _book};
  Leagues _leagues{_player, _players};
  Challenges _challenges{_player, _players};
  NearPin _nearPin{_player, _players};
  PremiumPass _pass{_player, _players};
  Missions _missions{_player, _pass, _leagues};
  Bags _bags{_player, _book, _missions};
  Clans _clans{_player, _players, _book, _tournaments, _bags};
  ClanLeague _clanLeague{_player, _book, _clans, _bags};
  Chests _chests{_player, _missions, _leagues};
  Gifts _gifts{_player, _pass};
  Wheels _wheels{_player};
  PiggyBanks _banks{_player};
  Events _events{_player};
  Shop _shop{_player, _bags, _banks, _tournaments};
  DailyPackages _dailyPackages{_player, _shop};

  struct Match {
    PinewickCommon::ZRGameMode Mode{};
    std::int32_t Tour = 0;
    std::vector<std::int64_t> Others;
    std::int32_t PerfectShots = 0;  // perfect full swings
    Maybe<std::int32_t> OverPar;    // strokes over par on the last hole
  };
  bool isDone(const golf::TbMission& mission, const Match& match) const;
  std::int32_t endMissions(const Match& match, PinewickRTNetClass::ZRGameResult& result) const;
  std::map<std::int64_t, Match> _playing;  // matches to which players may come back

  struct FriendsRoom {
    PinewickCommon::FriendRoom Room;
    std::vector<std::int64_t> Invited;
  };
  struct Brag {
    PinewickCommon::SocialCongratulation News;
    std::set<std::int64_t> Told, Congratulators;
  };
  std::map<std::uint64_t, FriendsRoom> _friendsRooms;
  std::vector<Brag> _brags;
  std::map<std::int64_t, std::vector<std::int64_t>> _applause;  // for each player: who has congratulated him
  std::map<std::int64_t, std::int32_t> _invitedTo;  // for players on their way into a friend's room: its tour

  GameServer _server;  // last: its thread uses everything above
};

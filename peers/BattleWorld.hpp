#pragma once

#include <chrono>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>

#include "engine/DateTime.hpp"
#include "engine/maths/Vector.hpp"
#include "peers/GolferTurn.hpp"
#include "protocol/battle/HoleInfo.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/SwingInfo.hpp"

// The missions that a match of this mode has. A player who does one earns its gold, however the match ends.
std::vector<std::int32_t> MissionsOf(PinewickCommon::ZRGameMode mode);

// What a battle server has to know of the game. All functions are called on the server's thread.
struct BattleWorld {
  // How well each hole has been played since the server runs. Contests near the pin have the number with a minus.
  using HoleRecords = std::map<std::int32_t, PinewickRTNetClass::NtHoleInfo>;
  Ptr<HoleRecords> Records = Ptr<HoleRecords>::Make();

  struct Rules {
    std::size_t Players = 2;
    std::int32_t Rounds = 1;
    std::int32_t Par = 4;
    int MostShots = 10;                 // in modes where players take turns
    std::int32_t Stake = 0;             // gold that each player has paid to take part
    std::int32_t StrokeFee = 0;         // gold that each one still out pays, after every turn, to each one in the cup
    float LeastWind = 2, MostWind = 2;  // m/s
    float Mercy = 0;                    // how much golfers hold back for a beginner: 1 in his first match
    Vector3 Pin;                        // place of the pin on this round's hole
  };
  // Fills in the hole of a round and all that follows from it. The room tells mode, tour, round, its first player, and
  // a hole if one was wished for.
  std::function<Rules(PinewickRTNetClass::RsGameRoomInfo&)> DescribeRoom;
  std::function<void(PinewickRTNetClass::ZRPlayerInfo&)> DescribePlayer;  // fills in a player whose id is known
  struct Shot {
    const PinewickRTNetClass::SwingInfo& Swing;
    std::int32_t Number;  // number of the shot on this hole, from 1
    std::int32_t Par;
    float ToPin;        // m from the ball to the pin afterwards
    std::int32_t Ball;  // the one that this shot has used up; 0 where the last one was played on

    float Length() const;  // m
  };
  // Called when a match has been found for a player. He may come back until he gets his result, or leaves for good.
  std::function<void(std::int64_t player, const std::vector<std::int64_t>& everybody)> BeginMatch;
  std::function<void(std::int64_t player)> LeaveMatch;
  // Marks the missions that a player has done, in a room about which he is told.
  std::function<void(std::int64_t player, PinewickRTNetClass::RsGameRoomInfo&)> RecallMissions;
  std::function<void(std::int64_t player, const Shot& shot)> EndShot;
  // Called when a hole has ended for a player, with his strokes over par.
  std::function<void(std::int64_t player, std::int32_t overPar)> EndHole;
  // Fills in what a player's final place brings him, in a match of so many players of whom `sharing` have this place.
  std::function<void(PinewickRTNetClass::ZRGameResult&, std::int32_t players, std::int32_t sharing, std::int32_t hole)>
      Reward;
  // The same for a golfer, who keeps nothing of it: the other players see what his place is worth.
  std::function<void(PinewickRTNetClass::ZRGameResult&, std::int32_t players, std::int32_t sharing,
                     const PinewickRTNetClass::RsGameRoomInfo&)>
      AddPrizes;
  // Called when a room of friends has changed.
  std::function<void(const PinewickRTNetClass::RsGameRoomInfo&)> TellFriends;
  // The room in which a friend waits for this player already, although the player wants to invite him; 0 for none.
  std::function<std::uint64_t(std::int64_t player, const PinewickRTNetClass::RsGameRoomInfo& wish)> RoomOfFriend;

  // Asks somebody elsewhere to join a game whose player has waited alone for a moment. False when nobody was asked.
  std::function<bool(const PinewickRTNetClass::RsGameRoomInfo&)> Invite;

  // Thinks for the golfers on empty places. Without this function they let their turns pass.
  ::AskGolfer AskGolfer;

  // The clock of the rooms. A test moves one of its own; its golfers would still go by the one on the wall.
  using Clock = std::chrono::steady_clock;
  std::function<Clock::time_point()> Now = &Clock::now;

  // How many rooms there were in earlier runs. Holes, winds and rivals depend on the number of a room, so that no
  // evening is like the one before.
  std::uint64_t RoomsBefore = 0;

  TimeSpan Courtesy = TimeSpan::FromSeconds(1);     // before somebody is invited
  TimeSpan Patience = TimeSpan::FromSeconds(3);     // before computers take the empty seats
  TimeSpan Pause = TimeSpan::FromSeconds(7);        // between two holes, to see the results
  TimeSpan ShotLimit = TimeSpan::FromSeconds(40);   // for a shot, from the setup on
  TimeSpan HoleLimit = TimeSpan::FromSeconds(120);  // for a hole that all play at once
  TimeSpan LoadLimit = TimeSpan::FromSeconds(60);   // for the others, once somebody has loaded the hole
  double Pace = 1;                                  // how much faster than real time the players see balls fly
};

// The rules as a content folder has them: holes, rounds and winds, and a bag of simple clubs for everybody.
BattleWorld BattleWorldOf(const std::filesystem::path& content);

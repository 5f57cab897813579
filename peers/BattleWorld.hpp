#pragma once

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

// The missions that a match of this mode carries. Who does one earns its gold, however the match ends.
std::vector<std::int32_t> MissionsOf(PinewickCommon::ZRGameMode mode);

// What a battle server has to know of the game. All of it is asked on the server's thread.
struct BattleWorld {
  // How well each hole has been played since the server runs; those of contests near the pin by negative numbers.
  using HoleRecords = std::map<std::int32_t, PinewickRTNetClass::NtHoleInfo>;
  Ptr<HoleRecords> Records = Ptr<HoleRecords>::Make();

  struct Rules {
    std::size_t Players = 2;
    std::int32_t Rounds = 1;
    std::int32_t Par = 4;
    int MostShots = 10;                 // turn by turn
    std::int32_t Stake = 0;             // gold, that each has paid to take part
    std::int32_t StrokeFee = 0;         // gold, from who still plays to each who is in the cup, after every turn
    float LeastWind = 2, MostWind = 2;  // m/s
    float Mercy = 0;                    // of the golfers, with who is new: 1 in his first match
    Vector3 Pin;                        // of this round's hole
  };
  // The room tells mode, tour, round, its first player, and a hole if one was wished for. The answer fills in the hole
  // and all that follows from it.
  std::function<Rules(PinewickRTNetClass::RsGameRoomInfo&)> DescribeRoom;
  std::function<void(PinewickRTNetClass::ZRPlayerInfo&)> DescribePlayer;  // knows the player's id
  // Whether somebody is the player that he says he is. Without this everybody is believed.
  std::function<bool(std::int64_t player, std::int64_t ticket)> IsSignedIn;
  struct Shot {
    const PinewickRTNetClass::SwingInfo& Swing;
    std::int32_t Number;  // on this hole, from 1
    std::int32_t Par;
    float ToPin;        // m left
    std::int32_t Ball;  // that was struck
  };
  // A match has been found for a player. He may come back to it until he gets his result, or leaves for good.
  std::function<void(std::int64_t player, const std::vector<std::int64_t>& everybody)> BeginMatch;
  std::function<void(std::int64_t player)> LeaveMatch;
  // Marks in a room that is told to a player which of its missions he has done.
  std::function<void(std::int64_t player, PinewickRTNetClass::RsGameRoomInfo&)> RecallMissions;
  std::function<void(std::int64_t player, const Shot& shot)> EndShot;
  // A hole has ended for a player, with so many shots over par.
  std::function<void(std::int64_t player, std::int32_t overPar)> EndHole;
  // What a player's final place among so many brings him, when so many share it.
  std::function<void(PinewickRTNetClass::ZRGameResult&, std::int32_t players, std::int32_t sharing, std::int32_t hole)>
      Reward;
  // The same for a golfer, who keeps nothing of it: the others see what his place is worth.
  std::function<void(PinewickRTNetClass::ZRGameResult&, std::int32_t players, std::int32_t sharing,
                     const PinewickRTNetClass::RsGameRoomInfo&)>
      AddPrizes;
  // The room of friends has changed.
  std::function<void(const PinewickRTNetClass::RsGameRoomInfo&)> TellFriends;
  // The room in which one of those whom a player wants to invite waits for him already; 0 for none.
  std::function<std::uint64_t(std::int64_t player, const PinewickRTNetClass::RsGameRoomInfo& wish)> RoomOfFriend;

  // Asks somebody elsewhere to join a game whose player has waited alone for a moment. False when nobody was asked.
  std::function<bool(const PinewickRTNetClass::RsGameRoomInfo&)> Invite;

  // Who plays for empty places. Without anybody they let their turns pass.
  ::AskGolfer AskGolfer;

  // How many rooms there were in earlier runs. Holes, winds and rivals go by the number of a room, so that no evening
  // is like the one before.
  std::uint64_t RoomsBefore = 0;

  TimeSpan Courtesy = TimeSpan::FromSeconds(1);     // before somebody is invited
  TimeSpan Patience = TimeSpan::FromSeconds(3);     // before computers take the empty seats
  TimeSpan Pause = TimeSpan::FromSeconds(7);        // between two holes, for their results
  TimeSpan ShotLimit = TimeSpan::FromSeconds(40);   // for a shot, from the setup on
  TimeSpan HoleLimit = TimeSpan::FromSeconds(120);  // for a hole that all play at once
  TimeSpan LoadLimit = TimeSpan::FromSeconds(60);   // for the others, once somebody has loaded the hole
  double Pace = 1;                                  // how much faster than real time its players see balls fly
};

// The holes, rounds and winds of a content folder, and a bag of simple clubs for everybody.
BattleWorld BattleWorldOf(const std::filesystem::path& content);

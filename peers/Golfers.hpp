#pragma once

#include <chrono>
#include <cstdint>
#include <deque>
#include <functional>
#include <future>
#include <map>

#include "engine/maths/Random.hpp"
#include "peers/GolferTurn.hpp"
#include "protocol/battle/GolfData.hpp"
#include "protocol/battle/PlayerInfo.hpp"

namespace PinewickRTNetClass {
struct NtSetupShot;
struct RsGameRoomInfo;
}  // namespace PinewickRTNetClass

// Play for the empty places of a room. They look, aim, draw back and let go in the rhythm of people, and the room hears
// of their shots as of every player's.
class Golfers {
 public:
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;
  using Send = std::function<void(std::int64_t player, const Packet& packet)>;

  // The golfers play `pace` times as fast as life. Without `ask` they let their turns pass.
  Golfers(AskGolfer ask, float pace, std::uint64_t room) : _ask(std::move(ask)), _pace(pace), _luck(room) {}

  bool CanPlay() const { return bool(_ask); }
  // Makes a golfer for a seat, with a name, a face and a country, and about as many trophies; another one for each.
  PinewickRTNetClass::ZRPlayerInfo Invite(std::uint8_t seat, std::int32_t trophies) const;
  // Makes a golfer of a friend who exists only on the game server, and is there according to it. None for anybody else.
  static Maybe<PinewickRTNetClass::ZRPlayerInfo> Friend(std::int64_t player);

  // `mercy` is 1 for a player who has never played, and 0 for all others.
  void BeginHole(const PinewickRTNetClass::RsGameRoomInfo& room, float mercy);
  // Begins a golfer's turn. He thinks less when he is waited for.
  void TakeTurn(const PinewickRTNetClass::ZRPlayerInfo& player, const PinewickRTNetClass::NtSetupShot& setup,
                bool isWaitedFor);
  // Sends the packets that are due by now. Called often.
  void Tick(const Send& send);

 private:
  using Clock = std::chrono::steady_clock;

  struct Move {
    Clock::time_point When;
    Packet What;
  };
  struct Golfer {
    bool IsOnTee = true;
    Vector3 Ball;
    std::uint8_t Shot = 0;  // number of the shot, from 1
    float Patience = 1;     // how long the golfer takes for a stroke
    Clock::time_point Start;
    std::future<GolferStroke> Thought;
    std::deque<Move> Moves;
  };

  void plan(std::int64_t player, Golfer& golfer, const GolferStroke& stroke);
  bool next(std::int64_t& player, Packet& packet);

  AskGolfer _ask;
  float _pace;
  Random _luck;
  std::int32_t _hole = 0, _tour = 0;
  float _mercy = 0;
  float _calm = 1;  // how many times as long golfers take while a player is still on the hole
  Clock::time_point _holeStart;
  std::map<std::int64_t, Golfer> _golfers;
};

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

// Those who play for the empty places of a room. They look, aim, draw back and let go in the rhythm of people, and the
// room hears of it as it hears of every player's shots.
class Golfers {
 public:
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;
  using Send = std::function<void(std::int64_t player, const Packet& packet)>;

  // `pace` times as fast as life. Without anybody to ask they let their turns pass.
  Golfers(AskGolfer ask, float pace, std::uint64_t room) : _ask(std::move(ask)), _pace(pace), _luck(room) {}

  bool CanPlay() const { return bool(_ask); }
  // Somebody with a name, a face and a country, and about as many trophies; another one for each seat.
  PinewickRTNetClass::ZRPlayerInfo Invite(std::uint8_t seat, std::int32_t trophies) const;
  // A friend of whom the game server says that he is there. None for anybody else.
  static Maybe<PinewickRTNetClass::ZRPlayerInfo> Friend(std::int64_t player);

  // `mercy` is 1 for those who have never played, and 0 for everybody else.
  void BeginHole(const PinewickRTNetClass::RsGameRoomInfo& room, float mercy);
  // Who is waited for thinks less.
  void TakeTurn(const PinewickRTNetClass::ZRPlayerInfo& player, const PinewickRTNetClass::NtSetupShot& setup,
                bool isWaitedFor);
  // Often: sends what is due by now.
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
    std::uint8_t Shot = 0;  // from 1
    float Patience = 1;     // how long he takes over a stroke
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
  float _calm = 1;  // how many times as long they take where nobody waits for them
  Clock::time_point _holeStart;
  std::map<std::int64_t, Golfer> _golfers;
};

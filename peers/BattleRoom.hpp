#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <vector>

#include "engine/maths/Random.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "peers/BattleWorld.hpp"
#include "peers/Golfers.hpp"
#include "protocol/battle/HolePackets.hpp"

namespace PinewickRTNetClass {
struct NtBallFlightSync;
struct NtTakeShotComplete;
struct RqRoomChat;
}  // namespace PinewickRTNetClass

// The referee of a match. The room seats the players, passes on what they do, says whose shot it is, and counts, from
// the first hole to the last; when several are first after that, the one who comes nearest to the pin wins. Golfers
// fill the empty places.
class BattleRoom {
 public:
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;
  using Post = std::function<void(std::int64_t player, const Packet& packet)>;

  BattleRoom(PinewickRTNetClass::RsGameRoomInfo info, const BattleWorld& world, Post post);

  bool IsWaiting() const { return _info.RoomState == ZRGameRoomState::WAIT; }
  bool IsOver() const { return _info.RoomState == ZRGameRoomState::GAME_END; }
  const PinewickRTNetClass::RsGameRoomInfo& Info() const { return _info; }

  void Enter(PinewickRTNetClass::ZRPlayerInfo player);
  void Start();  // golfers take the empty seats
  void Receive(std::int64_t player, const Packet& packet);
  // Looks at the clock. Called often while anybody is there.
  void Tick();

  bool HasPlayer(std::int64_t player) const;  // whether the player is here, or may come back
  bool IsDeserted() const;
  void Lose(std::int64_t player);  // the player's connection has ended
  void Return(std::int64_t player);
  void Quit(std::int64_t player);  // the player leaves for good

 private:
  using Clock = BattleWorld::Clock;

  struct Seat {
    PinewickRTNetClass::ZRPlayerInfo Player;
    bool IsHere = true;
    bool HasLeft = false;       // the player has left for good
    bool IsOut = false;         // the player has his result, while others play on for the first place
    bool IsComingBack = false;  // the player comes back as soon as the next hole begins
    Clock::time_point Gone;     // when the player's connection was lost
    bool HasLoaded = false;
    bool IsWaitingForCountdown = false;

    // On this hole
    bool IsShooting = false;  // true from the start of this player's shot until the ball rests
    bool IsDone = false;
    int Shots = 0;  // shots taken on this hole
    int TimeOvers = 0;
    bool IsHoled = false;
    std::int32_t EndTime = 0;  // ms
    float Distance = 0;        // from the ball to the pin
    Clock::time_point ShotStart;
    float MoveTime = 0;  // how long everybody sees the ball of the last shot move, in ms
    PinewickRTNetClass::NtInGamePlayerShotProcess Known;  // told to players who come back

    // In the whole match
    bool HasPlayed = false;                           // the player has taken a shot of his own
    Maybe<PinewickRTNetClass::ZRGameResult> Settled;  // the result of a player who has given up
    std::int32_t AllShots = 0, AllOverPar = 0;
    std::int64_t AllTime = 0;        // ms
    std::int32_t Won = 0, Paid = 0;  // gold for strokes

    std::int32_t Ball() const, Bag() const;  // the ball and the bag with which the player plays
    void UseBall();
    PinewickRTNetClass::ResultEquipItem Equipment() const;
  };

  template <class T, class Fill>
  void tell(std::int64_t player, Fill fill) const {
    const auto packet = Ptr<T>::Make();
    fill(*packet);
    _post(player, packet);
  }
  template <class T, class Fill>
  void tellAll(Fill fill) const {
    for (const Seat& seat : _seats) {
      if (seat.IsHere) tell<T>(seat.Player.UserUID, fill);
    }
  }
  void passOn(std::int64_t from, const Packet& packet) const;
  Seat* find(std::int64_t player);
  void later(TimeSpan delay, std::function<void()> action);
  bool isNearPin() const { return _info.byCreateMode == PinewickRTNetClass::ZRCreateMode::NEAR_PIN; }
  bool isForOneShot() const { return isNearPin() || PinewickCommon::IsNearPinChallenge(_info.byGameMode); }

  bool isAmongFriends() const { return _info.byCreateMode == PinewickRTNetClass::ZRCreateMode::WITH_FRIEND; }
  std::uint8_t freeSlot() const;
  void equip(PinewickRTNetClass::ZRPlayerInfo& golfer) const;
  void seatFriends();
  void welcome(std::int64_t player) const;
  void enterHole();
  void loaded(Seat& seat);
  void checkReady();
  static bool isIn(const Seat& seat) { return !seat.HasLeft && !seat.IsOut; }
  void bringBack(Seat& seat);
  void resumeClocks();
  double secondsSince(Clock::time_point time) const;

  // --- Shot by shot (BattleReferee.cpp)
  void clearHole();
  void begin();
  std::int32_t pastTime() const;  // ms
  struct Wind {
    float Speed, Direction;
  };
  const Wind& windOf(int shot);
  void setUp(Seat& seat);
  void startClock(Seat& seat) const;
  void fly(Seat& seat, const Ptr<PinewickRTNetClass::NtTakeShotComplete>& shot);
  static bool isFlying(const Seat& seat);
  // Whether everybody looks at the ball that flies, and at nothing else.
  bool isFollowed() const { return PinewickCommon::IsOneVsOne(_info.byGameMode); }
  void rest(Seat& seat, const Ptr<PinewickRTNetClass::NtBallFlightSync>& ball);
  void bringToRest(Seat& seat);
  void pass(Seat& seat);
  int mostShots() const;  // that a player may take on the hole
  void next(Seat& seat);
  bool payStrokes(int turn);
  void turnAfter(const Seat& seat);
  void finish(Seat& seat, PinewickRTNetClass::PlayCompleteType why);
  // The records of the hole that is played.
  PinewickRTNetClass::NtHoleInfo& records() const;
  void record(const Seat& seat) const;
  void finishBeaten();
  bool isLeftAlone() const;
  bool winByDefault();
  void endSoon();
  double limitOf(const Seat& seat) const;  // seconds from the start of a shot, or of the ball's flight
  void judge();
  void tellClocks() const;

  // --- The end of a hole
  struct Place {
    Seat* Player;
    std::uint8_t Rank;  // equal players share one
  };
  void end();
  void count(Seat& seat) const;
  std::vector<Place> ranking();
  PinewickRTNetClass::ZRGameResult resultOf(const Place& place) const;
  enum : std::int32_t { Doubles, DoesNotDouble };  // codes of a player's answer
  void bet(Seat& seat, bool doubles);
  bool isStakeDoubled() const;
  std::int32_t bettingGold(bool hasWon) const;
  void forfeit(Seat& seat);
  void settle(Seat& seat);
  void tellEnd(const std::vector<Place>& places, std::function<bool(const Place&)> isOver) const;
  void goOn(PinewickRTNetClass::ZRCreateMode mode);

  void leave(Seat& seat);
  void welcomeFriend(std::int64_t player) const;
  void tellFriends() const;
  void chat(std::int64_t from, const PinewickRTNetClass::RqRoomChat& words) const;

  PinewickRTNetClass::RsGameRoomInfo _info;
  const BattleWorld& _world;
  Post _post;
  BattleWorld::Rules _rules;
  bool _isTurnByTurn;
  std::vector<Seat> _seats;
  Golfers _golfers;
  Random _weather;
  std::vector<Wind> _winds;  // of this hole: for everybody's first shot, everybody's second one …
  bool _areAllLoaded = false;
  Clock::time_point _firstLoaded;
  Clock::time_point _start;     // start of the hole
  Clock::time_point _lastTold;  // when the clocks were told last
  Clock::time_point _due;
  std::function<void()> _then;  // the next step, due at that time
};

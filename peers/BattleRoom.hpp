#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <vector>

#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"

// The referee of one hole. It passes on what the players do, says whose shot it is, and counts. Who isn't there, and
// the computers that fill a room, let their turns pass.
class BattleRoom {
 public:
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;
  using Post = std::function<void(std::int64_t player, const Packet& packet)>;

  static constexpr int MaxShots = 10;

  BattleRoom(PinewickRTNetClass::RsGameRoomInfo info, Post post);

  bool IsWaiting() const { return _info.RoomState == ZRGameRoomState::WAIT; }
  const PinewickRTNetClass::RsGameRoomInfo& Info() const { return _info; }

  void Enter(PinewickRTNetClass::ZRPlayerInfo player);
  void Start();  // computers take the empty seats
  void Receive(std::int64_t player, const Packet& packet);

  bool HasPlayer(std::int64_t player) const;
  bool IsDeserted() const;
  void Lose(std::int64_t player);  // the connection
  void Return(std::int64_t player);

 private:
  struct Seat {
    PinewickRTNetClass::ZRPlayerInfo Player;
    bool IsHere = true;
    bool HasLoaded = false;
    bool IsWaitingForCountdown = false;
    bool IsShooting = false;
    bool IsDone = false;
    int Shots = 0;
    Ptr<PinewickRTNetClass::NtSetupShot> Setup;
    Ptr<PinewickRTNetClass::SwingInfo> LastShot;
  };

  template <class T, class Fill>
  void tell(std::int64_t player, Fill fill) const;
  template <class T, class Fill>
  void tellAll(Fill fill) const;
  void passOn(std::int64_t from, const Packet& packet) const;
  bool all(bool Seat::*flag) const;
  Seat* find(std::int64_t player);

  void begin();
  void setUp(Seat& seat);
  void pass(Seat& seat);
  void next(Seat& seat);
  void end();
  void leave(Seat& seat);
  void chat(std::int64_t from, const PinewickRTNetClass::RqRoomChat& words) const;
  std::int32_t pastTime() const;

  PinewickRTNetClass::RsGameRoomInfo _info;
  Post _post;
  std::size_t _places;
  bool _isTurnByTurn;
  std::vector<Seat> _seats;
  std::chrono::steady_clock::time_point _start;
};

#pragma once

#include <cstdint>

#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/maths/Vector.hpp"

class Player;
namespace PinewickRTNetClass {
struct GolfDataBase;
}

// All that a match asks of the views that show it, and tells them. By itself it knows none; src/shot puts its answers
// there, and so can a test.
class ViewsHost {
 public:
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;

  virtual ~ViewsHost() = default;

  // --- What is seen
  virtual bool IsFocusingPlayer(std::int64_t /*player*/) { return false; }  // on the full screen
  virtual bool HasSeenTheEnd() { return false; }  // somebody looks, and sees no last ball drop any more
  // Where another player's ball is seen to lie, and whether his packets count for more.
  virtual Maybe<Vector3> BallPos(std::int64_t /*player*/) { return {}; }
  virtual bool UsesPacketPos() { return true; }

  // --- Packets
  virtual void ProcessPacket() {}  // all that wait with the players and may go
  virtual bool CanProcess(const Packet&) { return true; }
  virtual void StopProcessPacket() {}

  // --- What a player has changed
  virtual void ChangeBall(const Player&) {}  // before a shot that allows it
  virtual void EquipBall(const Player&) {}
  virtual void ShowBall(const Player&) {}  // on the course
  virtual void ChangeSpin(const Player&) {}
  virtual bool TakeSpecialBall() { return false; }  // one was chosen since the last shot; it says so once
};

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
  virtual bool HasSeenTheEnd() { return false; }  // a view is there, and no last ball is still to be seen dropping
  // Where another player's ball is shown, and whether the place in his packets counts for more.
  virtual Maybe<Vector3> BallPos(std::int64_t /*player*/) { return {}; }
  virtual bool UsesPacketPos() { return true; }

  // --- Packets
  virtual void ProcessPacket() {}  // all that wait with the players and may go
  virtual bool CanProcess(const Packet&) { return true; }
  virtual void StopProcessPacket() {}

  // --- What a player has changed
  virtual void ChangeBall(const Player&) {}  // offers the balls before a shot that allows a change
  virtual void EquipBall(const Player&) {}
  virtual void ShowBall(const Player&) {}  // on the course
  virtual void ChangeSpin(const Player&) {}
  // Whether a special ball was chosen since the last shot; true only once.
  virtual bool TakeSpecialBall() { return false; }
};

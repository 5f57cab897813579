#pragma once

#include <cstdint>

#include "battle/PacketHandlers.hpp"
#include "engine/SceneObject.hpp"
#include "foundation/SingletonMono.hpp"

// The balls of the other players on the course. It gets the packets of those whom no view watches, and passes on to the
// match what concerns everybody.
class UiBallMarkController : public SingletonMono<UiBallMarkController> {
 public:
  UiBallMarkController();

  bool CanProcess([[maybe_unused]] std::int64_t player) const { return true; }
  void ProcessPacket(const Ptr<PinewickRTNetClass::GolfDataBase>& packet, bool useTimeOffset);

  // Where a player's ball is seen to lie; nothing for a player without one.
  Maybe<Vector3> BallPos([[maybe_unused]] std::int64_t player) const { return {}; }
  void ResetBall([[maybe_unused]] std::int64_t player, Vector3) {}
  void SetBallObject([[maybe_unused]] std::int64_t player, Ref<SceneObject>) {}
  void ActiveBallMesh([[maybe_unused]] std::int64_t player) {}
  void StopAllBallMove() {}
  void WhenResult() {}
  void ShowAllBallRenderer([[maybe_unused]] bool show) {}
  void SetAllBallsTranslucent([[maybe_unused]] bool translucent) {}

 private:
  PinewickRTNetClass::PacketHandlers _handlers;
};

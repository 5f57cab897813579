#pragma once

#include <cstdint>
#include <deque>

#include "engine/RoutineSlot.hpp"
#include "foundation/SingletonEventTrigger.hpp"
#include "swing/boards/UiBallSelectBoard.hpp"

class Player;

// The board on which a player chooses the spin of the next full swing: a pad with the ball's picture and a mark on it.
// Around it stand the choice of the ball and what that ball can do. The other players see all of it move.
class UIBallSpin : public SingletonEventTrigger<UIBallSpin> {
 public:
  Ref<UiBallSelectBoard> uiBallSelectBoard;
  FIELDS(uiBallSelectBoard)

  // --- Open or closed
  void Initialize() {}
  void ShowSpinUi(bool show, [[maybe_unused]] bool activeBallSelect) { SetActive(show); }
  void ResetSpinUi([[maybe_unused]] bool sendUpdate) {}
  bool IsBallSpinBoardOn() const { return Object().IsActive(); }
  void ShowBallSpinPivot([[maybe_unused]] bool show) {}
  Signal<bool> WhenActiveChange;
  Signal<bool> NowSpinDraging;

  // --- Whose board it is
  void SetTarget([[maybe_unused]] std::int64_t player) {}
  void BallSelectSetTarget(const Player&) {}
  // After a player was heard to do something on the boards.
  void OnReceivePacket(const Player&) {}
  void OnReceiveChangeBallPacket(const Player&) {}
  void OnReceiveEquipBallPacket(const Player&) {}

  // A ball that was chosen while its board was closed shows on the course when the camera moves on: every camera state
  // calls this as it begins.
  void DequeueSimulatorBallChangeEvent() {}
  void WhenBagIdxChanged() {}
};

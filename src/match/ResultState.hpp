#pragma once

#include "engine/Enum.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/Ptr.hpp"
#include "ui/SceneBase.hpp"

namespace PinewickRTNetClass {
struct NtEndGame;
}

// What a match leaves to the state that shows its results, before the scene changes there.
class ResultState : public SceneBase {
 public:
  // How the match stands: decided; the last hole was nobody's; tied, so that the nearest to the pin wins; decided that
  // way; between two rounds.
  ENUM_MEMBER(ResultBoardType, std::int32_t, WinOnePlayer, HoleOutFail, NearPinEnter, NearPinResult, ResultError)
  using Packet = Ptr<PinewickRTNetClass::NtEndGame>;

  // Takes the results: sorts them by rank, and gives the player his gold.
  virtual void SetResult(const Packet& packet) = 0;
  virtual void SetResultBoardType(ResultBoardType type) = 0;

  static inline PerRuntime<Packet> lastEndGame;  // stays after the exit
};

#pragma once

#include "engine/PerRuntime.hpp"
#include "foundation/SingletonMono.hpp"

namespace golf {
class Simulator;
}

// Owns the two views of a match scene: the one on the full screen, and the one that observes another player.
class SimulatorManager : public SingletonMono<SimulatorManager> {
 public:
  // --- How flights are computed, for the whole process
  static inline PerRuntime<bool> USE_LOW_PRECISION_WHEN_DRAG;      // coarse guides while a finger moves the aim
  static inline PerRuntime<float> TRAJECTORY_PRECISION{100};       // ms, the step of such a guide
  static inline PerRuntime<bool> SEND_FIREDATA_OVER_TIME;          // an own shot in pieces, one a frame
  static inline PerRuntime<int> SEND_FIREDATA_FRAME_DIVISION{15};  // steps in such a piece
  static inline PerRuntime<bool> DRAGUI_WITH_FIREDATA_CALC;        // the gauge moves on meanwhile

  Ref<golf::Simulator> mFocusing;
  Ref<golf::Simulator> mObserving;
  FIELDS(mFocusing, mObserving)

  bool IsMyPlayerFocusing() const;

  void OnWake() override;
};

#pragma once

#include "foundation/SingletonMono.hpp"

namespace golf {
class Simulator;
}

// Owns the two views of a match scene: the one on the full screen, and the one that observes another player.
class SimulatorManager : public SingletonMono<SimulatorManager> {
 public:
  // --- How flights are computed, for the whole process
  static inline bool USE_LOW_PRECISION_WHEN_DRAG = false;  // coarse guides while a finger moves the aim
  static inline float TRAJECTORY_PRECISION = 100;          // ms, the step of such a guide
  static inline bool SEND_FIREDATA_OVER_TIME = false;      // an own shot in pieces, one a frame
  static inline int SEND_FIREDATA_FRAME_DIVISION = 15;     // steps in such a piece
  static inline bool DRAGUI_WITH_FIREDATA_CALC = false;    // the gauge moves on meanwhile

  Ref<golf::Simulator> mFocusing;
  Ref<golf::Simulator> mObserving;
  FIELDS(mFocusing, mObserving)

  bool IsMyPlayerFocusing() const;

  void OnWake() override;
};

#pragma once

#include <utility>

#include "engine/Component.hpp"

// Holds one routine at a time: starting another one stops the one before.
class RoutineSlot {
 public:
  // Takes what Component::StartRoutine takes.
  template <class Work>
  RoutineHandle Start(Component& host, Work routine) {
    Stop();
    const int change = _change;
    RoutineHandle started = host.StartRoutine(std::move(routine));
    if (change == _change) {
      _held = started;
    } else {  // the routine's first step has stopped or replaced it
      started.Stop();
    }
    return started;
  }
  void Stop() {
    ++_change;
    std::exchange(_held, {}).Stop();
  }
  bool IsRunning() const { return _held.IsRunning(); }
  // Goes on at once, skipping what the routine waits for. False when there is none or it has ended.
  bool Step() { return _held.Step(); }

 private:
  RoutineHandle _held;
  int _change = 0;
};

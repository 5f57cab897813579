#pragma once

#include <utility>

#include "engine/Component.hpp"
#include "engine/Ref.hpp"

// Runs one routine at a time on a component that all helpers share.
class CoroutineHelper {
 public:
  static void InitHolder(Component& host) { mCoroutineHoler = host; }

  // Stops the routine that is held and holds the new one. Takes what Component::StartRoutine takes.
  template <class Work>
  RoutineHandle Start(Work routine) {
    Stop();
    const int change = mChange;
    RoutineHandle started = mCoroutineHoler->StartRoutine(std::move(routine));
    if (change != mChange) {  // its first step stopped or replaced it
      started.Stop();
    } else if (started.IsRunning()) {
      mCoroutine = started;
    }
    return started;
  }

  void Stop() {
    ++mChange;
    std::exchange(mCoroutine, {}).Stop();
  }

  // Takes the routine one step further, whatever it waits for. False when there is none or it has ended.
  bool MoveNext() { return mCoroutine.Step(); }

 private:
  static inline Ref<Component> mCoroutineHoler;

  RoutineHandle mCoroutine;
  int mChange = 0;
};

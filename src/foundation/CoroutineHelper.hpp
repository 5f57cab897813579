#pragma once

#include <utility>

#include "engine/Component.hpp"
#include "engine/Ref.hpp"
#include "engine/RoutineSlot.hpp"

// Runs one routine at a time on a component that all helpers share.
class CoroutineHelper {
 public:
  static void InitHolder(Component& host) { mCoroutineHoler = host; }

  // Stops the routine that is held and holds the new one. Takes what Component::StartRoutine takes.
  template <class Work>
  RoutineHandle Start(Work routine) {
    return mCoroutine.Start(*mCoroutineHoler, std::move(routine));
  }
  void Stop() { mCoroutine.Stop(); }

  // Takes the routine one step further, whatever it waits for. False when there is none or it has ended.
  bool MoveNext() { return mCoroutine.Step(); }

 private:
  static inline Ref<Component> mCoroutineHoler;
  RoutineSlot mCoroutine;
};

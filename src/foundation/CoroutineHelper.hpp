#pragma once

#include <utility>

#include "engine/Component.hpp"
#include "engine/Ref.hpp"
#include "engine/RoutineSlot.hpp"

// Runs one routine at a time on a component that all helpers share.
class CoroutineHelper {
 public:
  static void InitHolder(Component& host) { _coroutineHoler = host; }

  // Stops the routine that is held and holds the new one. Takes what Component::StartRoutine takes.
  template <class Work>
  RoutineHandle Start(Work routine) {
    return _coroutine.Start(*_coroutineHoler, std::move(routine));
  }
  void Stop() { _coroutine.Stop(); }
  bool IsRunning() const { return _coroutine.IsRunning(); }

  // Takes the routine one step further, whatever it waits for. False when there is none or it has ended.
  bool MoveNext() { return _coroutine.Step(); }

 private:
  static inline Ref<Component> _coroutineHoler;
  RoutineSlot _coroutine;
};

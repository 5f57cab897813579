/*
 * Leaves the clean-up of singletons to the runtime.
 */
#include "foundation/Singleton.hpp"

#include <utility>

#include "engine/Runtime.hpp"

void AnySingleton::atEnd(void (*forget)()) { Runtime::AtEnd(forget); }

void AnySingleton::dropLater(std::shared_ptr<void> old) {
  // The callback does nothing but own the old manager, which lives until the callback is
  // destroyed.
  Runtime::Post([old = std::move(old)] {});
}

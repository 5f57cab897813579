/*
 * Holds the object through two posts, one made inside the other; without a running Runtime it is
 * let go at once.
 */
#include "ui/Lingering.hpp"

#include "engine/Runtime.hpp"

void Linger(std::shared_ptr<void> last) {
  if (Runtime::IsRunning()) Runtime::Post([last = std::move(last)] { Runtime::Post([last] {}); });
}

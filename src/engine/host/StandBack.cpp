/*
 * Sets the nice value of the calling thread, not of the whole process.
 */
#include "engine/host/StandBack.hpp"

#include <sys/resource.h>
#include <unistd.h>

void StandBack() {
  constexpr int back = 10;
  ::setpriority(PRIO_PROCESS, id_t(::gettid()), back);
}

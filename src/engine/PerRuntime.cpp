/*
 * Objects enter a linked list when constructed and leave it when destroyed; ResetAll walks it,
 * newest first.
 */
#include "engine/PerRuntime.hpp"

// Null before any constructor runs, so static objects of other files can join in any order.
static PerRuntimeBase* all = nullptr;

PerRuntimeBase::PerRuntimeBase() : _next(std::exchange(all, this)) {}

PerRuntimeBase::~PerRuntimeBase() {
  PerRuntimeBase** place = &all;
  while (*place != this) place = &(*place)->_next;
  *place = _next;
}

void PerRuntimeBase::ResetAll() {
  for (PerRuntimeBase* one = all; one != nullptr; one = one->_next) one->Reset();
}

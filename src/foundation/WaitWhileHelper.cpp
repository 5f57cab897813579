/*
 * Arms the state that copies of a wait share, and answers at each poll whether it still goes on.
 */
#include "foundation/WaitWhileHelper.hpp"

#include "engine/Time.hpp"

void WaitWhileHelper::Init(float waitTime, Condition wait) {
  _state->WaitTime = waitTime;
  _state->While = std::move(wait);
  _state->StartTime = Time::Real().Ticks;
}

bool WaitWhileHelper::State::KeepWaiting() const {
  // Asked first, so it can end even a wait that has neither a time limit nor a condition.
  if (Skip && Skip()) return false;
  const TimeSpan elapsed{Time::Real().Ticks - StartTime};
  if (WaitTime > 0 && WaitTime <= float(elapsed.TotalSeconds())) return false;
  return !While || While();
}

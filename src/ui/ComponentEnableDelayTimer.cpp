/*
 * On each enabling, keeps the component off until the delay is over; with a delay of 0 or less it
 * is on at once.
 */
#include "ui/ComponentEnableDelayTimer.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"

COMPONENT(ComponentEnableDelayTimer)

void ComponentEnableDelayTimer::enable(bool on) {
  if (component) component->SetEnabled(on);
}

void ComponentEnableDelayTimer::OnEnable() {
  enable(delayTimeSec <= 0);
  if (delayTimeSec > 0) _timerDisposable = After(delayTimeSec, [this] { enable(true); });
}

/*
 * Registers the three components, whose behaviour stands in the header.
 */
#include "match/UiObservingInfo.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(UiObservingInfo)
COMPONENT(UiObservingInfoTimerView)
COMPONENT(UINotReactionInObserving)

/*
 * Registers the component, whose one behaviour stands in its class.
 */
#include "ui/EmptyDragFunction.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(EmptyDragFunction)

/*
 * Registers the component; what it does is in the header.
 */
#include "ui/ActiveFalseWhenPublish.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(ActiveFalseWhenPublish)

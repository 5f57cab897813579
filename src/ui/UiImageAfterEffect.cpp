/*
 * Registers the component, which has no methods of its own.
 */
#include "ui/UiImageAfterEffect.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(UiImageAfterEffect)

/*
 * Registers the component, which adds nothing to its singleton base.
 */
#include "ui/UiLobbyPopupParent.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(UiLobbyPopupParent)

#pragma once

#include "foundation/SingletonMono.hpp"

// Popups of the home screen stand below this.
class UiLobbyPopupParent : public SingletonMono<UiLobbyPopupParent> {};

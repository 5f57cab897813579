#pragma once

#include "foundation/SingletonMono.hpp"

// The options that a player has during a match.
class UiIngameOptionPopUp : public SingletonMono<UiIngameOptionPopUp> {
 public:
  // Closes the popup when it is open.
  void ShowOptionPopup() {}
  void CloseAndSetCantOpen() {}
};

/*
 * Passes the camera's changes on to the in-game display, where each one puts the carry display
 * into its own mode; while the display or the part concerned is absent, that step is left out.
 */
#include "view3d/states/StateDisplay.hpp"

#include "hud/UIHoleIcon.hpp"
#include "hud/UIInGameBase.hpp"

namespace golf {

static void showCarry(UICarryInfo::SET_STATE state) {
  const auto hud = UIInGameBase::Instance();
  if (hud && hud->uiCarryInfo) hud->uiCarryInfo->Toggle(state);
}

void StateDisplay::AimBegins() {
  const auto hud = UIInGameBase::Instance();
  if (hud && hud->holeIcon) hud->holeIcon->ShowData(false);
  showCarry(UICarryInfo::SET_STATE::CAM_MODE);
}

void StateDisplay::SwingBegins() { showCarry(UICarryInfo::SET_STATE::SHOT_MODE); }
void StateDisplay::PuttBegins() { showCarry(UICarryInfo::SET_STATE::CLOSE); }

}  // namespace golf

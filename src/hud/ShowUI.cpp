/*
 * Switches the aim control of the focused simulator and the in-game display on or off together,
 * and passes over whichever of them doesn't exist at the moment.
 */
#include "hud/ShowUI.hpp"

#include "engine/SceneObject.hpp"
#include "hud/UIInGameBase.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "swing/AimControler.hpp"

void ShowUI::Show(bool show) {
  const Ref<SimulatorManager>& simulators = SimulatorManager::Instance();
  if (simulators && simulators->mFocusing && simulators->mFocusing->mAimControler) {
    simulators->mFocusing->mAimControler->SetActive(show);
  }
  if (UIInGameBase::Instance()) UIInGameBase::Instance()->SetActive(show);
}

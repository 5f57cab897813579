/*
 * Shows and hides the tabs of the home screen, by switching the whole object or only its canvas,
 * and for the bag through its view model.
 */
#include "screens/home/UiMenu_Base.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiMenu_Base)
COMPONENT(UiMenu_PremiumPass)
COMPONENT(UiMenu_Bag)
COMPONENT(UiMenu_Closed, "Home/Closed")

HOME_TAB(UiMenu_PremiumPass, PremiumPass)
HOME_TAB(UiMenu_Bag, Bag)

void UiMenu_Base::show(bool active) {
  // With notDisable the object stays on, and the two canvas hooks run instead.
  if (!notDisable) return SetActive(active);
  if (!canvas) return;
  canvas->SetEnabled(active);
  active ? WhenCanvasActive() : WhenCanvasInActive();
}

void UiMenu_Base::OnClickBackButton() {
  if (const auto& menu = UiHomeMenuSelector::Instance()) menu->OnMenuItemSelected(MenuType::Home);
}

void UiMenu_Bag::OnMenuSelected() {
  _isOpen = true;
  TheModels().SafeResolve<BagViewModel>()->SetVisible(true);
}

void UiMenu_Bag::OnMenuDeselect() {
  // The flag is cleared as it is read, so OnDestroyed after a deselect doesn't touch the model
  // again.
  if (std::exchange(_isOpen, false)) TheModels().SafeResolve<BagViewModel>()->SetVisible(false);
}

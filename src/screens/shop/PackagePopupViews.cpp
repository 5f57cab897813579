/*
 * Ties the parts of a package popup to its model. Follow sends both buttons and the back button to
 * OnClickCloseButton, fills the pages when the model becomes visible, and fills them again when
 * the deals change meanwhile.
 */
#include "screens/shop/PackagePopupViews.hpp"

#include "engine/ComponentKind.hpp"
#include "ui/SceneParts.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(PackagePopup, "Home/PackagePopup")
PACKAGE_VIEW(BeginnerPackagePopupView, "Home/PackagePopup")
PACKAGE_VIEW(WeekendPackagePopupView, "Home/PackagePopup")
PACKAGE_VIEW(ScrewPackagePopupView, "Home/PackagePopup")
PACKAGE_VIEW(TournamentPackagePopupView, "Home/TournamentPackagePopup")
PACKAGE_VIEW(TourOpenPackagePopupView, "Home/PackagePopup")

void PackagePopup::Follow(const Ptr<PackagePopupViewModel>& model) {
  const auto close = [model] { model->OnClickCloseButton(); };
  const auto deals = TheModels().SafeResolve<ShopTourDealGroupViewModel>();
  Listen(closeButton->Clicked, close);
  Listen(besideButton->Clicked, close);
  backButton->RegisterBackButtonEvent(close);
  Listen(model->VisibleProperty(), [this, model](bool visible) {
    if (!visible) return;
    // The pages must be filled before one can be chosen. If there was nothing to fill them with,
    // the model is closed again by now.
    show(*model);
    pages->pages->GoToPage(0);
    pages->ChangePage(model->FocusItemIndex());
  });
  // A change of the deals keeps away from the focus, which is applied only on opening.
  Listen(deals->WhenShopDatasChanged, [this, model](int) {
    if (model->Visible()) show(*model);
  });
}

// Shows the packages. The popup closes when the last one is gone.
void PackagePopup::show(PackagePopupViewModel& model) {
  const auto deals = model.ShopDatas();
  deals.empty() ? model.OnClickCloseButton() : pages->Show(deals);
}

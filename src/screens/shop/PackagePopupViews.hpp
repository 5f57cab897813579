/*
 * Gives the package popups one common view. When its frame has loaded, PackagePopupView takes the
 * PackagePopup component from it and hands over the model; from then on the component does the
 * work. The classes at the end differ only in their model.
 */
#pragma once

#include "screens/shop/PackagePopupModels.hpp"
#include "screens/shop/ShopDealPages.hpp"
#include "ui/BackButton.hpp"
#include "ui/View.hpp"

// What all popups of packages have in common.
class PackagePopup : public Component {
 public:
  Ref<Button> besideButton;  // fills the screen behind the packages
  Ref<ShopDealPages> pages;
  Ref<Button> closeButton;
  Ref<BackButtonHandler> backButton;
  FIELDS(besideButton, pages, closeButton, backButton)

  void Follow(const Ptr<PackagePopupViewModel>& model);

 private:
  // Takes a model that it may change, because it closes the popup when no packages are left.
  void show(PackagePopupViewModel& model);
};

template <class Model>
class PackagePopupView : public View<Model> {
 protected:
  // The base class depends on the template parameter, so its members need "this->", and Get needs
  // "template" to be read as a template. A bare Model would mean the type.
  void OnFrameLoad() override { this->Frame()->template Get<PackagePopup>()->Follow(this->Model); }
};

class BeginnerPackagePopupView : public PackagePopupView<BeginnerPackagePopupViewModel> {};
class WeekendPackagePopupView : public PackagePopupView<WeekendPackagePopupViewModel> {};
class ScrewPackagePopupView : public PackagePopupView<ScrewPackagePopupViewModel> {};
class TournamentPackagePopupView : public PackagePopupView<TournamentPackagePopupViewModel> {};
class TourOpenPackagePopupView : public PackagePopupView<TourOpenPackagePopupViewModel> {};

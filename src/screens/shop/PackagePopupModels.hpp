#pragma once

#include "screens/shop/ShopTourDealGroupViewModel.hpp"

namespace PackagePopups {
// The packages of a category on offer now; of tour deals those of one sub-category. None for money without a store.
ShopTourDealGroupViewModel::Deals DealsOf(PinewickCommon::ShopCategory category,
                                          TourDealCategory tourDeal = TourDealCategory::None);
// Opens the popup about an offer, with the package of a shop item in front. Nothing for a category without a popup.
void Open(PinewickCommon::ShopCategory category, std::int32_t subCategory, std::int32_t shopIndex);
}  // namespace PackagePopups

// A popup over the home screen that offers the packages of one category. It closes when one was bought; then the next
// offer that waits may come.
class PackagePopupViewModel : public ViewModel {
 public:
  using Deals = ShopTourDealGroupViewModel::Deals;

  explicit PackagePopupViewModel(PinewickCommon::ShopCategory category) : _category(category) {}

  virtual Deals ShopDatas() const { return PackagePopups::DealsOf(_category); }
  // Opens the popup with the package of a shop item in front. Without any packages it stays closed.
  void VisibleAndFocus(std::int32_t shopIndex);
  std::int32_t FocusItemIndex() const { return _focus; }
  void OnClickCloseButton();

  void Dispose() override { _answers.Clear(); }

 protected:
  Subscriptions _answers;

 private:
  const PinewickCommon::ShopCategory _category;
  std::int32_t _focus = 0;
};

class BeginnerPackagePopupViewModel : public PackagePopupViewModel {
 public:
  BeginnerPackagePopupViewModel();
};

// Offers clubs, mostly at weekends.
class WeekendPackagePopupViewModel : public PackagePopupViewModel {
 public:
  WeekendPackagePopupViewModel();
};

class ScrewPackagePopupViewModel : public PackagePopupViewModel {
 public:
  ScrewPackagePopupViewModel();
};

// Offers one kind of tour deals at a time.
class TournamentPackagePopupViewModel : public PackagePopupViewModel {
 public:
  TournamentPackagePopupViewModel();

  void Show(TourDealCategory tourDeal, std::int32_t shopIndex);
  Deals ShopDatas() const override;

 private:
  void introduce();

  TourDealCategory _tourDeal = TourDealCategory::TournamentOpenPackage;
  Subscription _turn;  // to open by itself
};

// Offers the one package for a tour that has just opened.
class TourOpenPackagePopupViewModel : public PackagePopupViewModel {
 public:
  TourOpenPackagePopupViewModel();

  void SetTourDeal(std::int32_t shopIndex) { _shopIndex = shopIndex; }
  Deals ShopDatas() const override;

 private:
  std::int32_t _shopIndex = 0;
};

#pragma once

#include <vector>

#include "screens/shop/ShopTourDealEx.hpp"
#include "ui/TapGuard.hpp"
#include "ui/ViewModel.hpp"

// The packages that are on offer for a time, for all screens that show any: the shop, its popups, the banners and icons
// of the home screen.
class ShopTourDealGroupViewModel : public ViewModel {
 public:
  using Deals = std::vector<Ptr<ShopTourDealEx>>;

  ShopTourDealGroupViewModel();
  ~ShopTourDealGroupViewModel() override;

  const Deals& ShopTourDeals() const { return _deals; }
  Property<int> WhenShopDatasChanged;  // counts the changes, so that a new listener hears of the deals at once
  Signal<> WhenSecondPassed;           // for screens that show how long the packages last

  // What the server has said of an item; null when it isn't on offer.
  const PinewickGame::ShopPackageDeal* FindPackageDeal(std::int32_t shopIndex) const;

  // Asks the player in a popup whether he wants to buy the package, or takes him to the store.
  void OnClick(std::int32_t shopIndex);

  void Dispose() override;

 private:
  void rebuild();
  void whenBought(std::int32_t shopIndex, std::int32_t purchaseCount);
  void tick();
  void changed() { WhenShopDatasChanged = WhenShopDatasChanged + 1; }

  Deals _deals;
  std::vector<PinewickGame::ShopPackageDeal> _packageDeals;
  TapGuard _taps{0.5};
  Subscriptions _answers;
};

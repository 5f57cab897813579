#pragma once

#include <cstdint>

#include "engine/Ptr.hpp"
#include "ui/ViewModel.hpp"

struct ShopData;

// Sells another bag.
class ClubBagBuyPopupViewModel : public ViewModel {
 public:
  ClubBagBuyPopupViewModel();
  const Ptr<::ShopData>& ShopData() const { return _shopData; }  // none while the bag isn't on sale
  void OnBuyButtonClicked();

 private:
  Ptr<::ShopData> _shopData;
};

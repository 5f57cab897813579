#pragma once

#include <cstdint>
#include <string>

#include "ui/TapGuard.hpp"
#include "ui/ViewModel.hpp"

// Sells keys for the star chests of the tours. Any screen opens it.
class KeyBuyPopupViewModel : public ViewModel {
 public:
  static constexpr std::int32_t FirstPackage = 14001, Packages = 3;  // in the shop
  static bool IsKeyPackage(std::int32_t shopIdx) {
    return shopIdx >= FirstPackage && shopIdx < FirstPackage + Packages;
  }

  static std::int32_t GetKeyPrice(std::int32_t shopIdx);        // in gems
  static std::int32_t GetKeyAmountValue(std::int32_t shopIdx);  // how many keys
  static std::string GetKeyValuationKey(std::int32_t shopIdx);  // key of the text that praises the item

  void OnBuyButtonClick(std::int32_t shopIdx);

 private:
  TapGuard _taps{0.5};
};

#pragma once

#include "screens/shop/ShopBuyModel.hpp"

struct ShopData;
namespace PinewickRTNetClass {
struct NtEndGame;
}

// Gold at half the price, for a player who has lost a match that costs gold. It can be had again after some hours, or
// when he can't pay the next match. It outlives the home screen, to hear of the end of matches.
class SpecialGoldViewModel : public ShopBuyModel {
 public:
  SpecialGoldViewModel();

  Ptr<::ShopData> ShopData;       // none while there is no offer
  bool IsAllInPackageOn = false;  // whether the player gets the offer because he can't pay

  void OnClickBuyButton() override;
  void Dispose() override;

 protected:
  void buy(const golf::TbShop& row) override;

 private:
  void whenEnded(const Ptr<PinewickRTNetClass::NtEndGame>& end);
  void offer();
  bool mayBuy();
  bool hasWon(const PinewickRTNetClass::NtEndGame& end) const;

  double _resetTime = 0;  // in seconds since the start
  std::int32_t _purchaseCount = 0;
  bool _isQueued = false;  // the offer was shown, or will be
  Subscriptions _events;
};

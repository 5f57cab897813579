#pragma once

#include <map>
#include <string>

#include "engine/Maybe.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"
#include "sdk/IAP.hpp"

// Buys goods in the store of the device, and has the game server hand out what was paid for.
class IAPController : public Singleton<IAPController> {
 public:
  using PurchaseResultCode = Norvik::IAP::PurchaseResultCode;

  // Asks the store for the products of the shop, once.
  void Init();
  // As the store writes it; nothing for what it doesn't sell.
  Maybe<std::string> TryGetPriceString(std::int32_t shopIndex) const;
  void PurchaseProduct(std::int32_t shopIndex);
  // Asks for goods that were paid for before the game ended. Only at home, and once the store has named its products.
  void SendShopCashProductsToReceiveReq() const;

  Signal<PurchaseResultCode> OnPurchaseEnd;  // however it ended
  // Nothing may be touched while the store works.
  Property<bool> WhenNeedMaskChanged;

 protected:
  void OnInstance() override;

 private:
  void whenPurchased(PurchaseResultCode code);

  std::map<std::string, Norvik::IAPProduct> _products;  // by their names in the store
  bool _isInitialized = false;
  Subscription _paid;
};

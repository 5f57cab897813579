#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"
#include "sdk/IAP.hpp"

namespace PinewickGame {
enum class ProtocolId : std::int32_t;
}
namespace golf {
struct TbMarketProduct;
}
struct RequestEnd;

// The one way on which real money is spent. The store takes it; then the game server is asked what was paid for, and
// each of these products is claimed with the request of its category. What was paid for and not claimed, because the
// game ended or the line broke, is claimed the next time the player comes home.
class IAPController : public Singleton<IAPController> {
 public:
  using PurchaseResultCode = Norvik::IAP::PurchaseResultCode;

  // Asks the store for the products of the shop.
  void Init();
  // Whether the store is there and sells something. Without a store nothing is offered for real money.
  bool IsInitialized() const { return _isInitialized; }

  // What the store says of a shop item; null for an item that it doesn't sell.
  const Norvik::IAPProduct* ProductOf(std::int32_t shopIndex) const;
  // The price as the store writes it.
  Maybe<std::string> TryGetPriceString(std::int32_t shopIndex) const;

  void PurchaseProduct(std::int32_t shopIndex);
  void PurchaseProduct(const std::string& productName);
  Signal<PurchaseResultCode> OnPurchaseEnd;  // a purchase has ended, in whatever way
  // The player has read that everything he paid for has come. Names the last request that brought some of it.
  Signal<PinewickGame::ProtocolId> WhenBuySuccess;
  // Whether a mask is needed: nothing may be touched while the store works.
  Property<bool> WhenNeedMaskChanged;

  // Asks the game server for what was paid for. Only at home, and once the store has named its products; else false.
  bool SendShopCashProductsToReceiveReq(bool isAppStart = false);
  // The same for a player who is back from a search, if a receipt was found good meanwhile.
  void ClaimMissed();
  // Whether something that was paid for is on its way.
  bool IsClaiming() const { return !_claims.empty(); }

 protected:
  void OnInstance() override;

 private:
  struct Claim {
    PinewickGame::ProtocolId Request;
    std::int32_t ShopIndex;
  };

  void whenProductsCame(const std::vector<Norvik::IAPProduct>& products);
  void purchase(const std::string& productName);
  void whenPurchased(PurchaseResultCode code, bool isPaid);
  void whenListCame(std::vector<std::int32_t> paid);
  void claim(const std::vector<std::int32_t>& paid);
  void whenClaimEnded(const RequestEnd& end);

  std::map<std::string, Norvik::IAPProduct> _products;  // by their names in the store
  bool _isInitialized = false;

  // Purchases that were left over when the game started are only claimed once the player has read of them.
  enum class StartupClaim : std::uint8_t { None, Requested, Settled } _startupClaim = StartupClaim::None;
  std::vector<std::int32_t> _leftOver;  // claimed when the player has read of them
  std::vector<Claim> _claims;           // requests that are on their way
  bool _hasFailedClaim = false;
  bool _isClaimMissed = false;  // a purchase succeeded away from home
  Subscription _startup;
  Subscriptions _answers;
};

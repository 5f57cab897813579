#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Bytes.hpp"
#include "engine/Callback.hpp"
#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"
#include "protocol/norvik/Enums.hpp"

namespace Norvik {

// A product that can be bought, as its buyer sees it.
struct IAPProduct {
  std::string productId;
  std::string title;
  std::string price;  // as the store writes the price; priceOnly is the number in it
  std::string description;
  std::string currencyCode;
  double priceOnly = 0;

  std::string ToString() const;  // for the log
};

// Purchases with real money. The common server checks each receipt and says once that it is good; only then the store
// hears that the goods are delivered. A purchase that was interrupted on the way is finished at the next start.
class IAP {
 public:
  ENUM_MEMBER(PurchaseResultCode, std::int32_t, PURCHASE_SUCCESS, PURCHASE_FAIL, PURCHASE_USER_CANCEL,
              PURCHASE_INVALID_RECEIPT, PURCHASE_DEFERRED, PURCHASE_UNKNOWN_PRODUCT_ID)
  // Whether a purchase is a new one or is done again. The receipts are checked alike.
  ENUM_MEMBER(IAPOperationMode, std::int32_t, Normal, Repurchase)
  // The text of a failure after which the buyer has paid, and gets his goods as soon as the server answers.
  static constexpr std::string_view ServerIsSilent = "network error";
  using Data = Maybe<Bytes>;  // what the server says of a purchase: an encoded PurchasedInfo
  // Brings whether the store can be used, whether earlier purchases were finished now, and the last of them.
  using OnInitialized = Callback<bool, bool, Data>;
  // Called once for each product of a receipt, also for later purchases until another caller comes.
  using OnPurchaseCompletion = Callback<PurchaseResultCode, Data, std::string>;
  using OnProducts = Callback<std::vector<IAPProduct>>;

  // The store that this build belongs to.
  static MarketType GetMarketType() { return MarketType::GooglePlay; }

  static void init(const std::vector<std::string>& skus, const Maybe<std::vector<std::string>>& skusForSubscription,
                   const OnInitialized& completeHandler, IAPOperationMode mode = IAPOperationMode::Normal);
  // Brings at once what the store has told of these products.
  static void requestProductData(const std::vector<std::string>& productIdentifiers, const OnProducts& handler);
  static void purchaseProduct(const std::string& productId, const OnPurchaseCompletion& completionHandler);
  // Does nothing: this store gives back by itself what was bought for good, and `completionHandler` is never called. A
  // purchase is no longer waited for.
  static void restoreCompletedTransactions(const Callback<std::string>& completionHandler);
  static bool isConnected() { return true; }
  // Describes the device, for a report about a purchase.
  static std::string GetAndroidDebugInfo();
};

}  // namespace Norvik

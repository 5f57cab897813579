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

// What can be bought, as its buyer sees it.
struct IAPProduct {
  std::string productId;
  std::string title;
  std::string price;  // as the store writes it; its number is priceOnly
  std::string description;
  std::string currencyCode;
  double priceOnly = 0;

  std::string ToString() const;  // for the log
};

// Purchases with real money. The common server checks each receipt and says once that it is good; only then the store
// hears that the goods are delivered. What was interrupted on the way is finished at the next start.
class IAP {
 public:
  ENUM_MEMBER(PurchaseResultCode, std::int32_t, PURCHASE_SUCCESS, PURCHASE_FAIL, PURCHASE_USER_CANCEL,
              PURCHASE_INVALID_RECEIPT, PURCHASE_DEFERRED, PURCHASE_UNKNOWN_PRODUCT_ID)
  // Whether a purchase is a new one or is done again. The receipts are checked alike.
  ENUM_MEMBER(IAPOperationMode, std::int32_t, Normal, Repurchase)
  // The text of a failure after which the buyer has paid, and gets his goods as soon as the server answers.
  static constexpr std::string_view ServerIsSilent = "network error";
  using Data = Maybe<Bytes>;  // what the server says of a purchase: an encoded PurchasedInfo
  // Whether the store can be used, whether purchases of earlier were finished, and the last of them.
  using OnInitialized = Callback<bool, bool, Data>;
  // Once for each product of a receipt, also after later purchases until the next caller comes.
  using OnPurchaseCompletion = Callback<PurchaseResultCode, Data, std::string>;
  using OnProducts = Callback<std::vector<IAPProduct>>;

  // The store that this build belongs to.
  static MarketType GetMarketType() { return MarketType::GooglePlay; }

  static void init(const std::vector<std::string>& skus, const Maybe<std::vector<std::string>>& skusForSubscription,
                   const OnInitialized& completeHandler, IAPOperationMode mode = IAPOperationMode::Normal);
  // Those that the store knows, at once.
  static void requestProductData(const std::vector<std::string>& productIdentifiers, const OnProducts& handler);
  static void purchaseProduct(const std::string& productId, const OnPurchaseCompletion& completionHandler);
  // This store gives back by itself what was bought for good: nobody is ever called. A purchase is no longer waited
  // for.
  static void restoreCompletedTransactions(const Callback<std::string>& completionHandler);
  static bool isConnected() { return true; }
  // Of the device, for a report about a purchase.
  static std::string GetAndroidDebugInfo();
};

}  // namespace Norvik

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Enum.hpp"
#include "engine/Fields.hpp"

// What the store tells, as JSON with these names.
namespace GooglePlayStore {

ENUM(BillingResponseCode, std::int32_t, SERVICE_TIMEOUT = -3, FEATURE_NOT_SUPPORTED, SERVICE_DISCONNECTED, OK,
     USER_CANCELED, SERVICE_UNAVAILABLE, BILLING_UNAVAILABLE, ITEM_UNAVAILABLE, DEVELOPER_ERROR, ERROR,
     ITEM_ALREADY_OWNED, ITEM_NOT_OWNED)

struct IABProduct {
  std::string Sku;  // id of the product
  std::string Title;
  std::string Price;  // price as the store writes it for this player
  std::string Description;
  std::string PriceCurrencyCode;
  double PriceAmountMicros = 0;  // millionths of the currency's unit
  std::string Type = "inapp";    // "subs" for a subscription
  FIELDS(Sku, Title, Price, Description, PriceCurrencyCode, PriceAmountMicros, Type)
};

struct IABPurchase {
  std::string OriginalJson;
  std::string PackageName;
  std::string OrderId;
  std::string ProductId;
  std::string PurchaseToken;
  bool IsAutoRenewing = false;
  FIELDS(OriginalJson, PackageName, OrderId, ProductId, PurchaseToken, IsAutoRenewing)
};

struct IABProductDetailsList {
  std::vector<IABProduct> Arrays;
  FIELDS(Arrays)
};

struct IABPurchaseList {
  BillingResponseCode BillingResult{};
  std::vector<IABPurchase> Arrays;
  FIELDS(BillingResult, Arrays)
};

}  // namespace GooglePlayStore

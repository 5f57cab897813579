#include "peers/Store.hpp"

#include "engine/host/RandomBytes.hpp"
#include "engine/text/Json.hpp"
#include "engine/text/Text.hpp"

using namespace GooglePlayStore;

std::string Store::PriceOf(const std::string& productId) const {
  const auto price = _prices.find(productId);
  return price == _prices.end() ? "" : FormatText("{0:N2} €", price->second);
}

void Store::QueryProductDetails() {
  IABProductDetailsList answer;
  for (const auto& [id, type] : _asked) {
    const auto price = _prices.find(id);
    if (price == _prices.end()) continue;
    answer.Arrays.push_back({id, id, PriceOf(id), "", "EUR", double(price->second) * 1'000'000, type});
  }
  tell("OnProductDetailsResponse", ToJson(answer));
}

IABPurchase Store::purchaseOf(const std::string& productId) const {
  const std::string order = _purchases.GetText(productId);
  return {"{}", "golf", order, productId, "token of " + order};
}

void Store::LaunchBillingFlow(const std::string& productId, const std::string&) {
  IABPurchaseList answer{NextPurchase};
  if (!_prices.contains(productId)) answer.BillingResult = Code::ITEM_UNAVAILABLE;
  if (Holds(productId)) answer.BillingResult = Code::ITEM_ALREADY_OWNED;
  if (answer.BillingResult == Code::OK) {
    _purchases.SetText(productId, "order " + RandomHex());
    if (_purchases.Save()) {
      answer.Arrays.push_back(purchaseOf(productId));
      // Nobody pays for an order that may be forgotten.
    } else {
      _purchases.Delete(productId);
      answer.BillingResult = Code::ERROR;
    }
  }
  tell("OnPurchasesUpdated", ToJson(answer));
}

void Store::Consume(const std::string& productId) {
  const bool isOwned = Holds(productId);
  _purchases.Delete(productId);
  _purchases.Save();
  tell("OnConsumeResponse", isOwned ? Code::OK : Code::ITEM_NOT_OWNED);
}

void Store::QueryPurchases(const std::string& type) {
  IABPurchaseList answer{Code::OK};
  for (const auto& [id, price] : _prices) {
    if (type == "inapp" && Holds(id)) answer.Arrays.push_back(purchaseOf(id));
  }
  tell("OnQueryPurchasesResponse", ToJson(answer));
}

#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "engine/host/Preferences.hpp"
#include "sdk/InAppBilling.hpp"

// The store of this machine. Everything can be had for nothing. Purchases that aren't consumed yet are kept in a file,
// if there is one. For the main thread.
class Store : public InAppBilling {
 public:
  // `prices` has the price of each product.
  explicit Store(std::map<std::string, float> prices, const std::filesystem::path& file = {})
      : _prices(std::move(prices)), _purchases(file.empty() ? Preferences() : Preferences(file)) {}

  Code NextPurchase = Code::OK;  // what the player does when he is asked to pay

  void Connect() override { tell("OnBillingSetupFinished", Code::OK); }
  void ClearProducts() override { _asked.clear(); }
  void AddProduct(const std::string& productId, const std::string& type) override { _asked[productId] = type; }
  void QueryProductDetails() override;
  void LaunchBillingFlow(const std::string& productId, const std::string& accountId) override;
  void Consume(const std::string& productId) override;
  void Acknowledge(const std::string& productId) override { Consume(productId); }
  void QueryPurchases(const std::string& type) override;

  bool Holds(const std::string& productId) const { return _purchases.Has(productId); }
  std::string PriceOf(const std::string& productId) const;  // empty for a product that isn't sold

 private:
  GooglePlayStore::IABPurchase purchaseOf(const std::string& productId) const;

  std::map<std::string, float> _prices;
  std::map<std::string, std::string> _asked;  // type of each product
  Preferences _purchases;                     // order of each product
};

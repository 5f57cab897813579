#pragma once

#include <string>

#include "sdk/IABPurchase.hpp"

// The store of the device. It answers with messages to the object "NorvikGoogleIAB", whose operations are those of
// IABManager; the comment at each function names its answer. This base class sells nothing.
class InAppBilling {
 public:
  virtual ~InAppBilling() = default;

  virtual void Connect();  // OnBillingSetupFinished
  virtual void ClearProducts() {}
  virtual void AddProduct([[maybe_unused]] const std::string& productId, [[maybe_unused]] const std::string& type) {}
  virtual void QueryProductDetails() {}  // of what was added: OnProductDetailsResponse
  // `accountId` is a digest that tells the store which account buys.
  virtual void LaunchBillingFlow(const std::string& productId, const std::string& accountId);  // OnPurchasesUpdated
  virtual void Consume(const std::string& productId);                                          // OnConsumeResponse
  virtual void Acknowledge(const std::string& productId);  // OnAcknowledgePurchaseResponse
  virtual void QueryPurchases(const std::string& type);    // what wasn't consumed yet: OnQueryPurchasesResponse

  // Whether the player sees the store's question in the game itself.
  virtual bool IsAsking() const { return false; }

 protected:
  using Code = GooglePlayStore::BillingResponseCode;
  static void tell(const std::string& operation, const std::string& text);
  static void tell(const std::string& operation, Code code);
};

/*
 * Joins the game's purchase code with the device's store. Requests go out through the public
 * methods, and the answers come back as messages that are matched by name to the operations. The
 * two sides meet in the callback fields, while the product details stay for later lookups.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/Component.hpp"
#include "engine/Maybe.hpp"
#include "engine/Operations.hpp"
#include "engine/RoutineSlot.hpp"
#include "sdk/IABPurchase.hpp"

namespace GooglePlayStore {

// Talks to the store of the device. Of each kind of question only the last one is answered.
class IABManager : public Component {
 public:
  ENUM_MEMBER(IABResult, std::int32_t, Fail, Success, Cancel)
  using Purchases = Maybe<std::vector<IABPurchase>>;
  using ServiceConnectionCallback = Callback<IABResult>;
  using OnPurchasesUpdatedCallback = Callback<IABResult, Purchases>;
  using OnQueryPurchasesCallback = Callback<Purchases>;

  // GetInstance gives its object this name, and InAppBilling sends its messages to it, so both
  // have to use the same one.
  static constexpr const char* ObjectName = "NorvikGoogleIAB";
  static IABManager& GetInstance();  // made on first use; outlives all scenes

  // Connects to the store, and asks for the details of these products.
  void Connect(std::vector<std::string> skus, const ServiceConnectionCallback& callback,
               Maybe<std::vector<std::string>> skusForSubscription = {});
  // Becomes true as soon as the setup succeeds, when the product details are still on their way.
  bool IsConnected() const { return _isConnected; }
  // The pointer stays valid as long as this component, since entries are neither erased nor
  // replaced.
  const IABProduct* GetProductDetails(const std::string& productId) const;  // null for an unknown product

  // The list of purchases may be missing or empty, so look at it as well as at the result.
  void Purchase(const std::string& sku, const OnPurchasesUpdatedCallback& callback);
  void Consume(const std::string& productId, const Callback<IABResult>& callback = {});
  void AcknowledgePurchase(const std::string& productId, const Callback<IABResult>& callback = {});
  void QueryPurchases(const std::string& type, const OnQueryPurchasesCallback& callback);

  static IABResult GetResult(BillingResponseCode code);

  // --- What the store says
  void OnBillingSetupFinished(const std::string& code);
  // Only the flag changes: known products and waiting callbacks stay.
  void OnBillingServiceDisconnected() { _isConnected = false; }
  void OnProductDetailsResponse(const std::string& json);
  void OnPurchasesUpdated(const std::string& json);
  void OnConsumeResponse(const std::string& code) { report(_onConsumeResponseCallback, code); }
  void OnAcknowledgePurchaseResponse(const std::string& code) { report(_onAcknowledgeResponseCallback, code); }
  void OnQueryPurchasesResponse(const std::string& json);
  // These names have to match the strings that InAppBilling sends, such as "OnConsumeResponse".
  OPERATIONS(OnBillingSetupFinished, OnBillingServiceDisconnected, OnProductDetailsResponse, OnPurchasesUpdated,
             OnConsumeResponse, OnAcknowledgePurchaseResponse, OnQueryPurchasesResponse)

  void OnPause(bool paused) override;

 private:
  static void askForDetails(const std::vector<std::string>& skus, const std::string& type);
  void finishConnection(IABResult result);
  void finishPurchase(IABResult result, const Purchases& purchases);
  // Takes the field itself by reference, as it empties it.
  static void report(Callback<IABResult>& callback, const std::string& code);
  Routine endWithoutAnswer();

  bool _isConnected = false;
  std::vector<std::string> _skus;
  Maybe<std::vector<std::string>> _skusForSubscription;  // subscriptions whose details are still to be asked for
  // By Sku, filled by the rounds for in-app products and for subscriptions alike.
  std::map<std::string, IABProduct> _productDetails;
  ServiceConnectionCallback _serviceConnectionCallback;
  OnPurchasesUpdatedCallback _onPurchasesUpdatedCallback;
  Callback<IABResult> _onConsumeResponseCallback;
  Callback<IABResult> _onAcknowledgeResponseCallback;
  OnQueryPurchasesCallback _onQueryPurchasesCallback;
  // The wait that OnPause starts; a new purchase or the store's answer stops it.
  RoutineSlot _checkPurchaseFlowClosed;
};

}  // namespace GooglePlayStore

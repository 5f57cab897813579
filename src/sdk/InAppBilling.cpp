/*
 * Answers for a store that can't sell. Requests that have a callback waiting in IABManager are
 * answered with BILLING_UNAVAILABLE, so the callback hears a failure, or an empty list for a
 * query, and the game can go on.
 */
#include "sdk/InAppBilling.hpp"

#include "engine/Runtime.hpp"
#include "engine/text/Json.hpp"
#include "sdk/IABManager.hpp"

using GooglePlayStore::IABPurchaseList;

void InAppBilling::tell(const std::string& operation, const std::string& text) {
  Runtime::Current().Send(GooglePlayStore::IABManager::ObjectName, operation, text);
}
// The code travels as a decimal number, which IABManager reads back: BILLING_UNAVAILABLE is sent
// as "3".
void InAppBilling::tell(const std::string& operation, Code code) { tell(operation, std::to_string(Number(code))); }

void InAppBilling::Connect() { tell("OnBillingSetupFinished", Code::BILLING_UNAVAILABLE); }
void InAppBilling::LaunchBillingFlow(const std::string&, const std::string&) {
  tell("OnPurchasesUpdated", ToJson(IABPurchaseList{Code::BILLING_UNAVAILABLE}));
}
void InAppBilling::Consume(const std::string&) { tell("OnConsumeResponse", Code::BILLING_UNAVAILABLE); }
void InAppBilling::Acknowledge(const std::string&) { tell("OnAcknowledgePurchaseResponse", Code::BILLING_UNAVAILABLE); }
void InAppBilling::QueryPurchases(const std::string&) {
  tell("OnQueryPurchasesResponse", ToJson(IABPurchaseList{Code::BILLING_UNAVAILABLE}));
}

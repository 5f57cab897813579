/*
 * Passes the game's purchase requests to the device's store and turns the store's later messages
 * into callbacks. A request first puts its callback into a field, then asks the store; the
 * matching handler reads the answer and hands the result on. Except for queried purchases, the
 * callback leaves its field as it is used, so one request is heard once. Connect starts a chain:
 * the setup, the details of in-app products, then those of subscriptions if there are such, and
 * only then the connection callback.
 */
#include "sdk/IABManager.hpp"

#include <openssl/evp.h>

#include <array>

#include "engine/ComponentKind.hpp"
#include "engine/Guard.hpp"
#include "engine/SceneObject.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/JsonReader.hpp"
#include "engine/text/ParseText.hpp"
#include "sdk/Account.hpp"
#include "sdk/InAppBilling.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/WebClient.hpp"

namespace GooglePlayStore {

COMPONENT(IABManager)

namespace {

InAppBilling& store() { return Host<InAppBilling>(); }
void post(std::function<void()> action) { Norvik::ThreadSafeDispatcher::Instance()->Invoke(std::move(action)); }

// Text that isn't a number counts as SERVICE_TIMEOUT, which GetResult turns into Fail. "0" gives
// OK and "1" gives USER_CANCELED.
BillingResponseCode codeOf(const std::string& text) {
  return BillingResponseCode(TryParseNumber<std::int32_t>(text).ValueOr(Number(BillingResponseCode::SERVICE_TIMEOUT)));
}

// A digest of the player's id: the store knows by it which account buys, but not the account itself.
std::string accountDigest() {
  const auto client = Norvik::WebClient::GetInstance();
  // Without a client the digest is made from the id 0, so a purchase can still be launched.
  const std::string account = Norvik::Account::SuidToString(client ? client->Suid : 0, 4);
  // A SHA-1 digest has 20 bytes, so this array has to hold as many; the text made of it has 40
  // characters.
  std::array<unsigned char, 20> digest{};
  EVP_Digest(account.data(), account.size(), digest.data(), nullptr, EVP_sha1(), nullptr);
  std::string text;
  for (const unsigned char byte : digest) {
    // The upper four bits come first: the byte 0xA7 becomes "a7".
    text += "0123456789abcdef"[byte >> 4];
    text += "0123456789abcdef"[byte & 15];
  }
  return text;
}

}  // namespace

IABManager& IABManager::GetInstance() {
  // Looking for a known instance first keeps a second object with the same name from being made.
  if (const Ref<IABManager> known = SceneObject::FindFirst<IABManager>()) return *known;
  SceneObject& object = SceneObject::Create(ObjectName);
  object.KeepAcrossScenes();
  return object.Add<IABManager>();
}

IABManager::IABResult IABManager::GetResult(BillingResponseCode code) {
  if (code == BillingResponseCode::OK) return IABResult::Success;
  return code == BillingResponseCode::USER_CANCELED ? IABResult::Cancel : IABResult::Fail;
}

void IABManager::report(Callback<IABResult>& callback, const std::string& code) {
  // The callback is taken out of its field now and called later by the dispatcher. A new request
  // of the same kind may fill the field in between without being lost.
  post([heard = std::exchange(callback, {}), result = GetResult(codeOf(code))] { heard(result); });
}

// --- What can be bought

void IABManager::Connect(std::vector<std::string> skus, const ServiceConnectionCallback& callback,
                         Maybe<std::vector<std::string>> skusForSubscription) {
  _skus = std::move(skus);
  _skusForSubscription = std::move(skusForSubscription);
  _serviceConnectionCallback = callback;
  store().Connect();
}

void IABManager::askForDetails(const std::vector<std::string>& skus, const std::string& type) {
  // Both rounds of questions use the same list in the store, so the in-app ids have to go before
  // the subscriptions are added.
  store().ClearProducts();
  for (const std::string& sku : skus) store().AddProduct(sku, type);
  store().QueryProductDetails();
}

void IABManager::OnBillingSetupFinished(const std::string& code) {
  _isConnected = codeOf(code) == BillingResponseCode::OK;
  _isConnected ? askForDetails(_skus, "inapp") : finishConnection(IABResult::Fail);
}

void IABManager::OnProductDetailsResponse(const std::string& json) {
  const bool isRead = Guarded("products of the store", [&] {
    for (IABProduct& product : FromJson<IABProductDetailsList>(json).Arrays) {
      // The first entry for an id stays; a later answer with the same Sku doesn't replace it.
      _productDetails.try_emplace(product.Sku, product);
    }
  });
  // The first answer finds the subscriptions and empties that field, so the second answer ends the
  // connection. An unreadable answer ends it at once with Fail.
  if (!isRead || !_skusForSubscription) return finishConnection(isRead ? IABResult::Success : IABResult::Fail);
  post([skus = *std::exchange(_skusForSubscription, {})] { askForDetails(skus, "subs"); });
}

void IABManager::finishConnection(IABResult result) {
  post([heard = std::exchange(_serviceConnectionCallback, {}), result] { heard(result); });
}

const IABProduct* IABManager::GetProductDetails(const std::string& productId) const {
  const auto found = _productDetails.find(productId);
  return found == _productDetails.end() ? nullptr : &found->second;
}

// --- Buying

void IABManager::Purchase(const std::string& sku, const OnPurchasesUpdatedCallback& callback) {
  // A wait left from an earlier purchase would otherwise report Cancel to the new callback.
  _checkPurchaseFlowClosed.Stop();
  _onPurchasesUpdatedCallback = callback;
  const bool isLaunched = Guarded("purchase", [&] { store().LaunchBillingFlow(sku, accountDigest()); });
  if (!isLaunched) finishPurchase(IABResult::Fail, {});
}

void IABManager::OnPurchasesUpdated(const std::string& json) {
  // Starting from ERROR makes an answer that can't be read end as Fail, with no purchases.
  IABPurchaseList answer{BillingResponseCode::ERROR};
  Guarded("answer to a purchase", [&] { answer = FromJson<IABPurchaseList>(json); });
  _checkPurchaseFlowClosed.Stop();
  finishPurchase(GetResult(answer.BillingResult), answer.Arrays);
}

void IABManager::finishPurchase(IABResult result, const Purchases& purchases) {
  post([heard = std::exchange(_onPurchasesUpdatedCallback, {}), result, purchases] { heard(result, purchases); });
}

// The player has come back from the store, which may say nothing of a purchase. After a pause that counts as cancelled;
// what the store still says later is found at the next start. A question that stands in the game is still open.
void IABManager::OnPause(bool paused) {
  if (paused || !_onPurchasesUpdatedCallback || store().IsAsking()) return;
  _checkPurchaseFlowClosed.Start(*this, endWithoutAnswer());
}

Routine IABManager::endWithoutAnswer() {
  co_await Seconds(5);
  // The field is emptied before the call, so a callback that starts another purchase keeps its new
  // entry.
  std::exchange(_onPurchasesUpdatedCallback, {})(IABResult::Cancel, {});
}

void IABManager::Consume(const std::string& productId, const Callback<IABResult>& callback) {
  _onConsumeResponseCallback = callback;
  store().Consume(productId);
}

void IABManager::AcknowledgePurchase(const std::string& productId, const Callback<IABResult>& callback) {
  _onAcknowledgeResponseCallback = callback;
  store().Acknowledge(productId);
}

void IABManager::QueryPurchases(const std::string& type, const OnQueryPurchasesCallback& callback) {
  _onQueryPurchasesCallback = callback;
  store().QueryPurchases(type);
}

void IABManager::OnQueryPurchasesResponse(const std::string& json) {
  Purchases purchases;
  Guarded("purchases of the store", [&] {
    const auto answer = FromJson<IABPurchaseList>(json);
    // With any other code the list stays empty, so the caller can't tell a failed query from a
    // store that holds nothing.
    if (answer.BillingResult == BillingResponseCode::OK) purchases = answer.Arrays;
  });
  _onQueryPurchasesCallback(purchases);
}

}  // namespace GooglePlayStore

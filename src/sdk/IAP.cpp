/*
 * Takes a purchase from the store to the game server and back. Receipts, whether from a new
 * purchase or from a query for earlier ones, go through sendReceipts to the server, and onReceipt
 * deals with its answer: the verdict on each product decides what the buyer hears and whether the
 * store may finish the purchase. When the server is silent, a timer starts the query again. The
 * handlers, the last purchase and that timer are shared by all these paths, so the order in which
 * they are read and replaced matters.
 */
#include "sdk/IAP.hpp"

#include <map>

#include "engine/PerRuntime.hpp"
#include "engine/Tasks.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "protocol/norvik/Store.hpp"
#include "sdk/IABManager.hpp"
#include "sdk/WebClient.hpp"

namespace Norvik {
namespace {

using Code = IAP::PurchaseResultCode;
using GooglePlayStore::IABManager;
using GooglePlayStore::IABPurchase;
using NorvikGame::ConsumptionState;
using IABResult = IABManager::IABResult;
using ConsumedProducts = Maybe<std::vector<Maybe<NorvikGame::GoogleConsumedProduct>>>;

// Stays after a report, so each product of a receipt can be reported; init and
// restoreCompletedTransactions clear it.
PerRuntime<IAP::OnPurchaseCompletion> purchaseCompletionAction;
PerRuntime<IAP::OnInitialized> initializedAction;
PerRuntime<IAP::IAPOperationMode> operationMode;
// Stays false after a failed connection, so the next init connects again.
PerRuntime<bool> isInitialized;
PerRuntime<IAP::Data> purchasedData;    // the last purchase that counts
// While it is filled, a receipt still waits for the server. It stays filled after its timer has
// fired, until an answer or a new purchase empties it.
PerRuntime<Ptr<Subscription>> nextTry;  // asks a server that was silent to check the receipt again

void reportInitialized(bool result, bool isProcessed, const IAP::Data& data) {
  // The handler is copied and its slot emptied before the call: it hears one result, and may
  // itself call init with a new handler.
  const IAP::OnInitialized handler = *initializedAction;
  initializedAction = IAP::OnInitialized();
  handler(result, isProcessed, data);
}

void reportPurchase(Code code, const std::string& text, const IAP::Data& data = {}) {
  // A copy, as the handler may start another purchase and so replace the slot while it runs.
  const IAP::OnPurchaseCompletion handler = *purchaseCompletionAction;
  handler(code, data, text);
}

// What follows from the server's verdict on a receipt.
struct Verdict {
  Code Report;
  bool IsProcessed;  // the goods wait at the game server
  bool IsFinished;   // the store may forget the purchase
};

// Gives null for a state that isn't in the table. Then process reports nothing and leaves the
// purchase as it is at the store.
const Verdict* verdictOn(ConsumptionState state) {
  static const std::map<ConsumptionState, Verdict> verdicts{
      {ConsumptionState::Yet, {Code::PURCHASE_SUCCESS, true, true}},
      {ConsumptionState::Consumed, {Code::PURCHASE_INVALID_RECEIPT, true, true}},
      {ConsumptionState::Duplicated, {Code::PURCHASE_FAIL, false, true}},
      {ConsumptionState::Canceled, {Code::PURCHASE_FAIL, false, true}},
      {ConsumptionState::Unauthorized, {Code::PURCHASE_FAIL, false, false}},
      {ConsumptionState::Invalid, {Code::PURCHASE_INVALID_RECEIPT, false, false}},
      {ConsumptionState::Unknown, {Code::PURCHASE_FAIL, false, false}},
  };
  const auto found = verdicts.find(state);
  return found == verdicts.end() ? nullptr : &found->second;
}

void finishAtStore(const std::string& productId) {
  IABManager& store = IABManager::GetInstance();
  const GooglePlayStore::IABProduct* product = store.GetProductDetails(productId);
  // A consumed product can be bought again, while an acknowledged one stays owned. A product
  // without known details is acknowledged.
  product != nullptr && product->Type == "inapp" ? store.Consume(productId) : store.AcknowledgePurchase(productId);
}

// Deals with the verdict on a product. True when its goods wait at the game server.
bool process(const NorvikGame::GoogleConsumedProduct& product, const IAP::Data& data, bool wasSilent) {
  // After a silence, a purchase that the server calls finished was finished by the request whose answer got lost.
  const bool isLate = wasSilent && product.ConsumptionState == ConsumptionState::Consumed;
  // Example: Consumed normally reports PURCHASE_INVALID_RECEIPT, but after a silence it is read as
  // Yet, and the buyer hears PURCHASE_SUCCESS.
  const Verdict* verdict = verdictOn(isLate ? ConsumptionState::Yet : product.ConsumptionState);
  if (verdict == nullptr) return false;
  if (verdict->IsProcessed) purchasedData = data;
  // Purchases with an unfinished verdict, such as Unauthorized, aren't closed at the store, so a
  // later query can bring them back.
  if (verdict->IsFinished) finishAtStore(product.ProductId.OrEmpty());
  const bool isGood = verdict->Report == Code::PURCHASE_SUCCESS;
  reportPurchase(verdict->Report, isGood ? "ok" : "verification failed", isGood ? data : IAP::Data());
  return verdict->IsProcessed;
}

void finishEarlierPurchases();

void waitForServer() {
  constexpr float pause = 20;
  nextTry = Ptr<Subscription>::Make(After(pause, &finishEarlierPurchases));
}

// Asks the silent server again later, until it answers, as the buyer has paid. He is told of the silence once.
void tryLater() {
  // Has to be read before waitForServer fills the slot. The first silence finds it empty and is
  // reported; the next one, about 20 seconds later, finds it filled and isn't.
  const bool isTold = bool(*nextTry);
  waitForServer();
  if (!isTold) reportPurchase(Code::PURCHASE_FAIL, std::string(IAP::ServerIsSilent));
  reportInitialized(true, false, {});
}

void onReceipt(WebErrorCode error, const ConsumedProducts& products, const IAP::Data& data) {
  // Returns before the slot is emptied, so tryLater can still see that there was a silence before.
  if (error == WebErrorCode::NETWORK_ERROR) return tryLater();
  // An answer of any other kind ends the waiting, and the old value tells process that an earlier
  // request may have got through.
  const bool wasSilent = bool(std::exchange(*nextTry, {}));
  if (error != WebErrorCode::SUCCESS) {
    const bool isUnknown = error == WebErrorCode::RECEIPT_UNKNOWN_IN_APP_PRODUCT_ID;
    reportPurchase(isUnknown ? Code::PURCHASE_UNKNOWN_PRODUCT_ID : Code::PURCHASE_FAIL,
                   isUnknown                                         ? "unknown product id"
                   : error == WebErrorCode::OTHER_DEVICE_LOGIN_ERROR ? "other device login error"
                                                                     : std::string(IAP::ServerIsSilent));
    return reportInitialized(true, false, {});
  }
  if (!products) {
    reportPurchase(Code::PURCHASE_FAIL, "verification failed");
    return reportInitialized(true, false, purchasedData);
  }
  // Cleared so that the init handler gets data from this answer only, not from an earlier
  // purchase.
  purchasedData = IAP::Data();
  bool isAnyProcessed = false;
  // With |= each product that is present is processed, even after one has counted; || would skip
  // the rest.
  for (const auto& product : *products) isAnyProcessed |= product && process(*product, data, wasSilent);
  reportInitialized(true, isAnyProcessed, purchasedData);
}

void sendReceipts(const std::vector<IABPurchase>& purchases, bool othersWait = false) {
  Log::Info(FormatText("{0} receipts to check, {1}", purchases.size(), EnumName(*operationMode)));
  WebClient::GetInstance()->RequestConsumeGoogleReceipt(
      purchases, [othersWait](WebErrorCode error, const ConsumedProducts& products, const IAP::Data& data) {
        onReceipt(error, products, data);
        // Has to follow onReceipt, which empties the slot and would drop a wait started before it.
        if (othersWait) waitForServer();
      });
}

// Has all receipts checked that the store still holds: those were paid for, and perhaps never delivered.
void finishEarlierPurchases() {
  IABManager::GetInstance().QueryPurchases("inapp", [](const IABManager::Purchases& purchases) {
    // A failed query also brings an empty list, and so is reported like a store without open
    // purchases.
    purchases.OrEmpty().empty() ? reportInitialized(true, false, {}) : sendReceipts(*purchases);
  });
}

}  // namespace

void IAP::init(const std::vector<std::string>& skus, const Maybe<std::vector<std::string>>& skusForSubscription,
               const OnInitialized& completeHandler, IAPOperationMode mode) {
  operationMode = mode;
  purchaseCompletionAction = OnPurchaseCompletion();
  initializedAction = completeHandler;
  // Once connected, only the earlier purchases are looked for again; the product ids given here
  // aren't sent to the store.
  if (isInitialized) return finishEarlierPurchases();
  const auto onConnected = [](IABResult result) {
    isInitialized = result == IABResult::Success;
    // The handler waits for the earlier purchases as well, not just for the connection.
    isInitialized ? finishEarlierPurchases() : reportInitialized(false, false, {});
  };
  IABManager::GetInstance().Connect(skus, onConnected, skusForSubscription);
}

void IAP::requestProductData(const std::vector<std::string>& productIdentifiers, const OnProducts& handler) {
  std::vector<IAPProduct> products;
  for (const std::string& id : productIdentifiers) {
    const GooglePlayStore::IABProduct* known = IABManager::GetInstance().GetProductDetails(id);
    // Products without details from the store are left out, so the list can be shorter than the
    // one asked for.
    if (known == nullptr) continue;
    // Turns millionths into whole units: 4,990,000 becomes 4.99.
    products.push_back({known->Sku, known->Title, known->Price, known->Description, known->PriceCurrencyCode,
                        known->PriceAmountMicros / 1'000'000});
  }
  handler(products);
}

std::string IAPProduct::ToString() const {
  return FormatText("[IAPProduct[: productId: {0}, title: {1}, price: {2}, description: {3}, priceCurrencyCode: {4}]",
                    productId, title, price, description, currencyCode);
}

void IAP::restoreCompletedTransactions(const Callback<std::string>&) {
  purchaseCompletionAction = OnPurchaseCompletion();
}

std::string IAP::GetAndroidDebugInfo() {
  const DeviceFacts& device = Host<DeviceFacts>();
  return "device=" + device.Model + ", locale=" + device.LanguageCode;
}

void IAP::purchaseProduct(const std::string& productId, const OnPurchaseCompletion& completionHandler) {
  purchaseCompletionAction = completionHandler;
  // A receipt that still waits to be checked waits for the end of this purchase, too.
  const bool othersWait = bool(std::exchange(*nextTry, {}));
  IABManager::GetInstance().Purchase(productId, [othersWait](IABResult result, const IABManager::Purchases& purchases) {
    // Success without any purchase has no receipt to check and is reported as a failure below.
    if (result == IABResult::Success && !purchases.OrEmpty().empty()) return sendReceipts(*purchases, othersWait);
    // No receipts are sent on this path, so the wait that was taken away above is started again
    // here.
    if (othersWait) waitForServer();
    reportPurchase(result == IABResult::Cancel ? Code::PURCHASE_USER_CANCEL : Code::PURCHASE_FAIL, "");
  });
}

}  // namespace Norvik

/*
 * Takes a real-money purchase from the store to the goods. Init gives the store its product names,
 * purchase lets the player pay, and after a success the game server is asked what has been paid
 * for. For the products on that list claim sends a request each, and whenClaimEnded strikes them
 * off until none is left. WhenNeedMaskChanged is both the mask and the lock against a second
 * purchase: purchase sets it, and a failure or the arrival of the list releases it. Products left
 * over at startup take the same path, once the player has read a notice.
 */
#include "screens/shop/IAPController.hpp"

#include <algorithm>

#include "engine/Tasks.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/AttributionController.hpp"
#include "gameclient/GameHost.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/Shop.hpp"
#include "screens/shop/ShopPurchasePacketSender.hpp"
#include "sdk/Account.hpp"
#include "sdk/TextManager.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"

using Norvik::Account;
using Norvik::IAP;
using Norvik::TextManager;
using PinewickGame::ShopCashProductsToReceiveRes;

namespace {

// The products of the store that this build belongs to.
std::vector<Ptr<golf::TbMarketProduct>> marketProducts() {
  std::vector<Ptr<golf::TbMarketProduct>> own;
  const auto products = TheTables().MarketProduct();
  if (!products) return own;
  for (const auto& [index, product] : *products) {
    if (product->MarketType == Number(IAP::GetMarketType())) own.push_back(product);
  }
  return own;
}

// Gives an empty name when the item has no product in this store. PurchaseProduct reports such an
// item as unknown.
std::string nameInStore(std::int32_t shopIndex) {
  for (const auto& product : marketProducts()) {
    if (product->ShopIdX == shopIndex) return product->ProductName.OrEmpty();
  }
  return "";
}

bool isOnSale(std::int32_t shopIndex) {
  const auto item = TheTables().ShopDatas.Find(shopIndex);
  return item && item->TbShop->Active;
}

bool isGuest() { return Account::IsGuestAccount() && !Account::IsLoggedInFacebook() && !Account::IsLoggedInAppleId(); }

}  // namespace

void IAPController::OnInstance() {
  _answers += Replies<ShopCashProductsToReceiveRes>().Subscribe([this](const auto& reply) {
    std::vector<std::int32_t> paid;
    if (reply.IsOk()) {
      for (const auto& product : Present(reply.Message->Products)) paid.push_back(product.ShopId);
    }
    // A failed reply is passed on as an empty list, because whenListCame must run in either case
    // to take the mask away.
    whenListCame(std::move(paid));
  });
  _answers += TheNetwork().WhenRequestEnded.Subscribe([this](const RequestEnd& end) { whenClaimEnded(end); });
  _answers +=
      Stream(WhenNeedMaskChanged).SkipFirst().Subscribe([](bool isNeeded) { TheNetwork().MaskForcedOnOff(isNeeded); });
}

// --- The store's products

void IAPController::Init() {
  // As long as no startup claim has gone out, Init may be called again and starts afresh. After
  // that it does nothing.
  if (_startupClaim != StartupClaim::None) return;
  if (const auto& attribution = AttributionController::Instance()) attribution->SubscribeNetworkManager();
  std::vector<std::string> names;
  for (const auto& product : marketProducts()) {
    if (isOnSale(product->ShopIdX)) names.push_back(product->ProductName.OrEmpty());
  }
  _products.clear();
  IAP::init(names, {}, [this, names](bool isThere, bool, const IAP::Data&) {
    // Claims from before are forgotten, so their answers no longer count in whenClaimEnded.
    _claims.clear();
    _isInitialized = isThere;
    if (isThere) IAP::requestProductData(names, [this](const auto& products) { whenProductsCame(products); });
  });
}

void IAPController::whenProductsCame(const std::vector<Norvik::IAPProduct>& products) {
  _products.clear();
  for (const Norvik::IAPProduct& product : products) _products.emplace(product.productId, product);
  // A store that answers but knows none of the products counts as not initialized, and no startup
  // claim is planned.
  _isInitialized = !_products.empty();
  if (_isInitialized) _startup = After(0.33f, [this] { SendShopCashProductsToReceiveReq(true); });
}

// The pointer leads into _products, so it must not be kept: Init and each new product list clear
// that map.
const Norvik::IAPProduct* IAPController::ProductOf(std::int32_t shopIndex) const {
  const auto product = _products.find(nameInStore(shopIndex));
  return product == _products.end() ? nullptr : &product->second;
}

Maybe<std::string> IAPController::TryGetPriceString(std::int32_t shopIndex) const {
  const Norvik::IAPProduct* product = ProductOf(shopIndex);
  if (!product) return std::nullopt;
  constexpr std::string_view wideWon = "\uFFE6", won = "\u20A9";  // not every font has the first of these two signs
  std::string price = product->price;
  // The search goes on from the sign just put in, which differs from the one looked for, so the
  // loop comes to an end.
  for (std::size_t at = 0; (at = price.find(wideWon, at)) != price.npos;) price.replace(at, wideWon.size(), won);
  return price;
}

// --- Paying

void IAPController::PurchaseProduct(std::int32_t shopIndex) {
  const std::string name = nameInStore(shopIndex);
  if (!name.empty()) return PurchaseProduct(name);
  // The store is never asked here, so those who wait for the end of the purchase have to be told
  // now.
  OnPurchaseEnd.Raise(PurchaseResultCode::PURCHASE_UNKNOWN_PRODUCT_ID);
  Host<GameHost>().Tell(GameText("ERROR"), FormatText("Unkwon Product idx {0}", shopIndex));
}

void IAPController::PurchaseProduct(const std::string& productName) {
  // A guest is warned first, and the purchase starts from the notice's callback. Without a
  // PopupManager the purchase goes ahead directly.
  if (!isGuest() || !PopupManager::Instance()) return purchase(productName);
  Host<GameHost>().Tell(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText("GUEST_PURCHASE_WARNING"),
                        [this, productName] { purchase(productName); });
}

// Buys a product in the store. A second purchase while the store works would only be paid twice, so it is refused.
void IAPController::purchase(const std::string& productName) {
  if (WhenNeedMaskChanged) return;
  WhenNeedMaskChanged = true;
  IAP::purchaseProduct(productName, [this](PurchaseResultCode code, const IAP::Data&, const std::string& text) {
    whenPurchased(code, text == IAP::ServerIsSilent);
  });
}

// Called when the store has finished. After a success the mask stays until the game server has named what was paid for.
void IAPController::whenPurchased(PurchaseResultCode code, bool isPaid) {
  using StringTag = TextManager::StringTag;
  // Raised while the mask is still set, so a listener that tries to buy again at once is refused
  // by purchase.
  OnPurchaseEnd.Raise(code);
  if (code == PurchaseResultCode::PURCHASE_SUCCESS) {
    // Once the request is out, whenListCame takes the mask away. If it can't go out, no list will
    // come: the claim is noted for ClaimMissed, and the mask is released below.
    if (SendShopCashProductsToReceiveReq()) return;
    _isClaimMissed = true;
  }
  WhenNeedMaskChanged = false;
  // Asked before the code is looked at, so that a player who has paid reads that the purchase
  // waits and not that it failed.
  if (isPaid) return Host<GameHost>().Tell(GameText("HOME_MENU_SHOP"), GameText("PURCHASE_WAITS"));
  switch (code) {
    case PurchaseResultCode::PURCHASE_FAIL:
    case PurchaseResultCode::PURCHASE_UNKNOWN_PRODUCT_ID:
      return Host<GameHost>().Tell(GameText("ERROR"), TextManager::GetString(StringTag::FailedToPurchase));
    case PurchaseResultCode::PURCHASE_INVALID_RECEIPT:
      return Host<GameHost>().Tell(GameText("ERROR"), TextManager::GetString(StringTag::VerificationFailed));
    case PurchaseResultCode::PURCHASE_DEFERRED:
      return Host<GameHost>().Tell(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText("PURCHASE_DEFERRED"));
    default:
      return;
  }
}

// --- Claiming

bool IAPController::SendShopCashProductsToReceiveReq(bool isAppStart) {
  const Ref<SceneControler>& scenes = SceneControler::Instance();
  // Claims go out only from the home scene and with a known product list. On false nothing has
  // changed, so a missed claim stays noted and the startup claim can still be made.
  if (_products.empty() || !scenes || scenes->curScene() != SCENE_TYPE::HOME) return false;
  if (isAppStart && _startupClaim == StartupClaim::None) _startupClaim = StartupClaim::Requested;
  _isClaimMissed = false;
  TheNetwork().RequestProtocolToGameServer(PinewickGame::ShopCashProductsToReceiveReq());
  return true;
}

void IAPController::ClaimMissed() {
  if (_isClaimMissed) SendShopCashProductsToReceiveReq();
}

void IAPController::whenListCame(std::vector<std::int32_t> paid) {
  WhenNeedMaskChanged = false;
  const bool isStartup = _startupClaim == StartupClaim::Requested;
  // An empty list settles the startup claim whoever asked for it. A list with products settles it
  // only if the startup had asked.
  if (isStartup || paid.empty()) _startupClaim = StartupClaim::Settled;
  if (paid.empty()) return;
  _leftOver.clear();  // the new list names these products, too
  if (!isStartup) return claim(paid);
  _leftOver = std::move(paid);
  // The products are taken out of _leftOver only when the callback runs. If a newer list has
  // cleared them meanwhile, or the callback runs twice, there is nothing left to claim again.
  Host<GameHost>().Tell(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText("PURCHASE_ERROR_PAY_AGAIN"),
                        [this] { claim(std::exchange(_leftOver, {})); });
}

void IAPController::claim(const std::vector<std::int32_t>& paid) {
  // Each open claim cancels one entry of the list, which is why a copy is struck off. With 7 open
  // and a list of 7, 7 and 9, the first 7 is skipped, while the second 7 and the 9 are requested.
  // So a product paid for twice is also claimed twice.
  std::vector<Claim> before = _claims;
  for (const std::int32_t index : paid) {
    // A product that is on its way already may be on a second list.
    const auto known = std::ranges::find(before, index, &Claim::ShopIndex);
    if (known != before.end()) {
      before.erase(known);
      continue;
    }
    const auto item = TheTables().ShopDatas.Find(index);
    if (!item) {
      Host<GameHost>().Tell(GameText("ERROR"), FormatText("Cannot Find Product {0} from Table", index));
      continue;
    }
    const auto request = ShopPurchasePacketSender::RequestFor(item->Category, index);
    if (!request) continue;
    // Noted before the request is sent, so that whenClaimEnded finds it however soon the answer
    // comes.
    _claims.push_back({request->ProtocolId, index});
    TheNetwork().RequestProtocolToGameServer(*request);
  }
}

// Tells the player that his purchases have come: once, after the last answer, and only if nothing was refused. Of a
// refusal he has heard already.
void IAPController::whenClaimEnded(const RequestEnd& end) {
  const auto ended = std::ranges::find(_claims, end.Request->ProtocolId, &Claim::Request);
  if (ended == _claims.end()) return;
  _claims.erase(ended);
  // One failure marks the whole batch, and a request that ended without an answer counts as one.
  _hasFailedClaim |= !end.Answer || end.Answer->Result != PinewickGame::Result::OK;
  if (!_claims.empty()) return;
  WhenNeedMaskChanged = false;
  // Reading the mark also resets it, so the next batch starts without it.
  if (std::exchange(_hasFailedClaim, false)) return;
  // WhenBuySuccess is raised from the notice's callback, once for the batch, with the protocol of
  // the claim that ended last.
  Host<GameHost>().Tell("", TextManager::GetString(TextManager::StringTag::Purchased),
                        [this, id = end.Request->ProtocolId] { WhenBuySuccess.Raise(id); });
}

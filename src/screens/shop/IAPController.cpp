#include "screens/shop/IAPController.hpp"

#include "foundation/EnumerableExtention.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Shop.hpp"
#include "screens/shop/ShopPurchasePacketSender.hpp"
#include "startup/SceneControler.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/rows/Shop.hpp"

using Norvik::IAP;

namespace {

// The names of what this store sells, by shop index.
std::map<std::int32_t, std::string> namesInStore() {
  std::map<std::int32_t, std::string> names;
  const auto products = TableManager::Instance().MarketProduct();
  if (!products) return names;
  for (const auto& [index, product] : *products) {
    if (product->MarketType == Number(IAP::GetMarketType())) names[product->ShopIdX] = product->ProductName.OrEmpty();
  }
  return names;
}

}  // namespace

void IAPController::OnInstance() {
  _paid = Replies<PinewickGame::ShopCashProductsToReceiveRes>().Subscribe([this](const auto& reply) {
    WhenNeedMaskChanged = false;
    const auto shop = TableManager::Instance().ShopDatas();
    if (!reply.IsOk() || !shop) return;
    for (const PinewickGame::ShopCashProduct& product : Present(reply.Message->Products)) {
      const auto item = shop->TryGetValue(product.ShopId);
      if (item) ShopPurchasePacketSender::Send(item->Category, item->Index());
    }
  });
}

void IAPController::Init() {
  if (_isInitialized) return;
  _isInitialized = true;
  std::vector<std::string> names;
  for (const auto& [index, name] : namesInStore()) names.push_back(name);
  IAP::init(names, {}, [this, names](bool isThere, bool, const IAP::Data&) {
    if (!isThere) return;
    IAP::requestProductData(names, [this](const std::vector<Norvik::IAPProduct>& products) {
      for (const Norvik::IAPProduct& product : products) _products.emplace(product.productId, product);
      SendShopCashProductsToReceiveReq();
    });
  });
}

void IAPController::SendShopCashProductsToReceiveReq() const {
  const Ref<SceneControler>& scenes = SceneControler::Instance();
  if (_products.empty() || !scenes || scenes->curScene() != SCENE_TYPE::HOME) return;
  ClientNetworkManager::Instance().RequestProtocolToGameServer(PinewickGame::ShopCashProductsToReceiveReq());
}

Maybe<std::string> IAPController::TryGetPriceString(std::int32_t shopIndex) const {
  const auto names = namesInStore();
  const auto name = names.find(shopIndex);
  const auto product = name == names.end() ? _products.end() : _products.find(name->second);
  if (product == _products.end()) return std::nullopt;
  return product->second.price;
}

void IAPController::PurchaseProduct(std::int32_t shopIndex) {
  const auto names = namesInStore();
  const auto name = names.find(shopIndex);
  if (name == names.end()) return OnPurchaseEnd.Raise(PurchaseResultCode::PURCHASE_UNKNOWN_PRODUCT_ID);
  WhenNeedMaskChanged = true;
  IAP::purchaseProduct(name->second,
                       [this](PurchaseResultCode code, const IAP::Data&, const std::string&) { whenPurchased(code); });
}

// The mask stays until the game server has named what was paid for.
void IAPController::whenPurchased(PurchaseResultCode code) {
  if (code == PurchaseResultCode::PURCHASE_SUCCESS) {
    ClientNetworkManager::Instance().RequestProtocolToGameServer(PinewickGame::ShopCashProductsToReceiveReq());
  } else {
    WhenNeedMaskChanged = false;
  }
  OnPurchaseEnd.Raise(code);
}

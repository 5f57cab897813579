/*
 * Reads price, amount and praise of the key packages from the shop tables and sends the purchase.
 * A tap on a buy button goes through a row of checks, and the first that fails ends it. Only when
 * all are passed does the request go out and the popup close, without waiting for the server's
 * reply.
 */
#include "screens/rewards/KeyBuyPopupViewModel.hpp"

#include "foundation/LogOut.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "screens/shop/ShopSpecialDealGroupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/ShopPackageDatas.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SceneParts.hpp"

HOME_MODEL(KeyBuyPopupViewModel)

static Ptr<ShopData> itemAt(std::int32_t shopIdx) { return TheTables().ShopDatas.Find(shopIdx); }

std::int32_t KeyBuyPopupViewModel::GetKeyPrice(std::int32_t shopIdx) {
  const auto item = itemAt(shopIdx);
  return item ? std::int32_t(item->PriceValue()) : 0;
}

std::int32_t KeyBuyPopupViewModel::GetKeyAmountValue(std::int32_t shopIdx) {
  const auto package = TheTables().ShopPackageDatas.Find(shopIdx);
  return package ? package->TbPackage->ItemValue1 : 0;
}

std::string KeyBuyPopupViewModel::GetKeyValuationKey(std::int32_t shopIdx) {
  const auto item = itemAt(shopIdx);
  return item ? item->ValuationKey().OrEmpty() : "";
}

void KeyBuyPopupViewModel::OnBuyButtonClick(std::int32_t shopIdx) {
  if (!_taps.Accept()) return;
  // Must come before the gem check: GetKeyPrice gives 0 for an unknown item, which any player
  // could pay.
  if (!itemAt(shopIdx)) {
    return LogOut::LogError("KeyBuyPopupViewModel shopIdx " + std::to_string(shopIdx) + " is not valid idx");
  }
  const PersonalUserData& user = TheUser();
  const auto tell = [](const char* message) {
    PopupManager::Instance()->ShowConfirmPopUpTranslated("COMMON_NOTICE_POPUP_TITLE", message);
  };
  if (user.Gem < GetKeyPrice(shopIdx)) {
    // Only the home scene gets the popup for missing gems, which is handed a callback that closes
    // this one. In any other scene, or without a scene controller, a plain notice has to do.
    const auto& scenes = SceneControler::Instance();
    if (!scenes || scenes->curScene() != SCENE_TYPE::HOME) return tell("NOT_ENOUGH_GEM_DESC_SHOP_MOVE_NOT");
    return ShopSpecialDealGroupViewModel::PopupNotEnoughGem([this] { SetVisible(false); });
  }
  const auto balance = TheTables().TbBalance();
  // Without the balance table this limit is not applied and the request goes out.
  if (balance && user.KeyCount + balance->TOUR_BOX_KEY_SALE_COUNT >= balance->TOUR_BOX_KEY_MAX_PROSSESSION) {
    return tell("KEY_MAX_TEXT");
  }
  PinewickGame::ShopProductBuyReq request;
  request.ShopIdx = shopIdx;
  TheNetwork().RequestProtocolToGameServer(request);
  SetVisible(false);
}

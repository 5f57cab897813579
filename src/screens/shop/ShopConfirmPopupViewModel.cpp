/*
 * Decides whether an item gets a popup, keeps its goods for the view and buys it once the player
 * agrees. SetItem and SetReward both end in show(), which stores the data and opens the popup.
 * CheckCurrency stands apart from this state and can be asked without a popup.
 */
#include "screens/shop/ShopConfirmPopupViewModel.hpp"

#include "gameclient/PersonalUserData.hpp"
#include "screens/shop/IAPController.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "screens/shop/ShopPurchasePacketSender.hpp"
#include "screens/shop/ShopSpecialDealGroupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/ShopPackageDatas.hpp"
#include "ui/SceneParts.hpp"

LASTING_MODEL(ShopConfirmPopupViewModel)

using PinewickCommon::ShopCategory;
using PinewickGame::PriceType;

bool ShopConfirmPopupViewModel::CheckCurrency(PriceType priceType, double priceValue, Callback<> leave) {
  const PersonalUserData& user = TheUser();
  // A price equal to what the player has passes: 100 gems pay for 100. Cash and other types aren't
  // checked here and count as payable.
  if (priceType == PriceType::Gem && priceValue > user.Gem) {
    ShopSpecialDealGroupViewModel::PopupNotEnoughGem(std::move(leave));
    return false;
  }
  if (priceType != PriceType::Gold || priceValue <= double(user.Gold)) return true;
  ShopSpecialDealGroupViewModel::PopupNotEnoughGold(std::move(leave));
  return false;
}

// --- Opening

bool ShopConfirmPopupViewModel::SetItem(std::int32_t shopIndex) {
  const auto item = ShopGoods::Find(shopIndex);
  if (!item) return false;
  const bool hasPopup = item->Category == ShopCategory::Gem || item->Category == ShopCategory::MonthlyPackage;
  const auto packages = TheTables().ShopPackageDatas();
  // On false the caller can go straight to the store, as the gem shelf does. Nothing has been
  // changed by then, so an open popup keeps its item.
  if (item->PriceType == PriceType::Cash && !hasPopup) return false;
  if (!packages || !packages->ContainsKey(item->GoodsIndex())) return false;
  show(item, ShopGoods::Of(*item));
  return true;
}

void ShopConfirmPopupViewModel::SetReward(Ptr<golf::TbShop> row, const Reward& reward) {
  show(Ptr<::ShopData>::Make(std::move(row)), {reward});
}

void ShopConfirmPopupViewModel::show(Ptr<::ShopData> item, std::vector<Reward> goods) {
  // Must come before the next line, which moves the item away.
  tbShop = item->TbShop;
  ShopData = std::move(item);
  Goods = std::move(goods);
  open();
}

// --- Buying

void ShopConfirmPopupViewModel::buy(const golf::TbShop& row) {
  // Real money goes through the store, gold and gems through a packet chosen by category. ShopData
  // is set by then, because show() fills it together with the row.
  if (ShopData->PriceType == PriceType::Cash) return IAPController::Instance().PurchaseProduct(row.ShopIdX);
  ShopPurchasePacketSender::Send(ShopData->Category, row.ShopIdX);
}

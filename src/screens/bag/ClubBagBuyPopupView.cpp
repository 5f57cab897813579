/*
 * Sells a bag for the price in the shop's table. The model looks up the row once, when it is made;
 * the view shows its price, and a tap on the buy button checks the currency before the purchase is
 * sent. Without a row the button is disabled and OnBuyButtonClicked does nothing.
 */
#include "screens/bag/ClubBagBuyPopupView.hpp"

#include "engine/ComponentKind.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/shop/ShopConfirmPopupViewModel.hpp"
#include "screens/shop/ShopPurchasePacketSender.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"

COMPONENT(ClubBagBuyPopupView, "Bag/ClubBagBuyPopup")
COMPONENT(ClubBagBuyPopupViewLink)
HOME_POPUP(ClubBagBuyPopupViewLink)

ClubBagBuyPopupViewModel::ClubBagBuyPopupViewModel() {
  const auto shop = TheTables().ShopDatas();
  if (shop) _shopData = shop->TryGetValue(PersonalUserData::BagShopIndex);
}

void ClubBagBuyPopupViewModel::OnBuyButtonClicked() {
  if (!_shopData) return;
  // Closes the popup. CheckCurrency receives it as well, and when that check returns false no
  // purchase is sent.
  const auto leave = [this] { SetVisible(false); };
  if (!ShopConfirmPopupViewModel::CheckCurrency(_shopData->PriceType, _shopData->PriceValue(), leave)) return;
  ShopPurchasePacketSender::Send(PinewickCommon::ShopCategory::OpenBag, PersonalUserData::BagShopIndex);
  leave();
}

void ClubBagBuyPopupView::OnAwake() {
  ShowWithModel(Object());
  if (const Ptr<ShopData>& item = Model->ShopData()) {
    currencyView->Set(item->PriceType, std::int32_t(item->PriceValue()));
  }
  buyButton->SetInteractable(bool(Model->ShopData()));
  Listen(buyButton->Clicked, [this] { Model->OnBuyButtonClicked(); });
  Listen(closeButton->Clicked, [this] { Model->SetVisible(false); });
}

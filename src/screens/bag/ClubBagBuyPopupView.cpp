#include "screens/bag/ClubBagBuyPopupView.hpp"

#include "engine/ComponentKind.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/shop/ShopPurchasePacketSender.hpp"
#include "screens/shop/ShopSpecialDealGroupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"

COMPONENT(ClubBagBuyPopupView, "Bag/ClubBagBuyPopup")
COMPONENT(ClubBagBuyPopupViewLink)
HOME_POPUP(ClubBagBuyPopupViewLink)

ClubBagBuyPopupViewModel::ClubBagBuyPopupViewModel() {
  const auto shop = TableManager::Instance().ShopDatas();
  if (shop) _shopData = shop->TryGetValue(ShopIndex);
}

void ClubBagBuyPopupViewModel::OnBuyButtonClicked() {
  if (!_shopData) return;
  const PersonalUserData& user = PersonalUserData::Instance();
  const auto price = std::int64_t(_shopData->PriceValue());
  const auto leave = [this] { SetVisible(false); };
  if (_shopData->PriceType == PinewickGame::PriceType::Gold && price > user.Gold) {
    const auto& popups = PopupManager::Instance();
    return popups->ShowYesNoPopUp(tblStringEx::GetText("COMMON_NOTICE_POPUP_TITLE"),
                                  tblStringEx::GetText("NOT_ENOUGH_ENTRY_FEE"), {}, [leave] {
                                    leave();
                                    ClientNetworkManager::Instance().GotoShopAndGold();
                                  });
  }
  if (_shopData->PriceType == PinewickGame::PriceType::Gem && price > user.Gem) {
    return ShopSpecialDealGroupViewModel::PopupNotEnoughGem(leave);
  }
  ShopPurchasePacketSender::Send(PinewickCommon::ShopCategory::OpenBag, ShopIndex);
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

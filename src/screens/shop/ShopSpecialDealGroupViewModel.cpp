#include "screens/shop/ShopSpecialDealGroupViewModel.hpp"

#include "gameclient/ClientNetworkManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"

void ShopSpecialDealGroupViewModel::PopupNotEnoughGem(Callback<> leave) {
  const auto& popups = PopupManager::Instance();
  if (!popups) return;
  popups->ShowYesNoPopUp(tblStringEx::GetText("COMMON_NOTICE_POPUP_TITLE"), tblStringEx::GetText("NOT_ENOUGH_GEM_DESC"),
                         {}, [leave] {
                           leave();
                           ClientNetworkManager::Instance().GotoShopAndGem();
                         });
}

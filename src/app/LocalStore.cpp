/*
 * Puts a yes-or-no question before a purchase and passes the answer on to the base store as
 * NextPurchase. Without popups or a price it goes straight to the base store.
 */
#include "app/LocalStore.hpp"

#include "engine/text/Text.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"

void LocalStore::LaunchBillingFlow(const std::string& productId, const std::string& accountId) {
  const Ref<PopupManager>& popups = PopupManager::Instance();
  if (!popups || PriceOf(productId).empty()) return Store::LaunchBillingFlow(productId, accountId);
  TheNetwork().MaskForcedOnOff(false);  // the mask would lie over the question
  // Copies both ids, since the answer comes after this call has returned.
  const auto answers = [=, this](Code code) { return [=, this] { answer(code, productId, accountId); }; };
  _isAsking = true;
  popups->ShowYesNoPopUp(GameText("HOME_MENU_SHOP"), FormatText(GameText("LOCAL_STORE_QUESTION"), PriceOf(productId)),
                         answers(Code::USER_CANCELED), answers(Code::OK));
}

void LocalStore::answer(Code code, const std::string& productId, const std::string& accountId) {
  _isAsking = false;
  TheNetwork().MaskForcedOnOff(true);
  // Set before the launch, so that the base store finds the answer.
  NextPurchase = code;
  Store::LaunchBillingFlow(productId, accountId);
}

/*
 * Sells pass points for gems in two steps. OnWake fills the items from the table and wires the
 * buttons. A tap on an item runs choose, which keeps the row's index in _chosen and opens the
 * confirmation; its button runs buy, which reads the same row again and sends the request if the
 * gems suffice.
 */
#include "screens/progress/UiPremiumPassPointShop.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "screens/progress/PremiumPassModel.hpp"
#include "screens/shop/ShopSpecialDealGroupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Missions.hpp"

COMPONENT(UiPremiumPassPointBuyItem)
COMPONENT(UiPremiumPassPointConfirm)
COMPONENT(UiPremiumPassPointShop)

static Ptr<golf::TbPassPointPurchase> rowOf(std::int32_t item) {
  // The cast turns a negative index into a huge one, so a single comparison refuses both ends of
  // the range.
  const auto table = TheTables().TbPremiumPassPointPurchase();
  return table && std::size_t(item) < table->size() ? (table->begin() + item)->Value : nullptr;
}

// --- One offer

void UiPremiumPassPointBuyItem::Initialize(std::int32_t points, std::int32_t gems) {
  description->SetText(FormatText(GameText("PREMIUMPASS_POINT_POPUP_DESC_FORMAT"), points));
  gemText->SetText(std::to_string(gems));
  _gemPrice = gems;
}

void UiPremiumPassPointBuyItem::UpdateGemTextColor() {
  // Having exactly the price is enough, as in buy().
  gemText->Color = TheUser().Gem >= _gemPrice ? Color{1, 1, 1, 1} : Color{1, 0, 0, 1};
}

// --- All items

void UiPremiumPassPointShop::OnWake() {
  for (std::int32_t i = 0; i < std::int32_t(pointBuyItems.size()); ++i) {
    const auto row = rowOf(i);
    pointBuyItems[i]->SetActive(bool(row));
    // An item without a row stays hidden and gets no listener, so choose() can count on finding
    // its row.
    if (!row) continue;
    pointBuyItems[i]->Initialize(row->PassPointValue, row->PassPointPrice);
    Listen(pointBuyItems[i]->gemButton->Clicked, [this, i] { choose(i); });
  }
  Listen(TheUser().Gem, [this](std::int32_t) {
    for (const auto& item : pointBuyItems) item->UpdateGemTextColor();
  });
  // Once the pass is complete, more points would bring nothing, so the buttons go dead. It also
  // runs once directly, for the state that already holds on waking.
  const auto sellWhatCounts = [this] {
    const bool isComplete = PremiumPassModel::Instance().IsComplete();
    for (const auto& item : pointBuyItems) item->gemButton->SetInteractable(!isComplete);
  };
  Listen(PremiumPassModel::Instance().WhenChanged, sellWhatCounts);
  sellWhatCounts();
  Listen(uiPremiumPassConfirmPopup->confirmButton->Clicked, &UiPremiumPassPointShop::buy);
  Listen(uiPremiumPassConfirmPopup->closeButton->Clicked, [this] { uiPremiumPassConfirmPopup->SetActive(false); });
  // buy() leaves the confirmation open; the reply closes it.
  Listen(Replies<PinewickGame::PremiumPassPointBuyRes>(),
         [this](const auto&) { uiPremiumPassConfirmPopup->SetActive(false); });
  Listen(closeButton->Clicked, [this] { SetActive(false); });
}

// Who was led away for gems begins anew.
void UiPremiumPassPointShop::OnEnable() { uiPremiumPassConfirmPopup->SetActive(false); }

void UiPremiumPassPointShop::choose(std::int32_t item) {
  const auto row = rowOf(item);
  _chosen = item;
  UiPremiumPassPointConfirm& popup = *uiPremiumPassConfirmPopup;
  popup.title->SetTerm("PREMIUMPASS_POPUP_PASSPOINT_TITLE");
  popup.description->SetText(FormatText(GameText("PREMIUMPASS_POPUP_PASSPOINT_FORMAT"), row->PassPointValue));
  popup.icon->Sprite = starIcon;
  popup.gemText->SetText(FormatText("<sprite=\"coin_gem\" name=\"gem\">{0}", row->PassPointPrice));
  popup.SetActive(true);
}

void UiPremiumPassPointShop::buy() {
  if (TheUser().Gem < rowOf(_chosen)->PassPointPrice) {
    return ShopSpecialDealGroupViewModel::PopupNotEnoughGem([this] { SetActive(false); });
  }
  // The request counts offers from 1, the rows here from 0: the first item goes out as 1.
  ClientNetworkManager::RequestPremiumPassPointBuyReq(_chosen + 1);
}

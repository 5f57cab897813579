/*
 * Keeps the special deals that the server sent last, counts down to their reset and opens the
 * popup that sells one. The list of shop products and the answer to a reset replace all the deals
 * through take; the answer to a purchase replaces a single one through update. Both raise a signal
 * on which views redraw. Two static methods ask players who are short of gems or gold whether they
 * want to go to the shop.
 */
#include "screens/shop/ShopSpecialDealGroupViewModel.hpp"

#include <algorithm>

#include "foundation/RewardTypeExtention.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Shop.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/shop/ShopBallConfirmPopupViewModel.hpp"
#include "screens/shop/ShopChestPopupViewModel.hpp"
#include "screens/shop/ShopClubConfirmPopupViewModel.hpp"
#include "screens/shop/ShopConfirmPopupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/BalanceEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/AdManager.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SceneParts.hpp"

HOME_MODEL(ShopSpecialDealGroupViewModel)

using namespace PinewickGame;

// A friend's match may begin before the player answers. At first the way to the shop would lead out of it; then home is
// gone, with whatever would make way.
static void askToShop(const char* question, const Callback<>& leave, void (ClientNetworkManager::*goThere)()) {
  const auto& popups = PopupManager::Instance();
  if (!popups) return;
  popups->ShowYesNoPopUp(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText(question), {},
                         [leave, goThere, home = UiHomeMenuSelector::Instance()] {
                           // Tested when the player answers, not when the question is put. If
                           // there was no home at that time, WasSet is false and only the matching
                           // scene bars the way. If there was one and it has gone since, WasSet is
                           // true while the reference is empty, and the answer does nothing.
                           if (SceneControler::IsIn(SCENE_TYPE::MATCHING) || (home.WasSet() && !home)) return;
                           leave();
                           (TheNetwork().*goThere)();
                         });
}

void ShopSpecialDealGroupViewModel::PopupNotEnoughGem(Callback<> leave) {
  askToShop("NOT_ENOUGH_GEM_DESC", leave, &ClientNetworkManager::GotoShopAndGem);
}
void ShopSpecialDealGroupViewModel::PopupNotEnoughGold(Callback<> leave) {
  askToShop("NOT_ENOUGH_COIN_MESSAGE", leave, &ClientNetworkManager::GotoShopAndGold);
}

// --- The deals

ShopSpecialDealGroupViewModel::ShopSpecialDealGroupViewModel() {
  AdManager::StopSpecialDealTimer = false;  // the last answer may have come when the player had left home
  _answers += TheNetwork().WhenReceiveShopProducts.Subscribe([this](const auto& answer) {
    // The open popup belongs to a deal of the old list, so it is hidden before the new deals are
    // taken. The exchange empties the member first, so a popup is hidden this way only once.
    if (const Ptr<ViewModel> popup = std::exchange(_popup, nullptr)) popup->SetVisible(false);
    take(answer->SpecialDeal);
  });
  _answers += TheNetwork().WhenReceiveShopSpecialDealResetRes.Subscribe([this](const auto& info) { take(info); });
  _answers += Replies<ShopSpecialDealBuyRes>().Subscribe([this](const auto& reply) {
    // Cleared before the result is looked at, so that a refused purchase clears it too.
    AdManager::StopSpecialDealTimer = false;
    if (reply.IsOk() && reply.Message->SpecialDealItem) update(*reply.Message->SpecialDealItem);
  });
}

void ShopSpecialDealGroupViewModel::take(const Maybe<ShopSpecialDealInfo>& info) {
  SpecialDealInfo = info;
  // Stopped before the test for deals below, so that no old countdown runs on when there are none.
  // The signal is raised in that case as well, which lets views clear their cards.
  _reset.Stop();
  SetVisible(bool(info));
  WhenReceiveSpecialDealInfo.Raise();
  if (!info) return;
  _reset.Start(TimeSpan::FromSeconds(info->ResetSec), [this](int seconds) { WhenResetTimeChanged = seconds; });
}

void ShopSpecialDealGroupViewModel::update(const ShopSpecialDealItem& item) {
  if (!SpecialDealInfo || !SpecialDealInfo->Items) return;
  auto& items = *SpecialDealInfo->Items;
  // Entries may be empty, and such a one is compared as a default record. The new state is written
  // over the old entry, which keeps the order by which the view fills its places. An index that
  // isn't found changes nothing and raises no signal.
  const auto old = std::ranges::find(items, item.ShopIdx, [](const auto& one) { return one.OrEmpty().ShopIdx; });
  if (old == items.end()) return;
  *old = item;
  WhenUpdateShopSpecialDealItem.Raise();
}

// --- Others for gems

std::int32_t ShopSpecialDealGroupViewModel::ResetGemCost() const {
  // The price depends on the number of resets in the deals at hand. It is 0 while the balance
  // table is missing.
  const auto balance = TheTables().TbBalance();
  return balance ? BalanceEx::SpecialDealResetPrice(*balance, SpecialDealInfo.OrEmpty().ResetCount) : 0;
}

void ShopSpecialDealGroupViewModel::ResetReq() {
  // Checked ahead of the guard, so that a tap without enough gems isn't the one that the guard
  // accepts.
  if (!ShopConfirmPopupViewModel::CheckCurrency(PriceType::Gem, ResetGemCost())) return;
  if (_resets.Accept()) TheNetwork().RequestOnce(ShopSpecialDealResetReq());
}

// --- Buying one

void ShopSpecialDealGroupViewModel::OnItemClick(const Ptr<golf::TbShop>& row, const Reward& reward) {
  ViewModelContainer& models = TheModels();
  // Whatever its kind, the popup is remembered as a plain ViewModel, so that the next list of
  // products can close it.
  const auto open = [&](const auto& popup) {
    _popup = popup;
    popup->SetReward(row, reward);
  };
  if (reward.Type == REWARD_TYPE::CLUB) return open(models.SafeResolve<ShopClubConfirmPopupViewModel>());
  if (reward.Type == REWARD_TYPE::BALL) return open(models.SafeResolve<ShopBallConfirmPopupViewModel>());
  if (IsChest(reward.Type)) return open(models.SafeResolve<ShopChestPopupViewModel>());
  open(models.SafeResolve<ShopConfirmPopupViewModel>());
}

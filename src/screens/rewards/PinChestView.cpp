/*
 * Draws the pin chest of the home screen from the user data and decides what a tap on it does.
 * show() copies the chest and finds it locked, ready or still short of pins, and click() later
 * acts on that copy. While the chest is locked, the countdown calls showLock(), which hands the
 * current price to the popup, and the popup sends that price when the player buys. At zero the
 * user data is requested again, and its update signal draws the chest anew.
 */
#include "screens/rewards/PinChestView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Chests.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/rewards/BoxViewModel.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "screens/shop/ShopSpecialDealGroupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/BalanceEx.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(UiPinChestGemUsePopup, "Home/PinChestGemUsePopup")
COMPONENT(PinChestView, "Home/PinChest")
HOME_TAB(PinChestView, Home)

using namespace PinewickGame;

// --- Ending the wait

void UiPinChestGemUsePopup::OnWake() {
  Listen(buyButton->Clicked, &UiPinChestGemUsePopup::buy);
  Listen(closeButton->Clicked, &UiPinChestGemUsePopup::ClosePopup);
  // A refused purchase leaves the popup open with its price, so the player can try again or close
  // it himself.
  Listen(Replies<BuyPinChestRes>(), [this](const auto& reply) {
    if (reply.IsOk()) ClosePopup();
  });
}

void UiPinChestGemUsePopup::OpenPopup(std::uint8_t slot) {
  _slot = slot;
  SetActive(true);
}

void UiPinChestGemUsePopup::UpdatePrice(std::int32_t gems) {
  // Kept for buy(), which checks the player's gems against this price and sends it as the cost, so
  // what is charged for is what was last on show.
  _price = gems;
  priceText->SetText(R"(<sprite="coin_gem" name="gem"> )" + std::to_string(gems));
  // Red when the gems don't reach: 30 gems against a price of 40. With exactly 40 the text is
  // white, and buy() goes ahead too.
  priceText->Color = TheUser().Gem < gems ? Color{1, 0, 0, 1} : Color{1, 1, 1, 1};
}

void UiPinChestGemUsePopup::buy() {
  if (TheUser().Gem < _price) {
    return ShopSpecialDealGroupViewModel::PopupNotEnoughGem([this] { ClosePopup(); });
  }
  BuyPinChestReq request;
  request.UseCost = _price;
  request.SlotId = _slot;
  TheNetwork().RequestProtocolToGameServer(request);
}

// --- The chest

void PinChestView::OnWake() {
  gemUsePopup->ClosePopup();
  messageBalloonText->SetActive(false);
  Listen(button->Clicked, &PinChestView::click);
  Listen(TheUser().WhenUpdateUserData, &PinChestView::show);
  // Only an answer with a chest begins a new wait; after a refusal the old one goes on.
  const auto showNew = [this](const auto& reply) {
    if (reply.IsOk()) show();
  };
  Listen(Replies<GetItemPinChestRes>(), showNew);
  Listen(Replies<BuyPinChestRes>(), showNew);
  show();
}

void PinChestView::show() {
  const auto balance = TheTables().TbBalance();
  const auto& chest = TheUser().PinChest;
  button->SetActive(balance && chest);
  if (!balance || !chest) return;
  _chest = *chest;
  // With 10 pins wanted and 7 collected, 3 are missing. Surplus pins make this zero or negative,
  // so readiness is tested as less than 1.
  _missing = balance->PIN_CHEST_OPEN_CONDITION_CNT - _chest.PinCount;
  // A lock outranks the pins: a chest with enough of them still isn't ready while time is left.
  const bool isLocked = _chest.LockTimeSec > 0, isReady = !isLocked && _missing < 1;
  gauge->SetActive(!isLocked);
  gauge->SetFill(BalanceEx::PinChestGauge(*balance, _chest.PinCount));
  gaugeText->SetActive(!isLocked);
  gaugeText->SetText(FormatText("{0}/{1}", _chest.PinCount, balance->PIN_CHEST_OPEN_CONDITION_CNT));
  uiRedDotObject->Initialize(isReady, true);
  timerText->SetActive(isLocked);
  lockPriceText->SetActive(isLocked);
  boxIcon->Color = RewardLook::PictureColor(isLocked);
  frame->Color = RewardLook::TileColor(isLocked);
  particleObject->SetActive(isReady);
  _swelling.Show(boxIcon->Object(), isReady);
  // show() runs again with each update of the user data. The old countdown has to end first, or a
  // chest that is no longer locked would go on writing times and prices.
  _lock.Stop();
  if (isLocked) _lock.Start(TimeSpan::FromSeconds(_chest.LockTimeSec), [this](int seconds) { showLock(seconds); });
}

void PinChestView::showLock(int seconds) {
  const std::int32_t price = BalanceEx::PinChestResetPrice(*TheTables().TbBalance(), seconds);
  timerText->SetText(BoxViewModel::TimeToString(seconds, 2));
  lockPriceText->SetText(R"(<sprite="coin_gem" name="gem"> )" + std::to_string(price));
  gemUsePopup->UpdatePrice(price);
  if (seconds > 0) return;
  gemUsePopup->ClosePopup();
  // _chest keeps its old LockTimeSec here, so a tap still counts as one on a locked chest until
  // the fresh data arrives and show() copies it.
  ClientNetworkManager::RequestUserDataLoad();
}

void PinChestView::click() {
  // The lock is tested before the pins, in the same order as in show(), so a locked chest offers
  // the popup even when its pins are complete.
  if (_chest.LockTimeSec > 0) return gemUsePopup->OpenPopup(_chest.SlotId);
  if (_missing < 1) return ClientNetworkManager::OpenPinChest(_chest.SlotId);
  SoundManager::Play("POPUP_OPEN_01");
  messageBalloonText->SetParameter("0", _missing);
  messageBalloonText->SetActive(true);
  _balloon = After(3, [this] { messageBalloonText->SetActive(false); });
}

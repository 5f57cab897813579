/*
 * Drives three popups around the pass. The first shows what a pass gives and costs, starts the
 * purchase and destroys itself. The second waits for other popups to be read, plays its show and
 * then reports the pass through WhenDirectionEnd. The third shows a line of text that fades out
 * and can be started again at any moment.
 */
#include "screens/progress/UiPremiumPassPopups.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/ui/Layout.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/PriceType.hpp"
#include "screens/progress/PremiumPassModel.hpp"
#include "screens/shop/IAPController.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/PremiumPass.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/Popups.hpp"

COMPONENT(UiPremiumpassConfirmPopup, "Popup/PremiumpassConfirmPopup")
COMPONENT(UiPremiumpassUnlockPopup, "Popup/PremiumpassUnlockPopup")
COMPONENT(UiPremiumPassAlarmDescription)

using Pass = PremiumPassModel::Pass;

// Both the purchase and the celebration take their title from here. Whatever isn't gold gets the
// platinum one.
static const char* nameOf(std::int32_t shopIndex) {
  return PremiumPassModel::PassOf(shopIndex) == Pass::GOLD ? "PREMIUMPASS_POPUP_PASSBUY_TITLE"
                                                           : "MEMBERSHIP_PASS_PLATINUM_GRADE_POPUP_TITLE";
}

// --- Buying one

void UiPremiumpassConfirmPopup::OnWake() {
  Listen(confirmButton->Clicked, &UiPremiumpassConfirmPopup::buy);
  Listen(closeButton->Clicked, [this] { Object().Destroy(); });
}

void UiPremiumpassConfirmPopup::Initialize(std::int32_t shopIndex) {
  _shopIndex = shopIndex;
  const Pass pass = PremiumPassModel::PassOf(shopIndex);
  icon->Sprite = {pass == Pass::GOLD ? "premiumpass_gold" : "premiumpass_platinum"};
  title->SetTerm(nameOf(shopIndex));
  description->SetTerm("PREMIUMPASS_POPUP_PASSBUY_DESCRIPTION");

  using Effects = PremiumpassPassiveEffectEx;
  const auto effects = TheTables().PremiumpassPassiveEffectEx();
  // Looks up one passive effect of this pass and writes its value into the label. A pass without
  // that effect hides the label, so no empty line is left behind.
  const auto tell = [&](Effects::PassiveType type, Label& label, const char* picture, const char* term) {
    const auto effect = effects ? effects->GetPassiveEffect(Number(pass), type) : nullptr;
    label.SetActive(bool(effect));
    if (!effect) return;
    label.SetText(FormatText("<size=40><sprite=\"coin_gem\" name=\"{0}\"></size> {1}", picture,
                             FormatText(GameText(term), effect->EffectValue)));
  };
  tell(Effects::PassiveType::Gold, *goldPassiveText, "coin", "MEMBERSHIP_PASS_PASSIVE01");
  tell(Effects::PassiveType::Key, *keyPassiveText, "key", "MEMBERSHIP_PASS_PASSIVE02");

  const auto item = TheTables().ShopDatas.Find(shopIndex);
  // Without a shop row the value and price labels keep what they had; title, icon and effects are
  // already set.
  if (!item) return;
  valueText->SetTerm(item->ValuationKey().OrEmpty());
  // The store's own price text goes first. The price from the table stands in when the store gives
  // none.
  const auto price = IAPController::Instance().TryGetPriceString(shopIndex);
  gemText->SetText(price ? *price : ToText(item->PriceValue()));
}

void UiPremiumpassConfirmPopup::buy() {
  const auto item = TheTables().ShopDatas.Find(_shopIndex);
  // Only a cash price goes through the store. All else, also an index that isn't in the table, is
  // sent to the game server.
  if (item && item->TbShop->PriceType == Number(PinewickGame::PriceType::Cash)) {
    IAPController::Instance().PurchaseProduct(_shopIndex);
  } else {
    ClientNetworkManager::RequestPremiumPassBuy(_shopIndex);
  }
  // Doesn't wait for the outcome of the purchase.
  Object().Destroy();
}

// --- A new one

void UiPremiumpassUnlockPopup::OnWake() {
  Listen(animator->Finished, [this](const std::string&) { _isAnimEnd = true; });
  Listen(mask->Clicked, [this] {
    // Taps before the end of the show are ignored, so WhenDirectionEnd can't be raised early.
    if (!_isAnimEnd) return;
    SetActive(false);
    WhenDirectionEnd.Raise(_shopIndex);
  });
}

void UiPremiumpassUnlockPopup::Initialize(std::int32_t shopIndex) {
  _shopIndex = shopIndex;
  membershipText->SetTerm(nameOf(shopIndex));
  _isAnimEnd = false;
  // Active but scaled to nothing: the popup stays out of sight while celebrate() waits.
  Object().SetLocalScale({});
  SetActive(true);
  _celebration.Start(*this, celebrate());
}

Routine UiPremiumpassUnlockPopup::celebrate() {
  co_await PinewickPopup::ConfirmPopup::AllRead();
  // Without an "Unlock" clip there is no end to wait for, so a tap may close the popup at once.
  _isAnimEnd = !animator->Find("Unlock");
  animator->Play("Unlock");
  Object().SetLocalScale(Vector3::One());
  // The root jumps to full size, while the animated part grows from nothing within 0.6 seconds.
  animator->Object().SetLocalScale({});
  ScaleTo(animator->Object(), Vector3::One(), 0.6f).SetEase(Ease::OutBack);
}

// --- A notice

void UiPremiumPassAlarmDescription::Initialize(const std::string& term, const std::string& parameter,
                                               const char* place) {
  constexpr float alarmShowingTime = 1.5f, alphaDelay = 0.5f;
  Layout::Place(Object(), place);
  description->SetParameter("0", parameter, false);
  description->SetTerm(term);
  const auto show = [this](float alpha) {
    description->SetAlpha(alpha);
    bgObject->SetAlpha(alpha);
  };
  show(1);
  SetActive(true);
  // A second notice may come while the first still fades. The old tween has to stop, or it would
  // go on dimming the new text and switch it off too soon.
  _fade.Kill();
  // Full strength for 0.5 seconds, then 1.5 seconds of fading: the notice is gone after 2.
  _fade = Tween::Value(*this, 1, 0, alarmShowingTime, show).SetDelay(alphaDelay).SetSpan(Span::Real).OnComplete([this] {
    Off();
  });
}

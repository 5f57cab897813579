/*
 * Draws a price as an icon with an amount or, for cash, as white text alone. For gems and gold,
 * show also returns a subscription that recolours the amount whenever the balance changes, and the
 * colour follows only while someone keeps it. Set keeps it in _balance, whereas the static Show
 * leaves that to its caller.
 */
#include "screens/shop/CurrencyView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/shop/IAPController.hpp"

COMPONENT(CurrencyView)

using PinewickGame::PriceType;

static void showCash(Image& icon, Label& text, const std::string& price) {
  icon.SetActive(false);
  text.SetText(price);
  text.Color = {1, 1, 1};
}

static Subscription show(Image& icon, Label& text, PriceType type, double price) {
  if (type == PriceType::Cash) return showCash(icon, text, FormatText("${0:0.00}", price)), Subscription();
  const bool isGem = type == PriceType::Gem;
  const auto& pictures = CommonResourceContainer::Instance();
  icon.SetActive(true);
  icon.Sprite = pictures ? pictures->GetRewardIcon(isGem ? REWARD_TYPE::GEM : REWARD_TYPE::GOLD) : Sprite();
  text.SetText(FormatText("{0:n0}", price));
  // The label is held as a Ref and checked, since the subscription may outlast it. Owning exactly
  // the price is enough: 50 of 50 is white, 49 is red.
  const auto colour = [text = Ref(text), price](auto owned) {
    if (text) text->Color = price <= double(owned) ? Color{1, 1, 1} : Color{1, 0, 0};
  };
  const PersonalUserData& user = TheUser();
  return isGem ? user.Gem.Subscribe(colour) : user.Gold.Subscribe(colour);
}

void CurrencyView::Set(PriceType type, double price) { _balance = show(*icon, *text, type, price); }

void CurrencyView::SetCashString(const std::string& price) {
  // Otherwise the next change of gems or gold could still recolour the cash price.
  _balance.End();
  showCash(*icon, *text, price);
}

Subscription CurrencyView::Show(Image& icon, Label& text, std::int32_t shopIndex, PriceType type, double price) {
  const Maybe<std::string> inStore = IAPController::Instance().TryGetPriceString(shopIndex);
  if (!inStore) return show(icon, text, type, price);
  return showCash(icon, text, *inStore), Subscription();
}

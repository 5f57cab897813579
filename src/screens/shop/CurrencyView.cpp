#include "screens/shop/CurrencyView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "startup/CommonResourceContainer.hpp"

COMPONENT(CurrencyView)

using PinewickGame::PriceType;

void CurrencyView::Set(PriceType type, std::int32_t price) {
  const auto& pictures = CommonResourceContainer::Instance();
  icon->SetActive(true);
  icon->Sprite =
      pictures ? pictures->GetRewardIcon(type == PriceType::Gem ? REWARD_TYPE::GEM : REWARD_TYPE::GOLD) : Sprite();
  text->SetText(FormatText("{0:n0}", price));
}

void CurrencyView::SetCashString(const std::string& price) {
  icon->SetActive(false);
  text->SetText(price);
}

#include "screens/shop/PriceButton.hpp"

#include "engine/ComponentKind.hpp"
#include "screens/shop/CurrencyView.hpp"
#include "tables/rows/Shop.hpp"

COMPONENT(PriceButton)

using PinewickGame::PriceType;

bool PriceButton::IsFree(const golf::TbShop& row) {
  const PriceType type{row.PriceType};
  return type == PriceType::None || (row.PriceValue == 0 && type != PriceType::Cash);
}

void PriceButton::Show(const golf::TbShop& row) {
  if (IsFree(row)) return ShowText("SHOP_FREE");
  _balance.End();
  _balance = CurrencyView::Show(*icon, *text, row.ShopIdX, PriceType(row.PriceType), row.PriceValue);
}

void PriceButton::ShowText(const std::string& term) {
  _balance.End();
  icon->SetActive(false);
  text->SetTerm(term);
  text->Color = {1, 1, 1};
}

void PriceButton::ShowVideo() {
  icon->SetActive(true);
  icon->Sprite = {"video"};
}

#include "screens/shop/PriceButton.hpp"

#include "engine/ComponentKind.hpp"
#include "screens/shop/CurrencyView.hpp"
#include "tables/rows/Shop.hpp"

COMPONENT(PriceButton)

using PinewickGame::PriceType;

bool PriceButton::IsFree(PriceType type, double price) {
  return type == PriceType::None || (price == 0 && type != PriceType::Cash);
}

void PriceButton::Show(const golf::TbShop& row) {
  const PriceType type{row.PriceType};
  _balance.End();
  if (!IsFree(type, row.PriceValue)) {
    _balance = CurrencyView::Show(*icon, *text, row.ShopIdX, type, row.PriceValue);
    return;
  }
  icon->SetActive(false);
  text->SetTerm("SHOP_FREE");
  text->Color = {1, 1, 1};
}

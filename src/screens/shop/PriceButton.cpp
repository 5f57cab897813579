/*
 * Writes the price of a shop row on a button. The row has two prices, one for the lists and one
 * for elsewhere; both go through the same isFree and show, so the button and the IsFree methods
 * agree.
 */
#include "screens/shop/PriceButton.hpp"

#include "engine/ComponentKind.hpp"
#include "screens/shop/CurrencyView.hpp"
#include "tables/rows/Shop.hpp"

COMPONENT(PriceButton)

using PinewickGame::PriceType;

static bool isFree(const golf::TbShop& row, float price) {
  const PriceType type{row.PriceType};
  // A price of 0 is free in any currency but Cash. A row of type None is free even if it has a
  // price.
  return type == PriceType::None || (price == 0 && type != PriceType::Cash);
}

bool PriceButton::IsFree(const golf::TbShop& row) { return isFree(row, row.PriceValue); }
bool PriceButton::IsFreeOnCard(const golf::TbShop& row) { return isFree(row, row.DisplayPriceValue); }

void PriceButton::Show(const golf::TbShop& row) { show(row, row.PriceValue); }
void PriceButton::ShowOnCard(const golf::TbShop& row) { show(row, row.DisplayPriceValue); }

void PriceButton::show(const golf::TbShop& row, float price) {
  if (isFree(row, price)) return ShowText("SHOP_FREE");
  _balance.End();
  _balance = CurrencyView::Show(*icon, *text, row.ShopIdX, PriceType(row.PriceType), price);
}

void PriceButton::ShowText(const std::string& term) {
  // Ends what the last price left listening, so that it can't write over this text.
  _balance.End();
  icon->SetActive(false);
  text->SetTerm(term);
  text->Color = {1, 1, 1};
}

// Leaves the text alone. Call it after ShowText, which hides the icon.
void PriceButton::ShowVideo() {
  icon->SetActive(true);
  icon->Sprite = {"video"};
}

#include "screens/shop/ShopBuyModel.hpp"

#include "engine/Tasks.hpp"
#include "screens/shop/ShopConfirmPopupViewModel.hpp"
#include "screens/shop/ShopPurchasePacketSender.hpp"
#include "tables/rows/Shop.hpp"

using PinewickCommon::ShopCategory;

void ShopBuyModel::open() {
  _closing.End();
  SetVisible(true);
  WhenSet.Raise();
}

void ShopBuyModel::OnClickBuyButton() {
  const Ptr<golf::TbShop> row = tbShop;
  if (!row || !ShopConfirmPopupViewModel::CheckCurrency(PinewickGame::PriceType(row->PriceType), row->PriceValue)) {
    return SetVisible(false);
  }
  _closing = After(1, [this] { SetVisible(false); });
  buy(*row);
}

// Everything else is sold by the generic popup.
void ShopBuyModel::buy(const golf::TbShop& row) {
  const ShopCategory category{row.CategoryIdX};
  if (category == ShopCategory::SpecialDeal) ShopPurchasePacketSender::Send(category, row.ShopIdX);
}

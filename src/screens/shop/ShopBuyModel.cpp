/*
 * Handles a tap on the price for the popups that sell something. open() shows the popup and tells
 * the view to redraw; OnClickBuyButton checks the currency, starts the delayed close and then
 * hands the row to the virtual buy().
 */
#include "screens/shop/ShopBuyModel.hpp"

#include "engine/Tasks.hpp"
#include "screens/bag/BallInfoPopupViewModel.hpp"
#include "screens/shop/ShopBallPopupViewModel.hpp"
#include "screens/shop/ShopConfirmPopupViewModel.hpp"
#include "screens/shop/ShopPurchasePacketSender.hpp"
#include "tables/rows/Shop.hpp"
#include "ui/ViewModelContainer.hpp"

using PinewickCommon::ShopCategory;

void ShopBuyModel::open() {
  // Drops a close still pending from the last purchase, which would otherwise hide the newly shown
  // item within a second.
  _closing.End();
  SetVisible(true);
  WhenSet.Raise();
}

void ShopBuyModel::OnClickBuyButton() {
  const Ptr<golf::TbShop> row = tbShop;
  const auto leave = [] {
    ViewModelContainer& models = TheModels();
    models.SafeResolve<ShopBallPopupViewModel>()->SetVisible(false);
    models.SafeResolve<BallInfoPopupViewModel>()->SetVisible(false);
  };
  const PinewickGame::PriceType type{row ? row->PriceType : 0};
  // Testing the row first keeps goods without one away from PriceValue; for them a tap just closes
  // the popup.
  if (!row || !ShopConfirmPopupViewModel::CheckCurrency(type, row->PriceValue, leave)) return SetVisible(false);
  _closing = After(1, [this] { SetVisible(false); });
  buy(*row);
}

// Buys a deal of the day. Everything else is sold by the generic popup.
void ShopBuyModel::buy(const golf::TbShop& row) {
  const ShopCategory category{row.CategoryIdX};
  if (category == ShopCategory::SpecialDeal) ShopPurchasePacketSender::Send(category, row.ShopIdX);
}

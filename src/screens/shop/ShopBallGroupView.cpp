/*
 * Shows one card for each kind of ball and not for each package. A tap passes the ball on to
 * ShopBallPopupViewModel, whose popup then lists the packages.
 */
#include "screens/shop/ShopBallGroupView.hpp"

#include "engine/ComponentKind.hpp"
#include "screens/shop/ShopBallPopupViewModel.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(ShopBallGroupView, "Shop/Balls")

void ShopBallGroupView::OnWake() {
  itemsOf(PinewickCommon::ShopCategory::Ball);
  const auto kinds = ShopBallPopupViewModel::ShopItems();
  const auto& shown = cards(kinds.size());
  std::size_t i = 0;
  for (const auto& [ball, items] : kinds) {
    // The first package stands for its kind; ShopItems makes no empty lists, so there is one. The
    // ball put in here is what whenClicked reads later.
    shown[i]->SetItem(items.front()->TbShop, {REWARD_TYPE::BALL, ball, 0});
    shown[i++]->buyButton->ShowText("SHOP_BUY");
  }
}

void ShopBallGroupView::whenClicked(const ShopItemView& card) {
  TheModels().SafeResolve<ShopBallPopupViewModel>()->SetData(card.Item().Index);
}

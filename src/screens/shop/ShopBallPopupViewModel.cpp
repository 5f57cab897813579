/*
 * Keeps the ball whose popup is open and sorts the packages on sale by their ball.
 */
#include "screens/shop/ShopBallPopupViewModel.hpp"

#include "screens/shop/ShopGoods.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "ui/SceneParts.hpp"

LASTING_MODEL(ShopBallPopupViewModel)

void ShopBallPopupViewModel::SetData(std::int32_t ballIndex) {
  BallIndex = ballIndex;
  SetVisible(true);
  // Raised last, when BallIndex is set. It brings a popup that is already open to the new ball.
  WhenSetData.Raise();
}

OrderedMap<std::int32_t, Rows<ShopData>> ShopBallPopupViewModel::ShopItems() {
  OrderedMap<std::int32_t, Rows<ShopData>> items;
  for (const auto& item : ShopGoods::OnSale(PinewickCommon::ShopCategory::Ball)) {
    const std::vector<Reward> goods = ShopGoods::Of(*item);
    // A package is filed under its first good only, and one without goods is left out. Callers can
    // thus take the front of each list and of its goods.
    if (!goods.empty()) items[goods.front().Index].push_back(item);
  }
  return items;
}

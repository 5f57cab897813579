/*
 * Turns the remaining seconds that a package comes with into fixed points on the game's clock, so
 * that the time left can be worked out at any moment without counting down.
 */
#include "screens/shop/ShopTourDealEx.hpp"

#include <algorithm>

#include "engine/Time.hpp"
#include "screens/shop/ShopGoods.hpp"

using PinewickCommon::ShopCategory;

static std::int64_t now() { return std::int64_t(Time::SinceStart()); }

ShopTourDealEx::ShopTourDealEx(PinewickGame::ShopPackageDeal deal)
    : ShopTourDeal(deal),
      ShopData(ShopGoods::Find(deal.ShopIdx)),
      _closeTime(now() + deal.CloseSec),
      _resetTime(now() + deal.ResetRemainSec) {}

ShopTourDealEx::ShopTourDealEx(Ptr<::ShopData> item)
    : ShopTourDealEx(PinewickGame::ShopPackageDeal{item->Index(), 0, 0, 9999}) {}

std::int32_t ShopTourDealEx::secondsTo(std::int64_t time) {
  return std::int32_t(std::max<std::int64_t>(time - now(), 0));
}

std::int32_t ShopTourDealEx::RemainPurchases() const {
  // With a limit of 3 and 1 purchase, 2 remain. An unknown item has 0 and so counts as sold out.
  return ShopData ? ShopData->PurchseCountMax() - ShopTourDeal.PurchaseCount : 0;
}

bool ShopTourDealEx::TakeReset() {
  // Zeroing the stored seconds makes this true just once. A package that came with 0 seconds never
  // gives true.
  if (ShopTourDeal.ResetRemainSec < 1 || ResetRemainSec() > 0) return false;
  ShopTourDeal.ResetRemainSec = 0;
  return true;
}

// Whether the package is still to be seen. Subscriptions have no end.
bool ShopTourDealEx::IsShown() const {
  if (!ShopData) return false;
  return !IsTimeOver() || ShopData->TbShop->RemainWhenSoldout || ShopData->Category == ShopCategory::MonthlyPackage;
}

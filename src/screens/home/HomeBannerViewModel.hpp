#pragma once

#include <cstdint>
#include <vector>

#include "engine/Ptr.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/game/ShopRecords.hpp"
#include "ui/ViewModel.hpp"

namespace PinewickGame {
struct ShopProductsRes;
}

struct ShopData;

// An offer that the home screen tells of.
struct HomeBanner {
  PinewickCommon::ShopCategory Category{};
  std::int32_t SubCategory = 0;
  PinewickGame::ShopPackageDeal Deal;
  double EndsAt = 0;  // by the player's watch, see Time::SinceStart
  std::int32_t RemainSec() const;
};

// Chooses the offers that are worth a banner: one of each kind, from what the shop has just said. A tap opens the popup
// of the offer, or leads to the shop, which asks here where to scroll to.
class HomeBannerViewModel : public ViewModel {
 public:
  using ShopCategory = PinewickCommon::ShopCategory;

  HomeBannerViewModel();

  const std::vector<HomeBanner>& Banners() const { return _banners; }
  Signal<> WhenBannersChanged;
  void OnReceiveShopProducts(const Ptr<PinewickGame::ShopProductsRes>& answer);
  // Removes an offer whose time is over, or that was bought.
  void RemoveBanner(ShopCategory category, std::int32_t subCategory = 0);

  void Open(const HomeBanner& banner);

  // --- Where the shop is to scroll to; asking takes the wish away.
  void SetScrollCategory(ShopCategory category, std::int32_t shopIndex);
  ShopCategory PickScrollCategory() const { return _scrollCatetory; }
  ShopCategory PopScrollCategory() { return std::exchange(_scrollCatetory, ShopCategory::None); }
  std::int32_t PopScrollShopIndex() { return std::exchange(_scrollShopIndex, -1); }

  void Dispose() override { _subscriptions.Clear(); }

 private:
  void choose();
  void whenBought(std::int32_t shopIndex, std::int32_t purchaseCount);
  bool isOffered(const PinewickGame::ShopPackageDeal& deal, const ShopData& row) const;

  Ptr<PinewickGame::ShopProductsRes> _savedShopProductsRes;
  double _receivedAt = 0;
  std::vector<HomeBanner> _banners;
  ShopCategory _scrollCatetory = ShopCategory::None;
  std::int32_t _scrollShopIndex = -1;
  Subscriptions _subscriptions;
};

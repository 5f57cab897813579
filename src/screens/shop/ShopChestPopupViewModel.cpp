/*
 * Holds the chest that the popup shows and sends the request that buys it. The setters store the
 * row, the chest and the look before they call open(), which makes the view read them. A tap on
 * the price comes in through ShopBuyModel and reaches buy() once the currency check has passed;
 * the row's category then decides which request is sent.
 */
#include "screens/shop/ShopChestPopupViewModel.hpp"

#include "foundation/RewardTypeExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "screens/rewards/VideoReward.hpp"
#include "screens/shop/PriceButton.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "tables/rows/Chests.hpp"
#include "tables/rows/Shop.hpp"
#include "ui/AdManager.hpp"

using PinewickCommon::ShopCategory;

void ShopChestPopupViewModel::SetChest(Ptr<golf::TbShop> row, Ptr<golf::TbChest> chest) {
  tbShop = std::move(row);
  Chest = std::move(chest);
  // Clears the look that an earlier near-pin chest may have left, before open() has the view
  // redraw.
  IsNearpinChallengeView = false;
  open();
}

void ShopChestPopupViewModel::SetReward(Ptr<golf::TbShop> row, const Reward& reward) {
  if (!IsChest(reward.Type)) return;
  const auto chest = ShopGoods::Chest(reward);
  chest ? SetChest(std::move(row), chest) : SetVisible(false);
}

// Without a row a tap on the price just closes the popup, and buy() isn't reached.
void ShopChestPopupViewModel::SetChestForView(Ptr<golf::TbChest> chest) { SetChest(nullptr, std::move(chest)); }

void ShopChestPopupViewModel::SetChestForNearpinChallenge(Ptr<golf::TbChest> chest) {
  tbShop = nullptr;
  Chest = std::move(chest);
  IsNearpinChallengeView = true;
  open();
}

// --- Buying

void ShopChestPopupViewModel::buy(const golf::TbShop& row) {
  const bool isFree = PriceButton::IsFree(row);
  const auto ask = [](const auto& request) { TheNetwork().RequestProtocolToGameServer(request); };
  switch (ShopCategory(row.CategoryIdX)) {
    case ShopCategory::Chest: {
      PinewickGame::ShopProductBuyReq request;
      request.ShopIdx = row.ShopIdX;
      return isFree ? AdManager::ShowCantSeeAdPopup() : ask(request);
    }
    case ShopCategory::SpecialDeal: {
      PinewickGame::ShopSpecialDealBuyReq request;
      request.ShopIdx = row.ShopIdX;
      // Takes the request by value, so it still holds if the offer runs this after buy() has
      // returned. The deal's timer is stopped before the request goes out.
      const auto buyIt = [ask, request] {
        AdManager::StopSpecialDealTimer = true;
        ask(request);
      };
      return isFree ? VideoReward::Offer("special_deal", buyIt) : buyIt();
    }
    default:
      return;
  }
}

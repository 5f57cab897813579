#pragma once

#include <cstdint>
#include <vector>

#include "engine/Callback.hpp"
#include "protocol/PriceType.hpp"
#include "protocol/Reward.hpp"
#include "screens/shop/ShopBuyModel.hpp"

struct ShopData;

// Asks the player whether he wants to buy an item of the shop, with all that it grants.
class ShopConfirmPopupViewModel : public ShopBuyModel {
 public:
  // Whether the player can pay. If not, he is asked whether to go to where gold or gems are sold; `leave` closes what
  // is open before it leads there. Every screen that takes gold or gems asks here.
  static bool CheckCurrency(PinewickGame::PriceType priceType, double priceValue, Callback<> leave = {});

  // Opens the popup for an item. False for an unknown one, and for one that is bought in the store right away.
  bool SetItem(std::int32_t shopIndex);
  // Shows one reward, whatever the package of the row holds.
  void SetReward(Ptr<golf::TbShop> row, const Reward& reward);

  Ptr<::ShopData> ShopData;
  std::vector<Reward> Goods;

 protected:
  void buy(const golf::TbShop& row) override;

 private:
  void show(Ptr<::ShopData> item, std::vector<Reward> goods);
};

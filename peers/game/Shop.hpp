#pragma once

#include <cstdint>
#include <string>

#include "peers/game/ActivePlayer.hpp"

class Bags;
class PiggyBanks;
class Tournaments;
namespace golf {
struct TbChest;
struct TbShop;
}  // namespace golf
namespace PinewickGame {
struct ShopPackageDeal;
struct ShopProductBuyRes;
struct ShopSpecialDealInfo;
struct ShopSpecialDealItem;
}  // namespace PinewickGame

// What the shop offers to a player, and what he gets for his money.
class Shop {
 public:
  Shop(ActivePlayer& player, Bags& bags, PiggyBanks& banks, Tournaments& tournaments)
      : _player(player), _bags(bags), _banks(banks), _tournaments(tournaments) {}
  void Answer(GameRules& rules);

  // Takes the price of an item, unless the store has taken money for it.
  PinewickGame::Result Charge(std::int32_t shopItem);
  // Notes that the store took money for a product. An order that is known already brings nothing more.
  void Deliver(const std::string& productId, const std::string& order);

 private:
  void answerProducts(GameRules& rules);
  void answerDeals(GameRules& rules);
  // Takes the price and hands out the goods.
  PinewickGame::Result sell(std::int32_t shopItem, PinewickCommon::ChestItem& goods);
  const golf::TbChest* bonusChest(const golf::TbShop& item, const Reward& reward) const;  // null for none
  std::int32_t practiceTour(std::int32_t shopItem) const;
  KeptPurchases& purchasesOf(const golf::TbShop& item);
  PinewickGame::ShopSpecialDealInfo specialDeals();
  PinewickGame::ShopSpecialDealItem specialDeal(const golf::TbShop& item);
  PinewickGame::ShopPackageDeal packageDeal(const golf::TbShop& item);
  bool waitsForItsWeek(const golf::TbShop& item) const;
  bool isForOthers(const golf::TbShop& item);
  bool isTakenAway(const golf::TbShop& item);
  KeptPurchases& goldOffers();
  void drawBalls(const golf::TbShop& item, PinewickGame::ShopProductBuyRes& answer);

  ActivePlayer& _player;
  Bags& _bags;
  PiggyBanks& _banks;
  Tournaments& _tournaments;
  const GameTables& _tables = _player.Tables;
};

#pragma once

#include "peers/game/ActivePlayer.hpp"

class Shop;

// Packages of the shop with something at once, and something on each day for a while. The player fetches each part of a
// week himself; those of a month come by mail.
class DailyPackages {
 public:
  DailyPackages(ActivePlayer& player, Shop& shop) : _player(player), _shop(shop) {}
  void Answer(GameRules& rules);

  void MailDue();

 private:
  PinewickCommon::BuyShopWeeklyPackageInfo describe(const KeptSubscription& kept) const;
  bool comesByMail(const KeptSubscription& kept) const;

  ActivePlayer& _player;
  Shop& _shop;
  const GameTables& _tables = _player.Tables;
};

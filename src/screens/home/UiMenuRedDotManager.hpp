#pragma once

#include <cstdint>

#include "engine/DateTime.hpp"
#include "engine/Ptr.hpp"
#include "engine/Tasks.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/game/Protocol.hpp"
#include "screens/home/MenuType.hpp"
#include "ui/EquipCategory.hpp"

class BagViewModel;
class EquipModel;
namespace PinewickGame {
struct ShopSpecialDealInfo;
}  // namespace PinewickGame

// The badges on the bar of the home screen: how much on each tab the player hasn't seen. RedDotModel keeps the numbers;
// this component tells it what has come and what was looked at.
class UiMenuRedDotManager : public SingletonMono<UiMenuRedDotManager> {
 public:
  void SetRedDotCount(MenuType menu, int count);
  // Counts anew what there is to be seen on the tab.
  void UpdateRedDotNumByCurrentData(MenuType menu);

  // Notes that the player has looked at a new club or ball.
  static void SeeItem(EquipCategory category, std::int32_t index);

  void OnEnable() override { _specialDeal.End(); }
  void OnStart() override;

 private:
  void followTabs();
  void followBag();
  void followShop();
  void followPass();
  void leaveCategory(EquipCategory category);
  void startSpecialDeal(const PinewickGame::ShopSpecialDealInfo& deal);
  void whenSpecialDealIsOver();

  Ptr<BagViewModel> _bagViewModel;
  Ptr<EquipModel> _equipment;
  Subscription _specialDeal;  // waits for the time of the deals to be over
  int _clanNews = 0;          // on the tab that tells of new friends, too
};

#pragma once

#include <array>
#include <cstdint>
#include <set>
#include <string>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Missions.hpp"
#include "protocol/common/Social.hpp"
#include "protocol/game/ShopRecords.hpp"
#include "ui/EquipCategory.hpp"

// Knows what the player hasn't seen yet. Menus, tabs and cells ask it for their badges and tell it what was looked at.
class RedDotModel : public Singleton<RedDotModel> {
 public:
  using UserItem = PinewickCommon::UserItem;
  using Friend = PinewickCommon::Friend;
  using ShopPackageDeal = PinewickGame::ShopPackageDeal;
  using ShopSpecialDealItem = PinewickGame::ShopSpecialDealItem;
  using DayWeekMission = PinewickCommon::DayWeekMission;

  RedDotModel();

  // --- Inventory: clubs and balls that came since the last look. The first look finds nothing new.
  int GetInventoryRedDotNum(std::vector<UserItem> items);
  int GetInvenRedDotNum() const;
  int GetInvenRedDotNum(EquipCategory category) const;
  bool HasRedDotNewTextInItemView(EquipCategory category, std::int32_t index) const;
  bool HasRedDotNewTextInTab(EquipCategory category) const;
  void ResetInvenRedDotCount(EquipCategory category);
  void RemoveInvenRedDotCountSingle(EquipCategory category, std::int32_t index);
  Signal<> WhenItemSeen;

  // --- Shop
  void SetSpecialDealRedDot(bool show) { _hasSpecialDealRedDot = show; }
  void SetTourDealRedDot(bool show) { _hasTourOpenPackageRedDot = show; }
  void UpdateSpecialDealList(std::vector<ShopSpecialDealItem> items) { _currentSpecialDealData = std::move(items); }
  void UpdateSpecialDealList(const ShopSpecialDealItem& item);
  void UpdateSpecialDealFreeRedDot();
  void ResetSpecialDealFreeRedDot() { UpdateSpecialDealFreeRedDot(); }
  void ResetShopRedDotData();
  bool HasShopRedDot() const;
  // Whether one of these deals hasn't been seen.
  bool CheckTourDealRedDot(std::vector<ShopPackageDeal> deals);
  void SaveTourDealData();
  void LoadSaveTourDealData();

  // --- Friends. Those who came since the last save are new in their cells, until they are tapped.
  bool CheckFriendRedDot(std::vector<Friend> friends);
  bool HasNewFriends() const;
  bool IsNewFriend(std::int64_t id) const;
  void OnClickFriendCell(std::int64_t id);
  void SaveFriendListData();
  void LoadSaveFriendData();
  void ResetFriendRedDotCount() {}

  // --- Profile: a league promotion has unlocked pictures.
  bool ShowProfileRedDot() const;
  void ProfileChangeBoardActivated() { _whenProfileChangeBoardActive.Raise(); }
  const Signal<>& WhenProfileChangeBoardActive() const { return _whenProfileChangeBoardActive; }

  // --- Missions
  Maybe<std::vector<DayWeekMission>> dailyMissions, weeklyMissions;
  // A tour star chest has arrived, which some missions count.
  void UpdateDailyMissionTourChestRedDot();

 private:
  std::set<std::int32_t>* newItems(EquipCategory category);
  const std::set<std::int32_t>* newItems(EquipCategory category) const;
  void compareInventory(const std::vector<UserItem>& before, const std::vector<UserItem>& now);

  Maybe<std::vector<UserItem>> _prefData;
  std::array<std::set<std::int32_t>, 3> _showRedDotIdxList;  // by category
  std::set<std::int32_t> _tourDealDatas;
  bool _hasSpecialDealRedDot = false;
  bool _hasTourOpenPackageRedDot = false;
  bool _hasFreeSpecialDealRedDot = false;
  Maybe<std::vector<ShopPackageDeal>> _currentShopTourDealData;
  Maybe<std::vector<ShopSpecialDealItem>> _currentSpecialDealData;
  Maybe<std::set<std::int64_t>> _friendDatas;
  Maybe<std::set<std::int64_t>> _prefFriendDatas;
  Maybe<std::vector<Friend>> _currentFriendData;
  Signal<> _whenProfileChangeBoardActive;
};

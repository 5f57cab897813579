#pragma once

#include <vector>

#include "screens/bag/ClubTypeGroupModel.hpp"
#include "screens/bag/ItemBall.hpp"
#include "ui/ViewModel.hpp"

// What the player owns: every club of the table, by type, and the balls. It follows the inventory.
class BagViewModel : public ViewModel {
 public:
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;
  using Inventory = Maybe<std::vector<Maybe<PinewickCommon::UserItem>>>;

  BagViewModel();
  ~BagViewModel() override;

  // Makes the clubs and balls from the tables. The constructor does that; call it again only for new tables.
  void Init();

  const OrderedMap<CLUB_TYPE, Ptr<ClubTypeGroupModel>>& ClubGroups() const { return _clubGroups; }
  // The balls by their index: those that are always on show, and those that the player has had.
  const OrderedMap<std::int32_t, Ptr<ItemBall>>& Balls() const { return _balls; }
  const Inventory& AllItems() const { return _allItems; }

  // None for a club that isn't there.
  Ptr<ItemClub> TryGetValueByUid(CLUB_TYPE type, std::int64_t uid) const;
  Ptr<ItemClub> TryGetValue(CLUB_TYPE type, std::int32_t clubIndex) const;
  Ptr<ItemClub> TryGetValue(std::int32_t clubIndex) const;
  Ptr<ItemBall> TryGetBall(std::int32_t ballIndex) const;
  int GetUpgradeableClubCount() const;

  void UpdateUserData(const Inventory& inventory);
  void UpdateUserData();
  void UpdateClub(std::int32_t clubIndex, std::int32_t level, std::int32_t count);

  Signal<Inventory> WhenUpdateData;  // told when clubs and balls are up to date
  Signal<> WhenClickEquipBall;       // a ball was chosen
  void ClickEquipBall() { WhenClickEquipBall.Raise(); }

  void Dispose() override { _subscriptions.Clear(); }

 private:
  void updateClub(const PinewickCommon::UserItem& item);
  void updateBall(const PinewickCommon::UserItem& item);

  OrderedMap<CLUB_TYPE, Ptr<ClubTypeGroupModel>> _clubGroups;
  OrderedMap<std::int32_t, Ptr<ItemBall>> _balls;
  Inventory _allItems;
  Subscriptions _subscriptions;
};

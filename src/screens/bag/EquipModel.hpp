#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/common/Items.hpp"
#include "ui/EquipCategory.hpp"
#include "ui/ViewModel.hpp"

namespace PinewickGame {
struct GetBagStateRes;
}

// What the player plays with: his bags, of which one is in use, and his ball. Three bags can be his own, two more come
// with a clan.
class EquipModel : public ViewModel {
 public:
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;
  using EquipCategory = ::EquipCategory;
  using Bag = OrderedMap<CLUB_TYPE, std::int64_t>;  // a club of each type, by its uid; 0 for none that is known
  static constexpr int OwnBags = 3;
  static constexpr int AllBags = 5;
  using Bags = std::array<Bag, AllBags>;

  EquipModel();
  ~EquipModel() override;

  // The bag that is shown and played with, from 0. The bag screen sets it when it asks the server.
  Property<std::int32_t> EquipIndex;
  const Bags& AllEquipItems() const { return _bags; }
  const Bag& CurrentEquipClubUids() const { return _bags.at(std::size_t(EquipIndex.Get())); }
  Signal<CLUB_TYPE, std::int64_t> WhenClubChanged;  // a club of the bag that is shown has changed

  // How many bags the player can use: own ones, and those of his clan.
  const Property<std::int16_t>& MaxBagIndex() const { return _ownBags; }
  const Property<std::int16_t>& MaxClubBagIdnex() const { return _clanBags; }
  bool IsOpen(int bag) const { return bag < OwnBags ? bag < _ownBags : bag - OwnBags < _clanBags; }

  const Property<std::int32_t>& BallIndex() const { return _ball; }

  // The open tab of the bag screen; Max before the screen was opened.
  const Property<EquipCategory>& currentSelectedCategory() const { return _category; }
  void SetEquipCategory(EquipCategory category) { _category = category; }
  bool IsScrewUnlock() const;

  // The finger has left the switch of a bag, while that of `prevIndex` was on; -1 for none. Asks the server for the
  // bag.
  void OnTogglePointerUp(int index, int prevIndex);
  // Takes everything from the player's state.
  void UpdateUserData();

  void Dispose() override { _subscriptions.Clear(); }

 private:
  using BagItems = Maybe<std::vector<Maybe<PinewickCommon::GolfBagItem>>>;
  using Inventory = Maybe<std::vector<Maybe<PinewickCommon::UserItem>>>;

  void update(const BagItems& bagItems, const Maybe<PinewickCommon::GolfBagSlot>& slot, std::int32_t clanBags,
              const Inventory& inventory, std::int32_t ball);
  void setClub(int bag, CLUB_TYPE type, std::int64_t uid);
  void onClanBagsChanged(std::int32_t count);
  void onBagState(const PinewickGame::GetBagStateRes& answer);

  Bags _bags;
  Property<std::int16_t> _ownBags;
  Property<std::int16_t> _clanBags;
  Property<std::int32_t> _ball;
  Property<EquipCategory> _category{EquipCategory::Max};
  int _previousBag = -1;  // the bag that was shown when the last one was asked for
  Subscriptions _subscriptions;
};

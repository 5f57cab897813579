/*
 * Holds one object for every club of the table, owned or not, and for the balls, and writes the
 * inventory into them. Init makes the objects, after which UpdateUserData fills them, at the start
 * and whenever the network reports a new inventory. Objects are updated in place, so views that
 * hold a club or ball see its changes. WhenUpdateData goes out once everything has been written.
 */
#include "screens/bag/BagViewModel.hpp"

#include "foundation/EnumerableExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "tables/TableManager.hpp"
#include "ui/RedDotModel.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SceneParts.hpp"

LASTING_MODEL(BagViewModel)

BagViewModel::BagViewModel() {
  const ClientNetworkManager& network = TheNetwork();
  _subscriptions +=
      network.WhenUpdateUserData.Subscribe([this](const auto& answer) { UpdateUserData(answer->Inventory); });
  _subscriptions += network.WhenInvenChanged.Subscribe([this](const auto& inventory) { UpdateUserData(inventory); });
  // Must come before UpdateUserData, which finds clubs only among those made here.
  Init();
  UpdateUserData();  // a player who comes back into a match needs his things before he has been home
}
BagViewModel::~BagViewModel() = default;

// Replaces all objects, so after a further call the inventory has to be written in again, and
// pointers kept elsewhere still lead to the old ones.
void BagViewModel::Init() {
  _clubGroups.clear();
  _balls.clear();
  if (const auto clubs = TheTables().ClubDatas()) {
    OrderedMap<CLUB_TYPE, ClubTypeGroupModel::Clubs> byType;
    // Clubs are gathered by type first, because a group takes its whole set when it is made.
    for (const auto& [index, row] : *clubs) byType[row->ClubType].Add(index, Ptr<ItemClub>::Make(row));
    for (auto& [type, group] : byType) {
      _clubGroups.Add(type, Ptr<ClubTypeGroupModel>::Make(type, std::move(group)));
    }
  }
  if (const auto balls = TheTables().BallDatas()) {
    constexpr std::int32_t first = 9;  // index of the first of the balls that everybody starts with
    for (const auto& [index, row] : *balls) {
      if (row->DefaultDisplay) _balls.Add(index, Ptr<ItemBall>::Make(row, row->Grade == 0 ? first : 0));
    }
  }
}

// --- Questions

Ptr<ItemClub> BagViewModel::TryGetValueByUid(CLUB_TYPE type, std::int64_t uid) const {
  const auto* group = _clubGroups.Find(type);
  return group ? (*group)->TryGetValueByUid(uid) : nullptr;
}
Ptr<ItemClub> BagViewModel::TryGetValue(CLUB_TYPE type, std::int32_t clubIndex) const {
  const auto* group = _clubGroups.Find(type);
  const Ptr<ItemClub>* club = group ? (*group)->ClubDictionary().Find(clubIndex) : nullptr;
  return club ? *club : nullptr;
}
Ptr<ItemClub> BagViewModel::TryGetValue(std::int32_t clubIndex) const {
  const auto clubs = TheTables().ClubDatas();
  // The index alone doesn't name a group, so the table is asked for the type first.
  return clubs ? TryGetValue(clubs->GetClubType(clubIndex), clubIndex) : nullptr;
}
Ptr<ItemBall> BagViewModel::TryGetBall(std::int32_t ballIndex) const {
  const Ptr<ItemBall>* ball = _balls.Find(ballIndex);
  return ball ? *ball : nullptr;
}

int BagViewModel::GetUpgradeableClubCount() const {
  int count = 0;
  for (const auto& [type, group] : _clubGroups) {
    // Adds 1 for each club that can be upgraded, across all types.
    for (const auto& [index, club] : group->ClubDictionary()) count += club->CanUpgrade();
  }
  return count;
}

// --- The inventory

void BagViewModel::UpdateUserData() { UpdateUserData(TheUser().Inventory); }

void BagViewModel::UpdateUserData(const Inventory& inventory) {
  for (const PinewickCommon::UserItem& item : Present(inventory)) {
    // An item doesn't say here whether it is a club or a ball, so both are tried; the one that
    // doesn't know the index does nothing. Objects that the inventory doesn't mention keep their
    // values.
    updateClub(item);
    updateBall(item);
  }
  if (inventory) {
    // Waits until all clubs have their uids, since a group looks at more than one club.
    for (const auto& [type, group] : _clubGroups) group->UpdateUid();
  }
  _allItems = inventory;
  WhenUpdateData.Raise(inventory);

  const Ref<SceneControler>& scenes = SceneControler::Instance();
  // What follows runs in the RESULT scene alone, so a step meant for every update belongs above
  // this line.
  if (!scenes || scenes->curScene() != SCENE_TYPE::RESULT) return;
  RedDotModel::Instance().GetInventoryRedDotNum(Present(inventory));
}

void BagViewModel::updateClub(const PinewickCommon::UserItem& item) {
  const Ptr<ItemClub> club = TryGetValue(item.ItemIdx);
  if (!club) return;
  club->UID = item.ItemUID;
  club->Update(item.ItemLevel, item.Quantity);
  // Options come from TheUser(), not from the item, so they must be stored there before the
  // inventory is passed on.
  club->clubFittingOptions = TheUser().GetClubFittingOption(item.ItemIdx);
}

void BagViewModel::updateBall(const PinewickCommon::UserItem& item) {
  if (const Ptr<ItemBall> ball = TryGetBall(item.ItemIdx)) return ball->Update(item.Quantity);
  // A ball that isn't in the list yet is added from its table row, and stays there even if its
  // quantity later falls to 0. An index without a row is ignored.
  if (const Ptr<golf::TbBall> row = TheTables().BallDatas.Find(item.ItemIdx)) {
    _balls.Add(item.ItemIdx, Ptr<ItemBall>::Make(row, item.Quantity));
  }
}

// Changes one club's level and count without raising WhenUpdateData or touching AllItems.
void BagViewModel::UpdateClub(std::int32_t clubIndex, std::int32_t level, std::int32_t count) {
  if (const Ptr<ItemClub> club = TryGetValue(clubIndex)) club->Update(level, count);
}

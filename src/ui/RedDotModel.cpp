/*
 * Compares the lists handed in with what was seen before, and answers badge questions from the
 * difference. Inventory is compared with the list of the previous call, in memory, while tour
 * deals and friends are compared with ids stored in the preferences. For those two, a Check method
 * keeps the current list, a Save method writes its ids out as seen, and a Load method reads them
 * back. Lists stay unset until they are handed in, and the methods that need them then do nothing
 * or find nothing new.
 */
#include "ui/RedDotModel.hpp"

#include <algorithm>

#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/text/ParseText.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "gameclient/LeagueModel.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/ScreensHost.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/Missions.hpp"
#include "tables/lookups/TbProfileEx.hpp"
#include "tables/rows/Clubs.hpp"

namespace {

constexpr const char* tourDealPrefKey = "TourDeal";
constexpr const char* friendPrefKey = "friendPrefKey";

// Numbers as one text, with commas between them.
template <class List, class NumberOf>
std::string toText(const List& list, NumberOf numberOf) {
  std::string text;
  for (const auto& one : list) text += (text.empty() ? "" : ",") + std::to_string(numberOf(one));
  return text;
}

// Reads back what toText wrote and skips words that aren't numbers. From "12,x,7" the first pass
// takes 12 and removes three characters, the second drops x, and the last word has no comma, so
// min stops the cut at the end of the text. The result is 7 and 12.
template <class Number>
std::set<Number> numbersIn(const std::string& text) {
  std::set<Number> numbers;
  for (std::string_view left = text; !left.empty();) {
    const std::string_view word = left.substr(0, left.find(','));
    if (const auto number = TryParseNumber<Number>(word)) numbers.insert(*number);
    left.remove_prefix(std::min(left.size(), word.size() + 1));
  }
  return numbers;
}

bool isFree(const PinewickGame::ShopSpecialDealItem& item) {
  using PinewickGame::PriceType;
  return item.PriceType == PriceType::None || (item.PriceType == PriceType::Gold && item.PriceValue == 0);
}

}  // namespace

// Both sets are loaded up front; HasNewFriends reads _friendDatas without checking that it is set.
RedDotModel::RedDotModel() {
  LoadSaveTourDealData();
  LoadSaveFriendData();
}

// --- Inventory

const std::set<std::int32_t>* RedDotModel::newItems(EquipCategory category) const {
  // A category beyond the three sets gives null, which the public methods check for.
  // compareInventory doesn't, so Clubs and Balls must stay below 3.
  const auto index = std::size_t(category);
  return index < _showRedDotIdxList.size() ? &_showRedDotIdxList[index] : nullptr;
}
std::set<std::int32_t>* RedDotModel::newItems(EquipCategory category) {
  return const_cast<std::set<std::int32_t>*>(std::as_const(*this).newItems(category));
}

int RedDotModel::GetInventoryRedDotNum(std::vector<UserItem> items) {
  // Compares before the move, as compareInventory holds pointers into the old list. Marks pile up
  // over calls until they are reset or removed, so the same list twice gives the same count.
  if (_prefData) compareInventory(*_prefData, items);
  _prefData = std::move(items);
  return GetInvenRedDotNum();
}

void RedDotModel::compareInventory(const std::vector<UserItem>& before, const std::vector<UserItem>& now) {
  std::map<std::int64_t, const UserItem*> known;
  for (const UserItem& item : before) known.emplace(item.ItemUID, &item);
  const auto clubs = TheTables().ClubDatas();
  const auto balls = TheTables().BallDatas();
  // Items are matched by ItemUID but marked by ItemIdx: two new copies of one club make one mark.
  // A ball also counts as new when its quantity goes from 0 to 1 or more, but not from 3 to 5.
  for (const UserItem& item : now) {
    const auto old = known.find(item.ItemUID);
    const bool isNew = old == known.end();
    if (clubs && clubs->ContainsKey(item.ItemIdx)) {
      if (isNew) newItems(EquipCategory::Clubs)->insert(item.ItemIdx);
    } else if (balls && balls->Contains(item.ItemIdx)) {
      const bool isBack = !isNew && old->second->Quantity == 0 && item.Quantity >= 1;
      if (isNew || isBack) newItems(EquipCategory::Balls)->insert(item.ItemIdx);
    }
  }
}

int RedDotModel::GetInvenRedDotNum() const {
  std::size_t count = 0;
  for (const auto& items : _showRedDotIdxList) count += items.size();
  return int(count);
}
int RedDotModel::GetInvenRedDotNum(EquipCategory category) const {
  const auto* items = newItems(category);
  return items != nullptr ? int(items->size()) : 0;
}
bool RedDotModel::HasRedDotNewTextInItemView(EquipCategory category, std::int32_t index) const {
  const auto* items = newItems(category);
  return items != nullptr && items->contains(index);
}
bool RedDotModel::HasRedDotNewTextInTab(EquipCategory category) const {
  const auto* items = newItems(category);
  return items != nullptr && !items->empty();
}
void RedDotModel::ResetInvenRedDotCount(EquipCategory category) {
  if (auto* items = newItems(category)) items->clear();
}
void RedDotModel::RemoveInvenRedDotCountSingle(EquipCategory category, std::int32_t index) {
  if (auto* items = newItems(category)) items->erase(index);
  WhenItemSeen.Raise();
}

// --- Shop

void RedDotModel::UpdateSpecialDealList(const ShopSpecialDealItem& item) {
  if (!_currentSpecialDealData) return;
  auto& items = *_currentSpecialDealData;
  const auto same = std::find_if(items.begin(), items.end(), [&](auto& one) { return one.ShopIdx == item.ShopIdx; });
  // A deal that isn't in the list is not added, and the free-deal flag stays as it was until
  // UpdateSpecialDealFreeRedDot.
  if (same != items.end()) *same = item;
}

void RedDotModel::UpdateSpecialDealFreeRedDot() {
  if (!_currentSpecialDealData) return;
  const auto& items = *_currentSpecialDealData;
  _hasFreeSpecialDealRedDot =
      std::any_of(items.begin(), items.end(), [](auto& item) { return isFree(item) && item.RemainPurchases > 0; });
}

void RedDotModel::ResetShopRedDotData() { _hasSpecialDealRedDot = _hasTourOpenPackageRedDot = false; }
bool RedDotModel::HasShopRedDot() const {
  return _hasSpecialDealRedDot || _hasTourOpenPackageRedDot || _hasFreeSpecialDealRedDot;
}

bool RedDotModel::CheckTourDealRedDot(std::vector<ShopPackageDeal> deals) {
  _currentShopTourDealData = std::move(deals);
  return std::any_of(_currentShopTourDealData->begin(), _currentShopTourDealData->end(),
                     [this](auto& deal) { return !_tourDealDatas.contains(deal.ShopIdx); });
}
void RedDotModel::SaveTourDealData() {
  if (!_currentShopTourDealData) return;
  // Replaces the stored ids, so deals that have gone are forgotten. The reload makes the saved
  // deals count as seen at once.
  Host<Preferences>().SetText(tourDealPrefKey,
                              toText(*_currentShopTourDealData, [](auto& deal) { return deal.ShopIdx; }));
  LoadSaveTourDealData();
}
void RedDotModel::LoadSaveTourDealData() {
  _tourDealDatas = numbersIn<std::int32_t>(Host<Preferences>().GetText(tourDealPrefKey));
}

// --- Friends

bool RedDotModel::CheckFriendRedDot(std::vector<Friend> friends) {
  _currentFriendData = std::move(friends);
  return HasNewFriends();
}
bool RedDotModel::HasNewFriends() const {
  return std::ranges::any_of(_currentFriendData.OrEmpty(),
                             [this](auto& one) { return !_friendDatas->contains(one.FriendSuid); });
}
bool RedDotModel::IsNewFriend(std::int64_t id) const { return _prefFriendDatas && !_prefFriendDatas->contains(id); }
void RedDotModel::OnClickFriendCell(std::int64_t id) {
  if (_prefFriendDatas) _prefFriendDatas->insert(id);
}
void RedDotModel::SaveFriendListData() {
  if (!_currentFriendData) return;
  Host<Preferences>().SetText(friendPrefKey, toText(*_currentFriendData, [](auto& one) { return one.FriendSuid; }));
  Host<Preferences>().Save();
}
// Two sets let HasNewFriends turn false while cells still show who is new. Say 1 and 2 are stored
// and friend 3 comes: HasNewFriends is true. After SaveFriendListData and this call, _friendDatas
// holds 1, 2 and 3, so it is false, but _prefFriendDatas holds 1 and 2, so IsNewFriend(3) is true
// until OnClickFriendCell(3).
void RedDotModel::LoadSaveFriendData() {
  if (_friendDatas) _prefFriendDatas = _friendDatas;
  _friendDatas = numbersIn<std::int64_t>(Host<Preferences>().GetText(friendPrefKey));
}

// --- Profile and missions

bool RedDotModel::ShowProfileRedDot() const {
  const auto profiles = TheTables().ProfileTextureData();
  const std::int32_t grade = TheUser().leagueModel.GetLeagueMaxGrade();
  return Host<ScreensHost>().HasLeagueChange() && profiles && profiles->HasProfile(grade) &&
         PlayerPrefEx::GetPersonalInt("RedDotLeagueIndexKey", 0) < grade;
}

void RedDotModel::UpdateDailyMissionTourChestRedDot() {
  const auto missions = TheTables().TbDayweekMissionEx();
  if (!dailyMissions || !missions) return;
  for (DayWeekMission& mission : *dailyMissions) {
    const auto row = missions->GetMissionTableById(mission.MissionId);
    const bool counts = row && row->MissionCondition == TbDayweekMissionEx::StarChests && !mission.IsRewarded;
    // Stops at the target: with a MissionValue of 3, an amount of 2 becomes 3 and stays there.
    if (counts && mission.Amount < row->MissionValue) ++mission.Amount;
  }
}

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
template <class Number, class List, class NumberOf>
void saveNumbers(const char* key, const List& list, NumberOf numberOf) {
  std::string text;
  for (const auto& one : list) text += (text.empty() ? "" : ",") + std::to_string(Number(numberOf(one)));
  Host<Preferences>().SetText(key, text);
}

template <class Number>
std::set<Number> loadNumbers(const char* key) {
  const std::string text = Host<Preferences>().GetText(key);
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

RedDotModel::RedDotModel() {
  LoadSaveTourDealData();
  LoadSaveFriendData();
}

// --- Inventory

const std::set<std::int32_t>* RedDotModel::newItems(EquipCategory category) const {
  const auto index = std::size_t(category);
  return index < _showRedDotIdxList.size() ? &_showRedDotIdxList[index] : nullptr;
}
std::set<std::int32_t>* RedDotModel::newItems(EquipCategory category) {
  return const_cast<std::set<std::int32_t>*>(std::as_const(*this).newItems(category));
}

int RedDotModel::GetInventoryRedDotNum(std::vector<UserItem> items) {
  if (prefData) compareInventory(*prefData, items);
  const bool isFirstLook = !prefData;
  prefData = std::move(items);
  return isFirstLook ? 0 : GetInvenRedDotNum();
}

void RedDotModel::compareInventory(const std::vector<UserItem>& before, const std::vector<UserItem>& now) {
  std::map<std::int64_t, const UserItem*> known;
  for (const UserItem& item : before) known.emplace(item.ItemUID, &item);
  const auto clubs = TableManager::Instance().ClubDatas();
  const auto balls = TableManager::Instance().BallDatas();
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
}

// --- Shop

void RedDotModel::UpdateSpecialDealList(const ShopSpecialDealItem& item) {
  if (!currentSpecialDealData) return;
  auto& items = *currentSpecialDealData;
  const auto same = std::find_if(items.begin(), items.end(), [&](auto& one) { return one.ShopIdx == item.ShopIdx; });
  if (same != items.end()) *same = item;
}

void RedDotModel::UpdateSpecialDealFreeRedDot() {
  if (!currentSpecialDealData) return;
  const auto& items = *currentSpecialDealData;
  hasFreeSpecialDealRedDot =
      std::any_of(items.begin(), items.end(), [](auto& item) { return isFree(item) && item.RemainPurchases > 0; });
}

void RedDotModel::ResetShopRedDotData() { hasSpecialDealRedDot = hasTourOpenPackageRedDot = false; }
bool RedDotModel::HasShopRedDot() const {
  return hasSpecialDealRedDot || hasTourOpenPackageRedDot || hasFreeSpecialDealRedDot;
}

bool RedDotModel::CheckTourDealRedDot(std::vector<ShopPackageDeal> deals) {
  currentShopTourDealData = std::move(deals);
  return std::any_of(currentShopTourDealData->begin(), currentShopTourDealData->end(),
                     [this](auto& deal) { return !tourDealDatas.contains(deal.ShopIdx); });
}
void RedDotModel::SaveTourDealData() {
  if (!currentShopTourDealData) return;
  saveNumbers<std::int32_t>(tourDealPrefKey, *currentShopTourDealData, [](auto& deal) { return deal.ShopIdx; });
  LoadSaveTourDealData();
}
void RedDotModel::LoadSaveTourDealData() { tourDealDatas = loadNumbers<std::int32_t>(tourDealPrefKey); }

// --- Friends

bool RedDotModel::CheckFriendRedDot(std::vector<Friend> friends) {
  currentFriendData = std::move(friends);
  return std::any_of(currentFriendData->begin(), currentFriendData->end(),
                     [this](auto& one) { return !friendDatas->contains(one.FriendSuid); });
}
bool RedDotModel::IsNewFriend(std::int64_t id) const { return prefFriendDatas && !prefFriendDatas->contains(id); }
void RedDotModel::OnClickFriendCell(std::int64_t id) {
  if (prefFriendDatas) prefFriendDatas->insert(id);
}
void RedDotModel::SaveFriendListData() {
  if (!currentFriendData) return;
  saveNumbers<std::int64_t>(friendPrefKey, *currentFriendData, [](auto& one) { return one.FriendSuid; });
  Host<Preferences>().Save();
}
void RedDotModel::LoadSaveFriendData() {
  if (friendDatas) prefFriendDatas = friendDatas;
  friendDatas = loadNumbers<std::int64_t>(friendPrefKey);
}

// --- Profile and missions

bool RedDotModel::ShowProfileRedDot() const {
  const auto profiles = TableManager::Instance().ProfileTextureData();
  const std::int32_t grade = PersonalUserData::Instance().leagueModel.GetLeagueMaxGrade();
  return Host<ScreensHost>().HasLeagueChange() && profiles && profiles->HasProfile(grade) &&
         PlayerPrefEx::GetPersonalInt("RedDotLeagueIndexKey", 0) < grade;
}

void RedDotModel::UpdateDailyMissionTourChestRedDot() {
  const auto missions = TableManager::Instance().TbDayweekMissionEx();
  if (!dailyMissions || !missions) return;
  for (DayWeekMission& mission : *dailyMissions) {
    const auto row = missions->GetMissionTableById(mission.MissionId);
    const bool counts = row && row->MissionCondition == TbDayweekMissionEx::StarChests && !mission.IsRewarded;
    if (counts && mission.Amount < row->MissionValue) ++mission.Amount;
  }
}

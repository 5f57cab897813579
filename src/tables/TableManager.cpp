/*
 * Loads the game's tables and makes the lookups over them. LoadTables reads two groups in one go;
 * LoadTablesAsync reads them with a frame between, or in on-demand mode just the factor model and
 * the two club tables, leaving the others to the first use of their accessors. Both ways end by
 * completing the club lookups from what is held. ReadLookup serves accessors that read a file for
 * themselves, MakeLookup those that share the reading of a table.
 */
#include "tables/TableManager.hpp"

#include <algorithm>
#include <functional>

#include "engine/host/Log.hpp"
#include "engine/text/ParseText.hpp"
#include "tables/ImgFontKeys.hpp"
#include "tables/lookups/Achievements.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/Clans.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/ClubSelectorDatas.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"
#include "tables/lookups/CurrencyIcons.hpp"
#include "tables/lookups/Leagues.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "tables/lookups/Missions.hpp"
#include "tables/lookups/NearpinChallenge.hpp"
#include "tables/lookups/PremiumPass.hpp"
#include "tables/lookups/Rewards.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/ShopPackageDatas.hpp"
#include "tables/lookups/ShotBalanceEx.hpp"
#include "tables/lookups/TbProfileEx.hpp"
#include "tables/lookups/TbTipEx.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/Tournaments.hpp"
#include "tables/rows/AllRows.hpp"

namespace {

// Makes what an accessor gives out of the table as it was read. Most lookups are built over the table.
template <class T, class File>
Ptr<T> build(const File& table) {
  return Ptr<T>::Make(table);
}

// A table with one item for each row.
template <class Item, class Row>
Ptr<Table<Item>> each(const Table<Row>& rows) {
  const auto items = Ptr<Table<Item>>::Make();
  // Items keep the keys and the order of their rows.
  for (const auto& [key, row] : rows) items->Add(key, Ptr<Item>::Make(row));
  return items;
}
template <>
Ptr<Table<TbRewardEx>> build(const Table<golf::TbReward>& rows) {
  return each<TbRewardEx>(rows);
}
template <>
Ptr<Table<TbAchievementEx>> build(const Table<golf::TbAchievement>& rows) {
  return each<TbAchievementEx>(rows);
}

// By game mode, whatever the file's keys are. The first row of a mode counts.
template <>
Ptr<Table<TbTourListEx>> build(const Table<golf::TbTourList>& rows) {
  const auto lists = Ptr<Table<TbTourListEx>>::Make();
  for (const auto& [key, row] : rows) lists->Add(row->ModeIdX, Ptr<TbTourListEx>::Make(*row));
  return lists;
}

// Keys that name no banner are left out. One banner by name and by number makes the table unreadable.
using ImageTexts = OrderedMap<ImgFontKeys, Ptr<golf::TbImgText>>;
template <>
Ptr<ImageTexts> build(const TableFile<golf::TbImgText>& rows) {
  const auto texts = Ptr<ImageTexts>::Make();
  for (const auto& [name, row] : rows) {
    ImgFontKeys key = ImgFontKeys::END;
    // The text is tried as an enumerator's name and then as its number; if it is neither, the
    // value in key is used again. END and numbers outside the enumeration are skipped below.
    if (!TryParseEnum(name, key)) key = ImgFontKeys(TryParseNumber<std::int32_t>(name).ValueOr(Number(key)));
    if (!IsEnumerator(key) || key == ImgFontKeys::END) continue;
    // The null passes through ReadLookup, so loading reports a failure just as for a missing file.
    if (!texts->Add(key, row)) return nullptr;
  }
  return texts;
}

// Without empty ones, which every name contains.
template <>
Ptr<std::set<std::string>> build(const Table<golf::TbBadword>& rows) {
  // The set also folds a word that stands in several rows into one.
  const auto words = Ptr<std::set<std::string>>::Make();
  for (const auto& [key, row] : rows) words->insert(row->Text.OrEmpty());
  words->erase("");
  return words;
}

// False, and a word in the log, when the table itself is wrong.
bool loadGuarded(auto& accessor) {
  // The exception leaves Load before anything new is held, so an earlier table stays in use.
  // Errors of other types aren't caught here.
  try {
    return accessor.Load();
  } catch (const DuplicateKey& error) {
    Log::Error(error.what());
    return false;
  }
}

}  // namespace

template <class T, class Row>
Ptr<T> ReadLookup() {
  const auto table = ReadTable<Row>();
  // The table itself is let go on return, so a lookup must hold by Ptr or by value what it needs
  // of it.
  return table ? build<T>(*table) : nullptr;
}

template <class T, class Row>
Ptr<T> MakeLookup(const Table<Row>& rows) {
  // Goes straight to the constructor: the special forms of build above don't apply to a lookup
  // that is made beside its table.
  return Ptr<T>::Make(rows);
}

TableManager::TableManager() {
  // Runs at each successful reading of the balance, so the ranges follow the file. An accessor has
  // room for one listener, and a second WhenRead on ShotBalance would replace this one.
  ShotBalance.WhenRead(
      [this](const auto& balance) { Found.ClubRanges = Ptr<::ClubRanges>::Make(ShotBalanceEx::RangesOf(balance)); });
}

TableManager::~TableManager() = default;

Ptr<const ::ClubSelectorDatas> TableManager::ClubSelectorDatas() {
  if (_clubSelector) return _clubSelector;
  const auto rows = ReadTable<golf::TbClubSelector>();
  if (!rows) return nullptr;
  const auto selector = Ptr<::ClubSelectorDatas>::Make(*rows, FactorModel.Held());
  // Kept only if the factor model was there to build it with. Until then each call reads the file
  // and builds a new selector, so that one made without the model doesn't stay.
  if (FactorModel.Held()) _clubSelector = selector;
  return selector;
}

Ptr<const golf::tb_Balance> TableManager::Balance() {
  const auto balance = TbBalance();
  // A default record stands in while the file can't be read, so callers get an object in either
  // case.
  return balance ? balance : Ptr<const golf::tb_Balance>(Ptr<golf::tb_Balance>::Make());
}

Ptr<TbRewardEx> TableManager::GetRewardDatas(std::int32_t players) { return _rewards.Find(players); }

Ptr<golf::TbMission> TableManager::GetMissionDatas(std::int32_t mission) { return _missions.Find(mission); }

Routine TableManager::LoadTablesAsync() {
  if (READ_TABLE_ONDEMAND) {
    FactorModel.Load();
    loadGuarded(ClubDatas);
    loadGuarded(ClubStatusDatas);
  } else {
    // The results of both groups are dropped here, unlike in LoadTables; a table that failed is
    // tried again when its accessor is next asked.
    loadFirst();
    co_await NextFrame();
    loadSecond();
    co_await NextFrame();
  }
  gatherPower();
  LazyCompleteStats();
  co_await NextFrame();
}

void TableManager::gatherPower() {
  // Needs both club tables. It changes the ClubDatas object that is held now, and since loading
  // may put another in its place, it has to run after each loading.
  if (!ClubDatas.Held() || !ClubStatusDatas.Held()) return Log::Error("the clubs' distances can't be worked out");
  ClubDatas.Held()->GatherPower(*ClubStatusDatas.Held());
}

void TableManager::LazyCompleteStats() {
  if (ClubStatusDatas.Held()) ClubStatusDatas.Held()->GatherAblis();
}

bool TableManager::LoadTables() {
  // Both results are stored before they are joined, so the second group is read even when the
  // first one fails.
  const bool loaded[] = {loadFirst(), loadSecond()};
  gatherPower();
  LazyCompleteStats();
  return loaded[0] && loaded[1];
}

bool TableManager::loadFirst() {
  const auto readSelector = [this] {
    // The cached selector is set aside, as ClubSelectorDatas would otherwise return it without
    // reading. It comes back if no new one was cached, either because the file failed or because
    // the factor model isn't held. The result tells only whether the file was read.
    const auto held = std::exchange(_clubSelector, nullptr);
    const bool isRead(ClubSelectorDatas());
    if (!_clubSelector) _clubSelector = held;
    return isRead;
  };
  // The braces run from left to right and without stopping at a false one. FactorModel must stay
  // ahead of readSelector, which builds with the model held by then. A lookup that can throw
  // DuplicateKey belongs in loadGuarded, or the exception ends the whole list.
  const bool loaded[] = {
      FactorModel.Load(),      ShotBalance.Load(),     CourseDatas.Load(),
      TourDatas.Load(),        HoleDatas.Load(),       ImageFontDatas.Load(),
      _missions.Load(),        _rewards.Load(),        GetEmoticonDatas.Load(),
      ModeDatas.Load(),        loadGuarded(ClubDatas), loadGuarded(ClubStatusDatas),
      readSelector(),          LeagueEx.Load(),        loadGuarded(ThrophyRewardDatas),
      loadGuarded(ChestDatas), BallDatas.Load(),       TbTournamentEx.Load(),
      TbChallenge.Load(),      TbBalance.Load(),
  };
  return std::ranges::all_of(loaded, std::identity());
}

bool TableManager::loadSecond() {
  // Achievements also count as loaded when reading fails but an earlier table is still held. For
  // the other entries a failure makes the result false, while the rest are still read.
  const bool loaded[] = {
      TbLeagueChestRewards.Load(),
      TbAchievements.Load() || TbAchievements.Held(),
      TbSounds.Load(),
      ShopDatas.Load(),
      ShopPackageDatas.Load(),
      CurrencyIcons.Load(),
      TbPremiumMissionEx.Load(),
      TbPremiumPassEx.Load(),
      TbPremiumPassPointPurchase.Load(),
      TbTipData.Load(),
      TbNationList.Load(),
      TbAiChat.Load(),
      TbTourList.Load(),
      TbFreeReward.Load(),
      TbDayweekMissionEx.Load(),
      TutorialGuideString.Load(),
      GameTipDatas.Load(),
      TournamentRewards.Load(),
      LocalPushes.Load(),
      MarketProduct.Load(),
      ShopPackConditions.Load(),
      ProfileTextureData.Load(),
      TbComboMissionEx.Load(),
      ProfileLayoutItems.Load(),
      TbPlatformAchievementEx.Load(),
      DeviceOption.Load(),
      ChipsetOption.Load(),
      PremiumpassPassiveEffectEx.Load(),
      TournamentName.Load(),
      PackageSubscriptionEx.Load(),
      FriendsRewards.Load(),
      loadGuarded(MonthlyLoginRewardEx),
      TimeBuffs.Load(),
      ClanIcons.Load(),
      BadWords.Load(),
      ClanLeagueDatas.Load(),
      ClanPointReward.Load(),
  };
  return std::ranges::all_of(loaded, std::identity());
}

#pragma once

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <utility>
#include <vector>

#include "peers/PlayerServer.hpp"
#include "tables/lookups/Clans.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"
#include "tables/lookups/Leagues.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "tables/lookups/Missions.hpp"
#include "tables/lookups/NearpinChallenge.hpp"
#include "tables/lookups/PremiumPass.hpp"
#include "tables/lookups/Rewards.hpp"
#include "tables/lookups/ShopPackageDatas.hpp"
#include "tables/lookups/Tournaments.hpp"
#include "tables/rows/Balance.hpp"
#include "tables/rows/Chests.hpp"
#include "tables/rows/Clubs.hpp"
#include "tables/rows/Leagues.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "tables/rows/Missions.hpp"
#include "tables/rows/Presentation.hpp"
#include "tables/rows/Shop.hpp"
#include "tables/rows/Tours.hpp"
#include "tables/text/ContentTable.hpp"

// Common parts of the rules of the game server: its tables, the calendar, amounts. Each feature has its rules in a
// source of its own, PlayerServer….cpp.

struct PlayerServer::Tables {
  explicit Tables(const std::filesystem::path& content)
      : Clubs(ContentTable<golf::TbClub>(content)),
        ClubLevels(ContentTable<golf::TbClubStatus>(content)),
        FittingCosts(ContentTable<golf::TbClubFittingCost>(content)),
        FittingOptions(ContentTable<golf::TbClubFittingOption>(content)),
        Balls(ContentTable<golf::TbBall>(content)),
        Tours(ContentTable<golf::TbTour>(content)),
        Modes(ContentTable<golf::TbMode>(content)),
        Fees(ContentTable<golf::TbEntryFee>(content)),
        Trophies(ContentTable<golf::TbThrophyReward>(content)),
        Prizes(ContentTable<golf::TbReward>(content)),
        Chests(ContentTable<golf::TbChest>(content)),
        Shop(ContentTable<golf::TbShop>(content)),
        Packages(ContentTable<golf::TbPackage>(content)),
        PackageConditions(ContentTable<golf::TbShopPackCondition>(content)),
        Products(ContentTable<golf::TbMarketProduct>(content)),
        LuckyBalls(ContentTable<golf::TbGachaBall>(content)),
        Subscriptions(ContentTable<golf::TbPackageSubscription>(content)),
        Balance(ContentTable<golf::tb_Balance>(content)),
        Achievements(ContentTable<golf::TbAchievement>(content)),
        ComboMissions(ContentTable<golf::TbComboMission>(content)),
        Missions(ContentTable<golf::TbDayweekMission>(content)),
        Passes(ContentTable<golf::TbPremiumPass>(content)),
        PassEffects(ContentTable<golf::TbPremiumpassPassiveEffect>(content)),
        Quests(ContentTable<golf::TbPremiumMission>(content)),
        PassPoints(ContentTable<golf::TbPassPointPurchase>(content)),
        FriendsRewards(ContentTable<golf::TbFriendsRewards>(content)),
        Tournament(ContentTable<golf::TbTournament>(content)),
        TournamentPrizes(ContentTable<golf::TbTournamentChest>(content)),
        StarRewards(ContentTable<golf::TbTournamentReward>(content)),
        TournamentResets(ContentTable<golf::TbTournamentReset>(content)),
        TournamentNames(ContentTable<golf::TbTournamentName>(content)),
        Leagues(ContentTable<golf::TbLeague>(content)),
        LeaguePrizes(ContentTable<golf::TbLeagueChestReward>(content)),
        Stages(ContentTable<golf::TbChallenge>(content)),
        MatchMissions(ContentTable<golf::TbMission>(content)),
        NearpinCourses(ContentTable<golf::TbNearpinChallengeCourse>(content)),
        NearpinRewards(ContentTable<golf::TbNearpinChallengeReward>(content)),
        FreeRewards(ContentTable<golf::TbFreeReward>(content)),
        Calendar(ContentTable<golf::TbMonthlyLoginReward>(content)),
        Banks(ContentTable<golf::TbPiggyBank>(content)),
        Wheels(ContentTable<golf::TbTourRoulette>(content)),
        WheelPrizes(ContentTable<golf::TbTourRouletteRewardList>(content)),
        WheelSteps(ContentTable<golf::TbTourRouletteTryReward>(content)),
        ClanIcons(ContentTable<golf::TbClanIcon>(content)),
        ClanLeagues(ContentTable<golf::TbClanLeague>(content)),
        ClanPrizes(ContentTable<golf::TbClanLeagueReward>(content)),
        ClanPoints(ContentTable<golf::TbClanpointTourmode>(content)) {}

  // The chest of a tour and grade. The tutorial has those of the first tour. Some that the shop sells hold a bonus.
  const golf::TbChest* Chest(std::int32_t tour, std::int32_t grade, bool hasBonus = false) const {
    using enum PinewickCommon::ZRTourType;
    if (tour == Number(TUTORIAL)) tour = Number(TOUR_01);
    const auto found = std::ranges::find_if(Chests, [&](const auto& one) {
      return one->Tour == tour && one->ChestGrade == grade && (one->BonusTourClubCnt > 0) == hasBonus;
    });
    return found == Chests.end() ? nullptr : found->Get();
  }

  Table<golf::TbClub> Clubs;
  ClubStatusDatas ClubLevels;
  Table<golf::TbClubFittingCost> FittingCosts;
  Table<golf::TbClubFittingOption> FittingOptions;
  Table<golf::TbBall> Balls;
  Table<golf::TbTour> Tours;
  Table<golf::TbMode> Modes;
  TbEntryFeeEx Fees;
  ThrophyRewardDatas Trophies;
  Table<golf::TbReward> Prizes;  // one row for each number of players
  Rows<golf::TbChest> Chests;
  Table<golf::TbShop> Shop;
  ShopPackageDatas Packages;
  Table<golf::TbShopPackCondition> PackageConditions;  // packages for the end of a step in a tournament
  Table<golf::TbMarketProduct> Products;               // products of the store
  Table<golf::TbGachaBall> LuckyBalls;
  TbPackageSubscriptionEx Subscriptions;
  golf::tb_Balance Balance;
  Table<golf::TbAchievement> Achievements;
  TbComboMissionEx ComboMissions;
  Table<golf::TbDayweekMission> Missions;
  TbPremiumPassEx Passes;
  PremiumpassPassiveEffectEx PassEffects;
  Table<golf::TbPremiumMission> Quests;
  Table<golf::TbPassPointPurchase> PassPoints;
  Table<golf::TbFriendsRewards> FriendsRewards;
  TbTournamentEx Tournament;
  TbTournamentChestEx TournamentPrizes;
  TournamentRewardEx StarRewards;
  Table<golf::TbTournamentReset> TournamentResets;
  Table<golf::TbTournamentName> TournamentNames;
  TbLeagueEx Leagues;
  TbLeagueChestRewardEx LeaguePrizes;
  Table<golf::TbChallenge> Stages;
  Table<golf::TbMission> MatchMissions;
  Table<golf::TbNearpinChallengeCourse> NearpinCourses;
  TbNearpinChallengeRewardEx NearpinRewards;
  Table<golf::TbFreeReward> FreeRewards;
  Table<golf::TbMonthlyLoginReward> Calendar;
  Table<golf::TbPiggyBank> Banks;
  Table<golf::TbTourRoulette> Wheels;  // one wheel for each tour
  Table<golf::TbTourRouletteRewardList> WheelPrizes;
  TbTourRouletteTryRewardEx WheelSteps;
  Table<golf::TbClanIcon> ClanIcons;
  Table<golf::TbClanLeague> ClanLeagues;
  TbClanLeagueRewardEx ClanPrizes;
  TbClanPointReward ClanPoints;
};

constexpr std::int32_t MostBags = 3;  // that a player can own; the bags after them are lent by clans

// The time in seconds since 1970.
inline std::int64_t now() {
  using namespace std::chrono;
  if (PlayerServer::StoppedAt > 0) return PlayerServer::StoppedAt;
  return duration_cast<seconds>(system_clock::now().time_since_epoch()).count();
}
constexpr std::int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour, Week = 7 * Day;
inline std::int64_t today() { return now() / Day; }
inline std::int32_t secondsOfToday() { return std::int32_t(Day - now() % Day); }  // seconds that are left
// A part of an amount, rounded up: a player who is promised more gets more.
inline std::int32_t percentOf(std::int32_t amount, std::int32_t percent) { return (amount * percent + 99) / 100; }
// 0 for a time that is over.
inline std::int32_t secondsUntil(std::int64_t time) { return std::int32_t(std::max<std::int64_t>(time - now(), 0)); }

template <class Request, class Answer, class Rule>
void PlayerServer::on(Rule rule) {
  _server.On<Request>([this, rule](const Request& request, std::int64_t player) {
    const std::scoped_lock lock(_lock);
    serve(player);
    const auto answer = Ptr<Answer>::Make();
    carryOut([&] { rule(request, *answer); });
    return answer;
  });
}

template <class T>
Maybe<std::vector<Maybe<T>>> listOf(const std::vector<T>& list) {
  return std::vector<Maybe<T>>(list.begin(), list.end());
}

template <class T>
Maybe<OrderedMap<std::int32_t, Maybe<T>>> mapOf(const std::vector<T>& list, std::int32_t T::*key) {
  OrderedMap<std::int32_t, Maybe<T>> map;
  for (const T& one : list) map.Add(one.*key, one);
  return map;
}

template <class T>
void add(Maybe<std::vector<Maybe<T>>>& list, T one) {
  if (!list) list.Emplace();
  list->push_back(std::move(one));
}

template <class Answer>
void PlayerServer::tellGoods(Answer& answer) const {
  answer.Inventory = listOf(_player.Inventory);
  answer.Gold = _player.Gold;
  answer.Gem = _player.Gem;
}

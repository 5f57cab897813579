/*
 * Loads the static tables from one content directory when constructed, and then only answers
 * lookups. Features share one instance by const reference, as `Friends` does through its player,
 * and search the tables themselves. The two methods here hold searches that need more than a key:
 * the chest for a tour and grade, and the highest tour for a count of trophies. Wrapped types such
 * as `TbEntryFeeEx` take the place of a plain `Table` where a lookup goes by something else, such
 * as tour and mode together.
 */
#pragma once

#include <algorithm>
#include <filesystem>

#include "protocol/Reward.hpp"
#include "protocol/common/Tours.hpp"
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

// All static data that the rules of the game server ask.
struct GameTables {
  // Members are initialized in the order in which they are declared, whatever the order here, so
  // both lists are kept the same. A new table needs a line in each, at the same place. No
  // initializer reads another member, so the tables don't depend on each other while they load.
  explicit GameTables(const std::filesystem::path& content)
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
    // The change must come before the search, which compares with the tour as it then stands.
    if (tour == Number(TUTORIAL)) tour = Number(TOUR_01);
    // Goes through the rows one by one and takes the first that fits, so of two rows with the same
    // tour, grade and kind the later one is never found.
    const auto found = std::ranges::find_if(Chests, [&](const auto& one) {
      // The bonus has to match exactly. By default a chest with `BonusTourClubCnt` above 0 is
      // passed over, even if it is the only one of its tour and grade.
      return one->Tour == tour && one->ChestGrade == grade && (one->BonusTourClubCnt > 0) == hasBonus;
    });
    // Null means that no row fits, so callers must check. The row itself stays with the table, and
    // the pointer is good for as long as the tables live.
    return found == Chests.end() ? nullptr : found->Get();
  }

  std::int32_t HighestTour(std::int32_t trophies) const {  // that so many trophies open
    // Starting at 1 means that the first tour is open to everyone, even if no row qualifies.
    std::int32_t highest = 1;
    for (const auto& [number, tour] : Tours) {
      // Taking the maximum makes the order of the rows irrelevant. If tours 1, 2 and 3 open at 0,
      // 100 and 300 trophies, 150 trophies give 2 and exactly 300 give 3. Rows with another
      // `TourCharacter` don't count, however few trophies they ask for.
      if (tour->TourCharacter == 1 && tour->UnlockTotalTrophy <= trophies) highest = std::max(highest, number);
    }
    return highest;
  }

  Table<golf::TbClub> Clubs;
  ClubStatusDatas ClubLevels;
  Table<golf::TbClubFittingCost> FittingCosts;
  Table<golf::TbClubFittingOption> FittingOptions;
  Table<golf::TbBall> Balls;
  Table<golf::TbTour> Tours;
  Table<golf::TbMode> Modes;
  // Asked with a tour and a mode. The lookup may find nothing, and `Friends::RoomFor` then reckons
  // with a fee of 0.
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
  // `FriendsCount` is the number of friends that a player must have at the moment of claiming.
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
  // Several rows may share a `SubType`. `Gifts` lets those that were taken come again together.
  Table<golf::TbFreeReward> FreeRewards;
  // `LoginRewardGroup` is the month from 1 to 12. The number of rows in a group is the length of
  // its calendar, and their order is the order of the gifts.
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

// What a row of a table rewards with.
template <class Row>
Reward goodsOf(const Row& row) {
  // Fits rows that have a `RewardSubType`. Those of `FreeRewards` and `FriendsRewards` spell it
  // `RewardSubtype`, so their rewards are put together where they are granted.
  return {REWARD_TYPE(row.RewardType), row.RewardSubType, row.RewardValue};
}

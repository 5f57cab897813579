/*
 * Gathers the row headers and holds the one list of row types that have a table file, so that code
 * can run over all of them at compile time. EachTableFile hands the list to EachOf, which calls
 * the visitor once per type, in the order written. A row type left out of the list still compiles
 * but is never visited.
 */
#pragma once

#include "tables/rows/Balance.hpp"
#include "tables/rows/Chests.hpp"
#include "tables/rows/Clubs.hpp"
#include "tables/rows/FactorModel.hpp"
#include "tables/rows/Leagues.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "tables/rows/Missions.hpp"
#include "tables/rows/Presentation.hpp"
#include "tables/rows/Shop.hpp"
#include "tables/rows/ShotBalance.hpp"
#include "tables/rows/Tournaments.hpp"
#include "tables/rows/Tours.hpp"

// Calls visit.operator()<Row>() for the row type of every table file.
template <class... Row, class Visitor>
void EachOf(Visitor& visit) {
  (visit.template operator()<Row>(), ...);
}
// The visitor is copied in, and that one copy then sees every type, so it can gather state on the
// way. The caller's own object doesn't change; results have to leave through a reference or
// pointer that the visitor holds.
template <class Visitor>
void EachTableFile(Visitor visit) {
  // The explicit arguments all go to the Row pack; Visitor is deduced from the argument.
  EachOf<golf::FactorModel, golf::tb_Shot_Balance, golf::tb_Balance, golf::TbClub, golf::TbClubStatus,
         golf::TbClubSelector, golf::TbClubFittingCost, golf::TbClubFittingOption, golf::TbBall, golf::TbGachaBall,
         golf::TbCurrencyIcon, golf::TbDeviceOption, golf::TbChipsetOption, golf::TbTour, golf::TbTourList,
         golf::TbCourse, golf::TbHole, golf::TbMode, golf::TbEntryFee, golf::TbThrophyReward, golf::TbChallenge,
         golf::TbNearpinChallengeCourse, golf::TbNearpinChallengeReward, golf::TbTourRoulette,
         golf::TbTourRouletteRewardList, golf::TbTourRouletteTryReward, golf::TbShop, golf::TbPackage,
         golf::TbPackageSubscription, golf::TbShopPackCondition, golf::TbMarketProduct, golf::TbChest, golf::TbReward,
         golf::TbFreeReward, golf::TbPiggyBank, golf::TbMonthlyLoginReward, golf::TbTimeBuff, golf::TbTournament,
         golf::TbTournamentChest, golf::TbTournamentName, golf::TbTournamentReset, golf::TbTournamentReward,
         golf::TbLeague, golf::TbLeagueChestReward, golf::TbClanLeague, golf::TbClanLeagueReward,
         golf::TbClanpointTourmode, golf::TbClanIcon, golf::TbAchievement, golf::TbPlatformAchievement, golf::TbMission,
         golf::TbDayweekMission, golf::TbComboMission, golf::TbPremiumPass, golf::TbPremiumMission,
         golf::TbPremiumpassPassiveEffect, golf::TbPassPointPurchase, golf::TbImgText, golf::TbTip, golf::TbGameTip,
         golf::TbBadword, golf::TbNationList, golf::TbSound, golf::TbEmoticon, golf::TbAiChat, golf::TbLocalpush,
         golf::TbProfilePicture, golf::TbProfileLayoutItem, golf::TbTutorialGuideString, golf::TbFriendsRewards>(visit);
}

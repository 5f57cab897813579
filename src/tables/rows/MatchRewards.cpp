/*
 * Applies TABLE_FILE once to each row type for entry fees, trophies, challenges and the tour
 * roulette.
 */
#include "tables/rows/MatchRewards.hpp"

#include "tables/TableFormat.hpp"

TABLE_FILE(TbEntryFee)
TABLE_FILE(TbThrophyReward)
TABLE_FILE(TbChallenge)
TABLE_FILE(TbNearpinChallengeCourse)
TABLE_FILE(TbNearpinChallengeReward)
TABLE_FILE(TbTourRoulette)
TABLE_FILE(TbTourRouletteRewardList)
TABLE_FILE(TbTourRouletteTryReward)

/*
 * Applies TABLE_FILE once to each of the six league and clan row types.
 */
#include "tables/rows/Leagues.hpp"

#include "tables/TableFormat.hpp"

TABLE_FILE(TbLeague)
TABLE_FILE(TbLeagueChestReward)
TABLE_FILE(TbClanLeague)
TABLE_FILE(TbClanLeagueReward)
TABLE_FILE(TbClanpointTourmode)
TABLE_FILE(TbClanIcon)

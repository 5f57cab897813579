/*
 * Applies TABLE_FILE once to each of the five tournament row types.
 */
#include "tables/rows/Tournaments.hpp"

#include "tables/TableFormat.hpp"

TABLE_FILE(TbTournament)
TABLE_FILE(TbTournamentChest)
TABLE_FILE(TbTournamentName)
TABLE_FILE(TbTournamentReset)
TABLE_FILE(TbTournamentReward)

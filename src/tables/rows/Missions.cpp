/*
 * Applies TABLE_FILE once to each row type for achievements, missions and the premium pass.
 */
#include "tables/rows/Missions.hpp"

#include "tables/TableFormat.hpp"

TABLE_FILE(TbAchievement)
TABLE_FILE(TbPlatformAchievement)
TABLE_FILE(TbMission)
TABLE_FILE(TbDayweekMission)
TABLE_FILE(TbComboMission)
TABLE_FILE(TbPremiumPass)
TABLE_FILE(TbPremiumMission)
TABLE_FILE(TbPremiumpassPassiveEffect)
TABLE_FILE(TbPassPointPurchase)

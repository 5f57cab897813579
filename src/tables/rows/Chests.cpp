/*
 * Applies TABLE_FILE to the row types of Chests.hpp that name a File.
 */
#include "tables/rows/Chests.hpp"

#include "tables/TableFormat.hpp"

TABLE_FILE(TbChest)
TABLE_FILE(TbReward)
TABLE_FILE(TbFreeReward)
TABLE_FILE(TbPiggyBank)
TABLE_FILE(TbMonthlyLoginReward)
TABLE_FILE(TbTimeBuff)

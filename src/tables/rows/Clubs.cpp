/*
 * Applies TABLE_FILE to the row types of Clubs.hpp that name a File, which leaves out
 * TbDefaultSettingItem.
 */
#include "tables/rows/Clubs.hpp"

#include "tables/TableFormat.hpp"

TABLE_FILE(TbClub)
TABLE_FILE(TbClubStatus)
TABLE_FILE(TbClubSelector)
TABLE_FILE(TbClubFittingCost)
TABLE_FILE(TbClubFittingOption)
TABLE_FILE(TbBall)
TABLE_FILE(TbGachaBall)
TABLE_FILE(TbCurrencyIcon)
TABLE_FILE(TbDeviceOption)
TABLE_FILE(TbChipsetOption)

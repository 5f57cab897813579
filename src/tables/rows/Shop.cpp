/*
 * Applies TABLE_FILE to the shop row types that have a File name.
 */
#include "tables/rows/Shop.hpp"

#include "tables/TableFormat.hpp"

TABLE_FILE(TbShop)
TABLE_FILE(TbPackage)
TABLE_FILE(TbPackageSubscription)
TABLE_FILE(TbShopPackCondition)
TABLE_FILE(TbMarketProduct)

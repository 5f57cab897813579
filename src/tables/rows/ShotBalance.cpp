/*
 * Applies TABLE_FILE to tb_Shot_Balance, a type named without the usual Tb prefix.
 */
#include "tables/rows/ShotBalance.hpp"

#include "tables/TableFormat.hpp"

TABLE_FILE(tb_Shot_Balance)

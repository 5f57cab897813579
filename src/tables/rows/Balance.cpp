/*
 * Applies TABLE_FILE to the tb_Balance row type, in one source file.
 */
#include "tables/rows/Balance.hpp"

#include "tables/TableFormat.hpp"

TABLE_FILE(tb_Balance)

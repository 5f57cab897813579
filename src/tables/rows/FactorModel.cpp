/*
 * Applies TABLE_FILE to FactorModel, the row type that is KeyedByName.
 */
#include "tables/rows/FactorModel.hpp"

#include "tables/TableFormat.hpp"

TABLE_FILE(FactorModel)

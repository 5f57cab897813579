/*
 * Applies TABLE_FILE to each of the five row types in Tours.hpp.
 */
#include "tables/rows/Tours.hpp"

#include "tables/TableFormat.hpp"

TABLE_FILE(TbTour)
TABLE_FILE(TbTourList)
TABLE_FILE(TbCourse)
TABLE_FILE(TbHole)
TABLE_FILE(TbMode)

/*
 * Instantiates the record formats of a golfer's turn and stroke here.
 */
#include "peers/GolferTurn.hpp"

#include "serialization/RecordFormat.hpp"

template struct Format<GolferTurn>;
template struct Format<GolferStroke>;

#pragma once

#include <utility>
#include <vector>

#include "tables/Table.hpp"

// Makes a table of these rows, with the keys 1, 2, 3 …
template <class Row>
Table<Row> Numbered(std::vector<Row> rows) {
  Table<Row> table;
  for (Row& row : rows) table.Add(std::int32_t(table.size()) + 1, Ptr<Row>::Make(std::move(row)));
  return table;
}

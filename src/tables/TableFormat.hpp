#pragma once

#include "serialization/RecordFormat.hpp"
#include "tables/TableFile.hpp"

// Makes the code that reads and writes the table file of a row type; for the source files in rows/ only.
#define TABLE_FILE(Row)                                      \
  template struct Format<golf::Row>;                         \
  template Ptr<TableFile<golf::Row>> ReadTable<golf::Row>(); \
  template Bytes WriteTable<golf::Row>(const TableFile<golf::Row>&);

// A file may hold nil in place of a row. Nobody looks for it there.
void DropEmptyRows(auto&) {}
template <class Key, class Row>
void DropEmptyRows(OrderedMap<Key, Ptr<Row>>& rows) {
  rows.RemoveIf([](const auto& entry) { return !entry.Value; });
}
template <class Row>
void DropEmptyRows(Rows<Row>& rows) {
  std::erase(rows, nullptr);
}

template <class Row>
Ptr<TableFile<Row>> ReadTable() {
  const Maybe<Bytes> bytes = ReadTableBytes(Row::File);
  if (!bytes) return nullptr;
  try {
    const auto table = Ptr<TableFile<Row>>::Make(Decode<TableFile<Row>>(*bytes));
    DropEmptyRows(*table);
    return table;
  } catch (const DecodeError&) {
    return nullptr;
  }
}

template <class Row>
Bytes WriteTable(const TableFile<Row>& table) {
  return Encode(table);
}

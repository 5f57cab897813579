/*
 * Turns table files into rows and back, with TABLE_FILE making the code for one row type.
 * ReadTable fetches bytes from the bundle and hands them to TableLoader, which decodes them and
 * drops empty rows. TableOfText makes the same kind of table from text: it checks the columns
 * first, then fills the fields through a RowFiller.
 */
#pragma once

#include "foundation/DataLoader.hpp"
#include "serialization/RecordFormat.hpp"
#include "tables/TableLoader.hpp"
#include "tables/text/TableText.hpp"

// Makes the code that reads and writes the table file of a row type; for the source files in rows/ only.
#define TABLE_FILE(Row)                                              \
  template struct Format<golf::Row>;                                 \
  template Ptr<TableFile<golf::Row>> ReadTable<golf::Row>();         \
  template Bytes WriteTable<golf::Row>(const TableFile<golf::Row>&); \
  template struct TableLoader<golf::Row>;                            \
  template TableFile<golf::Row> TableOfText<golf::Row>(const TableText&, TableProblems&);

// A file may hold nil in place of a row: such rows are dropped, for nobody looks for them.
void DropEmptyRows(auto&) {}
// Chosen over the general form above for keyed tables; a single record has no rows to drop and
// takes the general one.
template <class Key, class Row>
void DropEmptyRows(OrderedMap<Key, Ptr<Row>>& rows) {
  rows.RemoveIf([](const auto& entry) { return !entry.Value; });
}
template <class Row>
void DropEmptyRows(Rows<Row>& rows) {
  std::erase(rows, nullptr);
}

template <class Row>
TableFile<Row> TableLoader<Row>::Load(ByteView bytes, std::string_view base62Key) {
  auto table = G::MessagePack::DataLoader::Load<TableFile<Row>>(bytes, base62Key);
  // Must happen before the table is given out: GroupRows and the lookups read through the row
  // pointers without a test for null.
  DropEmptyRows(table);
  return table;
}
template <class Row>
TableFile<Row> TableLoader<Row>::Load(const std::string& path, std::string_view base62Key) {
  // The bytes from ReadFile last until this whole expression is done, so the view stays valid
  // during the inner Load.
  return Load(ByteView(ReadFile(path)), base62Key);
}
template <class Row>
void TableLoader<Row>::Save(const std::string& path, const TableFile<Row>& table, std::string_view base62Key) {
  G::MessagePack::DataLoader::Save(path, table, base62Key);
}

template <class Row>
Ptr<TableFile<Row>> ReadTable() {
  const Maybe<Bytes> bytes = ReadTableBytes(Row::File);
  if (!bytes) return nullptr;
  // Only a DecodeError counts as a damaged file; other exceptions go on to the caller.
  try {
    return Ptr<TableFile<Row>>::Make(TableLoader<Row>::Load(ByteView(*bytes)));
  } catch (const DecodeError&) {
    return nullptr;
  }
}

template <class Row>
Bytes WriteTable(const TableFile<Row>& table) {
  return Encode(table);
}

template <class Row>
Ptr<Row> RowOf(RowFiller& cells) {
  auto row = Ptr<Row>::Make();
  VisitFields(*row, cells);
  return row;
}
template <class Row>
void FillTable(Row& record, const TableText& text, TableProblems& problems) {
  // A single record belongs to no line of its own, hence the null.
  VisitFields(record, RowFiller(text, nullptr, problems));
}
template <class Row>
void FillTable(Rows<Row>& rows, const TableText& text, TableProblems& problems) {
  for (const TableText::Row& line : text.Rows) {
    RowFiller cells(text, &line, problems);
    rows.push_back(RowOf<Row>(cells));
  }
}
template <class Key, class Row>
void FillTable(OrderedMap<Key, Ptr<Row>>& rows, const TableText& text, TableProblems& problems) {
  for (const TableText::Row& line : text.Rows) {
    RowFiller cells(text, &line, problems);
    Key key{};
    cells.Key(key);
    // Add refuses a key that is there already, so the first of two rows with the same key stays.
    rows.Add(key, RowOf<Row>(cells));
  }
}

template <class Row>
TableFile<Row> TableOfText(const TableText& text, TableProblems& problems) {
  std::vector<std::string_view> columns;
  // An empty row is enough here, as only the column names are taken from it.
  VisitFields(static_cast<const Row&>(Row()), [&](std::string_view column, const auto&) { columns.push_back(column); });
  CheckColumns(text, columns, problems);
  TableFile<Row> table;
  FillTable(table, text, problems);
  return table;
}

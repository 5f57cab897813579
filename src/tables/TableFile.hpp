#pragma once

#include <string>
#include <string_view>

#include "engine/Bytes.hpp"
#include "engine/Maybe.hpp"
#include "tables/Table.hpp"
#include "tables/TablesFwd.hpp"

// The bytes of a file of the data bundle, by its name with or without ".txt"; nothing when there is no such file.
Maybe<Bytes> ReadTableBytes(std::string_view name);

// The type of what a table file holds; its name is Row::File. Most files hold the rows by number.
template <class Row>
struct FileOf {
  using Type = Table<Row>;
};
template <class Row>
using TableFile = typename FileOf<Row>::Type;

template <>
struct FileOf<golf::TbChest> {
  using Type = Rows<golf::TbChest>;
};
template <>
struct FileOf<golf::TbDeviceOption> {
  using Type = OrderedMap<std::string, Ptr<golf::TbDeviceOption>>;
};
template <>
struct FileOf<golf::TbChipsetOption> {
  using Type = OrderedMap<std::string, Ptr<golf::TbChipsetOption>>;
};
template <>
struct FileOf<golf::TbImgText> {
  using Type = OrderedMap<std::string, Ptr<golf::TbImgText>>;
};

// Files that hold a single record.
template <>
struct FileOf<golf::FactorModel> {
  using Type = golf::FactorModel;
};
template <>
struct FileOf<golf::tb_Shot_Balance> {
  using Type = golf::tb_Shot_Balance;
};
template <>
struct FileOf<golf::tb_Balance> {
  using Type = golf::tb_Balance;
};

// The code of both is made in the source files of rows/. Reading gives nothing when the file is missing or damaged.
template <class Row>
Ptr<TableFile<Row>> ReadTable();
template <class Row>
Bytes WriteTable(const TableFile<Row>& table);

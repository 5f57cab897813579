#pragma once

#include <string>
#include <string_view>

#include "engine/Bytes.hpp"
#include "tables/TableFile.hpp"

// The table file of a row type anywhere, for tools; the game reads its tables from the data bundle. With a key text the
// file is enciphered. Every error reaches the caller. The code is made in the source files of rows/.
template <class Row>
struct TableLoader {
  static TableFile<Row> Load(ByteView bytes, std::string_view base62Key = {});
  static TableFile<Row> Load(const std::string& path, std::string_view base62Key = {});
  static void Save(const std::string& path, const TableFile<Row>& table, std::string_view base62Key = {});
};

#pragma once

#include <filesystem>
#include <type_traits>

#include "engine/host/Files.hpp"
#include "tables/text/TableText.hpp"

// A table of a content folder, as far as it is sound.
template <class Row>
TableFile<Row> ContentTable(const std::filesystem::path& content) {
  const auto file = content / "bundles" / "Default" / "data_bundle" / (std::string(Row::File) + ".txt");
  constexpr bool isRecord = std::is_same_v<TableFile<Row>, Row>;
  TableProblems known;
  return TableOfText<Row>(ReadTableText(Row::File, AsText(ReadFile(file)), isRecord, known), known);
}

/*
 * Keeps the bytes of each table file by name and packs them into a data bundle with its manifest,
 * from which the table manager reads. Each change packs everything anew, so a test can add,
 * replace or remove a file at any time. Tables that the manager already holds may hide such a
 * change until they are loaded again.
 */
#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/assets/Assets.hpp"
#include "foundation/bundles/BundleService.hpp"
#include "support/Bundles.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "tables/Rows.hpp"
#include "tables/TableFile.hpp"
#include "tables/TableManager.hpp"

// A fresh table manager over a data bundle that the test fills.
class TableFiles {
 public:
  template <class Row>
  void Put(const TableFile<Row>& table) {
    PutBytes(Row::File, WriteTable<Row>(table));
  }
  // For rows whose keys matter to the test; Numbered serves where 1, 2, 3 will do.
  template <class Row>
  void PutRows(std::initializer_list<std::pair<std::int32_t, Row>> rows) {
    Table<Row> table;
    for (const auto& [key, row] : rows) table.Add(key, Ptr<Row>::Make(row));
    Put<Row>(table);
  }
  void PutBytes(std::string name, Bytes bytes) {
    _files[std::move(name)] = std::move(bytes);
    pack();
  }
  void Remove(const std::string& name) {
    _files.erase(name);
    pack();
  }

  // How often tables were read since the last call.
  int Requests() { return std::exchange(Bundle::Service::Instance().Requested, 0); }

  Stage OnStage;

 private:
  void pack() {
    std::vector<ZipFile> assets;
    // Files are stored here without the ending they have in the bundle.
    for (const auto& [name, bytes] : _files) assets.push_back({name + ".txt", bytes});
    PutBundles(std::vector{BundleOf("default_data", assets), ManifestOf({{"default_data"}})});
  }

  RecordingHost _host;
  std::map<std::string, Bytes> _files;
};

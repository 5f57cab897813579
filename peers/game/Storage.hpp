#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <utility>

#include "engine/Guard.hpp"
#include "engine/host/Files.hpp"

// Where the game server keeps its players and clans, each in a file of JSON. Without a folder it forgets them when it
// ends.
class Storage {
 public:
  explicit Storage(std::filesystem::path folder) : _folder(std::move(folder)) {
    if (!_folder.empty()) MakePlaceFor(Clans());
  }

  const std::filesystem::path& Folder() const { return _folder; }
  std::filesystem::path Player(std::int64_t id) const { return file(std::to_string(id)); }
  std::filesystem::path Clans() const { return file("clans"); }

  // Saves a record. Throws nothing: a match goes on with a full disk, and its goods are saved with the next change.
  template <class Record>
  void Keep(std::string_view what, const Record& record, const std::filesystem::path& file) {
    IsKept &= Guarded(what, [&] { record.Save(file); });
  }
  bool IsKept = true;  // whether everything could be saved since the last request

 private:
  std::filesystem::path file(const std::string& name) const {
    return _folder.empty() ? _folder : _folder / (name + ".json");
  }

  const std::filesystem::path _folder;
};

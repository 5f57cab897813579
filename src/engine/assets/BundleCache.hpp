#pragma once

#include <cstdint>
#include <filesystem>
#include <set>
#include <string>
#include <string_view>

#include "engine/Maybe.hpp"
#include "engine/assets/Hash128.hpp"

// Downloaded bundles on the disk, by name and content. Several versions of one bundle can lie side by side.
class BundleCache {
 public:
  explicit BundleCache(std::filesystem::path folder) : _folder(std::move(folder)) {}

  bool Has(std::string_view name, const Hash128& hash) const;
  // The same, and every byte of it is as it was stored. One that isn't is dropped. Looks once in a run.
  bool HasSound(std::string_view name, const Hash128& hash);
  Maybe<Bytes> Load(std::string_view name, const Hash128& hash);
  // False when it can't be written. Makes room by dropping what was not used for the longest time.
  bool Store(std::string_view name, const Hash128& hash, ByteView bundle);
  // The same with a file, which is gone from its place afterwards.
  bool Take(std::string_view name, const Hash128& hash, const std::filesystem::path& file);
  void DropOtherVersions(std::string_view name, const Hash128& kept);
  void SetMaximumSize(std::uint64_t bytes) { _maximumSize = bytes; }
  std::uint64_t OccupiedSize() const;
  std::string Describe() const;  // how large it may be and is, for the log

 private:
  std::filesystem::path fileOf(std::string_view name, const Hash128& hash) const;
  void makeRoom(const std::filesystem::path& kept);

  std::filesystem::path _folder;
  std::set<std::filesystem::path> _sound;
  std::uint64_t _maximumSize = std::uint64_t(1) << 30;
  std::uint64_t _sizeAtMost = UINT64_MAX / 2;  // not counted yet
};

#pragma once

#include <cstdint>
#include <filesystem>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Bytes.hpp"

struct ZipFile {
  std::string Name;  // with its folders: "a/b.txt"
  Bytes Data;
};

// A zip archive in memory. Everything in it may be a lie: names that lead out of their folder, sizes, offsets and
// checksums are checked, and a file that doesn't hold throws std::runtime_error.
class ZipArchive {
 public:
  explicit ZipArchive(Bytes archive);

  // The files, in the archive's order; folders are left out.
  const std::vector<std::string>& Names() const { return _names; }
  Bytes Read(std::string_view name) const;  // throws for a name that isn't there
  void ExtractTo(const std::filesystem::path& folder) const;

 private:
  struct Entry {
    std::uint16_t Method;
    std::uint32_t Crc, Packed, Size, Offset;
  };

  std::uint32_t number(std::size_t offset, int bytes) const;
  Bytes read(const Entry& entry) const;

  Bytes _archive;
  std::vector<std::string> _names;
  std::vector<Entry> _entries;
};

// The same files give the same bytes.
Bytes WriteZip(std::span<const ZipFile> files);

#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Bytes.hpp"

struct ZipFile {
  std::string Name;  // with its folders: "a/b.txt"
  Bytes Data;
};

// A zip archive. Everything in it may be a lie: sizes, offsets and checksums are checked, and a file that doesn't hold
// throws std::runtime_error.
class ZipArchive {
 public:
  explicit ZipArchive(Bytes archive);
  // Reads only what is asked for, so the archive may be larger than the memory.
  explicit ZipArchive(const std::filesystem::path& file);

  // The files, in the archive's order. Folders are left out, and files whose names lead out of the archive's folder.
  const std::vector<std::string>& Names() const { return _names; }
  // Throws for a name that isn't there, and for a file of more bytes than `most`.
  Bytes Read(std::string_view name, std::size_t most = SIZE_MAX) const;

 private:
  struct Entry {
    std::uint16_t Method;
    std::uint32_t Crc, Packed, Size, Offset;
  };

  explicit ZipArchive(std::shared_ptr<const ByteView> archive);
  std::uint32_t number(std::size_t offset, int bytes) const;
  Bytes read(const Entry& entry) const;

  std::shared_ptr<const ByteView> _archive;
  std::vector<std::string> _names;
  std::vector<Entry> _entries;
};

// The same files give the same bytes.
Bytes WriteZip(std::span<const ZipFile> files);

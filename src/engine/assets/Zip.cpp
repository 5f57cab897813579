/*
 * Reads and writes zip archives. Opening finds the end record at the back, follows it to the
 * directory and keeps a name and an entry for each usable file; contents are unpacked and checked
 * only when Read asks for them. Both public constructors hand a shared view of the bytes to the
 * private one. Writing puts the files first, then the directory, then the end record.
 */
#include "engine/assets/Zip.hpp"

#include <zlib.h>

#include <algorithm>
#include <stdexcept>

#include "engine/assets/Deflate.hpp"
#include "engine/host/Files.hpp"

namespace {

constexpr std::uint32_t FileMark = 0x04034b50, DirectoryMark = 0x02014b50, EndMark = 0x06054b50;
constexpr std::size_t FileHead = 30, DirectoryHead = 46, EndHead = 22, LongestComment = 65535;
constexpr std::uint16_t Stored = 0, Deflated = 8, Encrypted = 1;
constexpr std::uint64_t BestDeflation = 1032;  // the most that a byte can unfold to
constexpr std::uint32_t LargestFile = 1u << 30;

void check(bool sound, const std::string& what) {
  if (!sound) throw std::runtime_error("damaged archive: " + what);
}

std::uint32_t crcOf(ByteView bytes) { return std::uint32_t(crc32_z(0, bytes.data(), bytes.size())); }

std::shared_ptr<const ByteView> hold(Bytes bytes) {
  struct Held {
    Bytes Data;
    ByteView View{Data};
  };
  const auto held = std::make_shared<const Held>(Held{std::move(bytes)});
  // Points at the view but owns the whole Held, so the bytes live as long as any copy of this
  // pointer.
  return {held, &held->View};
}

void put(Bytes& to, std::uint32_t value, int bytes) {
  // Lowest byte first, as the format wants it: 0x04034b50 becomes 50 4b 03 04.
  for (int i = 0; i < bytes; ++i) to.push_back(std::uint8_t(value >> 8 * i));
}

}  // namespace

ZipArchive::ZipArchive(Bytes archive) : ZipArchive(hold(std::move(archive))) {}
ZipArchive::ZipArchive(const std::filesystem::path& file) : ZipArchive(MapFile(file)) {}

ZipArchive::ZipArchive(std::shared_ptr<const ByteView> archive) : _archive(std::move(archive)) {
  check(_archive->size() >= EndHead, "too short");
  std::size_t end = _archive->size() - EndHead;
  // A comment of up to 65535 bytes may follow the end record, so the search starts at the last
  // possible place and goes back that far at most: in 100000 bytes from 99978 down to 34443.
  const std::size_t first = end > LongestComment ? end - LongestComment : 0;
  while (number(end, 4) != EndMark) check(end-- > first, "no directory");

  const std::uint32_t count = number(end + 10, 2);
  std::size_t at = number(end + 16, 4);
  std::uint64_t packed = 0;
  for (std::uint32_t i = 0; i < count; ++i) {
    check(number(at, 4) == DirectoryMark && !(number(at + 8, 2) & Encrypted), "unreadable directory");
    const Entry entry{std::uint16_t(number(at + 10, 2)), number(at + 16, 4), number(at + 20, 4), number(at + 24, 4),
                      number(at + 42, 4)};
    const std::size_t nameLength = number(at + 28, 2);
    const std::size_t next = at + DirectoryHead + nameLength + number(at + 30, 2) + number(at + 32, 2);
    // This also keeps the name, which ends at or before `next`, inside the archive.
    check(next <= end, "unreadable directory");
    std::string name(AsText(_archive->subspan(at + DirectoryHead, nameLength)));
    std::replace(name.begin(), name.end(), '\\', '/');
    packed += entry.Packed;
    // Files that don't overlap can't be larger together than the archive. Without this limit many
    // directory lines could share the same packed bytes.
    check(packed <= _archive->size(), "files that overlap");
    at = next;
    // Backslashes were replaced before this, so a folder written with one at its end is left out
    // too. Names and entries grow together, because Read uses one index for both.
    if (name.empty() || name.back() == '/' || !StaysInside(name)) continue;
    _names.push_back(std::move(name));
    _entries.push_back(entry);
  }
}

std::uint32_t ZipArchive::number(std::size_t offset, int bytes) const {
  // Compares the offset first, so that the subtraction can't wrap around.
  check(offset <= _archive->size() && _archive->size() - offset >= std::size_t(bytes), "cut short");
  std::uint32_t value = 0;
  for (int i = 0; i < bytes; ++i) value |= std::uint32_t((*_archive)[offset + i]) << 8 * i;
  return value;
}

Bytes ZipArchive::read(const Entry& entry) const {
  check(number(entry.Offset, 4) == FileMark, "no file");
  // The lengths of the name and the extra field come from the file's own head, since they may
  // differ from those in the directory.
  const std::size_t start = entry.Offset + FileHead + number(entry.Offset + 26, 2) + number(entry.Offset + 28, 2);
  check(start <= _archive->size() && _archive->size() - start >= entry.Packed, "cut short");
  check(entry.Method == Stored || entry.Method == Deflated, "unknown compression");
  // The product has 64 bits and can't overflow. 10 packed bytes may claim 10320 at most; a larger
  // claim fails before anything is unpacked.
  check(entry.Size <= LargestFile && entry.Size <= entry.Packed * BestDeflation, "wrong size");
  const ByteView packed = _archive->subspan(start, entry.Packed);
  const Bytes bytes = entry.Method == Stored ? Bytes(packed) : Inflate(packed, DeflateFormat::Raw, entry.Size);
  check(bytes.size() == entry.Size && crcOf(bytes) == entry.Crc, "wrong checksum");
  return bytes;
}

Bytes ZipArchive::Read(std::string_view name, std::size_t most) const {
  const auto found = std::find(_names.begin(), _names.end(), name);
  check(found != _names.end(), "no file " + std::string(name));
  const Entry& entry = _entries[found - _names.begin()];
  // Tests the claimed size before unpacking; read then makes sure that the real one equals it.
  check(entry.Size <= most, "more than was announced of " + std::string(name));
  return read(entry);
}

Bytes WriteZip(std::span<const ZipFile> files) {
  Bytes archive, directory;
  for (const ZipFile& file : files) {
    const std::uint32_t offset = std::uint32_t(archive.size());
    const Bytes packed = Deflate(file.Data, DeflateFormat::Raw);
    // The order is the format's. These 26 bytes and the mark make the 30 of FileHead; with 20
    // others in the directory they make the 46 of DirectoryHead.
    Bytes common;  // the fields that the head of the file and its line in the directory share
    put(common, 20, 2);
    put(common, 1 << 11, 2);  // names are UTF-8
    put(common, Deflated, 2);
    // The date is fixed because the time of writing would make equal files give different
    // archives.
    put(common, 0x00210000, 4);  // 1 January 1980
    put(common, crcOf(file.Data), 4);
    put(common, std::uint32_t(packed.size()), 4);
    put(common, std::uint32_t(file.Data.size()), 4);
    put(common, std::uint32_t(file.Name.size()), 2);
    put(common, 0, 2);

    const ByteView name = AsBytes(file.Name);
    put(archive, FileMark, 4);
    for (const ByteView part : {ByteView(common), name, ByteView(packed)}) {
      archive.insert(archive.end(), part.begin(), part.end());
    }
    put(directory, DirectoryMark, 4);
    put(directory, 20, 2);
    directory.insert(directory.end(), common.begin(), common.end());
    for (int i = 0; i < 5; ++i) put(directory, 0, 2);  // no comment, first disk, no attributes
    put(directory, offset, 4);
    directory.insert(directory.end(), name.begin(), name.end());
  }
  // Offsets were cast to 32 bits on the way. None is larger than the finished archive, so a total
  // that fits means that they fitted too.
  if (archive.size() + directory.size() > UINT32_MAX || files.size() > UINT16_MAX) {
    throw std::length_error("too much for one archive");
  }
  const std::uint32_t start = std::uint32_t(archive.size()), size = std::uint32_t(directory.size());
  archive.insert(archive.end(), directory.begin(), directory.end());
  put(archive, EndMark, 4);
  put(archive, 0, 4);
  put(archive, std::uint32_t(files.size()), 2);
  put(archive, std::uint32_t(files.size()), 2);
  put(archive, size, 4);
  put(archive, start, 4);
  put(archive, 0, 2);
  return archive;
}

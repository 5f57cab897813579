/*
 * Reads, writes and maps whole files, and brings small files through crashes and damage. New bytes
 * go to a second file, which is renamed over the old one once they are on the disk. WriteKept also
 * leaves the former file as ".earlier", and ReadKept goes back to it after setting a bad one
 * aside. Plain reads and writes throw, while the steps around them ignore their errors.
 */
#include "engine/host/Files.hpp"

#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <cstdio>
#include <memory>
#include <system_error>

#include "engine/Guard.hpp"

namespace {

using File = std::unique_ptr<std::FILE, int (*)(std::FILE*)>;

// Takes the reason from errno, so it has to come right behind the call that failed.
void check(bool worked, const std::filesystem::path& path) {
  if (!worked) throw std::system_error(errno, std::generic_category(), path.string());
}

File open(const std::filesystem::path& path, const char* mode) {
  File file(std::fopen(path.c_str(), mode), &std::fclose);
  check(file != nullptr, path);
  return file;
}

void writeThrough(const std::filesystem::path& path, ByteView bytes) {
  const File file = open(path, "wbe");
  check(bytes.empty() || std::fwrite(bytes.data(), 1, bytes.size(), file.get()) == bytes.size(), path);
  // fflush hands the bytes to the system and fsync has them put on the disk, so the order counts.
  // WriteFile renames only after both.
  check(std::fflush(file.get()) == 0 && ::fsync(::fileno(file.get())) == 0, path);
}

// Where a file is set aside for the first time.
std::filesystem::path besideOf(std::filesystem::path path) { return path += ".unreadable"; }

void setAside(const std::filesystem::path& path) {
  std::filesystem::path place = besideOf(path);
  std::error_code ignored;
  // Takes the first free name: ".unreadable", then ".unreadable 2", ".unreadable 3", so that
  // earlier ones aren't overwritten.
  for (int number = 2; std::filesystem::exists(place, ignored); ++number) {
    place = besideOf(path).string() + " " + std::to_string(number);
  }
  std::filesystem::rename(path, place, ignored);
}

// Where the file stays that was there before the last WriteKept.
std::filesystem::path earlierThan(std::filesystem::path path) { return path += ".earlier"; }

// Gives the owner back what somebody has taken away. The place may belong to somebody else.
void allowOwner(const std::filesystem::path& place, std::filesystem::perms rights) {
  std::error_code ignored;
  std::filesystem::permissions(place, rights, std::filesystem::perm_options::add, ignored);
}

}  // namespace

bool StaysInside(std::string_view name) {
  const std::filesystem::path path(name);
  // Only a whole part ".." counts: "a..b" passes, while "a/../b" is refused although it would stay
  // inside.
  return name.find('\0') == name.npos && !path.has_root_path() &&
         std::find(path.begin(), path.end(), "..") == path.end();
}

Bytes ReadFile(const std::filesystem::path& path) {
  const File file = open(path, "rbe");
  Bytes bytes;
  std::array<std::uint8_t, 65536> block;
  // Reads until nothing comes instead of asking for the size, which files under /proc give as 0.
  // fread also returns 0 on an error, so ferror has to tell the two apart.
  while (const std::size_t count = std::fread(block.data(), 1, block.size(), file.get())) {
    bytes.insert(bytes.end(), block.begin(), block.begin() + count);
  }
  check(std::ferror(file.get()) == 0, path);
  return bytes;
}

void WriteFile(const std::filesystem::path& path, ByteView bytes) {
  // Stands in the same folder, because a rename replaces a file in one step only within one file
  // system.
  std::filesystem::path fresh = path;
  fresh += ".new";
  try {
    writeThrough(fresh, bytes);
    std::filesystem::rename(fresh, path);
  } catch (...) {
    std::error_code ignored;
    std::filesystem::remove(fresh, ignored);
    throw;
  }
}

bool ReadKept(const std::filesystem::path& path, const std::function<void(ByteView)>& take) {
  std::error_code ignored;
  if (!std::filesystem::exists(path, ignored)) return false;
  allowOwner(path, std::filesystem::perms::owner_read);
  if (Guarded(path.string(), [&] { take(ReadFile(path)); })) return true;
  setAside(path);
  std::error_code none;
  // The earlier file is moved and not copied, so a second failure finds none left and the
  // recursion ends.
  std::filesystem::rename(earlierThan(path), path, none);
  return !none && ReadKept(path, take);
}

void WriteKept(const std::filesystem::path& path, ByteView bytes) {
  std::error_code ignored;  // there may be no file yet, or the disk knows no links
  // The link gets a name of its own first, since create_hard_link doesn't replace a file that is
  // there. The path itself keeps the old bytes until WriteFile renames over it.
  const std::filesystem::path link = earlierThan(path) += ".new";
  std::filesystem::remove(link, ignored);  // stays there when the last write has failed
  std::filesystem::create_hard_link(path, link, ignored);
  std::filesystem::rename(link, earlierThan(path), ignored);
  WriteFile(path, bytes);
}

bool IsSetAside(const std::filesystem::path& path) {
  std::error_code ignored;
  return std::filesystem::exists(besideOf(path), ignored);
}

std::error_code MakePlaceFor(const std::filesystem::path& path) {
  std::error_code problem;
  const std::filesystem::path folder = path.parent_path();
  std::filesystem::path nearest = folder;  // that there is
  while (!std::filesystem::exists(nearest, problem) && nearest.has_relative_path()) nearest = nearest.parent_path();
  // With data/a a plain file, the path data/a/b/c leads up to data/a, which has to make way before
  // the folders can be made.
  if (std::filesystem::is_regular_file(nearest, problem)) setAside(nearest);
  if (std::filesystem::is_directory(path, problem)) setAside(path);
  // Overwrites what the steps before have left in `problem`, so only this result is reported.
  std::filesystem::create_directories(folder, problem);
  allowOwner(folder, std::filesystem::perms::owner_all);
  return problem;
}

std::shared_ptr<const ByteView> MapFile(const std::filesystem::path& path) {
  const File file = open(path, "rbe");
  const std::size_t size = std::filesystem::file_size(path);
  // mmap refuses a length of 0.
  if (size == 0) return std::make_shared<const ByteView>();
  void* const start = ::mmap(nullptr, size, PROT_READ, MAP_PRIVATE, ::fileno(file.get()), 0);
  check(start != MAP_FAILED, path);
  // The mapping outlasts the closed file and ends with the last copy of this pointer. A ByteView
  // copied out of it mustn't be used any longer than that.
  return {new ByteView(static_cast<const std::uint8_t*>(start), size), [start, size](const ByteView* view) {
            ::munmap(start, size);
            delete view;
          }};
}

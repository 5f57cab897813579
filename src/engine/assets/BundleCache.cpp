/*
 * Keeps bundles on disk, one folder for each name and in it one file for each hash. Store and Take
 * bring files in and then make room by removing those unused for longest. Load stamps a file's
 * time, and that stamp is the only record of use, so the order outlives the program. Disk errors
 * mostly end in a false or empty answer, since a bundle can be fetched again.
 */
#include "engine/assets/BundleCache.hpp"

#include <algorithm>
#include <vector>

#include "engine/Guard.hpp"
#include "engine/assets/Zip.hpp"
#include "engine/host/Files.hpp"
#include "engine/text/Text.hpp"

namespace fs = std::filesystem;

namespace {

// One folder for each bundle; the names come from a server, so every byte that could mean something to the file system
// is written as a number.
std::string folderName(std::string_view name) {
  std::string safe;
  for (const char c : name) {
    // Capitals are written as numbers too, so names that differ only in case stay apart on disks
    // that ignore it. "icons.hd" becomes "icons%46%hd", and ".." becomes "%46%%46%", which no
    // longer leads upwards.
    const bool plain = (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '_' || c == '-';
    safe += plain ? std::string(1, c) : "%" + std::to_string(static_cast<unsigned char>(c)) + "%";
  }
  // An empty name would put its files right into the cache folder. No other name gives a lone "%",
  // as each number has one on both sides.
  return safe.empty() ? "%" : safe;
}

struct Stored {
  fs::path Path;
  fs::file_time_type Used;
  std::uint64_t Size;
};

}  // namespace

fs::path BundleCache::fileOf(std::string_view name, const Hash128& hash) const {
  return _folder / folderName(name) / hash.Text();
}

bool BundleCache::Has(std::string_view name, const Hash128& hash) const {
  // With an error code, a path that the system refuses counts as absent instead of throwing.
  std::error_code nameTooLong;
  return fs::exists(fileOf(name, hash), nameTooLong);
}

bool BundleCache::HasSound(std::string_view name, const Hash128& hash) {
  if (!Has(name, hash)) return false;
  const fs::path file = fileOf(name, hash);
  // Reading every asset is slow, so a file that passed is remembered. Has is asked before this, so
  // a file removed since then isn't reported as there.
  if (_sound.contains(file)) return true;
  const bool isSound = Guarded("cached bundle " + std::string(name), [&] {
    const ZipArchive archive(file);
    // The contents are dropped; reading is what checks sizes and checksums, and a bad file throws.
    for (const std::string& asset : archive.Names()) archive.Read(asset);
  });
  std::error_code ignored;
  isSound ? void(_sound.insert(file)) : void(fs::remove(file, ignored));
  return isSound;
}

Maybe<Bytes> BundleCache::Load(std::string_view name, const Hash128& hash) {
  if (!Has(name, hash)) return {};
  const fs::path file = fileOf(name, hash);
  Maybe<Bytes> bundle;
  Guarded("bundle cache", [&] { bundle = ReadFile(file); });
  std::error_code ignored;
  // Without this, makeRoom would remove by age and not by use. If it fails, the bundle is still
  // returned.
  fs::last_write_time(file, fs::file_time_type::clock::now(), ignored);  // the file's time is that of its last use
  return bundle;
}

bool BundleCache::Store(std::string_view name, const Hash128& hash, ByteView bundle) {
  return Guarded("bundle cache", [&] {
    const fs::path file = fileOf(name, hash);
    MakePlaceFor(file);
    WriteFile(file, bundle);
    makeRoom(file);
  });
}

bool BundleCache::Take(std::string_view name, const Hash128& hash, const fs::path& file) {
  return Guarded("bundle cache", [&] {
    const fs::path place = fileOf(name, hash);
    MakePlaceFor(place);
    std::error_code otherDisk;
    // A rename moves the file without copying, but can't cross to another file system. Then the
    // bytes are written first and the original removed after, so a failed write doesn't lose it.
    fs::rename(file, place, otherDisk);
    if (otherDisk) {
      WriteFile(place, *MapFile(file));
      fs::remove(file);
    }
    makeRoom(place);
  });
}

void BundleCache::DropOtherVersions(std::string_view name, const Hash128& kept) {
  const fs::path file = fileOf(name, kept);
  Guarded("bundle cache", [&] {
    if (!fs::exists(file.parent_path())) return;
    // Collected first, because removing files while the iterator runs may or may not change what
    // it yields.
    std::vector<fs::path> others;
    for (const auto& one : fs::directory_iterator(file.parent_path())) {
      if (one.path() != file) others.push_back(one.path());
    }
    for (const fs::path& one : others) fs::remove(one);
  });
}

std::uint64_t BundleCache::OccupiedSize() const {
  std::uint64_t size = 0;
  Guarded("bundle cache", [&] {
    if (!fs::exists(_folder)) return;
    for (const auto& one : fs::recursive_directory_iterator(_folder)) {
      if (one.is_regular_file()) size += one.file_size();
    }
  });
  return size;
}

std::string BundleCache::Describe() const {
  const std::uint64_t used = OccupiedSize();
  return FormatText("asset cache: {0} bytes, {1} free, {2} occupied", _maximumSize,
                    _maximumSize - std::min(_maximumSize, used), used);
}

// Counts the files only when there may be too many of them: a patch brings thousands.
void BundleCache::makeRoom(const fs::path& kept) {
  // An upper estimate: replaced or dropped files aren't taken off, which at worst brings the count
  // forward. With a limit of 100, an estimate of 90 and a new file of 20, the folder is walked. If
  // it really holds 105 and the oldest file has 30, that one goes and the estimate becomes 75.
  _sizeAtMost += fs::file_size(kept);
  if (_sizeAtMost <= _maximumSize) return;
  std::vector<Stored> all;
  std::uint64_t size = 0;
  for (const auto& one : fs::recursive_directory_iterator(_folder)) {
    if (!one.is_regular_file()) continue;
    size += one.file_size();
    // The new file counts towards the size but is never removed, so one larger than the limit
    // stays, alone.
    if (one.path() != kept) all.push_back({one.path(), one.last_write_time(), one.file_size()});
  }
  std::sort(all.begin(), all.end(), [](const Stored& a, const Stored& b) { return a.Used < b.Used; });
  for (std::size_t i = 0; i < all.size() && size > _maximumSize; ++i) {
    fs::remove(all[i].Path);
    size -= all[i].Size;
  }
  _sizeAtMost = size;
}

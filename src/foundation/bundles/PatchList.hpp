#pragma once

#include <cstdint>
#include <filesystem>
#include <span>
#include <string>
#include <vector>

#include "engine/DateTime.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/assets/Hash128.hpp"
#include "engine/assets/Zip.hpp"
#include "foundation/ConvertEx.hpp"

namespace G::Network {

// A file that a patch brings up to date.
struct PatcherItem {
  std::string FileName;
  std::string ZipName;   // what is downloaded: the file itself, or a zip archive with the file in it
  std::string Relative;  // its folder on the server
  std::int64_t FileSize = 0;
  std::int64_t ZipSize = 0;
  bool IsSizeKnown = true;
  DateTime LastWriteTime;
  Maybe<std::uint32_t> CRC;  // of the file
  ::Hash128 Hash128;         // valid for a bundle that the cache keeps
  std::string URL;           // the file's address, if it isn't on the patch server

  std::filesystem::path TargetFolder;
  std::int64_t ReceivedSize = 0;
  bool IsCompleted = false;

  std::filesystem::path Target() const { return TargetFolder / FileName; }
  std::filesystem::path ZipTarget() const { return TargetFolder / ZipName; }
  bool IsZipped() const { return ZipName != FileName; }
  // Whether the right file lies in its place, as far as the list can tell.
  bool IsInPlace() const;
};
using PatcherItems = std::vector<Ptr<PatcherItem>>;

// Each line of a patch list tells of one file:
//
//   folder,file name,archive name,file size,archive size,last-write ticks[,CRC-32],content hash
//
// A line with another number of fields ends the list. All of it is compressed and enciphered. A list that can't be
// read, that is longer than any, or that names a place outside the folder of the patch, throws.
inline constexpr std::size_t LongestPatchList = 4 << 20;  // as it is sent
PatcherItems ReadPatchList(ByteView list, const Util::KeyWords& key);
Bytes WritePatchList(const PatcherItems& items, const Util::KeyWords& key);
// A list of files that are downloaded as they are: bundles, which go into the cache, and others, which don't.
Bytes MakePatchList(std::span<const ZipFile> bundles, std::span<const ZipFile> others, const Util::KeyWords& key);
// The name of the list of a tour's courses.
std::string TourPatchListName(std::int32_t tour);

}  // namespace G::Network

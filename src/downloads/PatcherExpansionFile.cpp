/*
 * Decides whether the expansion file of a version still has to be fetched and turns it into patch
 * items. DownloadOBB begins a run and lets CheckOBBFilePermission fill in the size and drop a file
 * of another build. A file that is still there ends the run with AllCompleted. Otherwise the
 * client's answer comes back through inThisRun to takeExpansionFiles, which fills _patcherItems
 * and offers the total size.
 */
#include <algorithm>
#include <system_error>

#include "downloads/BGDownloadPlugin.hpp"
#include "downloads/PatcherAsyncBG.hpp"
#include "engine/Guard.hpp"
#include "engine/Time.hpp"
#include "engine/assets/Zip.hpp"
#include "engine/host/Files.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/ParseText.hpp"
#include "foundation/config/ProjectSettings.hpp"

namespace fs = std::filesystem;

namespace G::Network {

using ExpansionFile = Norvik::BGWebClient::ExpansionFile;

namespace {

// Whether the file is the expansion file of this build. A file that can't even be read throws: that is an error of the
// device, and no answer.
bool isOfThisBuild(const fs::path& file, std::int64_t size) {
  // The size is compared first, so the archive is opened only when the file can still match.
  if (std::int64_t(fs::file_size(file)) != size) return false;
  try {
    return PatcherAsyncBG::GetEngineObbGuidFromObbFile(file) == Host<BGDownloadPlugin>().getEngineObbGuid();
  } catch (const std::system_error&) {
    // std::system_error derives from std::runtime_error, so this handler has to stand first.
    // Otherwise a device error would count as "another build", and the caller would delete the
    // file.
    throw;
  } catch (const std::runtime_error&) {
    return false;
  }
}

// Tries whether the folder can be written, with a file of its own: the expansion file may be whole although its size
// isn't known.
void tryToWrite(const fs::path& folder) {
  const fs::path probe = folder / "write-test";
  fs::create_directories(folder);
  WriteFile(probe, Bytes(1));
  fs::remove(probe);
}

}  // namespace

std::int64_t PatcherAsyncBG::GetEngineOBBFileSize() {
  // Text that isn't a number gives -1. CheckOBBFilePermission takes only sizes above 0 as known.
  return TryParseNumber<std::int64_t>(Host<BGDownloadPlugin>().getEngineSplitApplicationBinarySize()).ValueOr(-1);
}

std::string PatcherAsyncBG::GetEngineObbGuidFromObbFile(const fs::path& path) {
  const Bytes entry = ZipArchive(path).Read(Host<Norvik::ProjectSettings>().expansionFileGuidName);
  const std::string_view text = AsText(entry);
  // Without a line break find_first_of gives npos and the whole text is taken; "abc\r\n" gives
  // "abc". The result is a copy because the view points into entry, which ends with this function.
  return std::string(text.substr(0, text.find_first_of("\r\n")));
}

bool PatcherAsyncBG::CheckOBBFilePermission(std::int32_t& obbsize, std::int32_t versionCode, bool testFileCreate) {
  const std::int64_t expected = GetEngineOBBFileSize();
  // When the build doesn't know its size, obbsize keeps the value the caller passed in.
  if (expected > 0) obbsize = std::int32_t(expected);
  const fs::path file = Host<BGDownloadPlugin>().getObbFilePath(versionCode);
  // With an error code exists() doesn't throw; a failed query counts as no file.
  std::error_code ignored;
  if (expected > 0 && fs::exists(file, ignored)) {
    return Guarded("expansion file", [&] {
      if (!isOfThisBuild(file, expected)) fs::remove(file);
    });
  }
  return testFileCreate && Guarded("expansion file", [&] { tryToWrite(file.parent_path()); });
}

void PatcherAsyncBG::DownloadOBB(OnOpenConfirmDialog callback, std::int32_t versionCode, const std::string& obburl,
                                 std::int32_t obbsize) {
  beginRun(std::move(callback));
  // Called for its effects on obbsize and on a file of another build, so it has to come before the
  // test for the file below. No write test is asked for.
  CheckOBBFilePermission(obbsize, versionCode, false);
  const fs::path file = Host<BGDownloadPlugin>().getObbFilePath(versionCode);
  std::error_code ignored;
  if (fs::exists(file, ignored)) return AllCompleted.Raise({});
  const ExpansionFile wanted{file.filename(), obbsize, obburl};
  _client->GetOBBDownloadInfo(Host<Norvik::ProjectSettings>().storePublicKey, obburl,
                              inThisRun([this, wanted](std::vector<ExpansionFile> files) {
                                // An empty answer falls back to the caller's own address. If that
                                // is empty too, the list stays empty and takeExpansionFiles
                                // reports the error.
                                if (files.empty() && !wanted.Address.empty()) files = {wanted};
                                takeExpansionFiles(files, wanted.Name);
                              }));
}

void PatcherAsyncBG::takeExpansionFiles(const std::vector<ExpansionFile>& files, std::string_view wanted) {
  if (std::ranges::find(files, wanted, &ExpansionFile::Name) == files.end()) {
    return post([this] { ErrorOccurred.Raise("obb", "Error"); });
  }
  std::int64_t total = 0;
  for (const ExpansionFile& file : files) {
    auto item = Ptr<PatcherItem>::Make();
    item->FileName = item->ZipName = fs::path(file.Name).filename();
    item->FileSize = item->ZipSize = file.Size;
    item->IsSizeKnown = file.Size > 0;
    item->LastWriteTime = Time::UtcNow();
    item->TargetFolder = Host<BGDownloadPlugin>().getWritableObbDir();
    item->URL = file.Address;
    // Each file goes to the front, so A and B end up as B, A, followed by the items that were
    // there before.
    _patcherItems.insert(_patcherItems.begin(), item);
    total += file.Size;
  }
  offer(total);
}

}  // namespace G::Network

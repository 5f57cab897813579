#include "downloads/PatcherAsyncBG.hpp"

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <limits>
#include <set>

#include "downloads/FileDownload.hpp"
#include "engine/Runtime.hpp"
#include "engine/SceneObject.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/assets/Zip.hpp"
#include "engine/host/Files.hpp"
#include "foundation/bundles/AssetBundleUtility.hpp"

namespace fs = std::filesystem;
using Norvik::BGWebClient;

namespace G::Network {

namespace {

constexpr TimeSpan ListTimeOut{30 * TimeSpan::TicksPerSecond};

void discard(const fs::path& file) {
  std::error_code ignored;
  fs::remove(file, ignored);
}

std::string asAddress(const fs::path& path) {
  std::string text;
  for (const char c : path.generic_string()) {
    const auto byte = static_cast<unsigned char>(c);
    char code[4] = {c};
    const bool plain = std::isalnum(byte) || std::string_view("-._~/").find(c) != std::string_view::npos;
    if (!plain) std::snprintf(code, sizeof code, "%%%02X", byte);
    text += code;
  }
  return text;
}

std::uint64_t mostBytesOf(const PatcherItem& item) {
  return item.IsSizeKnown ? std::uint64_t(item.ZipSize) : std::numeric_limits<std::int64_t>::max();
}

}  // namespace

PatcherAsyncBG::PatcherAsyncBG(std::string url) : baseUrl(std::move(url)), client(BGWebClient::GetInstance()) {
  ++client->RefCount;
  client->ClearEvent();
  listen();
}

PatcherAsyncBG::~PatcherAsyncBG() {
  if (clientNBG) clientNBG->Abort();
  Runtime::Post([client = client] {
    if (client && --client->RefCount == 0) client->Object().Destroy();
  });
}

bool PatcherAsyncBG::IsCached(std::string_view name, const Hash128& hash) {
  return name.ends_with(".manifest") ||
         (IsCacheable(hash) && Host<Assets>().Cache().HasSound(BundleNameOf(name), hash));
}

// --- The way of a run

void PatcherAsyncBG::Patch(const std::string& patchName, const fs::path& folder, const Util::KeyWords& listKey,
                           OnOpenConfirmDialog callback, std::string patchbin, bool isOnlyUseBaseUrl) {
  beginRun(std::move(callback));
  uri = baseUrl;
  if (!isOnlyUseBaseUrl) uri.append(Norvik::AssetBundleUtility::PlatformName) += '/';
  if (!isOnlyUseBaseUrl && !patchName.empty()) uri += patchName + "/";
  patchFileName = std::move(patchbin);
  dstFolder = folder;
  key = listKey;

  const std::string list = uri + patchFileName;
  if (!hasErrorBGWebClient) return client->DownloadFileAsync(list, dstFolder / patchFileName, LongestPatchList);
  clientNBG = Host<Http>().Send({.Url = list, .MaxSize = LongestPatchList, .TimeOut = ListTimeOut},
                                inThisRun([this](const HttpAnswer& answer) {
                                  if (!answer.IsSuccess()) return fail(patchFileName, ProblemOf(answer));
                                  takeList([&] { return answer.Body; });
                                }));
}

void PatcherAsyncBG::beginRun(OnOpenConfirmDialog callback) {
  _run = std::make_shared<bool>();
  OpenConfirmDialog = std::move(callback);
  patcherItems.clear();
  currentIndex = 0;
  _isOffered = false;
  patchStep = PatchStep::WaitPatchInfo;
  if (clientNBG) clientNBG->Abort();
  hasErrorBGWebClient ? _background.Clear() : listen();
}

void PatcherAsyncBG::post(std::function<void()> action) const { Runtime::Post(inThisRun(std::move(action))); }

void PatcherAsyncBG::takeList(const std::function<Bytes()>& read) {
  std::int64_t size = 0;
  try {
    for (const Ptr<PatcherItem>& item : outdated(read())) {
      const bool passOver = hasErrorBGWebClient && item->IsCompleted;
      size += passOver ? item->FileSize : item->ZipSize;
      patcherItems.insert(passOver ? patcherItems.begin() : patcherItems.end(), item);
      currentIndex += passOver;
    }
  } catch (const std::exception& error) {
    return fail(patchFileName, std::string("Invalid Patch Info (") + error.what() + ")");
  }
  IsAllFinished() ? finish() : offer(size);
}

// The listed files that this device must do something about. Those that only wait to be cached are complete.
PatcherItems PatcherAsyncBG::outdated(ByteView list) const {
  const PatcherItems listed = ReadPatchList(list, key);
  // Left by a run that was cut off. All of it goes first: an archive may lie where another line wants a file.
  for (const Ptr<PatcherItem>& item : listed) {
    item->TargetFolder = dstFolder;
    if (IsCached(item->FileName, item->Hash128)) discard(item->Target());
    if (item->IsZipped()) discard(item->ZipTarget());
  }

  PatcherItems items;
  std::set<std::string_view> names;
  for (const Ptr<PatcherItem>& item : listed) {
    const bool isListedTwice = !names.insert(item->FileName).second;
    if (isListedTwice || IsCached(item->FileName, item->Hash128)) continue;
    const bool isInPlace = item->IsInPlace();
    if (isInPlace && !IsCacheable(item->Hash128)) continue;
    item->URL = uri + asAddress(fs::path(item->Relative) / item->ZipName);
    item->IsCompleted = isInPlace;
    item->ReceivedSize = isInPlace ? item->ZipSize : 0;
    items.push_back(item);
  }
  return items;
}

void PatcherAsyncBG::offer(std::int64_t size) {
  if (!OpenConfirmDialog) return download();
  _isOffered = true;
  post([this, size] {
    OpenConfirmDialog(size, inThisRun([this] {
                        if (std::exchange(_isOffered, false)) download();
                      }));
  });
}

void PatcherAsyncBG::download() {
  if (hasErrorBGWebClient) return DownloadNextFileNBG();
  patchStep = PatchStep::WaitDataFiles;
  for (const Ptr<PatcherItem>& item : patcherItems) {
    item->IsCompleted = false;
    item->ReceivedSize = 0;
  }
  std::set<std::string_view> addresses;
  for (const Ptr<PatcherItem>& item : patcherItems) {
    if (addresses.insert(item->URL).second) client->DownloadFileAsync(item->URL, item->ZipTarget(), mostBytesOf(*item));
  }
}

bool PatcherAsyncBG::unpack(const PatcherItems& items) {
  const PatcherItem& item = *items.front();
  if (!item.IsZipped()) return true;
  std::string problem;
  try {
    const ZipArchive archive(item.ZipTarget());
    const auto write = [&](const fs::path& target, const Bytes& file) {
      fs::create_directories(target.parent_path());
      WriteFile(target, file);
    };
    std::set<std::string, std::less<>> listed;
    for (const Ptr<PatcherItem>& one : items) {
      write(one->Target(), archive.Read(one->FileName, std::size_t(one->FileSize)));
      listed.insert(one->FileName);
    }
    constexpr std::size_t largestOther = 64 * 1024 * 1024;
    for (const std::string& name : archive.Names()) {
      if (!listed.contains(name)) write(fs::path(item.TargetFolder) / name, archive.Read(name, largestOther));
    }
  } catch (const std::exception& error) {
    problem = error.what();
  }
  discard(item.ZipTarget());
  if (!problem.empty()) fail(item.FileName, problem);
  return problem.empty();
}

void PatcherAsyncBG::finish() {
  patchStep = PatchStep::None;
  hasErrorBGWebClient = false;
  post([this, items = patcherItems] { AllCompleted.Raise(items); });
}

void PatcherAsyncBG::fail(const std::string& fileName, const std::string& message) {
  patchStep = PatchStep::None;
  hasErrorBGWebClient = true;
  post([=, this] { ErrorOccurred.Raise(fileName, message); });
}

// --- What the listeners hear of it

bool PatcherAsyncBG::IsAllFinished() const {
  return std::ranges::all_of(patcherItems, [](const Ptr<PatcherItem>& item) { return item->IsCompleted; });
}

PatcherAsyncBG::Totals PatcherAsyncBG::GetTotalProgressed() const {
  Totals totals;
  for (const Ptr<PatcherItem>& item : patcherItems) {
    totals.Received += item->ReceivedSize;
    totals.Total += item->ZipSize;
    totals.Completed += item->IsCompleted;
    ++totals.Count;
  }
  return totals;
}

void PatcherAsyncBG::tellProgress(const PatcherItem& item, std::int64_t received, std::int64_t expected) const {
  post([=, this, name = item.FileName, totals = GetTotalProgressed()] {
    Progressed.Raise(name, received, expected, totals.Completed, totals.Count);
    TotalProgressed.Raise(totals.Received, totals.Total, totals.Completed, totals.Count);
  });
}

void PatcherAsyncBG::tellCompleted(const PatcherItem& item) const {
  post([=, this, name = item.FileName, totals = GetTotalProgressed()] {
    FileCompleted.Raise(name, totals.Completed, totals.Count);
  });
}

// --- In the background

void PatcherAsyncBG::listen() {
  _background.Clear();
  _background += client->DownloadFileCompleted.Subscribe(
      [this](const std::string& url, BGWebClient::ResultCode code) { OnAsyncCompleted(url, code); });
  _background += client->DownloadProgressChanged.Subscribe(
      [this](const std::string& url, std::int32_t written, std::int32_t expected) {
        const PatcherItems items = SearchItem(url);
        for (const Ptr<PatcherItem>& item : items) item->ReceivedSize = written;
        if (!items.empty()) tellProgress(*items.front(), written, expected);
      });
  _background +=
      client->InternaetReachabilityChanged.Subscribe([this](bool reachable) { ReachabilityChanged.Raise(reachable); });
}

void PatcherAsyncBG::OnAsyncCompleted(const std::string& url, BGWebClient::ResultCode code) {
  if (code == BGWebClient::ResultCode::Cancelled) return;
  if (patchStep == PatchStep::WaitDataFiles) {
    onFile(SearchItem(url), code);
  } else if (patchStep == PatchStep::WaitPatchInfo && url.ends_with(patchFileName)) {
    if (code == BGWebClient::ResultCode::Error) return fail(patchFileName, "Error");
    takeList([this] {
      const fs::path file = dstFolder / patchFileName;
      const Bytes list = ReadFile(file);
      discard(file);
      return list;
    });
  }
}

void PatcherAsyncBG::onFile(const PatcherItems& items, BGWebClient::ResultCode code) {
  if (items.empty()) return;
  if (code == BGWebClient::ResultCode::Error) return fail(items.front()->FileName, "Error");
  if (!unpack(items)) return;
  for (const Ptr<PatcherItem>& item : items) {
    item->IsCompleted = true;
    item->ReceivedSize = item->ZipSize;
    tellCompleted(*item);
  }
  if (IsAllFinished()) finish();
}

// Several files can come in one archive. An address may be reported without the right to download that stands behind
// it.
PatcherItems PatcherAsyncBG::SearchItem(std::string_view url) const {
  PatcherItems found;
  std::ranges::copy_if(patcherItems, std::back_inserter(found), [url](const Ptr<PatcherItem>& item) {
    const std::string_view own = item->URL;
    return own.starts_with(url) && (own.size() == url.size() || own.substr(url.size()).starts_with("?token="));
  });
  return found;
}

// --- One after the other

void PatcherAsyncBG::DownloadNextFileNBG() {
  if (currentIndex == patcherItems.size()) return finish();
  const Ptr<PatcherItem> item = patcherItems[currentIndex++];
  const auto progressed = [this, item](const HttpProgress& progress) {
    item->ReceivedSize = std::int64_t(progress.Received);
    item->IsCompleted = item->ReceivedSize >= item->ZipSize;
    tellProgress(*item, item->ReceivedSize, std::int64_t(progress.Announced));
  };
  clientNBG = DownloadFile(item->URL, item->ZipTarget(), mostBytesOf(*item), inThisRun(progressed),
                           inThisRun([this, item](const HttpAnswer& answer) { OnAsyncCompletedNBG(item, answer); }));
}

void PatcherAsyncBG::OnAsyncCompletedNBG(const Ptr<PatcherItem>& item, const HttpAnswer& answer) {
  if (!answer.IsSuccess()) return fail(item->FileName, ProblemOf(answer));
  if (!unpack({item})) return;
  tellCompleted(*item);
  DownloadNextFileNBG();
}

}  // namespace G::Network

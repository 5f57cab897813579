/*
 * Runs a patch in steps: Patch fetches the list, takeList picks the outdated files, offer asks,
 * download fetches them, unpack writes them out, and finish or fail ends the run.
 * _hasErrorBGWebClient chooses the way: false means the shared background client with everything
 * requested at once, true means one HTTP call after the other. fail sets it and finish clears it.
 * _patchStep tells which background reports still matter. Results reach the listeners through
 * post, and a new _run makes the wrapped actions of an earlier one do nothing.
 */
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
    // A negative char would be undefined for isalnum and would print too many digits. As a byte, a
    // space becomes %20, which with its closing zero just fills the four chars of code.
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

PatcherAsyncBG::PatcherAsyncBG(std::string url) : _baseUrl(std::move(url)), _client(BGWebClient::GetInstance()) {
  ++_client->RefCount;
  _client->ClearEvent();
  listen();
}

PatcherAsyncBG::~PatcherAsyncBG() {
  if (_clientNBG) _clientNBG->Abort();
  // Captures the client and not this, since the patcher can be gone when the action runs. The
  // count pairs with the constructor's, and the last patcher destroys the client's object.
  Runtime::Post([client = _client] {
    if (client && --client->RefCount == 0) client->Object().Destroy();
  });
}

bool PatcherAsyncBG::IsCached(std::string_view name, const Hash128& hash) {
  // A manifest counts as cached whatever its hash is, so outdated leaves it out of the run.
  // Another file without a valid hash never counts as cached.
  return name.ends_with(".manifest") ||
         (IsCacheable(hash) && Host<Assets>().Cache().HasSound(BundleNameOf(name), hash));
}

// --- The way of a run

void PatcherAsyncBG::Patch(const std::string& patchName, const fs::path& folder, const Util::KeyWords& listKey,
                           OnOpenConfirmDialog callback, std::string patchbin, bool isOnlyUseBaseUrl) {
  beginRun(std::move(callback));
  _uri = _baseUrl;
  if (!isOnlyUseBaseUrl) _uri.append(Norvik::AssetBundleUtility::PlatformName) += '/';
  if (!isOnlyUseBaseUrl && !patchName.empty()) _uri += patchName + "/";
  _patchFileName = std::move(patchbin);
  _dstFolder = folder;
  _key = listKey;

  const std::string list = _uri + _patchFileName;
  // The background client puts the list into a file that onAsyncCompleted reads; the other way
  // gets it in memory as the answer's body.
  if (!_hasErrorBGWebClient) return _client->DownloadFileAsync(list, _dstFolder / _patchFileName, LongestPatchList);
  _clientNBG = Host<Http>().Send({.Url = list, .MaxSize = LongestPatchList, .TimeOut = ListTimeOut},
                                 inThisRun([this](const HttpAnswer& answer) {
                                   if (!answer.IsSuccess()) return fail(_patchFileName, ProblemOf(answer));
                                   takeList([&] { return answer.Body; });
                                 }));
}

void PatcherAsyncBG::beginRun(OnOpenConfirmDialog callback) {
  // Replacing _run expires the weak pointers held by inThisRun. This comes before the Abort below,
  // so that the aborted call's answer can't make the new run fail.
  _run = std::make_shared<bool>();
  _openConfirmDialog = std::move(callback);
  _patcherItems.clear();
  _currentIndex = 0;
  _isOffered = false;
  _patchStep = PatchStep::WaitPatchInfo;
  if (_clientNBG) _clientNBG->Abort();
  // After an error the background may still deliver files of the failed run, so its reports are
  // shut out. Otherwise listen subscribes afresh, as ClearEvent may have cut the events off.
  _hasErrorBGWebClient ? _background.Clear() : listen();
}

void PatcherAsyncBG::post(std::function<void()> action) const { Runtime::Post(inThisRun(std::move(action))); }

// Takes a function and not the bytes, so that a failed read ends in the same catch as a list that
// can't be parsed.
void PatcherAsyncBG::takeList(const std::function<Bytes()>& read) {
  std::int64_t size = 0;
  try {
    for (const Ptr<PatcherItem>& item : outdated(read())) {
      // On the one-by-one way, files already in place go to the front and _currentIndex skips
      // them. If B of A, B, C is in place, the order becomes B, A, C and the downloads start at
      // index 1.
      const bool passOver = _hasErrorBGWebClient && item->IsCompleted;
      size += passOver ? item->FileSize : item->ZipSize;
      _patcherItems.insert(passOver ? _patcherItems.begin() : _patcherItems.end(), item);
      _currentIndex += passOver;
    }
  } catch (const std::exception& error) {
    return fail(_patchFileName, std::string("Invalid Patch Info (") + error.what() + ")");
  }
  // With nothing outdated the item list is empty and counts as finished, so AllCompleted then
  // comes with no items. A run whose files just need caching ends here too, without a question.
  isAllFinished() ? finish() : offer(size);
}

// The listed files that this device must do something about. Those that only wait to be cached are complete.
PatcherItems PatcherAsyncBG::outdated(ByteView list) const {
  const PatcherItems listed = ReadPatchList(list, _key);
  // Deletes what a run has left that was cut off. That is done for all files before any is looked at: an archive may
  // lie where another line wants a file.
  for (const Ptr<PatcherItem>& item : listed) {
    item->TargetFolder = _dstFolder;
    if (IsCached(item->FileName, item->Hash128)) discard(item->Target());
    if (item->IsZipped()) discard(item->ZipTarget());
  }

  PatcherItems items;
  std::set<std::string_view> names;
  for (const Ptr<PatcherItem>& item : listed) {
    // The first line for a name wins. The views in names stay valid because listed holds the
    // items.
    const bool isListedTwice = !names.insert(item->FileName).second;
    if (isListedTwice || IsCached(item->FileName, item->Hash128)) continue;
    const bool isInPlace = item->IsInPlace();
    // A file that can't be cached is up to date once in place. A cacheable one stays in the run,
    // marked complete, so that AllCompleted hands it on for caching.
    if (isInPlace && !IsCacheable(item->Hash128)) continue;
    item->URL = _uri + asAddress(fs::path(item->Relative) / item->ZipName);
    item->IsCompleted = isInPlace;
    item->ReceivedSize = isInPlace ? item->ZipSize : 0;
    items.push_back(item);
  }
  return items;
}

void PatcherAsyncBG::offer(std::int64_t size) {
  if (!_openConfirmDialog) return download();
  _isOffered = true;
  post([this, size] {
    _openConfirmDialog(size, inThisRun([this] {
                         // The exchange lets the first confirmation through and ignores a second,
                         // which would start the downloads twice.
                         if (std::exchange(_isOffered, false)) download();
                       }));
  });
}

void PatcherAsyncBG::download() {
  if (_hasErrorBGWebClient) return downloadNextFileNBG();
  _patchStep = PatchStep::WaitDataFiles;
  for (const Ptr<PatcherItem>& item : _patcherItems) {
    // The background fetches files already in place again, so their marks from outdated are taken
    // back.
    item->IsCompleted = false;
    item->ReceivedSize = 0;
  }
  std::set<std::string_view> addresses;
  for (const Ptr<PatcherItem>& item : _patcherItems) {
    // Files of one archive share its address. Three of them cause one download, and onFile later
    // completes all three.
    if (addresses.insert(item->URL).second)
      _client->DownloadFileAsync(item->URL, item->ZipTarget(), mostBytesOf(*item));
  }
}

bool PatcherAsyncBG::unpack(const PatcherItems& items) {
  const PatcherItem& item = *items.front();
  if (!item.IsZipped()) return true;
  std::string problem;
  try {
    const ZipArchive archive(item.ZipTarget());
    const auto write = [&](const fs::path& target, const Bytes& file) {
      MakePlaceFor(target);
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
  // Deleted after success and failure alike, and outside the try block, where the archive object
  // no longer exists.
  discard(item.ZipTarget());
  if (!problem.empty()) fail(item.FileName, problem);
  return problem.empty();
}

void PatcherAsyncBG::finish() {
  _patchStep = PatchStep::None;
  _hasErrorBGWebClient = false;
  // Hands over a copy, so a listener can call Patch, which clears _patcherItems, and still read
  // its items.
  post([this, items = _patcherItems] { AllCompleted.Raise(items); });
}

void PatcherAsyncBG::fail(const std::string& fileName, const std::string& message) {
  _patchStep = PatchStep::None;
  _hasErrorBGWebClient = true;
  post([=, this] { ErrorOccurred.Raise(fileName, message); });
}

// --- What the listeners hear of it

bool PatcherAsyncBG::isAllFinished() const {
  return std::ranges::all_of(_patcherItems, [](const Ptr<PatcherItem>& item) { return item->IsCompleted; });
}

// With sizes 100 and 300, the first done and the second at 150, this gives 250 of 400 bytes and 1
// of 2 files.
PatcherAsyncBG::Totals PatcherAsyncBG::totalProgress() const {
  Totals totals;
  for (const Ptr<PatcherItem>& item : _patcherItems) {
    totals.Received += item->ReceivedSize;
    totals.Total += item->ZipSize;
    totals.Completed += item->IsCompleted;
    ++totals.Count;
  }
  return totals;
}

void PatcherAsyncBG::tellProgress(const PatcherItem& item, std::int64_t received, std::int64_t expected) const {
  post([=, this, name = item.FileName, totals = totalProgress()] {
    Progressed.Raise(name, received, expected, totals.Completed, totals.Count);
    TotalProgressed.Raise(totals.Received, totals.Total, totals.Completed, totals.Count);
  });
}

void PatcherAsyncBG::tellCompleted(const PatcherItem& item) const {
  post([=, this, name = item.FileName, totals = totalProgress()] {
    FileCompleted.Raise(name, totals.Completed, totals.Count);
  });
}

// --- In the background

void PatcherAsyncBG::listen() {
  // Dropping the old subscriptions first keeps a second call from hearing each event twice.
  _background.Clear();
  _background += _client->DownloadFileCompleted.Subscribe(
      [this](const std::string& url, BGWebClient::ResultCode code) { onAsyncCompleted(url, code); });
  _background += _client->DownloadProgressChanged.Subscribe(
      [this](const std::string& url, std::int32_t written, std::int32_t expected) {
        if (_patchStep != PatchStep::WaitDataFiles) return;  // one file has failed, and the others still come
        const PatcherItems items = searchItem(url);
        for (const Ptr<PatcherItem>& item : items) item->ReceivedSize = written;
        if (!items.empty()) tellProgress(*items.front(), written, expected);
      });
  _background +=
      _client->InternaetReachabilityChanged.Subscribe([this](bool reachable) { ReachabilityChanged.Raise(reachable); });
}

void PatcherAsyncBG::onAsyncCompleted(const std::string& url, BGWebClient::ResultCode code) {
  if (code == BGWebClient::ResultCode::Cancelled) return;
  if (_patchStep == PatchStep::WaitDataFiles) {
    onFile(searchItem(url), code);
  } else if (_patchStep == PatchStep::WaitPatchInfo && url.ends_with(_patchFileName)) {
    if (code == BGWebClient::ResultCode::Error) return fail(_patchFileName, "Error");
    // This must stay ahead of takeList: without a question, takeList goes on to download, which
    // sets WaitDataFiles.
    _patchStep = PatchStep::None;  // the list comes once more when a run before this one has asked for it, too
    takeList([this] {
      const fs::path file = _dstFolder / _patchFileName;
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
    // Closes the gap when the last progress report came short of the full size. tellCompleted
    // inside the loop counts up: the first two files of five, from one archive, are told as 1,
    // then 2.
    item->ReceivedSize = item->ZipSize;
    tellCompleted(*item);
  }
  if (isAllFinished()) finish();
}

// The files that come from this address: an archive can hold several. The address may be reported without the right to
// download that stands behind it.
PatcherItems PatcherAsyncBG::searchItem(std::string_view url) const {
  PatcherItems found;
  std::ranges::copy_if(_patcherItems, std::back_inserter(found), [url](const Ptr<PatcherItem>& item) {
    const std::string_view own = item->URL;
    // An item with a.zip?token=x is found by a.zip as well as by its full address, while a.zip.old
    // doesn't match a.zip.
    return own.starts_with(url) && (own.size() == url.size() || own.substr(url.size()).starts_with("?token="));
  });
  return found;
}

// --- One after the other

void PatcherAsyncBG::downloadNextFileNBG() {
  if (_currentIndex == _patcherItems.size()) return finish();
  // The index moves on before the download starts, so that onCompletedInForeground gets the next
  // item by calling again.
  const Ptr<PatcherItem> item = _patcherItems[_currentIndex++];
  const auto progressed = [this, item](const HttpProgress& progress) {
    item->ReceivedSize = std::int64_t(progress.Received);
    // Here an item is marked complete on this way. DownloadFile's last report with the whole size
    // comes before its answer, so tellCompleted already counts the file: at 499 of 500 bytes it is
    // open, at 500 complete.
    item->IsCompleted = item->ReceivedSize >= item->ZipSize;
    tellProgress(*item, item->ReceivedSize, std::int64_t(progress.Announced));
  };
  _clientNBG =
      DownloadFile(item->URL, item->ZipTarget(), mostBytesOf(*item), inThisRun(progressed),
                   inThisRun([this, item](const HttpAnswer& answer) { onCompletedInForeground(item, answer); }));
}

void PatcherAsyncBG::onCompletedInForeground(const Ptr<PatcherItem>& item, const HttpAnswer& answer) {
  if (!answer.IsSuccess()) return fail(item->FileName, ProblemOf(answer));
  // unpack has already called fail when it returns false, so the chain just stops.
  if (!unpack({item})) return;
  tellCompleted(*item);
  downloadNextFileNBG();
}

}  // namespace G::Network

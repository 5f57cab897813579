/*
 * Drives whole patches on top of PatcherAsyncBG and moves their bundles into the cache. Patch and
 * PatchTour wait in download until _isAllComplete. A run that delivers files leads through
 * cacheAndCheck to another run with the same list, and a run that finds nothing outdated ends the
 * wait. The patcher is kept between patches, while the view model is resolved anew for each one
 * and the listeners reach it through the member.
 */
#include "downloads/PatcherAsyncBGController.hpp"

#include "downloads/CourseBundleDownloadRecorder.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/host/Log.hpp"
#include "foundation/bundles/AssetBundleUtility.hpp"
#include "foundation/bundles/BundleService.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "ui/ViewModelContainer.hpp"

namespace fs = std::filesystem;
using G::Network::PatcherAsyncBG;
using G::Network::PatcherItem;
using G::Network::PatcherItems;
using Norvik::AssetBundleUtility::GetAssetBundlesPath;

COMPONENT(PatcherAsyncBGController)

static bool isKept(const PatcherItem& item) {
  // Cacheable files are judged by the cache and the others by the file on disk, since caching
  // moves a file away from there.
  return PatcherAsyncBG::IsCacheable(item.Hash128) ? PatcherAsyncBG::IsCached(item.FileName, item.Hash128)
                                                   : item.IsInPlace();
}

PatcherAsyncBGController& PatcherAsyncBGController::GetInstance() {
  // The return below relies on Add having set Instance.
  if (!Instance()) SceneObject::Create("PatcherAsyncBGController").Add<PatcherAsyncBGController>();
  return *Instance();
}

bool PatcherAsyncBGController::VerifyPatchServerAddress(std::string_view address) {
  const bool isWeb = address.find("http://") != address.npos || address.find("https://") != address.npos;
  // The slash is required because PatcherAsyncBG appends folder and file names directly.
  return isWeb && address.ends_with('/');
}

// --- The two patches

Routine PatcherAsyncBGController::Patch(std::string patchFolder, std::string patchList) {
  co_await download(std::move(patchFolder), std::move(patchList));
  if (!_isAllComplete) co_return;  // the patch has ended with an error
  _patcherViewModel->OnAllCompleted();
  _patcherViewModel->IsCaching = true;
  const Callback<> hide = [model = _patcherViewModel] { model->SetVisible(false); };
  co_await Bundle::Service::Instance().Init(hide);
  // The rounds in download have cached the files by now, so the empty list just resets the
  // progress and raises the started and finished events.
  co_await cachingAndDeleteAllFiles({});
  _patcherViewModel->IsCaching = false;
  co_await NextFrame();
  _patcherViewModel->ClearActions();
}

Routine PatcherAsyncBGController::PatchTour(std::string patchList, std::vector<std::string> courses) {
  // An empty folder name makes the patcher look for the list directly in the platform's folder.
  co_await download("", std::move(patchList));
  if (!_isAllComplete) co_return;
  for (const std::string& course : courses) {
    Bundle::Service::Instance().AddManifest(course);
    co_await NextFrame();
  }
  co_await cachingAndDeleteAllFiles({});
  _patcherViewModel->OnAllCompleted();
  _patcherViewModel->SetVisible(false);
  co_await NextFrame();
  _patcherViewModel->ClearActions();
}

Routine PatcherAsyncBGController::download(std::string patchFolder, std::string patchList) {
  _folder = std::move(patchFolder);
  _patchBin = std::move(patchList);
  _isAllComplete = false;
  // Stops a caching round of an earlier patch, which would otherwise start the patcher again in
  // the midst of this one.
  _caching.Stop();
  _downloads.clear();
  _patcherViewModel = TheModels().SafeResolve<PatcherViewModel>();
  _patcherViewModel->SetVisible(true);
  _patcherViewModel->CheckDownloadFiles();
  co_await EndOfFrame();

  const std::string& address = GlobalConfig::Instance()->PatchServer.Address;
  if (VerifyPatchServerAddress(address)) {
    // Made once, so the patcher's memory of a background error lasts from one patch to the next.
    if (!_patcher) listenTo(*(_patcher = std::make_unique<PatcherAsyncBG>(address)));
    startPatcher([model = _patcherViewModel](std::int64_t size, const Callback<>& confirm) {
      model->PatchBinDownComplete(size, confirm);
    });
  } else {
    _patcherViewModel->OnErrorOccurred(_patchBin, "no patch server: " + address);
  }
  while (!_isAllComplete) co_await NextFrame();
}

void PatcherAsyncBGController::startPatcher(PatcherAsyncBG::OnOpenConfirmDialog callback) {
  const auto key = G::Util::ConvertEx::ToKey(Host<Norvik::ProjectSettings>().patchListKey);
  // The folder and the list's name come from members, so that later rounds repeat the same
  // request.
  _patcher->Patch(_folder, GetAssetBundlesPath(), key, std::move(callback), _patchBin);
}

void PatcherAsyncBGController::listenTo(PatcherAsyncBG& source) {
  Listen(source.Progressed, [this](const auto&... values) { _patcherViewModel->OnProgressed(values...); });
  Listen(source.TotalProgressed, [this](const auto&... values) { _patcherViewModel->OnTotalProgressed(values...); });
  Listen(source.FileCompleted, [this](const auto&... values) { _patcherViewModel->WhenFileCompleted(values...); });
  Listen(source.ErrorOccurred, [this](const auto&... values) { _patcherViewModel->OnErrorOccurred(values...); });
  Listen(source.AllCompleted, &PatcherAsyncBGController::onAllCompleted);
  Listen(source.ReachabilityChanged, [this](bool reachable) {
    if (!reachable) _patcherViewModel->OnDisconnected();
  });
}

// --- From the download folder into the cache

void PatcherAsyncBGController::onAllCompleted(const PatcherItems& items) {
  // No items means that the run found everything up to date. Files that came are cached first, and
  // the next run checks them.
  _isAllComplete = items.empty();
  if (!_isAllComplete) _caching.Start(*this, cacheAndCheck(items));
}

// Moves the downloaded files into the cache, and checks them. What is still missing then is downloaded without another
// question.
Routine PatcherAsyncBGController::cacheAndCheck(PatcherItems items) {
  co_await cachingAndDeleteAllFiles(items);
  for (const Ptr<PatcherItem>& item : items) {
    // After too many downloads of one file the patch gives up. A damaged file, a full disk, or more bundles than the
    // cache may hold would make it go round for ever.
    const int downloads = ++_downloads[item->FileName];
    // A first arrival passes unchecked, because the next run finds the file by itself if it is
    // missing. After a second one it must be kept, and a third ends the patch in either case.
    if (downloads == 1 || (downloads == 2 && isKept(*item))) continue;
    _patcherViewModel->OnErrorOccurred(item->FileName, "it can't be kept");
    co_return;
  }
  _patcherViewModel->CheckDownloadFiles();
  startPatcher(nullptr);
}

Routine PatcherAsyncBGController::cachingAndDeleteAllFiles(PatcherItems items) {
  _patcherViewModel->WhenCachingStarted.Raise(_patchBin);
  _patcherViewModel->WhenCachingProgressChanged = 0;
  for (std::size_t i = 0; i < items.size(); ++i) {
    co_await NextFrame();
    cachingAndDelete(*items[i]);
    // Four files give 0.25, 0.5, 0.75 and 1. Without the casts the integer division would stay 0
    // until the last.
    _patcherViewModel->WhenCachingProgressChanged = float(i + 1) / float(items.size());
  }
  co_await NextFrame();
  _patcherViewModel->WhenCachingFinished.Raise(_patchBin);
}

// Moves a bundle into the cache. A file without a hash, such as a manifest, stays where it is.
void PatcherAsyncBGController::cachingAndDelete(const PatcherItem& item) {
  if (!PatcherAsyncBG::IsCacheable(item.Hash128)) return;
  const std::string name = BundleNameOf(item.FileName);
  BundleCache& cache = Host<Assets>().Cache();
  // Only an intact file goes into the cache: a damaged one would never be downloaded again.
  if (item.IsInPlace() && cache.Take(name, item.Hash128, item.Target())) {
    // Other versions go after the new one is in, so a failed Take doesn't cost the cache what it
    // had.
    cache.DropOtherVersions(name, item.Hash128);
  } else {
    Log::Error("[CachingAndDelete] " + item.FileName + " " + item.Hash128.Text() + " Failed.");
    std::error_code ignored;
    // With the file gone, the next run finds it neither cached nor in place and downloads it
    // again.
    fs::remove(item.Target(), ignored);
  }
}

void PatcherAsyncBGController::DeleteDownLoadedBundleFiles() {
  // The notes go together with the files; one left behind would still report its tour as
  // downloaded.
  CourseBundleDownloadRecorder::Instance().Clear();
  std::error_code ignored;
  fs::remove_all(GetAssetBundlesPath(), ignored);
}

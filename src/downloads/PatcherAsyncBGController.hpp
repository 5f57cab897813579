#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "downloads/PatcherAsyncBG.hpp"
#include "downloads/PatcherViewModel.hpp"
#include "engine/Routine.hpp"
#include "engine/RoutineSlot.hpp"
#include "foundation/SingletonMono.hpp"

// Patches what every player needs at start, and the courses of a tour before it is played: it downloads the bundles,
// moves them into the cache and tells the asset service. One patch at a time.
//
// After an error a patch doesn't go on, and neither does the routine that waits for it.
class PatcherAsyncBGController : public SingletonMono<PatcherAsyncBGController> {
 public:
  // The controller is made when there is none.
  static PatcherAsyncBGController& GetInstance();

  Routine Patch(std::string folder, std::string patchList);
  // Adds the tour's courses, by the names of their manifests.
  Routine PatchTour(std::string patchList, std::vector<std::string> courses);
  // Name of the last patch's list.
  const std::string& PatchBin() const { return _patchBin; }

  static bool VerifyPatchServerAddress(std::string_view address);
  // Deletes all downloaded bundles that are not in the cache, and forgets which tours were downloaded.
  static void DeleteDownLoadedBundleFiles();

 private:
  Routine download(std::string patchFolder, std::string patchList);
  void startPatcher(G::Network::PatcherAsyncBG::OnOpenConfirmDialog callback);
  void listenTo(G::Network::PatcherAsyncBG& source);
  void onAllCompleted(const G::Network::PatcherItems& items);
  Routine cacheAndCheck(G::Network::PatcherItems items);
  Routine cachingAndDeleteAllFiles(G::Network::PatcherItems items);
  void cachingAndDelete(const G::Network::PatcherItem& item);

  std::unique_ptr<G::Network::PatcherAsyncBG> _patcher;
  Ptr<PatcherViewModel> _patcherViewModel;
  std::string _folder;
  std::string _patchBin = "Patch.bin";
  bool _isAllComplete = false;
  RoutineSlot _caching;
  std::map<std::string, int> _downloads;  // how often each file came in this patch
};

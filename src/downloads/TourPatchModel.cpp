/*
 * Runs the patch for a tour and brings the player's decision into it. Patch remembers the tour,
 * hooks into the PatcherViewModel and starts the controller's routine with the tour's list and
 * course names. The popup from ask leads to Confirm or Cancel. Cancel, complete and fail each go
 * through reset, which readies the state for the next patch.
 */
#include "downloads/TourPatchModel.hpp"

#include <algorithm>

#include "downloads/PatcherAsyncBGController.hpp"
#include "engine/Tasks.hpp"
#include "engine/text/Text.hpp"
#include "foundation/bundles/BundleService.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "sdk/TextManager.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbCourseEx.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneParts.hpp"
#include "ui/ViewModelContainer.hpp"

LASTING_MODEL(TourPatchModel)

TourPatchModel::TourPatchModel() {
  // The lobby's request for a match is over with any answer, also when the server has stayed silent.
  _connected = Replies<PinewickGame::BattleConnectRes>().Subscribe([this](const auto&) { SentTourNo = 0; });
  const Ptr<golf::TbTour> first = TheTables().TourDatas.Find(1);
  // Without a tour 1 the index stays 0.
  if (first) _baseCourseIndex = first->CourseIdX1;
}

std::string TourPatchModel::MakeTourString(std::int32_t tour) { return G::Network::TourPatchListName(tour); }

std::int32_t TourPatchModel::CurrentDownloadingTourNo() const { return _tour ? _tour->TourNo : 0; }

void TourPatchModel::Patch(const Ptr<const golf::TbTour>& wanted) {
  if (!wanted) return;
  _tour = wanted;
  // The callbacks are set before the routine starts, so that its first step already finds them.
  followPatch();
  PatcherAsyncBGController& controller = PatcherAsyncBGController::GetInstance();
  _patchRoutine.Start(controller, controller.PatchTour(MakeTourString(_tour->TourNo), coursesOf(*_tour)));
}

std::vector<std::string> TourPatchModel::coursesOf(const golf::TbTour& tour) const {
  const auto courses = TheTables().CourseDatas();
  const auto holes = TheTables().HoleDatas();
  std::vector<std::string> names;
  // If either table is missing, the list is empty.
  if (!courses || !holes) return names;
  for (const std::int32_t index : TbTourEx::GetCoursesIndex(tour)) {
    const Ptr<golf::TbCourse> course = FindRow(*courses, index);
    if (!course || index == _baseCourseIndex) continue;
    for (std::string& name : TbCourseEx::GetCourseNames(*course, *holes)) {
      // Courses can share a name, so each is kept once, in order of first appearance: a, b and
      // then b, c give a, b, c.
      if (std::ranges::find(names, name) == names.end()) names.push_back(std::move(name));
    }
  }
  return names;
}

// --- What the patch tells

void TourPatchModel::followPatch() {
  _patcherViewModel = TheModels().SafeResolve<PatcherViewModel>();
  // A callback holds one function, so these assignments replace whatever was set on the model
  // before.
  _patcherViewModel->WhenPatchBinDownComplete = whileAlive([this](std::int64_t size) { ask(size); });
  _patcherViewModel->WhenTotalProgressed =
      whileAlive([this](std::int64_t received, std::int64_t size, std::int32_t, std::int32_t) {
        IsPatching = true;
        CurDownload = received;
        TotalDownload = size;
      });
  _patcherViewModel->WhenAllCompleted = whileAlive([this] { complete(); });
  _patcherViewModel->WhenErrorOccurred = whileAlive([this](const std::string&, const std::string&) { fail(); });
  // The progress is 0 before the files are read and again afterwards: a bar would jump back to it.
  _cacheDisposable = _patcherViewModel->WhenCachingProgressChanged.Subscribe([this](float progress) {
    if (progress > 0) WhenCachingProgressChanged.Raise(progress);
  });
}

void TourPatchModel::ask(std::int64_t size) {
  TotalDownload = size;
  const auto no = whileAlive([this] { Cancel(); });
  const auto yes = whileAlive([this] {
    IsPatching = true;  // the patch counts as running before the first bytes come
    // The patch is confirmed a frame after the answer and not within the popup's own callback.
    _confirm = AfterFrames(1, [this] { _patcherViewModel->Confirm(); });
  });
  PopupManager::Instance()->ShowYesNoPopUp("", PatcherViewModel::DownloadQuestion(size), no, yes);
}

void TourPatchModel::Cancel() {
  _patchRoutine.Stop();     // it would take the end of the next patch for its own
  if (_patcherViewModel) {  // its list may only come now, or fail
    _patcherViewModel->WhenPatchBinDownComplete = nullptr;
    _patcherViewModel->WhenErrorOccurred = nullptr;
  }
  OnPopupCancel.Raise();
  reset();
}

void TourPatchModel::complete() {
  // Raised before reset, so that listeners can still read TotalDownload, where 0 means nothing was
  // needed, and SentTourNo.
  WhenAllComplete.Raise();
  reset();
}

void TourPatchModel::FindCourses(const golf::TbTour& tour) const {
  // Takes the same names as Patch does, so the built-in course is left out here as well.
  for (const std::string& course : coursesOf(tour)) Bundle::Service::Instance().AddManifest(course);
}

void TourPatchModel::fail() {
  // Comes first here, unlike in complete: OnFailed or a listener may start another patch, and a
  // later reset would wipe its state.
  reset();
  // OnFailed replaces both the signal and the popup.
  if (OnFailed) return OnFailed();
  OnPopupCancel.Raise();
  const auto text = Norvik::TextManager::GetString(Norvik::TextManager::StringTag::ErrorDownloadFiles);
  PopupManager::Instance()->ShowConfirmPopUp("", text);
}

// Leaves _tour as it is, since CurrentDownloadingTourNo still answers after the end of a patch.
void TourPatchModel::reset() {
  TotalDownload = 0;
  CurDownload = 0;
  IsPatching = false;
  // Stops passing on the caching progress until followPatch subscribes again.
  _cacheDisposable.End();
  SentTourNo = 0;
}

void TourPatchModel::Dispose() {
  _connected.End();
  _patchRoutine.Stop();
}

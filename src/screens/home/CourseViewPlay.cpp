#include "downloads/CourseBundleDownloadRecorder.hpp"
#include "downloads/TourPatchModel.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Stream.hpp"
#include "engine/host/Log.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "screens/home/CourseView.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/AdManager.hpp"
#include "ui/PopupManager.hpp"
#include "ui/ViewModelContainer.hpp"

// From the card into a match: the courses of the tour are downloaded first, if the player agrees.

bool CourseView::IsResourcesTour(std::int32_t tour) {
  return tour == 1 || tour == Number(PinewickCommon::ZRTourType::TUTORIAL) || !GlobalConfig::IsCourseBundle();
}

void CourseView::OnClickPlayButton() {
  if (const auto& ads = AdManager::Instance(); ads && ads->NowAdPlaying()) return Log::Error("Now ad playing");
  if (!_cellData || !canButtonClick(700)) return;
  TheUser().modeInfo.isDevMode = false;
  if (_tourPatchModel->SentTourNo != 0) return;  // a card waits for its match already
  if (_tourPatchModel->IsPatchingValue()) {
    return PopupManager::Instance()->ShowConfirmPopUp("", GameText("ANOTHER_TOUR_DOWNLOAD"));
  }
  // What another tour lacks may still be looked up: its question would lie over this match, or its own match begin.
  _tourPatchModel->Cancel();
  if (IsResourcesTour(_tourNo)) return whenCoursesAreThere(_cellData);
  // Only this once: the courses of a tournament come the same way, and the card may still be there.
  const auto whenThere = Stream(_tourPatchModel->WhenAllComplete).Until(_tourPatchModel->OnPopupCancel).First();
  _tourPatchModel->whenAllCompleteDisposable = whenThere.Subscribe([self = Ref(*this), asked = _cellData] {
    if (self) self->whenCoursesAreThere(asked);
  });
  _tourPatchModel->Patch(Ptr<golf::TbTour>::Make(_cellData->TourData));
}

// Begins the match when nothing had to be downloaded. After a download the player decides anew, and also when he has
// gone to another tab, mode or tour meanwhile: the card may show that one now.
void CourseView::whenCoursesAreThere(const Ptr<CourseViewCellData>& asked) {
  const bool isNew = _tourPatchModel->TotalDownloadSize() > 0;
  if (isNew) CourseBundleDownloadRecorder::Instance().Add(asked->TourData.TourNo);
  if (isNew || !IsActive() || _cellData != asked) return;
  checkChestIsFull([self = Ref(*this)] {
    if (self) self->startMatch();
  });
}

// Asks whether to play on although the star chest is full: further stars would be lost.
void CourseView::checkChestIsFull(Callback<> then) {
  const auto& config = GlobalConfig::Instance();
  if (!config || config->IsAccumulateStar || chestProgress->Fill() < 1) return then();
  PopupManager::Instance()->ShowYesNoPopUp(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText("STAR_FULL_NOTICE"), {},
                                           then);
}

void CourseView::startMatch() {
  if (!_cellData->OnPlayButtonClick(_tourNo)) return;
  _tourPatchModel->SentTourNo = _tourNo;
  showPlayButton(false);
}

// --- The download

bool CourseView::isDownloading() const { return _tourPatchModel->CurrentDownloadingTourNo() == _tourNo; }

void CourseView::followDownload() {
  _download.Clear();
  if (!_tourPatchModel) _tourPatchModel = TheModels().SafeResolve<TourPatchModel>();
  TourPatchModel& patch = *_tourPatchModel;
  _download += patch.IsPatching.Subscribe([this](bool isPatching) {
    if (_isLock) return progress->SetActive(false);  // of the tour that the card had before
    progress->SetActive(isPatching && isDownloading());
    if (!progress->Object().IsActiveSelf()) progress->SetValue(0);
    SetDefault();
  });
  _download += Latest(patch.CurDownload, patch.TotalDownload).Subscribe([this](std::int64_t done, std::int64_t all) {
    if (all > 0 && isDownloading()) progress->SetValue(float(double(done) / double(all)) / 2);
  });
  _download += patch.WhenCachingProgressChanged.Subscribe([this](float share) {
    if (isDownloading()) progress->SetValue((1 + share) / 2);
  });
  _download += patch.OnPopupCancel.Subscribe([this] {
    if (isDownloading()) showPlayButton(!_isLock);
  });
}

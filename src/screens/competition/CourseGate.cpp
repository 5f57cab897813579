#include "screens/competition/CourseGate.hpp"

#include "downloads/CourseBundleDownloadRecorder.hpp"
#include "downloads/TourPatchModel.hpp"
#include "engine/Stream.hpp"
#include "engine/ui/Touches.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/PopupManager.hpp"
#include "ui/ViewModelContainer.hpp"

bool CourseGate::Open(std::int32_t tour, const Ref<Button>& pressed, Callback<> goIn, bool leadsOn) {
  if (!GlobalConfig::IsCourseBundle()) return goIn(), true;
  _patch = TheModels().SafeResolve<TourPatchModel>();
  if (_patch->IsPatchingValue()) {
    PopupManager::Instance()->ShowConfirmPopUp("", GameText("ANOTHER_TOUR_DOWNLOAD"));
    return false;
  }
  const Ptr<golf::TbTour> row = TheTables().TourDatas.Find(tour);
  if (!row) return false;
  _patch->Cancel();  // or who waits for another tour's courses would go in as well
  follow(tour);
  _download += Stream(_patch->WhenAllComplete).First().Subscribe([=, this] {
    const bool wasThere = _patch->TotalDownloadSize() < 1;
    if (!wasThere) CourseBundleDownloadRecorder::Instance().Add(tour);
    // During a download something else may have opened over the button.
    const bool goesOn = pressed && (wasThere ? pressed->IsActive() : leadsOn && Touches::CanReach(*pressed));
    const Callback<> next = goesOn ? goIn : Callback<>([this] { WhenShut.Raise(); });
    shut();
    next();
  });
  _patch->Patch(row);
  return true;
}

// Shows the progress. Half of the way is the download, the other half moves the files to where they are kept.
void CourseGate::follow(std::int32_t tour) {
  _download.Clear();
  const auto isOurs = [this, tour] { return _patch->CurrentDownloadingTourNo() == tour; };
  _download +=
      Latest(_patch->CurDownload, _patch->TotalDownload).Subscribe([=, this](std::int64_t done, std::int64_t all) {
        if (all > 0 && isOurs()) Progress = float(double(done) / double(all)) / 2;
      });
  _download += _patch->WhenCachingProgressChanged.Subscribe([=, this](float share) {
    if (isOurs()) Progress = (1 + share) / 2;
  });
  _download += _patch->OnPopupCancel.Subscribe([this] {
    shut();
    WhenShut.Raise();
  });
}

void CourseGate::shut() {
  Progress = 0;
  _download.Clear();
}

#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "downloads/PatcherViewModel.hpp"
#include "engine/Ptr.hpp"
#include "engine/RoutineSlot.hpp"
#include "engine/Signal.hpp"
#include "tables/TablesFwd.hpp"

// Downloads the courses of a tour before it is played, if the player agrees.
class TourPatchModel : public ViewModel {
 public:
  TourPatchModel();
  ~TourPatchModel() override { _patchRoutine.Stop(); }  // it would take the end of the next patch for its own

  void Patch(const Ptr<const golf::TbTour>& tour);
  void Cancel();  // the player declines, or another patch takes the place of this one
  static std::string MakeTourString(std::int32_t tour);  // the name of the tour's patch list
  // The tour of the last patch, also when that is over; 0 before the first one.
  std::int32_t CurrentDownloadingTourNo() const;

  Property<std::int64_t> CurDownload, TotalDownload;  // bytes
  std::int64_t TotalDownloadSize() const { return TotalDownload; }
  Property<bool> IsPatching;
  bool IsPatchingValue() const { return IsPatching; }
  Signal<float> WhenCachingProgressChanged;
  // Tells that the tour can be played. A total of 0 means that nothing had to be downloaded.
  Signal<> WhenAllComplete;
  Subscription whenAllCompleteDisposable;  // whoever waits for the tour can keep his subscription here
  Signal<> OnPopupCancel;  // declined, or the download has failed: whoever waits for the tour may ask again
  Callback<> OnFailed;     // called in place of the notice that a download has failed

  // Makes known which of the tour's courses were downloaded earlier.
  void FindCourses(const golf::TbTour& tour) const;

  // The tour for which the lobby has asked for a match; 0 for none.
  std::int32_t SentTourNo = 0;

  void Dispose() override;

 private:
  // Wraps a callback so that it does nothing once this model is gone.
  template <class Operation>
  auto whileAlive(Operation operation) const {
    return [alive = std::weak_ptr(_alive), operation](const auto&... values) {
      if (!alive.expired()) operation(values...);
    };
  }

  std::vector<std::string> coursesOf(const golf::TbTour& tour) const;
  void followPatch();
  void ask(std::int64_t size);
  void complete();
  void fail();
  void reset();

  Ptr<const golf::TbTour> _tour;
  std::int32_t _baseCourseIndex = 0;  // of the first tour, which is built in
  Ptr<PatcherViewModel> _patcherViewModel;
  RoutineSlot _patchRoutine;
  Subscription _cacheDisposable;
  Subscription _connected;
  Subscription _confirm;
  std::shared_ptr<const bool> _alive = std::make_shared<bool>();
};

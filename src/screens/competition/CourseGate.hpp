#pragma once

#include <cstdint>

#include "engine/Callback.hpp"
#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "engine/ui/Button.hpp"

class TourPatchModel;

// Makes sure that the courses of a tour are on this device before the player goes in. He is only led there while he
// still sees the button that he has pressed: he may be doing something else by then, and taps again.
class CourseGate {
 public:
  // Calls `goIn` when nothing is missing, and after a download if that `leadsOn`. False when nothing has begun:
  // something else is being downloaded, and the player is told so, or there is no such tour.
  bool Open(std::int32_t tour, const Ref<Button>& pressed, Callback<> goIn, bool leadsOn = false);
  Property<float> Progress;  // of the download, 0 while there is none
  Signal<> WhenShut;         // the download was declined or is over, without a way in
  bool IsBusy() const { return !_download.IsEmpty(); }

 private:
  void follow(std::int32_t tour);
  void shut();

  Ptr<TourPatchModel> _patch;
  Subscriptions _download;
};

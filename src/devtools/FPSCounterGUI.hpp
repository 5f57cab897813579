#pragma once

#include "engine/Routine.hpp"
#include "engine/ui/Label.hpp"

// Shows how many frames there are in a second.
class FPSCounterGUI : public Component {
 public:
  Ref<Label> mText;
  float frequency = 0.5f;  // seconds between two measurements
  FIELDS(mText, frequency)

  int FramesPerSec = 0;

  void OnStart() override { StartRoutine(FPS()); }

 private:
  Routine FPS();
};

#pragma once

// The screen that shows who will play, while the match fills.
class UIMatchingBase {
 public:
  // How long everybody is looked at before the hole is loaded.
  static float GetGameEnterDelayTime();
};

#pragma once

#include "engine/Callback.hpp"
#include "foundation/SingletonMono.hpp"

// Takes a player who practises back to the tee.
class PracticeResetButtonView : public SingletonMono<PracticeResetButtonView> {
 public:
  void InitButtonAction(Callback<>) {}
  void OnNtSetupShot() {}
};

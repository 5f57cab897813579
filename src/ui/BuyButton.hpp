#pragma once

#include "engine/ui/Button.hpp"

// A button that spends something at once. A tap in the first moment was meant for what stood there before, so it buys
// nothing.
class BuyButton : public Button {
 public:
  void OnEnable() override;
  bool TakesTaps() const override;

 private:
  double _shown = 0;  // since when, on the player's watch
};

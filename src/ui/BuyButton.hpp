#pragma once

#include "engine/ui/Button.hpp"

// A button that spends something at once. In the first moment, and when it comes on again, it buys nothing: such a tap
// was meant for what stood there before, or for a show to be over.
class BuyButton : public Button {
 public:
  void OnEnable() override;
  void OnFrame() override;
  bool TakesTaps() const override;

 private:
  double _ready = 0;  // since when, on the player's watch
};

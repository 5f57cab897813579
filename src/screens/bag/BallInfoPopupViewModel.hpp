#pragma once

#include "screens/bag/ItemBall.hpp"
#include "ui/ViewModel.hpp"

// Tells all about a kind of balls, and lets the player choose it.
class BallInfoPopupViewModel : public ViewModel {
 public:
  // Shows a ball. Without one the popup closes.
  void SetInfo(const Ptr<ItemBall>& ball);
  const Ptr<ItemBall>& Ball() const { return _ball; }
  Signal<Ptr<ItemBall>> WhenSetInfo;

 private:
  Ptr<ItemBall> _ball;
};

#pragma once

#include <cstdint>

#include "engine/Signal.hpp"
#include "tables/Table.hpp"
#include "ui/ViewModel.hpp"

struct ShopData;

// The popup that sells one kind of balls, in packages of several sizes.
class ShopBallPopupViewModel : public ViewModel {
 public:
  void SetData(std::int32_t ballIndex);
  std::int32_t BallIndex = 0;
  Signal<> WhenSetData;

  // The packages on sale, by the ball that is in them.
  static OrderedMap<std::int32_t, Rows<ShopData>> ShopItems();
};

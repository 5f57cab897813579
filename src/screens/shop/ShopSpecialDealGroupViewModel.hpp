#pragma once

#include "engine/Callback.hpp"
#include "ui/ViewModel.hpp"

// The deals of the day.
class ShopSpecialDealGroupViewModel : public ViewModel {
 public:
  // Tells a player who has too few gems, and offers those of the shop. Before it leads there, `leave` can close what is
  // open.
  static void PopupNotEnoughGem(Callback<> leave = {});
};

#pragma once

#include "engine/Ptr.hpp"
#include "ui/ViewModel.hpp"

namespace golf {
struct TbChest;
}

// The popup that tells what a chest can hold.
class ShopChestPopupViewModel : public ViewModel {
 public:
  void SetChestForView(Ptr<golf::TbChest> chest) {
    Chest = std::move(chest);
    SetVisible(true);
  }

  Ptr<golf::TbChest> Chest;
};

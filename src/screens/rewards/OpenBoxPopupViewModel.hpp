#pragma once

#include <string>

#include "screens/rewards/BoxViewModel.hpp"
#include "tables/rows/Chests.hpp"
#include "ui/ViewModel.hpp"

// Tells what a chest of a slot holds, and lets the player unlock it or pay for opening it at once.
class OpenBoxPopupViewModel : public ViewModel {
 public:
  // The name of a chest's grade; empty for one that has none.
  static std::string GetChestGradeText(std::int32_t grade);
  static std::string GetChestGradeStringTableKey(std::int32_t grade);
  static std::string GetChestGradePrefixKey(std::int32_t grade);

  // `processSlot` is the one whose chest is being unlocked; -1 for none.
  void Show(const Ptr<BoxViewModel>& chest, std::int32_t processSlot);
  const Ptr<BoxViewModel>& Chest() const { return _chest; }
  Ptr<golf::TbChest> Row() const;
  std::int32_t ProcessSlot() const { return _processSlot; }
  Signal<> WhenShown;

  void OnClickUnlock();
  void OnClickOpen();

 private:
  Ptr<BoxViewModel> _chest;
  std::int32_t _processSlot = -1;
};

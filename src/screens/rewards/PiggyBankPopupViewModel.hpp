#pragma once

#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "protocol/common/Items.hpp"
#include "ui/ViewModel.hpp"

namespace golf {
struct TbPiggyBank;
}

// Gems that the player saves by playing. A full bank can be bought; then the next one begins.
class PiggyBankPopupViewModel : public ViewModel {
 public:
  using PiggyBank = PinewickCommon::PiggyBank;

  PiggyBankPopupViewModel();
  ~PiggyBankPopupViewModel() override;

  // The bank to be shown: the one that was bought, as long as it is being emptied, or else the player's.
  PiggyBank Shown() const;
  bool IsBeingEmptied() const { return bool(_bought); }
  static bool IsFull(const PiggyBank& bank) { return bank.Value >= bank.MaxValue; }
  static float Filled(const PiggyBank& bank) { return IsFull(bank) ? 1 : float(bank.Value) / float(bank.MaxValue); }
  Signal<> WhenUpdateUI;     // for another bank, or more in it
  Signal<> WhenBankBought;   // the show that empties the bank can begin
  void BoughtBankIsShown();  // that show has ended

  // The shop item that sells a bank; 0 when it isn't on sale.
  static std::int32_t ShopIndexOf(std::int32_t grade);

  void Dispose() override { _subscriptions.Clear(); }

 private:
  Maybe<PiggyBank> _bought;
  Subscriptions _subscriptions;
};

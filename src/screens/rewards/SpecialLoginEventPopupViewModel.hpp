#pragma once

#include "engine/DateTime.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "ui/ViewModel.hpp"

namespace PinewickGame {
struct SpecialLoginEventInfoRes;
struct SpecialLoginRewardRes;
}  // namespace PinewickGame

// An attendance event of some steps, for new players or for those who come back. It opens by itself while the step at
// hand can be claimed.
class SpecialLoginEventPopupViewModel : public ViewModel {
 public:
  using Event = PinewickGame::SpecialLoginEventInfoRes;

  SpecialLoginEventPopupViewModel();
  ~SpecialLoginEventPopupViewModel() override;

  // None while no event runs.
  const Ptr<Event>& Running() const { return _event; }
  bool IsReceived(std::int32_t step) const;
  bool HasWaitingRewards() const;
  Signal<> WhenSpecialLoginEventInfoRes;                              // something has changed
  Signal<Ptr<PinewickGame::SpecialLoginRewardRes>> WhenStepReceived;  // with the step's goods

  void SendSpecialLoginRewardReq(std::int32_t step);

  void Dispose() override;

 private:
  void offer();
  void mark(std::int32_t step);
  void tell(const char* message);

  Ptr<Event> _event;
  Maybe<TimeSpan> _outdated;  // on the player's watch; empty before the first answer
  Subscription _waiting;      // until the event has its turn
  Subscriptions _subscriptions;
};

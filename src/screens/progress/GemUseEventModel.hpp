#pragma once

#include "engine/Signal.hpp"
#include "protocol/game/Events.hpp"
#include "ui/ServerCountdown.hpp"
#include "ui/ViewModel.hpp"

// An event that rewards spent gems, in steps. Between two answers of the server it counts what is spent by itself.
class GemUseEventModel : public ViewModel {
 public:
  GemUseEventModel();
  ~GemUseEventModel() override;

  Property<bool> HasEvent;
  Maybe<PinewickGame::GemUseEvent> gemUseEventData;
  Signal<> WhenGemUseEventDataChanged;

  Property<std::int32_t> UsedGemCount;
  Property<std::int32_t> CanReceiveRewardNum;  // steps that are reached, those whose reward was taken too
  Property<std::int32_t> RedDotCount;          // rewards that can be taken
  std::int32_t FirstRewardIndexCanGet = 0;     // the first step with one
  std::int32_t maxGemCount = 0;                // of the last step

  void Dispose() override;

 private:
  void take(const Maybe<PinewickGame::GemUseEvent>& event);
  void spend(std::int64_t gems);
  void receive(const PinewickGame::GemUseEventRewardRes& answer);
  void recount();

  ServerCountdown _end;
  Subscriptions _subscriptions;
};

#pragma once

#include "engine/DateTime.hpp"
#include "engine/Maybe.hpp"
#include "engine/Signal.hpp"
#include "ui/ViewModel.hpp"

// The attendance calendar. The server counts the player's days; the board opens by itself when one can be claimed.
class MonthlyRewardViewModel : public ViewModel {
 public:
  struct MonthlyLoginRewardInfo {
    std::int32_t RewardGroupId = 0;
    std::int32_t LastReceivedDayCount = 0;
    bool CanReceiveDayReward = false;
  };

  MonthlyRewardViewModel();
  ~MonthlyRewardViewModel() override;

  const MonthlyLoginRewardInfo& LoginRewardInfo() const { return _info; }
  Signal<> WhenLoginRewardInfo;  // the board is to show another day

  void SendMonthlyLoginRewardInfoReq();
  void SendMonthlyLoginRewardItemReceiveReq();

  void Dispose() override { _subscriptions.Clear(); }

 private:
  bool isNeedToSendReq() const;
  void offer();
  void open();
  void expireAfter(std::int32_t endsRemainSec, std::int32_t nextRewardRemainSec);

  MonthlyLoginRewardInfo _info;
  Maybe<TimeSpan> _outdated;  // on the player's watch; empty before the first answer
  Subscription _waiting;      // until the calendar has its turn
  Subscriptions _subscriptions;
};

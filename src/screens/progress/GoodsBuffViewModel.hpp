#pragma once

#include <vector>

#include "engine/Signal.hpp"
#include "protocol/common/Items.hpp"
#include "ui/ServerCountdown.hpp"
#include "ui/ViewModel.hpp"

namespace PinewickGame {
struct BuffInfosRes;
}

// A bonus on gold or stars that the server runs for everybody for a while. Visible is the notice that it has begun,
// which a player sees once.
class GoodsBuffViewModel : public ViewModel {
 public:
  using BuffType = PinewickCommon::BuffType;

  GoodsBuffViewModel();
  ~GoodsBuffViewModel() override;

  // These three keep their last values when no bonus runs.
  Property<bool> BuffState;
  Property<BuffType> CurrentBuffType;
  Property<std::uint8_t> BuffValue;  // per cent of gold, or stars
  std::vector<PinewickCommon::GolfBuff> Buffs;
  const Property<std::int64_t>& ExpireTime() const { return _end.Remaining; }  // seconds that are left

  void Dispose() override;

 private:
  void take(const PinewickGame::BuffInfosRes& answer);
  void announce(const PinewickCommon::GolfBuff& buff);

  ServerCountdown _end;
  Subscription _nextStart;
  Subscription _waiting;         // until the notice has its turn
  bool _isPlayerKnown = false;   // since he came home
  bool _isTutorialStep = false;  // the notice waits for the end of a tutorial
  Subscriptions _subscriptions;
};

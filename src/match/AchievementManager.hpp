#pragma once

#include <cstdint>
#include <deque>
#include <set>
#include <utility>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"
#include "protocol/AchievementType.hpp"

namespace golf {
struct ShotFlown;
}
namespace PinewickGame {
struct Achievement;
}
namespace PinewickRTNetClass {
enum class ParResult : std::int32_t;
struct SwingInfo;
}  // namespace PinewickRTNetClass
struct AchievementData;

// Counts what the player achieves, between two lists of the game server, which keeps the true numbers: so that he hears
// of it at once. It hears of shots, upgrades and chests by itself; the rest is reported to it.
class AchievementManager : public Singleton<AchievementManager> {
 public:
  using Update = std::pair<AchievementType, std::int32_t>;

  AchievementManager();
  ~AchievementManager() override;

  void UpdateAchievementData(AchievementType type, std::int32_t value);
  // The first kind counts when the ball is seen to fall into the hole, the second when it is seen to rest.
  void AddHoleInQueue(AchievementType type, std::int32_t value) { _atHoleIn.emplace_back(type, value); }
  void AddBallStopQueue(AchievementType type, std::int32_t value) { _atBallStop.emplace_back(type, value); }
  void WhenHoleCupIn();
  void WhenBallStop();
  void WhenShowMyParResult(PinewickRTNetClass::ParResult result);

  // None before anything was counted.
  const Maybe<PinewickGame::Achievement>& GetAchievementDataByIdx(std::int32_t index);
  Property<std::int32_t> RedDotNum;  // rewards that can be taken

  // The achievements that a shot counts for at once, and those that wait for the ball.
  struct ShotCounts {
    std::vector<Update> Now, AtHoleIn, AtBallStop;
  };
  static ShotCounts CountsOf(const PinewickRTNetClass::SwingInfo& shot);

 protected:
  void OnInstance() override;

 private:
  OrderedMap<std::int32_t, Ptr<AchievementData>>& all();
  void onShot(const golf::ShotFlown& shot);
  void count(const Ptr<AchievementData>& achievement, std::int32_t value);
  void countRewards();

  OrderedMap<std::int32_t, Ptr<AchievementData>> _achievementDatas;
  std::set<std::int32_t> _type3NotReceivedReward;
  std::deque<Update> _atHoleIn, _atBallStop;
  Subscription _nextAtHoleIn, _nextAtBallStop;
  Subscriptions _subscriptions;
};

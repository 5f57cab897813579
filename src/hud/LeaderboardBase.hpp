#pragma once

#include <cstdint>
#include <map>

#include "engine/Maybe.hpp"
#include "engine/Ref.hpp"
#include "engine/Signal.hpp"
#include "engine/maths/Vector.hpp"

namespace PinewickRTNetClass {
struct NtShotLimitCountdown;
}

class IngameLeaderBoard;
class LeaderBoardUserView;
class SceneObject;
class UiLeaderBoardUserProfile;

// What the leaderboard shows in a family of modes, and how it follows the play. The component owns the widgets, this
// the rules.
class LeaderboardBase {
 public:
  explicit LeaderboardBase(IngameLeaderBoard& board);
  LeaderboardBase(const LeaderboardBase&) = delete;
  virtual ~LeaderboardBase() = default;

  virtual void MakeLeaderBoardLayOut() {}
  virtual void SetDefaultData() {}
  virtual void ChangeTargetShotCount(std::int64_t) {}
  virtual void UpdateDistanceToHole(std::int64_t, [[maybe_unused]] float distance, [[maybe_unused]] bool isFinal) {}
  virtual void TargetHoleOut(std::int64_t, [[maybe_unused]] std::int32_t shots,
                             [[maybe_unused]] std::int32_t milliseconds) {}
  virtual void SetTargetUserToPlaying(std::int64_t) {}
  virtual void UpdateTimeMask([[maybe_unused]] float share, [[maybe_unused]] float remaining) {}
  virtual void InitShotLimitCountDown() {}
  virtual void UpdateShotLimitCountDown(const PinewickRTNetClass::NtShotLimitCountdown&) {}
  virtual void TimeOver();
  // With the shot that comes now, against the best total; none while that can't decide the match.
  virtual Maybe<std::int32_t> ShotsBehindBest() const { return {}; }
  // Where gold for a player flies to.
  virtual Vector3 GetProfilePos(std::int64_t) const { return {}; }
  // Where a player's greetings appear.
  virtual Ref<SceneObject> GetUserEmoticonSpawnPos(std::int64_t) const { return nullptr; }

 protected:
  static bool IsMyUid(std::int64_t uid);
  Ref<LeaderBoardUserView> rowOf(std::int64_t uid) const;
  // The clock of a shot on the player's own panel: how much has passed, and how many seconds are left. Near the end the
  // screen warns where it may. False when no time is left.
  bool showShotClock(const PinewickRTNetClass::NtShotLimitCountdown& clock);
  void endShotClock();  // until the next turn

  IngameLeaderBoard& _board;
  std::map<std::int64_t, Ref<LeaderBoardUserView>>& _rows;
  const Ref<UiLeaderBoardUserProfile>& _mine;

 private:
  Subscription _shots;
};

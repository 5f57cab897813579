#pragma once

#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "hud/LeaderboardBase.hpp"

class IView;

// The boards of matches in which players take turns on one hole.

// Between two players: only the player's own panel.
class OneOnOneLeaderBoard : public LeaderboardBase {
 public:
  using LeaderboardBase::LeaderboardBase;

  void MakeLeaderBoardLayOut() override;
  void SetDefaultData() override;
  void ChangeTargetShotCount(std::int64_t uid) override;
  void SetTargetUserToPlaying(std::int64_t uid) override;
  void UpdateTimeMask(float share, float remaining) override;
  void UpdateShotLimitCountDown(const PinewickRTNetClass::NtShotLimitCountdown& clock) override;
  void TimeOver() override;

 private:
  bool _isMyTurn = false, _isRivalsTurn = false;  // both false before the first turn
};

// Among four: the others have a row each. The clock of a shot runs on the own panel, or over their rows.
class OneToFourLeaderBoard : public LeaderboardBase {
 public:
  explicit OneToFourLeaderBoard(IngameLeaderBoard& board);

  void MakeLeaderBoardLayOut() override;
  void SetDefaultData() override;
  void ChangeTargetShotCount(std::int64_t uid) override;
  void UpdateDistanceToHole(std::int64_t uid, float distance, bool isFinal) override;
  void TargetHoleOut(std::int64_t uid, std::int32_t shots, std::int32_t milliseconds) override;
  void SetTargetUserToPlaying(std::int64_t uid) override;
  void UpdateShotLimitCountDown(const PinewickRTNetClass::NtShotLimitCountdown& clock) override;
  Vector3 GetProfilePos(std::int64_t uid) const override;

 private:
  void showTurn(bool isMine);

  bool _isMyGameOver = false, _isMyTurn = false;
  Subscription _clocks;
};

// In a challenge its missions stand where the player's panel would be.
class ChallengeLeaderBoard : public LeaderboardBase {
 public:
  explicit ChallengeLeaderBoard(IngameLeaderBoard& board);
  ~ChallengeLeaderBoard() override;

  void UpdateTimeMask(float share, float remaining) override;

 private:
  Ref<SceneObject> _view;
};

#pragma once

#include "engine/Signal.hpp"
#include "hud/FreeForAllLeaderBoard.hpp"

// In practice: how many shots the player has used of those that he may take, and the way back to the tee.
class PracticeLeaderBoard : public CompatitionLeaderBoard {
 public:
  explicit PracticeLeaderBoard(IngameLeaderBoard& board);

  void MakeLeaderBoardLayOut() override;
  void ChangeTargetShotCount(std::int64_t uid) override;
  void TargetHoleOut(std::int64_t uid, std::int32_t shots, std::int32_t milliseconds) override;

 protected:
  bool showsRank() const override { return false; }

 private:
  void showShots() const;

  std::int32_t _maxShot = 6;
  Subscription _intro;
};

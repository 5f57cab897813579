#pragma once

#include "battle/PacketHandlers.hpp"
#include "engine/OrderedMap.hpp"
#include "engine/Signal.hpp"
#include "hud/LeaderboardBase.hpp"
#include "hud/MatchRanking.hpp"
#include "protocol/battle/GameResult.hpp"

class Player;

// Where all play at once: a row for each player, in the order in which they stand.
class FreeForAllLeaderBoard : public LeaderboardBase {
 public:
  explicit FreeForAllLeaderBoard(IngameLeaderBoard& board);

  void MakeLeaderBoardLayOut() override;
  void SetDefaultData() override;
  void ChangeTargetShotCount(std::int64_t uid) override;
  void TargetHoleOut(std::int64_t uid, std::int32_t shots, std::int32_t milliseconds) override;
  void UpdateTimeMask(float share, float remaining) override;
  Ref<SceneObject> GetUserEmoticonSpawnPos(std::int64_t uid) const override;
  Maybe<std::int32_t> ShotsBehindBest() const override;

 protected:
  LeaderBoardUserView& CreateLeaderBoardUserView(const Ptr<Player>& player);
  // What decides between players with as many shots; none before the player has finished.
  virtual Maybe<double> valueOf(std::int64_t uid, const Maybe<double>& milliseconds) const;
  virtual bool showsRank() const { return true; }
  void SortUserElement();

 private:
  using ZRGameResult = PinewickRTNetClass::ZRGameResult;

  void refreshRank(std::int64_t uid, std::int32_t shots, const Maybe<double>& milliseconds);
  void refreshHoleOutTime(std::int64_t uid);
  void showOrder();  // in the rows, and on the player's own badge
  void changeMyRankSprite(std::int32_t before, std::int32_t now);
  void whenLeft(std::int64_t uid);
  const ZRGameResult* lastResult(std::int64_t uid) const;
  // Of the rounds before this one, in ms.
  std::int64_t timeBefore(std::int64_t uid) const;

  MatchRanking _ranks;
  OrderedMap<std::int64_t, ZRGameResult> _lastResults;  // of the round before
  std::int32_t _myRank = 0;                             // from 1
  PinewickRTNetClass::PacketHandlers _handlers;
  Subscriptions _match;
};

// Against the clock: the player has his own panel, too, with the clock of his shot.
class CompatitionLeaderBoard : public FreeForAllLeaderBoard {
 public:
  using FreeForAllLeaderBoard::FreeForAllLeaderBoard;

  void MakeLeaderBoardLayOut() override;
  void SetDefaultData() override;
  void InitShotLimitCountDown() override;
  void UpdateShotLimitCountDown(const PinewickRTNetClass::NtShotLimitCountdown& clock) override;
  void UpdateTimeMask(float share, float remaining) override;
  void TimeOver() override;

 protected:
  Maybe<double> valueOf(std::int64_t uid, const Maybe<double>& milliseconds) const override;

 private:
  bool _timeOver = false;  // in this turn
};

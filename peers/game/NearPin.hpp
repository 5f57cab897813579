/*
 * Declares one player's near-pin challenge, from the requests he sends to the matches he plays.
 * Enter has to succeed before the other match steps, because PayForMatch, both Describe methods
 * and EndMatch work from the wish it keeps in the player's record. The private methods lead from a
 * week to its season and course, and from shots to ranks and rewards.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "peers/game/ActivePlayer.hpp"

class Players;
namespace golf {
struct TbNearpinChallengeCourse;
}
namespace PinewickGame {
struct NearpinChallengeParameter;
struct NearpinRankReward;
}  // namespace PinewickGame
namespace PinewickCommon {
struct NearpinChallengeRank;
struct NearpinChallengeShortInfo;
}  // namespace PinewickCommon
namespace PinewickRTNetClass {
struct RsGameRoomInfo;
struct ZRGameResult;
struct ZRPlayerInfo;
}  // namespace PinewickRTNetClass

// Near the pin, with a season for each week. The best shot of each group of days counts.
class NearPin {
 public:
  NearPin(ActivePlayer& player, Players& players);
  void Answer(GameRules& rules);

  void Tell(PinewickCommon::NearpinChallengeShortInfo& pin);
  // Anything but OK leaves the kept match unchanged.
  PinewickGame::Result Enter(const PinewickGame::NearpinChallengeParameter& wish);
  void PayForMatch();
  void Describe(PinewickRTNetClass::ZRPlayerInfo& player) const;
  void Describe(PinewickRTNetClass::RsGameRoomInfo& room);
  void EndMatch(PinewickRTNetClass::ZRGameResult& result);

 private:
  void answerRanks(GameRules& rules);
  void answerRewards(GameRules& rules);

  std::int32_t seasonOf(std::int32_t week) const;
  std::int32_t weekWith(std::int32_t season) const;  // the running week with these courses, or else the last one
  // Not a plain getter: it may clear counts and send mail.
  KeptNearpin& thisWeek();
  std::int32_t freeTries();
  std::vector<Reward> untakenPlayRewards(const KeptNearpin& over) const;
  std::vector<Reward> untakenRankRewards(const KeptNearpin& over);
  Ptr<golf::TbNearpinChallengeCourse> courseOf(std::int32_t season, std::int32_t level) const;
  int daysOf(std::int32_t week) const;
  std::vector<KeptNearpinShot> shotsOf(std::int64_t player, std::int32_t week, std::int32_t level);
  std::vector<PinewickCommon::NearpinChallengeRank> ranksOf(std::int32_t week, std::int32_t level);
  std::vector<PinewickGame::NearpinRankReward> rewardsFor(const KeptNearpin& over);

  ActivePlayer& _player;
  Players& _players;
  // Initialised from _player, so it must stay declared after it.
  const GameTables& _tables = _player.Tables;
};

#pragma once

#include <cstdint>

#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"
#include "engine/Signal.hpp"
#include "protocol/game/Nearpin.hpp"
#include "tables/Table.hpp"
#include "ui/TapGuard.hpp"
#include "ui/ViewModel.hpp"

namespace golf {
struct TbNearpinChallengeCourse;
struct TbNearpinChallengeReward;
}  // namespace golf
namespace PinewickGame {
struct ShopProductBuyRes;
struct UserDataLoadRes;
}  // namespace PinewickGame

// What the rewards of the near-pin challenge are for.
ENUM(NearpinChallengeRewardType, std::int32_t, None, Ranking, PlayCount, DayDistance)
ENUM(NearpinChallengeRankingType, std::int32_t, None, Rank, Percent)

// The state of the near-pin challenge, for all of its screens: who comes closest to the pin, on another hole each day,
// in three levels. This model asks the server, keeps the player's record of the season up to date, and sees to the end
// of days and seasons.
//
// A new season begins with the reward of the old one: the server refuses to tell of the new one before the reward is
// taken, and this model takes it at once. Then the best players of the old season come, then the new one.
class NearpinChallengePopupViewModel : public ViewModel {
 public:
  static constexpr std::int32_t Levels = 3;

  NearpinChallengePopupViewModel();

  // --- What there is
  static PinewickGame::NearpinChallengeInfoRes& Record();  // the player's record of the season
  static bool IsModeLock();                                // true, whatever the name says, when the mode is switched on
  bool IsAvailable() const;                                // the player has a ticket for a season that runs
  bool IsUpdateTime() const { return Record().UpdateRemainSeconds < 1; }  // another day has begun
  bool IsSeasonClose() const { return Record().SeasonCloseRemainSeconds < 1; }
  bool IsAvailableSendInfo() const { return _isAvailableSendInfo; }

  using Course = Ptr<golf::TbNearpinChallengeCourse>;
  static Course GetNearpinChallengeCourse(std::int32_t level) { return CourseOf(Record().CurrentSeason, level); }
  static Course CourseOf(std::int32_t season, std::int32_t level);
  static std::int32_t HoleOf(const golf::TbNearpinChallengeCourse& course, std::int32_t day);  // -1 for no such day
  static bool IsUnlock(std::int32_t level);
  // The rewards of a type, in the order of the table. Those for plays have no level.
  static Rows<golf::TbNearpinChallengeReward> RewardsOf(NearpinChallengeRewardType type, std::int32_t level = 0);
  static Maybe<PinewickCommon::NearpinChallengeDayInfo> DayInfo(std::int32_t level, std::int32_t day);
  static bool IsTaken(const Maybe<PinewickCommon::NearpinChallengeDayInfo>& day, std::int32_t reward);
  static std::int32_t GetPlayCountRewardCount();  // how many of these rewards can be taken

  // --- What the player asks for
  void SendNearpinChallengeInfo();
  void SendNearpinChallengeRanks(std::int32_t level);
  // Asks for the best players of the last season. False when they are known already.
  bool SendNearpinChallengeBestPlayers();
  void SendNearpinChallengePlayerRecord(std::int32_t level, std::int32_t season, std::int64_t player);
  void SendNearpinChallengePlayReward(std::int32_t reward);
  void SendNearpinChallengeRealServer(std::int32_t level, bool useBuyCount);  // asks for a match
  void OnClickBuy(std::int32_t shopIndex);                                    // buys tickets in the store

  // --- What the screens hear
  Signal<> WhenUpdateNearpinChallengeInfo;  // the record has changed
  Signal<> WhenUpdateTicketCount;
  Signal<> WhenUpdateSeasonClose, WhenUpdateNextSeasonOpen;
  Signal<PinewickGame::NearpinChallengeRankRewardRes> WhenUpdateNearpinChallengeRankReward;
  Signal<PinewickGame::NearpinChallengeBestPlayersRes> WhenUpdateNearpinChallengeBestPlayers;
  Signal<PinewickGame::NearpinChallengeRanksRes> WhenUpdateNearpinChallengeRanks;
  Signal<PinewickGame::NearpinChallengePlayerRecordRes> WhenUpdateNearpinChallengePlayerRecord;
  Signal<PinewickGame::NearpinChallengePlayRewardRes> WhenUpdateNearpinChallengePlayReward;
  Signal<std::int64_t> WhenUpdateEqual;  // the ranking explains the tie of this player, and no other
  Signal<> WhenErrorBack;                // the mode has been closed after an error

  void Dispose() override;

 private:
  void take(const PinewickGame::UserDataLoadRes& answer);
  void take(const Ptr<PinewickGame::NearpinChallengeInfoRes>& answer);
  void take(const PinewickGame::NearpinChallengeRankRewardRes& answer);
  void take(const PinewickGame::NearpinChallengePlayRewardRes& answer);
  void take(const PinewickGame::ShopProductBuyRes& answer);
  void updateTickets(std::int32_t free, std::int32_t bought);
  void startTimers();

  bool _isAvailableSendInfo = true;
  std::int32_t _receivedBestPlayers = -1;  // the season in which the best players came
  TapGuard _taps{0.5};
  Subscriptions _answers;
  Subscription _dayClose, _seasonClose, _nextSeasonOpen;
};

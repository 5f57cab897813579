/*
 * Row structs for what play costs and what it pays: entry fees, trophies by place, challenge
 * stages, the nearpin challenge and the roulette of a tour. Rewards share one shape, a type, a
 * subtype and a value that only make sense together. A challenge stage holds three such groups
 * told apart by number, while the nearpin and roulette reward rows hold one each. Nothing here
 * checks ranges or duplicate ids, so code that reads the rows has to cope with both.
 */
#pragma once

#include <cstdint>
#include <string>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"

namespace golf {

struct TbEntryFee {
  static constexpr const char* File = "tb_Entry_Fee";

  std::int32_t IdX = 0;
  std::int32_t Mode = 0;  // ZRGameMode
  std::int32_t TourNo = 0;
  // Signed 32 bits, so at most 2,147,483,647. Widen it before multiplying or adding up large fees,
  // since signed overflow is undefined.
  std::int32_t EntryFee = 0;
  FIELDS(IdX, Mode, TourNo, EntryFee)
};

// Trophies won or lost by finishing place.
struct TbThrophyReward {
  static constexpr const char* File = "tb_Throphy_Reward";

  std::int32_t IdX = 0;
  std::int32_t ModeIdX = 0;
  std::int32_t TourIdX = 0;
  // The place alone doesn't settle the trophies: second of two players and second of eight can
  // stand in different rows.
  std::int32_t PlayerCount = 0;
  // Signed, so that one column can hold a gain or a loss; an unsigned type would break the losses.
  std::int32_t Trophy1St = 0, Trophy2Nd = 0, Trophy3Rd = 0, Trophy4Th = 0, Trophy5Th = 0, Trophy6Th = 0, Trophy7Th = 0,
               Trophy8Th = 0;
  FIELDS(IdX, ModeIdX, TourIdX, PlayerCount, Trophy1St, Trophy2Nd, Trophy3Rd, Trophy4Th, Trophy5Th, Trophy6Th,
         Trophy7Th, Trophy8Th)
};

// A stage of the challenge mode. Its missions 1 to 3 are for the bronze, silver and gold medal.
struct TbChallenge {
  static constexpr const char* File = "tb_Challenge";

  std::int32_t IdX = 0;
  std::int32_t Difficulty = 0;
  std::int32_t HoleIdX = 0;
  std::int32_t TeeIdX = 0;
  std::int32_t Par = 0;
  std::int32_t ShotPositionReset = 0;
  std::int32_t MaxShotCount1 = 0, MaxShotCount2 = 0, MaxShotCount3 = 0;
  std::int32_t WindDirection = 0;
  std::int32_t WindChangeConst = 0;
  // Both bounds start at 0, so a row that sets neither has the range 0 to 0. Nothing here makes
  // sure that WindMin is the smaller one.
  float WindMin = 0;
  float WindMax = 0;
  // The number ties a mission to its medal and its reward: silver is MissionIdX2 with RewardType2,
  // RewardSubtype2 and RewardValue2.
  std::int32_t MissionIdX1 = 0, MissionIdX2 = 0, MissionIdX3 = 0;
  // The three rewards are separate members and not an array, so code has to name each one and
  // can't step through them by index.
  std::int32_t RewardType1 = 0;
  std::int32_t RewardSubtype1 = 0;
  std::int32_t RewardValue1 = 0;
  std::int32_t RewardType2 = 0;
  std::int32_t RewardSubtype2 = 0;
  std::int32_t RewardValue2 = 0;
  std::int32_t RewardType3 = 0;
  std::int32_t RewardSubtype3 = 0;
  std::int32_t RewardValue3 = 0;
  FIELDS(IdX, Difficulty, HoleIdX, TeeIdX, Par, ShotPositionReset, MaxShotCount1, MaxShotCount2, MaxShotCount3,
         WindDirection, WindChangeConst, WindMin, WindMax, MissionIdX1, MissionIdX2, MissionIdX3, RewardType1,
         RewardSubtype1, RewardValue1, RewardType2, RewardSubtype2, RewardValue2, RewardType3, RewardSubtype3,
         RewardValue3)
};

// One level of one season, with a hole for every weekday.
struct TbNearpinChallengeCourse {
  static constexpr const char* File = "tb_nearpin_challenge_course";

  std::int32_t IdX = 0;
  std::int32_t NearpinSeason = 0;
  std::int32_t NearpinHolePlayLimit = 0;
  std::int32_t NearpinLevel = 0;
  std::int32_t NearpinRankView = 0;
  std::int32_t NearpinRankTopList = 0;
  std::int32_t NearpinLimitYard = 0;
  Maybe<std::string> NearpinChallengeKey;
  std::int32_t TourNo = 0;
  std::int32_t TourLevel = 0;
  // Each weekday has a hole and a group that are read as a pair, such as HoleWed with
  // NearpinWedGroup. The week starts on Monday here, but std::tm counts from Sunday: tm_wday 0
  // belongs to HoleSun and 1 to HoleMon.
  std::int32_t HoleMon = 0;
  std::int32_t NearpinMonGroup = 0;
  std::int32_t HoleTue = 0;
  std::int32_t NearpinTueGroup = 0;
  std::int32_t HoleWed = 0;
  std::int32_t NearpinWedGroup = 0;
  std::int32_t HoleThu = 0;
  std::int32_t NearpinThuGroup = 0;
  std::int32_t HoleFri = 0;
  std::int32_t NearpinFriGroup = 0;
  std::int32_t HoleSat = 0;
  std::int32_t NearpinSatGroup = 0;
  std::int32_t HoleSun = 0;
  std::int32_t NearpinSunGroup = 0;
  std::int32_t NearpinUnlockTour = 0;
  FIELDS(IdX, NearpinSeason, NearpinHolePlayLimit, NearpinLevel, NearpinRankView, NearpinRankTopList, NearpinLimitYard,
         NearpinChallengeKey, TourNo, TourLevel, HoleMon, NearpinMonGroup, HoleTue, NearpinTueGroup, HoleWed,
         NearpinWedGroup, HoleThu, NearpinThuGroup, HoleFri, NearpinFriGroup, HoleSat, NearpinSatGroup, HoleSun,
         NearpinSunGroup, NearpinUnlockTour)
};

struct TbNearpinChallengeReward {
  static constexpr const char* File = "tb_nearpin_challenge_reward";

  std::int32_t Seq = 0;
  std::int32_t SeasonRewardGroup = 0;
  std::int32_t Id = 0;
  std::int32_t NearpinRewardType = 0;  // 1 season ranking, 2 number of plays, 3 distance to the hole
  std::int32_t ItemType = 0;
  std::int32_t ItemSubtype = 0;
  std::int32_t ItemValue = 0;
  std::int32_t NearpinRankingType = 0;  // NearpinChallengeRankingType
  // Look at the types before comparing. For reward type 3 the pair 0 and 1500 runs from 0 to 1.5
  // metres, while for type 2 the same pair is a number of plays.
  std::int32_t NearpinRewardStart = 0;  // rank, percentile, plays or thousandths of a metre, by the two types above
  std::int32_t NearpinRewardEnd = 0;
  std::int32_t NearpinLevel = 0;
  FIELDS(Seq, SeasonRewardGroup, Id, NearpinRewardType, ItemType, ItemSubtype, ItemValue, NearpinRankingType,
         NearpinRewardStart, NearpinRewardEnd, NearpinLevel)
};

// Fees and counts of the roulette on one tour. The prizes in TbTourRouletteRewardList have no
// TourNo, so their rows don't say which tour they are for; the rewards for repeated spins do.
struct TbTourRoulette {
  static constexpr const char* File = "tb_Tour_Roulette";

  std::int32_t Index = 0;
  std::int32_t TourNo = 0;
  std::int32_t RouletteFeeGem = 0;
  std::int32_t RequirePinCnt = 0;
  std::int32_t ResetFeeGem = 0;
  std::int32_t MileageRate = 0;
  FIELDS(Index, TourNo, RouletteFeeGem, RequirePinCnt, ResetFeeGem, MileageRate)
};

struct TbTourRouletteRewardList {
  static constexpr const char* File = "tb_Tour_Roulette_Reward_List";

  std::int32_t Index = 0;
  // The struct fixes no total for this number: 5 would be 5 percent out of 100 but half a percent
  // out of 1000.
  std::int32_t RewardProb = 0;
  std::int32_t RewardType = 0;
  // Written with a capital T in both roulette reward structs, unlike RewardSubtype1 in
  // TbChallenge. Code that finds members by name has to keep the two apart.
  std::int32_t RewardSubType = 0;
  std::int32_t RewardValue = 0;
  FIELDS(Index, RewardProb, RewardType, RewardSubType, RewardValue)
};

// A reward for a number of spins on one tour.
struct TbTourRouletteTryReward {
  static constexpr const char* File = "tb_Tour_Roulette_Try_Reward";

  std::int32_t Index = 0;
  std::int32_t TourNo = 0;
  // Goes with the TourNo of the same row, so spins made on different tours aren't to be added up
  // for it.
  std::int32_t RequireTryCnt = 0;
  std::int32_t RewardType = 0;
  std::int32_t RewardSubType = 0;
  std::int32_t RewardValue = 0;
  FIELDS(Index, TourNo, RequireTryCnt, RewardType, RewardSubType, RewardValue)
};

}  // namespace golf

/*
 * Row structs for tournaments: the general settings, the prizes by rank, names, paid resets and
 * star milestones. They differ in how the right row is found. TbTournament counts only with its
 * first row, and TbTournamentChest goes by the order of rows within a tour, whereas resets and
 * milestones carry the grade they are for. Moving rows can therefore change settings or prizes
 * although no value was edited.
 */
#pragma once

#include <cstdint>
#include <string>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"

namespace golf {

// Tournament settings. Only the first row of the file counts.
struct TbTournament {
  static constexpr const char* File = "tb_Tournament";

  // Points by result on a hole, down to a triple bogey; a worse result has no column. Test for a
  // hole in one before going by strokes under par: on a par 3 it is also two under, which would
  // otherwise give EaglePoint.
  std::int32_t HoleInOnePoint = 0;
  std::int32_t AlbatrossPoint = 0;
  std::int32_t EaglePoint = 0;
  std::int32_t BirdiePoint = 0;
  std::int32_t ParPoint = 0;
  std::int32_t BogeyPoint = 0;
  std::int32_t DoubleBogeyPoint = 0;
  std::int32_t TripleBogeyPoint = 0;
  std::int32_t WinPoint = 0;
  std::int32_t LosePoint = 0;
  // Four grades have a flag, but five have a fee, as the beginner fee comes first below. The two
  // groups don't line up by position: the first flag is for rookies and the first fee for
  // beginners.
  bool RookieTournameNtOpen = false;
  bool AmateurTournameNtOpen = false;
  bool SemiproTournameNtOpen = false;
  bool ProfessionalTournameNtOpen = false;
  std::int32_t BeginnerentryFee = 0;
  std::int32_t RookieEntryFee = 0;
  std::int32_t AmateurEntryFee = 0;
  std::int32_t SemiproEntryFee = 0;
  std::int32_t ProfessionalEntryFee = 0;
  // Qualifying, opening and final are the three steps. The first two have four settings each:
  // least games for the ranking, holes, players and promotion.
  std::int32_t QualifyingRankingMinGame = 0;
  std::int32_t QualifyingHoleCount = 0;
  std::int32_t QualifyingTotalPlayer = 0;
  std::int32_t QualifyingPromotion = 0;
  std::int32_t OpeningRankingMinGame = 0;
  std::int32_t OpeningHoleCount = 0;
  std::int32_t OpeningTotalPlayer = 0;
  std::int32_t OpeningPromotion = 0;
  std::int32_t FinalRankingMinGame = 0;
  std::int32_t FinalHoleCount = 0;
  // That is why there is no FinalPromotion. With 20 here, the last step has 20 players and a
  // promotion number of 20, and a change moves both.
  std::int32_t FinalTotalPlayer = 0;  // also the promotion number of the last step
  // The pre-season has no promotion number, so code shared with the qualifying and opening steps
  // can't expect one.
  std::int32_t PreseasonMinGame = 0;
  std::int32_t PreseasonHoleCount = 0;
  std::int32_t PreseasonTotalPlayer = 0;
  // Ordered by grade and then by step, with the four pre-season numbers after all of these.
  // Counted from 0, the semi-pro opening is at 2 * 3 + 1 = 7, but its pre-season number isn't
  // beside it.
  std::int32_t RookieQualifyingTourno = 0;
  std::int32_t RookieOpeningTourno = 0;
  std::int32_t RookieFinalTourno = 0;
  std::int32_t AmateurQualifyingTourno = 0;
  std::int32_t AmateurOpeningTourno = 0;
  std::int32_t AmateurFinalTourno = 0;
  std::int32_t SemiproQualifyingTourno = 0;
  std::int32_t SemiproOpeningTourno = 0;
  std::int32_t SemiproFinalTourno = 0;
  std::int32_t ProfessionalQualifyingTourno = 0;
  std::int32_t ProfessionalOpeningTourno = 0;
  std::int32_t ProfessionalFinalTourno = 0;
  std::int32_t RookiePreseasonTourno = 0;
  std::int32_t AmateurPreseasonTourno = 0;
  std::int32_t SemiproPreseasonTourno = 0;
  std::int32_t ProfessionalPreseasonTourno = 0;
  FIELDS(HoleInOnePoint, AlbatrossPoint, EaglePoint, BirdiePoint, ParPoint, BogeyPoint, DoubleBogeyPoint,
         TripleBogeyPoint, WinPoint, LosePoint, RookieTournameNtOpen, AmateurTournameNtOpen, SemiproTournameNtOpen,
         ProfessionalTournameNtOpen, BeginnerentryFee, RookieEntryFee, AmateurEntryFee, SemiproEntryFee,
         ProfessionalEntryFee, QualifyingRankingMinGame, QualifyingHoleCount, QualifyingTotalPlayer,
         QualifyingPromotion, OpeningRankingMinGame, OpeningHoleCount, OpeningTotalPlayer, OpeningPromotion,
         FinalRankingMinGame, FinalHoleCount, FinalTotalPlayer, PreseasonMinGame, PreseasonHoleCount,
         PreseasonTotalPlayer, RookieQualifyingTourno, RookieOpeningTourno, RookieFinalTourno, AmateurQualifyingTourno,
         AmateurOpeningTourno, AmateurFinalTourno, SemiproQualifyingTourno, SemiproOpeningTourno, SemiproFinalTourno,
         ProfessionalQualifyingTourno, ProfessionalOpeningTourno, ProfessionalFinalTourno, RookiePreseasonTourno,
         AmateurPreseasonTourno, SemiproPreseasonTourno, ProfessionalPreseasonTourno)
};

// The prize of one finishing rank. Ranks follow the order of a tour's rows, not the column.
struct TbTournamentChest {
  static constexpr const char* File = "tb_Tournament_chest";

  std::int32_t IdX = 0;
  std::int32_t GradeNo = 0;
  Maybe<std::string> TournameNtName;
  // Not the rank to go by: the third row of a tour is the third prize even if this says otherwise.
  // Pick out the rows of the tour first and count after that, or rows of other tours shift the
  // rank.
  std::int32_t Rank = 0;
  std::int32_t Tour = 0;
  std::int32_t ChestGrade = 0;
  std::int32_t ChestNameIdX = 0;
  float GoldRate = 0;
  // Equal bounds make the amount fixed, such as 100 and 100. Nothing here keeps GoldMin from being
  // above GoldMax, and the other pairs of bounds are no different.
  std::int32_t GoldMin = 0;
  std::int32_t GoldMax = 0;
  float GemRate = 0;
  std::int32_t GemMin = 0;
  std::int32_t GemMax = 0;
  std::int32_t TotalCardCnt = 0;
  std::int32_t ClubCardGoodsCntMin = 0;
  std::int32_t ClubCardGoodsCntMax = 0;
  std::int32_t GuaranteedClub1Grade = 0;
  std::int32_t GuaranteedClub1Value = 0;
  std::int32_t GuaranteedClub2Grade = 0;
  std::int32_t GuaranteedClub2Value = 0;
  // An integer like BallRate, while GoldRate and GemRate are floats, so don't assume one scale for
  // all four.
  std::int32_t GearRate = 0;
  std::int32_t GearGrade = 0;
  std::int32_t GearCnt = 0;
  std::int32_t BallRate = 0;
  // The number links a ball to its bounds: BallIdX2 goes with BallCntMin2 and BallCntMax2. The ids
  // come first and the bounds after them, so the columns of one ball aren't side by side.
  std::int32_t BallIdX1 = 0, BallIdX2 = 0, BallIdX3 = 0;
  std::int32_t BallCntMin1 = 0;
  std::int32_t BallCntMax1 = 0;
  std::int32_t BallCntMin2 = 0;
  std::int32_t BallCntMax2 = 0;
  std::int32_t BallCntMin3 = 0;
  std::int32_t BallCntMax3 = 0;
  std::int32_t ClanPoint = 0;
  FIELDS(IdX, GradeNo, TournameNtName, Rank, Tour, ChestGrade, ChestNameIdX, GoldRate, GoldMin, GoldMax, GemRate,
         GemMin, GemMax, TotalCardCnt, ClubCardGoodsCntMin, ClubCardGoodsCntMax, GuaranteedClub1Grade,
         GuaranteedClub1Value, GuaranteedClub2Grade, GuaranteedClub2Value, GearRate, GearGrade, GearCnt, BallRate,
         BallIdX1, BallIdX2, BallIdX3, BallCntMin1, BallCntMax1, BallCntMin2, BallCntMax2, BallCntMin3, BallCntMax3,
         ClanPoint)
};

struct TbTournamentName {
  static constexpr const char* File = "tb_Tournament_Name";

  std::int32_t IdX = 0;
  // FIELDS uses this same spelling, so a rename has to be made in both places.
  Maybe<std::string> TournamnetNameKey;
  Maybe<std::string> TitleImage;
  Maybe<std::string> BannerImage;
  std::int32_t SeasonBall = 0;
  std::int32_t LastSeasonBall = 0;
  FIELDS(IdX, TournamnetNameKey, TitleImage, BannerImage, SeasonBall, LastSeasonBall)
};

// Paid resets of one tournament grade.
struct TbTournamentReset {
  static constexpr const char* File = "tb_Tournament_reset";

  std::int32_t Index = 0;
  std::int32_t TournameNtGrade = 0;
  // A column of its own and not a sum worked out from the four counts below, so it can differ from
  // what they add up to.
  std::int32_t TotalResetCount = 0;
  std::int32_t QualifyingResetCount = 0;
  std::int32_t OpeningResetCount = 0;
  std::int32_t FinalResetCount = 0;
  std::int32_t PreseasonResetCount = 0;
  std::int32_t ShopId = 0;
  FIELDS(Index, TournameNtGrade, TotalResetCount, QualifyingResetCount, OpeningResetCount, FinalResetCount,
         PreseasonResetCount, ShopId)
};

// A star milestone.
struct TbTournamentReward {
  static constexpr const char* File = "tb_TournamentReward";

  std::int32_t Index = 0;
  std::int32_t SeasonRewardGroup = 0;
  bool ShopBuy = false;  // only for those who bought ShopIndex
  // Only to be read when ShopBuy is true. The 0 it starts with doesn't by itself say that no
  // purchase is needed.
  std::int32_t ShopIndex = 0;
  std::int32_t TournameNtGrade = 0;
  std::int32_t RequireStarCnt = 0;
  // Differs from TbPackage, where type 0 marks an empty place. A test for 0 taken over from there
  // would treat -1 as a real reward.
  std::int32_t RewardType = 0;  // -1 for a milestone without a reward
  std::int32_t RewardSubType = 0;
  std::int32_t RewardValue = 0;
  FIELDS(Index, SeasonRewardGroup, ShopBuy, ShopIndex, TournameNtGrade, RequireStarCnt, RewardType, RewardSubType,
         RewardValue)
};

}  // namespace golf

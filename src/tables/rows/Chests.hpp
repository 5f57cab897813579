/*
 * Plain row types for chests, free and login rewards, the piggy bank and timed buffs. Each struct
 * starts with its members at zero, false or empty and ends with a FIELDS list that repeats them in
 * the order of declaration, so a new column has to be added in both places. Those with a File
 * constant belong to a table file and are also listed in EachTableFile and Chests.cpp. Kinds and
 * types are kept as plain integers, so code that compares them with an enum has to convert.
 */
#pragma once

#include <cstdint>
#include <string>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"

namespace golf {

struct TbChest {
  static constexpr const char* File = "tb_Chest";

  std::int32_t IdX = 0;
  std::int32_t Tour = 0;
  // 203 in the file is kept as 3; the hundreds can't be got back from the row afterwards.
  std::int32_t ChestGrade = 0;  // the file's number modulo 100, once ChestDatas has read it
  std::int32_t ChestNameIdX = 0;
  std::int32_t OpenTime = 0;  // seconds
  // With an exponent of 0.5, four times the time left only doubles that factor of the price.
  float OpenPriceConst = 0;   // exponent of the gem price by time left
  // The gold and gem rates are floats, but the club, gear and ball rates below are integers, so
  // don't assume that they share a scale.
  float GoldRate = 0;
  std::int32_t GoldMin = 0;
  std::int32_t GoldMax = 0;
  float GemRate = 0;
  std::int32_t GemMin = 0;
  std::int32_t GemMax = 0;
  std::int32_t TotalCardCnt = 0;
  std::int32_t ClubCardGoodsCntMin = 0;
  std::int32_t ClubCardGoodsCntMax = 0;
  // Grade and value belong together by their number: Club1Grade with Club1Value, Club2Grade with
  // Club2Value.
  std::int32_t GuaranteedClub1Grade = 0;
  std::int32_t GuaranteedClub1Value = 0;
  std::int32_t GuaranteedClub2Grade = 0;
  std::int32_t GuaranteedClub2Value = 0;
  std::int32_t BonusTourClubTour = 0;
  std::int32_t BonusTourClubCnt = 0;
  // Each of the two bonus grades has its own rate and range of counts, while the tour and
  // BonusTourClubCnt above are given once for both.
  std::int32_t BonusTourClubGrade1Rate = 0;
  std::int32_t BonusTourClubGrade1CntMin = 0;
  std::int32_t BonusTourClubGrade1CntMax = 0;
  std::int32_t BonusTourClubGrade2Rate = 0;
  std::int32_t BonusTourClubGrade2CntMin = 0;
  std::int32_t BonusTourClubGrade2CntMax = 0;
  std::int32_t GearRate = 0;
  std::int32_t GearGrade = 0;
  std::int32_t GearCnt = 0;
  std::int32_t BallRate = 0;
  // The three ball ids share one BallRate and one range of counts; the row has no rate for a
  // single ball.
  std::int32_t BallIdX1 = 0, BallIdX2 = 0, BallIdX3 = 0;
  std::int32_t BallCntMin = 0;
  std::int32_t BallCntMax = 0;
  FIELDS(IdX, Tour, ChestGrade, ChestNameIdX, OpenTime, OpenPriceConst, GoldRate, GoldMin, GoldMax, GemRate, GemMin,
         GemMax, TotalCardCnt, ClubCardGoodsCntMin, ClubCardGoodsCntMax, GuaranteedClub1Grade, GuaranteedClub1Value,
         GuaranteedClub2Grade, GuaranteedClub2Value, BonusTourClubTour, BonusTourClubCnt, BonusTourClubGrade1Rate,
         BonusTourClubGrade1CntMin, BonusTourClubGrade1CntMax, BonusTourClubGrade2Rate, BonusTourClubGrade2CntMin,
         BonusTourClubGrade2CntMax, GearRate, GearGrade, GearCnt, BallRate, BallIdX1, BallIdX2, BallIdX3, BallCntMin,
         BallCntMax)
};

// Has no File, so it is neither in EachTableFile nor in the TABLE_FILE lines of Chests.cpp.
struct TbChestGoods {
  std::int32_t ChestGoodsIdX = 0;
  std::int32_t GoodsIdX = 0;
  std::int32_t PriceType = 0;
  // One member per tour, not an array: code that picks a price by tour number has to name each
  // member. The single PriceType goes with all thirteen.
  std::int32_t PriceTour01 = 0, PriceTour02 = 0, PriceTour03 = 0, PriceTour04 = 0, PriceTour05 = 0, PriceTour06 = 0,
               PriceTour07 = 0, PriceTour08 = 0, PriceTour09 = 0, PriceTour10 = 0, PriceTour11 = 0, PriceTour12 = 0,
               PriceTour13 = 0;
  FIELDS(ChestGoodsIdX, GoodsIdX, PriceType, PriceTour01, PriceTour02, PriceTour03, PriceTour04, PriceTour05,
         PriceTour06, PriceTour07, PriceTour08, PriceTour09, PriceTour10, PriceTour11, PriceTour12, PriceTour13)
};

// Stars and gold by finishing place.
struct TbReward {
  static constexpr const char* File = "tb_Reward";

  std::int32_t IdX = 0;
  std::int32_t UserCnt = 0;
  // Star and gold alternate up to the eighth place, so third place reads RewardStar3 and
  // RewardGold3. A further place needs a new pair here and in FIELDS.
  std::int32_t RewardStar1 = 0;
  std::int32_t RewardGold1 = 0;
  std::int32_t RewardStar2 = 0;
  std::int32_t RewardGold2 = 0;
  std::int32_t RewardStar3 = 0;
  std::int32_t RewardGold3 = 0;
  std::int32_t RewardStar4 = 0;
  std::int32_t RewardGold4 = 0;
  std::int32_t RewardStar5 = 0;
  std::int32_t RewardGold5 = 0;
  std::int32_t RewardStar6 = 0;
  std::int32_t RewardGold6 = 0;
  std::int32_t RewardStar7 = 0;
  std::int32_t RewardGold7 = 0;
  std::int32_t RewardStar8 = 0;
  std::int32_t RewardGold8 = 0;
  FIELDS(IdX, UserCnt, RewardStar1, RewardGold1, RewardStar2, RewardGold2, RewardStar3, RewardGold3, RewardStar4,
         RewardGold4, RewardStar5, RewardGold5, RewardStar6, RewardGold6, RewardStar7, RewardGold7, RewardStar8,
         RewardGold8)
};

struct TbFreeReward {
  // Written out by hand, since the names follow no single pattern: compare the capital here with
  // "tb_piggy_bank" below.
  static constexpr const char* File = "tb_free_Reward";

  std::int32_t FreeRewardId = 0;
  std::int32_t SubType = 0;
  std::int32_t ActiveUnlockTour = 0;
  std::int32_t ActiveUnderGold = 0;
  std::int32_t Cooltime = 0;
  std::int32_t RewardType = 0;     // REWARD_TYPE
  // Spelled with a small t here, but RewardSubType in TbMonthlyLoginReward, so a template over
  // both rows can't use one member name.
  std::int32_t RewardSubtype = 0;  // the grade when a chest is given
  // Twelve tours here, against thirteen in TbChestGoods and TbTimeBuff; a loop limit shared
  // between them would not fit.
  std::int32_t RewardValueTour01 = 0, RewardValueTour02 = 0, RewardValueTour03 = 0, RewardValueTour04 = 0,
               RewardValueTour05 = 0, RewardValueTour06 = 0, RewardValueTour07 = 0, RewardValueTour08 = 0,
               RewardValueTour09 = 0, RewardValueTour10 = 0, RewardValueTour11 = 0, RewardValueTour12 = 0;
  FIELDS(FreeRewardId, SubType, ActiveUnlockTour, ActiveUnderGold, Cooltime, RewardType, RewardSubtype,
         RewardValueTour01, RewardValueTour02, RewardValueTour03, RewardValueTour04, RewardValueTour05,
         RewardValueTour06, RewardValueTour07, RewardValueTour08, RewardValueTour09, RewardValueTour10,
         RewardValueTour11, RewardValueTour12)
};

struct TbPiggyBank {
  static constexpr const char* File = "tb_piggy_bank";

  std::int32_t IdX = 0;
  std::int32_t PiggyGemCount = 0;
  std::int32_t PiggyPlayGainGem = 0;
  std::int32_t PiggyShopId = 0;  // shop item that opens the piggy bank
  FIELDS(IdX, PiggyGemCount, PiggyPlayGainGem, PiggyShopId)
};

// One day of a login calendar.
struct TbMonthlyLoginReward {
  static constexpr const char* File = "tb_monthly_login_reward";

  std::int32_t Index = 0;
  // Dates stay text and may be absent, so test them before parsing. Every day's row carries its
  // own pair, although the rows of one LoginRewardGroup form one calendar.
  Maybe<std::string> DateStart;
  Maybe<std::string> DateEnd;
  std::int32_t LoginRewardGroup = 0;  // the calendar
  std::int32_t DayCount = 0;
  std::int32_t RewardType = 0;  // REWARD_TYPE
  std::int32_t RewardSubType = 0;
  std::int32_t RewardValue = 0;
  FIELDS(Index, DateStart, DateEnd, LoginRewardGroup, DayCount, RewardType, RewardSubType, RewardValue)
};

struct TbTimeBuff {
  static constexpr const char* File = "tb_time_buff";

  std::int32_t BuffIdX = 0;
  bool Global = false;
  std::int32_t BuffType = 0;
  std::int32_t BuffEffect = 0;
  std::int32_t DisplayTime = 0;
  std::int32_t ValidTime = 0;
  // Optional text, as in the login calendar: a row may come without a start or an end.
  Maybe<std::string> StartDate;
  Maybe<std::string> EndDate;
  std::int32_t DurationTime = 0;
  std::int32_t PriceType = 0;
  // The thirteen prices share the one PriceType above.
  std::int32_t Tour01Price = 0, Tour02Price = 0, Tour03Price = 0, Tour04Price = 0, Tour05Price = 0, Tour06Price = 0,
               Tour07Price = 0, Tour08Price = 0, Tour09Price = 0, Tour10Price = 0, Tour11Price = 0, Tour12Price = 0,
               Tour13Price = 0;
  FIELDS(BuffIdX, Global, BuffType, BuffEffect, DisplayTime, ValidTime, StartDate, EndDate, DurationTime, PriceType,
         Tour01Price, Tour02Price, Tour03Price, Tour04Price, Tour05Price, Tour06Price, Tour07Price, Tour08Price,
         Tour09Price, Tour10Price, Tour11Price, Tour12Price, Tour13Price)
};

}  // namespace golf

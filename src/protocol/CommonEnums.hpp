/*
 * Gives names to numbers for game modes, tours, tickets, clans, passes and the shop. Values count
 * up from the last explicit one, so inserting a name in the middle shifts those after it and
 * breaks agreement with whoever still uses the old numbers. The same word can have different
 * numbers: FLATINUM is 4 as a pass reward but 2 as a pass type, so convert by name, not by cast.
 * ZRTourType is stored in one byte; its MAX is 126, and values must stay within 255.
 */
#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

// Enumerations that the web API, the battle protocol and the screens share.
namespace PinewickCommon {

// Max here is the last real buff, 3, the same value as TrophyBuff, so a loop over the buffs must
// include it and a new last buff must move it. FreeRewardType, PremiumQuestType and ShopCategory
// do likewise. In eClanMemberGrade, eClanMessageType, ZRGameMode and ZRTourType the maximum is one
// past the last name, and a loop must stop before it.
ENUM(BuffType, std::int32_t, None, GoldBuff, StarBuff, TrophyBuff, Max = TrophyBuff)

ENUM(ClubFittingUseCurrencyType, std::int32_t, None, Gold, FittingScrew)

ENUM(eClanMemberGrade, std::int32_t, None, Member, SeniorMember, CoOwner, Owner, Max)

ENUM(eClanMessageType, std::int32_t, None, Join, Leave, Kick, GradeUp, GradeDown, Chat, Emoticon, CongraturationsPlay,
     AlertKey, AlertDirect, Max)

ENUM(eJoinType, std::int32_t, None, Public, Accept, InviteOnly)

ENUM(ePrimiumPassRewardType, std::int32_t, NONE, BASIC, GOLD, FLATINUM = 4)

ENUM(ePrimiumPassType, std::int32_t, NONE, GOLD, FLATINUM)

ENUM(FreeRewardType, std::int32_t, None, BaseReward, FacebookReward, AdReward, KeyAdReward, TourFreeGold,
     Max = TourFreeGold)

ENUM(GolfMessageType, std::int32_t, ExpiredMessage, TourRouletteJackpot)

ENUM(ZRGameMode, std::int32_t, NONE = -1, ONE_VS_ONE = 1, FOUR_BATTLE, TOURNAMENT, FRIEND_ONE_VS_ONE, STANDALONE,
     NEARPIN_CHALLENGE, CHALLENGE, FRIEND_FOUR_BATTLE, FREE_FOR_ALL_BATTLE, DEV_MODE, FRIEND_FREE_FOR_ALL_BATTLE,
     TUTORIAL_FREE_FOR_ALL_BATTLE, FREE_FOR_ALL_BATTLE_MAX_TIME, FRIEND_FREE_FOR_ALL_BATTLE_MAX_TIME,
     TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME, TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME, PRACTICE, CLASSIC_ONE_HOLE_PLAY,
     MAX)

ENUM(ZRItemType, std::int32_t, CLUB = 1, BALL, GOLD, GEM)

ENUM(ZRTourType, std::uint8_t, NONE, TOUR_01, TOUR_02, TOUR_03, TOUR_04, TOUR_05, TOUR_06, TOUR_07, TOUR_08, TOUR_09,
     TOUR_10, TOUR_11, TOUR_12, NEARPIN_CHALLENGE1 = 31, NEARPIN_CHALLENGE2, NEARPIN_CHALLENGE3, NEARPIN_CHALLENGE4,
     TOUR_97 = 97, TOUR_98, TUTORIAL = TOUR_98, TOURNAMENT_ROOKIE_QUALIFYING = 101, TOURNAMENT_ROOKIE_OPENING,
     TOURNAMENT_ROOKIE_FINAL, TOURNAMENT_AMATEUR_QUALIFYING, TOURNAMENT_AMATEUR_OPENING, TOURNAMENT_AMATEUR_FINAL,
     TOURNAMENT_SEMI_QUALIFYING, TOURNAMENT_SEMI_OPENING, TOURNAMENT_SEMI_FINAL, TOURNAMENT_PRO_QUALIFYING,
     TOURNAMENT_PRO_OPENING, TOURNAMENT_PRO_FINAL, CHALLENGE = 121, TOURNAMENT_ROOKIE_PRESEASON,
     TOURNAMENT_AMATEUR_PRESEASON, TOURNAMENT_SEMI_PRESEASON, TOURNAMENT_PRO_PRESEASON, MAX)

ENUM(PremiumQuestType, std::int32_t, None, Daily, Weekly, Premium, Max = Premium)

ENUM(SocialFriendType, std::int32_t, None, AppleGameCenter, GooglePlay, Facebook)

ENUM(TicketKind, std::int32_t, None, ChallengeTicket, TourStarChestKey, NearpinChallengeTicket, FittingScrewNormal = 41,
     FittingScrewRare, FittingScrewEpic, MaxTicket = FittingScrewEpic)

ENUM(ClubFittingOptionType, std::int32_t, Power = 1, Accuracy, Impact, BallGuide, TopSpin, BackSpin, PerfectRange = 101,
     ClassicLimitTime, WindSpeed, LuckyShot = 201, FullGuide)

ENUM(TournamentGradeType, std::int32_t, None, Rookie, Amateur, SemiPro, Pro, NextMax)

ENUM(TournamentStepType, std::int32_t, Init, Preliminary, SemiFinal, Final)

ENUM(ShopCategory, std::int32_t, None, TourDeal, EmoticonPack, SpecialDeal, Ball, Gem, Gold, BeginnerPackage,
     LuxuryPackage, SpecialGold, PremiumPass, Chest, WeekCurrencyPackage, ClubPackage, Key, WeekBallPackage,
     TournamentSpecialReward, OpenBag, TournamentReset, NearpinChallengeTicket, PiggyBank, TrainingUnlock,
     ScrewPackage = 31, GachaBall, MonthlyPackage, Max = MonthlyPackage)

ENUM(MarketType, std::int32_t, None, AppleStore, GooglePlay, Steam, OneStore, SamsungStore, End)

}  // namespace PinewickCommon

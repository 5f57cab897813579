#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

namespace PinewickGame {

// 0 is success, everything else a failure. Players read these names.
ENUM(Result, std::int32_t, OK, Reserved1 = -1, UnknownError = -2, NotImplemented = -3, ProtocolDeprecated = -4,
     EncryptionLevelError = -10, ProtocolFormatError = -11, DecryptionFailed = -12, DeserializationFailed = -13,
     UnknownProtocol = -14, UserNotExist = -15, AuthenticationExpired = -16, DuplicateProtocolRequest = -17,
     SystemBusy = -18, SystemMaintenance = -19, Reserved99 = -99, ParameterError = -100, ErrorUpgradeClub = -200,
     ErrorSetGolfBagItem = -201, LackGold = -1000, LackGem = -1001, LackClubCard = -1002, WrongClubLevel = -1003,
     LackTourStar = -1004, LackTourStarChestKey = -1005, LackUnlockTour = -1006, LackScrew = -1007,
     RequireDataNotFound = -1501, NotExistClubIdx = -2000, NotExistClubStatus = -2001, NotUpgradeLevel = -2002,
     WrongGolfBagIndex = -2003, NotExistBallIdx = -2007, EmptySlotOfChestSlot = -2010, AlreadyOpenedSlot = -2011,
     NotFoundChestSlot = -2012, NotFoundChestData = -2013, WrongChestState = -2015, RemainWaitTimeSec = -2018,
     NotExistChestItem = -2019, NotFoundPinChestData = -2041, ErrorOpenPinChest = -2042,
     ErrorPinChestSlotIdNotMatch = -2044, ErrorPinChestBuy = -2045, NotAllocateLeagueDivision = -2051,
     ClosedLeagueSeason = -2052, ErrorLeagueRankDivision = -2053, ErrorLeagueRankResult = -2054,
     NotAllocateBattleServer = -2061, InvalidTourIdx = -2062, NotAllowedGameMode = -2063, EmptyBuyItem = -2070,
     NotFoundItem = -2071, ErrorChangeNickName = -2901, ErrorChangeCountry = -2902, ErrorDuplicatedNickName = -2903,
     ErrorInvalidNickName = -2904, ErrorInvalidGamePhotoPickId = -2905, ClosedTournament = -2910,
     ClosedTournamentPreliminary = -2911, MaintenanceTournament = -2912, NotJoinedTournament = -2913,
     LackTournamentStar = -2914, NotFoundTournamentStarRewardData = -2915, TournamentStarRewardAlreadyReceived = -2916,
     TournamentJoinFailCondition = -2917, TournamentInsufficientUnlockTour = -2918, TournamentRoundHoleFinished = -2919,
     TournamentStepRoundMismatched = -2920, TournamentRankRewardNotReceived = -2921,
     TournamentRankRewardAlreadyReceived = -2922, TournamentAlreadyMaxReset = -2923, TournamentResetNotAllow = -2924,
     NotExistChallengeReward = -2950, ClosedChallenge = -2951, ChallegeStageCleared = -2952, AchievementInvalid = -3001,
     AchievementInsufficientCondition = -3002, MissionNotExist = -3003, MissionNeedToRefresh = -3004,
     MissionRewardReceived = -3005, MissionInsufficientCondition = -3006, MissionInvalidRequest = -3007,
     MissionUnknownError = -3008, ShopProductNeedToRefresh = -3101, ShopProductNotExist = -3102,
     ShopProductSoldOut = -3103, ShopReceiptVerifyFailed = -3104, ShopProductSaleTimeOver = -3105,
     ShopProductInsufficientCondition = -3106, ShopUnknownError = -3120, PremiumPassSeasonClosed = -3121,
     PremiumPassQuestInvalidSlot = -3122, PremiumPassNeedToRefresh = -3123, PremiumPassProductNotExist = -3124,
     PremiumPassRewardAlreadyGet = -3125, ProductNotFound = -3126, ProductAlreadGet = -3127, ProductExpired = -3128,
     MailNotExist = -3201, FriendInviteTokenInvalid = -3301, FriendInviteTokenExpired = -3302, FriendCountMax = -3303,
     FriendOtherUserCountMax = -3304, SocialIdNotExists = -3305, FriendSelfInvite = -3306,
     FriendRewardNeedMoreFriend = -3307, FriendRewardNotExists = -3308, FriendRewardAlreadyReceived = -3309,
     FriendUnknownError = -3400, CongratulationRewardTimeExpired = -3401, FreeRewardAlreadyReceived = -3401,
     FreeRewardNotExists = -3402, FreeAdTooShortPlaytime = -3403, FreeRewardInsufficientCondition = -3404,
     FreeRewardUnknownError = -3500, CouponNotExisted = -3411, CouponNotAvailable = -3412, CouponExpired = -3413,
     CouponMaxUsed = -3414, CouponUserUsed = -3415, MonthlyLoginRewardNeedRefresh = -3421,
     MonthlyLoginRewardAlreadyReceived = -3422, MonthlyLoginRewardRewardNotExists = -3423,
     GemUseEventRewardAlreadyReceived = -3431, GemUseEventClosed = -3432, SpecialLoginEventClosed = -3433,
     SpecialLoginRewardNotExists = -3434, SpecialLoginRewardAlreadyReceived = -3435, NotJoindClan = -3600, NotExistClan,
     AlreadyJoindClan, ClanMemberFull, NotEnoughAuthority, NameDuplicate, OnlyInviteJoin, OwnerNotLeave,
     TargetMemberNotFound, NotAllowNameText, NotAllowNoticeText, ClanJoinLimitTime, ClanRequestJoinFull,
     AlreadyJoinRequest, TargetAlreadyJoindClan, ClanJoinConditionNotMatch, TargetAlreadyInviteClan, InviteDataNotFound,
     TargetUserInviteNotAllow, ChoiceItemIPaidGoods, NeedToReceiveNearpinChallengeRankReward = -3700,
     NearpinChallengeRewardNotFound, NearpinChallengeRewardConditionWrong, NearpinChallengeRewardAlreadyReceived,
     ClosedNearpinChallenge, NearpinChallengeTicketInsufficient, NotFoundNearpinChallengeData,
     NeedToRefreshNearpinChallenge, TourRouletteNeedToRefresh = -3800, TourRouletteRemainAdSeconds,
     TourRouletteRewardAlreadyReceived, TourRouletteLackTryCount, TourRouletteLackPinCount,
     NotUseCommunityServer = -9900, NotReadyCommunicationServer)

}  // namespace PinewickGame

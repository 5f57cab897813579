/*
 * Gives names to the numbers that mark the messages on the wire. Protocol.hpp declares the same
 * enum without its names, and the message headers use bare numbers, so this header is needed just
 * where a name is used or printed. The message headers do not refer to these names, so the two
 * have to be kept in step by hand.
 */
#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

namespace PinewickGame {

// A name without a number is one more than the name before it: from PlayerProfile = 706 the count
// runs 707, 708 and then 709 for SocialDetail, the key of SocialDetailReq. A name put into the
// middle of a run shifts those after it, up to the next written number, and parts them from their
// messages. Written numbers also keep gaps, such as 705 and 711. The underlying type has to match
// the declaration in Protocol.hpp.
ENUM(ProtocolId, std::int32_t, None, Error = 99, Handshake = 101, Alive = 201, MessageAlarm, BattleConnect = 601,
     UserDataLoad = 701, SetGolfBagClub, UpgradeClub, FittingClub, PlayerProfile = 706, ChoiceBall, CurrencyDetail,
     SocialDetail, SocialDetailMultiple, TourStarData = 712, SaveModeOpenDisplay, ChoiceGolfBagSlot,
     TourStarChestKeyRefresh, ShortUserDataLoad, BattleResultLoad, GetBagState, TourRouletteCumulativeAmount = 801,
     TourRouletteGetAdReward, TourRouletteGetTryReward, TourRouletteInfo, TourRoulettePlay, TourRouletteRedDotInfo,
     TourRouletteRewardReset, UnlockTourChest = 901, GetItemTourChest, GetItemPinChest, GetItemFreeChest, BuyItem,
     GetItemTrophyChest, GetItemTourStarChest, ChangeNickName = 910, ChangeCountry, CountryChangeCount, ChangePhoto,
     BuyPinChest, GetLeagueRankDivision = 920, GetLeagueRankResult, GetGlobalRank, GetFriendRank = 924,
     ChallengePlayerInfo = 1001, TournamentPlayInfo, TournamentJoin, ChallengeReward, TournamentOtherPlayerInfo,
     TournamentReward, TournamentRankReward, LeagueUpdateGrade, TournamentWorldBest, AchievementReward = 1101,
     AchievementInfo, MissionDailyReward, MissionWeeklyReward, MissionComboReward, MissionComboClearByCurrency,
     MissionComboInfo, MonthlyLoginRewardInfo, MonthlyLoginRewardItemReceive, BuffInfos, GemUseEventInfos,
     GemUseEventReward, SpecialLoginEventInfo, SpecialLoginReward, ShopProducts = 1201, ShopProductBuy, ShopTourDealBuy,
     ShopSpecialDealBuy, ShopSpecialDealReset, ShopSpecialGoldBuy, ShopCashProductsToReceive,
     ShopBeginnerPackageBuy = 1209, PremiumPassData = 1221, PremiumPassPointBuy, PremiumPassBuy,
     PremiumPassQuestRefresh, PremiumPassTierRewardItem, PremiumPassSeason, GetShopWeeklyPackage,
     GetRewardShopWeeklyPackage, BuyShopWeeklyPackage, MailList = 1301, MailItemReceive, FriendList = 1401,
     SocialFriendAdd, FriendPlayState, FriendInviteTokenIssue, FriendInviteAccept, FriendDelete, FriendConnect,
     FriendBattleHistoryVsMe, GetFriendsRewardItem, FriendRewardsInfo, CongratulationReward, FriendBattleInviteAnser,
     FreeRewardCount = 1501, GetFreeBaseReward, GetFreeFacebookReward, GetFreeAdReward, GetCouponReward,
     ClanSearch = 1601, GetClanInfo, GetClanRequireJoin, GetClanChat, ClanRequireJoinAccept, CreateClan, ApplyClan,
     LeaveClan, ChangeMemberGrade, KickClanMember, ChangeClanOption, ClanChat, InviteClan, CheckClanName,
     InviteClanAnswer, GetMyClanGrade, ClanRanks, ClanRankCheck, ClanLeagueChange, BuyClanItem, GetClanItem,
     ClanLastSeasonMemberContribution, HistoryShotList = 1701, MyShotList, MyShotAddition, MyShotRename, MyShotDeletion,
     MyShotReplayData, HistoryShotReplayData, NearpinChallengeInfo = 1801, NearpinChallengeRanks,
     NearpinChallengeBestPlayers, NearpinChallengePlayerRecord, NearpinChallengeRankReward, NearpinChallengePlayReward,
     BotSave = 3002, GetCommunityServerInfo = 3101)

}  // namespace PinewickGame

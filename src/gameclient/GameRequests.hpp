#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Ptr.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/game/GameFwd.hpp"

enum class REWARD_TYPE : std::int32_t;

// What screens ask of the game server, one call each:
//
//   ClientNetworkManager::OpenTourChest(slot, useGem);
//
// The connecting mask is on unless something else is said.
class GameRequests {
 public:
  // The player
  static void RequestShortUserDataLoadReq(bool useConnectingMask, bool isRetry);  // all that the way home needs
  static void RequestUserDataLoad();
  static void RequestCurrencyDetail();
  static void RequestSaveModeOpenDisplayReq(std::int32_t displayNo);  // see PersonalUserData::AddBitMaskFlag
  static void RequestBattleResultLoadReq(std::int32_t tour);

  // Bag and clubs
  static void UpgradeClubReq(std::int64_t clubUid, std::int32_t clubIdx, std::int32_t currentLevel);
  static void SetGolfBagClubReq(std::int64_t uid, std::int32_t clubIdx, std::int32_t bagIdx);

  // Chests
  static void UnlockTourChest(std::uint8_t slot);
  static void OpenTourChest(std::uint8_t slot, bool useGem);
  static void OpenPinChest(std::uint8_t slot);
  static void OpenFreeChest(std::uint8_t slot);
  static void RequestItemTrophyChest(std::int32_t tourIdx);

  // Shop packages and the premium pass
  static void RequestWeeklyPackageReq();
  static void RequestGetRewardShopWeeklyGemPackageReq(std::int32_t shopProductId, std::int32_t dailyStep);
  static Ptr<PinewickGame::BuyShopWeeklyPackageReq> RequestGemPackageBuyReq(std::int32_t shopIdx);  // returns it
  static void RequestPremiumPassDataReq();
  static void RequestPremiumPassPointBuyReq(std::int32_t passPointIdx);
  static void RequestPremiumPassBuy(std::int32_t shopIdx);
  static void RequestPremiumPassQuestRefreshReq(PinewickCommon::PremiumQuestType type, std::int32_t slotId);
  static void RequestPremiumPassTierRewardItemReq(std::int32_t tierIdx,
                                                  PinewickCommon::ePrimiumPassRewardType rewardStep);
  static void RequestPremiumPassSeasonReq();

  // Leagues, tournaments and challenges
  static void SendGetLeagueRankDivisionPacket();
  static void SendGetLeagueRankResultReq();
  static void RequestGlobalRank();
  static void RequestLeagueChangeReq();
  static void SendChallengePlayerInfoReq();
  static void RequestTournamentPlayInfo(bool isPreSeason);  // once at a time
  static void RequestTournamentJoin(std::uint8_t grade);    // once at a time
  static void ReqChallengeReward(std::int32_t stageIndex);
  static void RequestTournamentOtherPlayerInfo(std::int64_t uid, std::int32_t seasonNo, bool isPreSeason);
  static void RequestTournamentRewardReq(std::int32_t starCount, std::int32_t shopIdx);
  static void RequestTournamentRankRewardReq();  // once at a time

  // Achievements, missions and the gem-use event
  static void SendAchievementRewardReq(std::int32_t idx);
  static void SendAchievementInfoReq();
  static void RequestDailyMissionReward(std::int32_t slotId, bool isWatchingAdReward);
  static void RequestWeeklyMissionReward(std::int32_t slotId);
  static void RequestMissionComboRewardReq();
  static void RequestMissionComboClearByCurrencyReq();
  static void RequestMissionComboInfoReq();
  static void RequestGemUseEventInfosReq();
  static void RequestGemUseEventRewardReq(std::uint8_t eventGroup, std::int32_t gemCount);

  // Free rewards
  static void RequestFreeRewardCount();
  static void RequestFreeBaseRewardReq(std::int32_t freeRewardId);
  static void RequestFreeFacebookRewardReq();
  static void RequestFreeAdRewardReq();

  // Profile, friends and mail
  static void RequestProfileOtherPlayer(std::int64_t uid);
  static void SocialDetailMultipleReq(const std::vector<std::int64_t>& userList);
  static void SendChangeNickName(const std::string& name);  // the first 12 characters
  static void RequestChangeCountryReq(const std::string& country);
  static void RequestChangeCountryCount();
  static void RequestChangePhotoReq(std::int32_t idx);
  static void RequestMailList();
  static void RequestMailItemReceiveReq(std::int64_t seq);
  static void RequestFrientBattleHistoryVsMe(std::int64_t uid);

  // Clans
  static void RequestGetClanChatReq(std::int64_t lastMessageTick);  // without the mask, and not without a clan
  static void RequestClanChatReq(const std::string& message, PinewickCommon::eClanMessageType messageType,
                                 std::int64_t tick);
  static void RequestInviteClan(std::int64_t playerId, std::int64_t clanId);
  static void RequestGetClanItemReq(std::int64_t clanId);

  // Of the developers' panels
  static void SendClubBuyPacket(std::int32_t clubType, std::int32_t clubIdx, std::int32_t buyAmount);
  static void GetGoodsCheat(REWARD_TYPE type, std::int32_t amount);  // gold or gems

  // Of the common server
  static void RequestNoticeInfo();
  // The address of the server that tells of friends and clan mates. Without the mask.
  static void SendGetCommunityServer();

 protected:
  GameRequests() = default;
};

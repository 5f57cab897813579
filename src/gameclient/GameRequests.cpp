/*
 * Turns each call from a screen into one protocol message and hands it to the network. Most
 * methods fill the message with make and send it with ask, which goes to the game server through
 * the network manager. Three tournament requests go through RequestOnce instead, and the notice
 * request goes to the web client of the common server. No answer is read here and no state is
 * kept, so a method that returns says nothing about whether the server agreed.
 */
#include "gameclient/GameRequests.hpp"

#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"
#include "engine/text/Text.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/TournamentEx.hpp"
#include "protocol/Reward.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/Challenge.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Clans.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Events.hpp"
#include "protocol/game/FreeRewards.hpp"
#include "protocol/game/Friends.hpp"
#include "protocol/game/League.hpp"
#include "protocol/game/Mail.hpp"
#include "protocol/game/Missions.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "protocol/game/Profile.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/Tournaments.hpp"
#include "protocol/game/UserData.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "protocol/norvik/Promotions.hpp"
#include "sdk/WebClient.hpp"

using namespace PinewickGame;

// Ends the recursion of the template below once no pair is left. It has to stand before that
// template: the messages live in another namespace than these helpers, so the call in the template
// finds only what was declared above it.
static void set(Protocol&) {}

// Sets one member and passes the remaining pairs on. std::type_identity_t keeps the value out of
// type deduction, so the member alone decides the type and the value is converted to it. For
// OpenTourChest the first round sets SlotId and passes on IsUseGem with useGem; the second sets
// IsUseGem and passes on nothing, which ends in the overload above.
template <class Request, class Value, class... More>
static void set(Request& request, Value Request::*member, const std::type_identity_t<Value>& value,
                const More&... more) {
  request.*member = value;
  set(request, more...);
}

// Sets members of a request, each to its value.
template <class Request, class Value, class... More>
static Request make(Value Request::*member, const std::type_identity_t<Value>& value, const More&... more) {
  // Members that no pair names keep what the default construction of the message leaves in them.
  Request request;
  set(request, member, value, more...);
  return request;
}

// The request is mostly a temporary that ends with the caller's statement, so a reference to it
// mustn't be kept beyond this call. A method that says nothing else gets the mask and sends a new
// request, not a retry.
static void ask(const Protocol& request, bool useConnectingMask = true, bool isRetry = false) {
  TheNetwork().RequestProtocolToGameServer(request, useConnectingMask, isRetry);
}

// --- The player

void GameRequests::RequestShortUserDataLoadReq(bool useConnectingMask, bool isRetry) {
  // Of the requests that go through ask, this is the one whose caller chooses isRetry.
  ask(ShortUserDataLoadReq(), useConnectingMask, isRetry);
}
void GameRequests::RequestUserDataLoad() { ask(UserDataLoadReq()); }
void GameRequests::RequestCurrencyDetail() { ask(CurrencyDetailReq()); }
void GameRequests::RequestSaveModeOpenDisplayReq(std::int32_t displayNo) {
  ask(make(&SaveModeOpenDisplayReq::DisplayNo, displayNo));
}
void GameRequests::RequestBattleResultLoadReq(std::int32_t tour) { ask(make(&BattleResultLoadReq::Tour, tour)); }

// --- Bag and clubs

void GameRequests::UpgradeClubReq(std::int64_t clubUid, std::int32_t clubIdx, std::int32_t currentLevel) {
  // The namespace is needed: within the class, UpgradeClubReq alone means this method, which hides
  // the message of the same name. SetGolfBagClubReq and SocialDetailMultipleReq are written out
  // for the same reason.
  ask(make(&PinewickGame::UpgradeClubReq::ClubUID, clubUid, &PinewickGame::UpgradeClubReq::ClubIdx, clubIdx,
           &PinewickGame::UpgradeClubReq::CurrentLevel, currentLevel));
}
void GameRequests::SetGolfBagClubReq(std::int64_t uid, std::int32_t clubidx, std::int32_t bagIdx) {
  ask(make(&PinewickGame::SetGolfBagClubReq::ClubUID, uid, &PinewickGame::SetGolfBagClubReq::ClubIdx, clubidx,
           &PinewickGame::SetGolfBagClubReq::GolfBagIndex, bagIdx));
}

// --- Chests

void GameRequests::UnlockTourChest(std::uint8_t slot) { ask(make(&UnlockTourChestReq::SlotId, slot)); }
void GameRequests::OpenTourChest(std::uint8_t slot, bool useGem) {
  ask(make(&GetItemTourChestReq::SlotId, slot, &GetItemTourChestReq::IsUseGem, useGem));
}
void GameRequests::OpenPinChest(std::uint8_t slot) { ask(make(&GetItemPinChestReq::SlotId, slot)); }
void GameRequests::OpenFreeChest(std::uint8_t slot) { ask(make(&GetItemFreeChestReq::SlotId, slot)); }
void GameRequests::RequestItemTrophyChest(std::int32_t tourIdx) { ask(make(&GetItemTrophyChestReq::TourId, tourIdx)); }

// --- Shop packages and the premium pass

void GameRequests::RequestWeeklyPackageReq() { ask(GetShopWeeklyPackageReq()); }
void GameRequests::RequestGetRewardShopWeeklyGemPackageReq(std::int32_t shopProductId, std::int32_t dailyStep) {
  ask(make(&GetRewardShopWeeklyPackageReq::ShopProductId, shopProductId, &GetRewardShopWeeklyPackageReq::DailyStep,
           dailyStep));
}
Ptr<BuyShopWeeklyPackageReq> GameRequests::RequestGemPackageBuyReq(std::int32_t shopIdx) {
  // The message is kept in a Ptr because the caller gets it back: ask is given the very object
  // that is returned, so the caller can tell by it which product was asked for.
  const auto request = Ptr<BuyShopWeeklyPackageReq>::Make(make(&BuyShopWeeklyPackageReq::ShopProductId, shopIdx));
  ask(*request);
  return request;
}
void GameRequests::RequestPremiumPassDataReq() { ask(PremiumPassDataReq()); }
void GameRequests::RequestPremiumPassPointBuyReq(std::int32_t passPointIdx) {
  ask(make(&PremiumPassPointBuyReq::PassPointIdx, passPointIdx));
}
void GameRequests::RequestPremiumPassBuy(std::int32_t shopIdx) { ask(make(&PremiumPassBuyReq::ShopIdx, shopIdx)); }
void GameRequests::RequestPremiumPassQuestRefreshReq(PinewickCommon::PremiumQuestType type, std::int32_t slotId) {
  ask(make(&PremiumPassQuestRefreshReq::QuestType, type, &PremiumPassQuestRefreshReq::SlotId, slotId));
}
void GameRequests::RequestPremiumPassTierRewardItemReq(std::int32_t tierIdx,
                                                       PinewickCommon::ePrimiumPassRewardType rewardStep) {
  ask(make(&PremiumPassTierRewardItemReq::Tier, tierIdx, &PremiumPassTierRewardItemReq::RewardStep, rewardStep));
}
void GameRequests::RequestPremiumPassSeasonReq() { ask(PremiumPassSeasonReq()); }

// --- Leagues, tournaments and challenges

void GameRequests::SendGetLeagueRankDivisionPacket() { ask(GetLeagueRankDivisionReq()); }
void GameRequests::SendGetLeagueRankResultReq() { ask(GetLeagueRankResultReq()); }
void GameRequests::RequestGlobalRank() { ask(GetGlobalRankReq()); }
void GameRequests::RequestLeagueChangeReq() { ask(LeagueUpdateGradeReq()); }
void GameRequests::SendChallengePlayerInfoReq() { ask(ChallengePlayerInfoReq()); }
void GameRequests::RequestTournamentPlayInfo(bool isPreSeason) {
  TheNetwork().RequestOnce(make(&TournamentPlayInfoReq::NeedPreSeason, isPreSeason));
}
void GameRequests::RequestTournamentJoin(std::uint8_t grade) {
  const Ptr<TournamentEx>& tournament = TheUser().tournamentData;
  // The caller gives only the grade; the pre-season flag comes from the user's tournament data.
  // While there is none, the && stops before IsPreSeason is called, so a null pointer isn't
  // followed and the request says false.
  TheNetwork().RequestOnce(
      make(&TournamentJoinReq::Grade, grade, &TournamentJoinReq::IsPreSeason, tournament && tournament->IsPreSeason()));
}
void GameRequests::ReqChallengeReward(std::int32_t stageIndex) { ask(make(&ChallengeRewardReq::Stage, stageIndex)); }
void GameRequests::RequestTournamentOtherPlayerInfo(std::int64_t uid, std::int32_t seasonNo, bool isPreSeason) {
  // The pre-season flag comes from the caller here, not from the user's tournament data as in
  // RequestTournamentJoin.
  ask(make(&TournamentOtherPlayerInfoReq::Suid, uid, &TournamentOtherPlayerInfoReq::SeasonNo, seasonNo,
           &TournamentOtherPlayerInfoReq::IsPreSeason, isPreSeason));
}
void GameRequests::RequestTournamentRewardReq(std::int32_t starCount, std::int32_t shopIdx) {
  ask(make(&TournamentRewardReq::TournamentStarCount, starCount, &TournamentRewardReq::ShopIndex, shopIdx));
}
void GameRequests::RequestTournamentRankRewardReq() { TheNetwork().RequestOnce(TournamentRankRewardReq()); }

// --- Achievements, missions and the gem-use event

void GameRequests::SendAchievementRewardReq(std::int32_t idx) {
  // The next time that this one is completed is shown again.
  PlayerPrefEx::DeletePersonalKey("DirectedAchievement" + std::to_string(idx));
  // The stored key is one per achievement: idx 7 removes DirectedAchievement7 and no other. It is
  // removed before the request goes out, whatever the server then answers.
  ask(make(&AchievementRewardReq::AchievementId, idx));
}
void GameRequests::SendAchievementInfoReq() { ask(AchievementInfoReq()); }
void GameRequests::RequestDailyMissionReward(std::int32_t slotId, bool isWatchingAdReward) {
  ask(make(&MissionDailyRewardReq::SlotId, slotId, &MissionDailyRewardReq::IsWatchingAdReward, isWatchingAdReward));
}
void GameRequests::RequestWeeklyMissionReward(std::int32_t slotId) {
  ask(make(&MissionWeeklyRewardReq::SlotId, slotId));
}
void GameRequests::RequestMissionComboRewardReq() { ask(MissionComboRewardReq()); }
void GameRequests::RequestMissionComboClearByCurrencyReq() { ask(MissionComboClearByCurrencyReq()); }
void GameRequests::RequestMissionComboInfoReq() { ask(MissionComboInfoReq()); }
void GameRequests::RequestGemUseEventInfosReq() { ask(GemUseEventInfosReq()); }
void GameRequests::RequestGemUseEventRewardReq(std::uint8_t eventGroup, std::int32_t gemCount) {
  ask(make(&GemUseEventRewardReq::EventGroup, eventGroup, &GemUseEventRewardReq::GemToReceiveReward, gemCount));
}

// --- Free rewards

void GameRequests::RequestFreeRewardCount() { ask(FreeRewardCountReq()); }
void GameRequests::RequestFreeBaseRewardReq(std::int32_t freeRewardId) {
  ask(make(&GetFreeBaseRewardReq::FreeRewardId, freeRewardId));
}
void GameRequests::RequestFreeFacebookRewardReq() { ask(GetFreeFacebookRewardReq()); }
void GameRequests::RequestFreeAdRewardReq() { ask(GetFreeAdRewardReq()); }

// --- Profile, friends and mail

void GameRequests::RequestProfileOtherPlayer(std::int64_t uid) { ask(make(&PlayerProfileReq::Suid, uid)); }
void GameRequests::SocialDetailMultipleReq(const std::vector<std::int64_t>& userList) {
  ask(make(&PinewickGame::SocialDetailMultipleReq::Suids, userList));
}
void GameRequests::SendChangeNickName(const std::string& name) {
  // A longer name is cut, not refused: GreenFairwayKing goes out as GreenFairway. The name that is
  // sent may therefore differ from the one that was passed in.
  ask(make(&ChangeNickNameReq::NickName, CutText(name, 0, 12)));
}
void GameRequests::RequestChangeCountryReq(const std::string& country) {
  ask(make(&ChangeCountryReq::Country, country));
}
void GameRequests::RequestChangeCountryCount() { ask(CountryChangeCountReq()); }
void GameRequests::RequestChangePhotoReq(std::int32_t idx) { ask(make(&ChangePhotoReq::PhotoPickId, idx)); }
void GameRequests::RequestMailList() { ask(MailListReq()); }
void GameRequests::RequestMailItemReceiveReq(std::int64_t seq) { ask(make(&MailItemReceiveReq::MailSeq, seq)); }
void GameRequests::RequestFrientBattleHistoryVsMe(std::int64_t uid) {
  ask(make(&FriendBattleHistoryVsMeReq::FriendSuid, uid));
}

// --- Clans

void GameRequests::RequestGetClanChatReq(std::int64_t lastMessageTick) {
  const std::int64_t clan = TheUser().ClanId;
  // A clan id of 0 means that the player has no clan. Nothing is sent then, so the caller mustn't
  // count on an answer.
  if (clan == 0) return;
  // The false leaves the connecting mask off while the chat is fetched.
  ask(make(&GetClanChatReq::ClanId, clan, &GetClanChatReq::LastMessageTick, lastMessageTick), false);
}
void GameRequests::RequestClanChatReq(const std::string& message, PinewickCommon::eClanMessageType messageType,
                                      std::int64_t tick) {
  // The clan is the user's own at the time of the call. Unlike the fetching of the chat, sending
  // runs under the mask.
  ask(make(&ClanChatReq::ClanId, TheUser().ClanId, &ClanChatReq::Message, message, &ClanChatReq::MessageType,
           messageType, &ClanChatReq::LastMessageTick, tick));
}
void GameRequests::RequestInviteClan(std::int64_t playerId, std::int64_t clanId) {
  ask(make(&InviteClanReq::PlayerId, playerId, &InviteClanReq::ClanId, clanId));
}
void GameRequests::RequestGetClanItemReq(std::int64_t clanId) { ask(make(&GetClanItemReq::ClanId, clanId)); }

// --- Of the developers' panels

void GameRequests::SendClubBuyPacket(std::int32_t clubType, std::int32_t clubIdx, std::int32_t buyAmount) {
  BuyItem item;
  // ClubItem takes the index first, while this method takes the type first: a call with 2, 5, 10
  // makes ClubItem{5, 2, 10}. All three are of one integer type, so the compiler wouldn't notice a
  // swap.
  item.Club = {PinewickCommon::ClubItem{clubIdx, clubType, buyAmount}};
  ask(make(&BuyItemReq::Item, item));
}
void GameRequests::GetGoodsCheat(REWARD_TYPE type, std::int32_t amount) {
  BuyItem item;
  // Only the member that matches the type is filled: GEM with 100 gives one GemItem of 100 and
  // leaves Gold as it was made. With another type neither is filled, and the request still goes
  // out.
  if (type == REWARD_TYPE::GEM) item.Gem = {PinewickCommon::GemItem{amount}};
  if (type == REWARD_TYPE::GOLD) item.Gold = {PinewickCommon::GoldItem{amount}};
  ask(make(&BuyItemReq::Item, item));
}

// --- Of the common server

void GameRequests::RequestNoticeInfo() {
  NorvikGame::NoticeReq request;
  request.Lang = Host<Localization>().CurrentLanguage();
  // Goes past the network manager, so it has neither mask nor retry flag. Without a client of the
  // common server nothing is sent, and the caller isn't told.
  if (const auto common = Norvik::WebClient::GetInstance()) common->Request(request);
}
void GameRequests::SendGetCommunityServer() { ask(GetCommunityServerInfoReq(), false); }

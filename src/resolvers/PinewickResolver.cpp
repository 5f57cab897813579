#include "resolvers/PinewickResolver.hpp"

#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "protocol/ClientErrorMessage.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "protocol/common/Clans.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Missions.hpp"
#include "protocol/common/Nearpin.hpp"
#include "protocol/common/PlayerProfile.hpp"
#include "protocol/common/PremiumPass.hpp"
#include "protocol/common/ServerMessages.hpp"
#include "protocol/common/Social.hpp"
#include "protocol/common/Tournaments.hpp"
#include "protocol/common/Tours.hpp"
#include "protocol/common/Vectors.hpp"
#include "protocol/community/Messages.hpp"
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
#include "protocol/game/Nearpin.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "protocol/game/Profile.hpp"
#include "protocol/game/Roulette.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/Shots.hpp"
#include "protocol/game/Tournaments.hpp"
#include "protocol/game/UserData.hpp"
#include "protocol/norvik/Promotions.hpp"
#include "protocol/norvik/PurchasedInfo.hpp"
#include "protocol/norvik/Push.hpp"
#include "protocol/norvik/Service.hpp"
#include "protocol/norvik/SignIn.hpp"
#include "protocol/norvik/Store.hpp"
#include "protocol/norvik/Terms.hpp"
#include "serialization/Union.hpp"

namespace Pinewick::Resolvers {
namespace {

struct Entry {
  const std::type_info* Type;
  Formatter How;
};

template <class T>
constexpr Entry entryOf = {
    &typeid(T),
    {[](Writer& out, const void* value) { Format<T>::Write(out, *static_cast<const T*>(value)); },
     [](Reader& in, void* value) { Format<T>::Read(in, *static_cast<T*>(value)); }}};

template <class... Types>
struct TypeList {
  static constexpr const Entry* Entries[] = {&entryOf<Types>...};
};

using MessageTypes = TypeList<
    PinewickGame::MailBoxTab, PinewickGame::PlayState, PinewickGame::PriceType, PinewickGame::ProtocolId,
    PinewickGame::Result, PinewickGame::TextFormat, Ptr<PinewickGame::Protocol>, Ptr<PinewickGame::ProtocolRes>,
    PinewickGame::Achievement, PinewickGame::AchievementInfoReq, PinewickGame::AchievementInfoRes,
    PinewickGame::AchievementRewardReq, PinewickGame::AchievementRewardRes, PinewickGame::AliveReq,
    PinewickGame::AliveRes, PinewickGame::ApplyClanReq, PinewickGame::ApplyClanRes, PinewickGame::BattleConnectReq,
    PinewickGame::BattleConnectRes, PinewickGame::BattleResultLoadReq, PinewickGame::BattleResultLoadRes,
    PinewickGame::BotSaveReq, PinewickGame::BotSaveRes, PinewickGame::BuffInfosReq, PinewickGame::BuffInfosRes,
    PinewickGame::BuyClanItemReq, PinewickGame::BuyClanItemRes, PinewickGame::BuyItem, PinewickGame::BuyItemReq,
    PinewickGame::BuyItemRes, PinewickGame::BuyPinChestReq, PinewickGame::BuyPinChestRes,
    PinewickGame::BuyShopWeeklyPackageReq, PinewickGame::BuyShopWeeklyPackageRes, PinewickGame::Challenge,
    PinewickGame::ChallengeNextOpen, PinewickGame::ChallengePlayerInfo, PinewickGame::ChallengePlayerInfoReq,
    PinewickGame::ChallengePlayerInfoRes, PinewickGame::ChallengeRewardReq, PinewickGame::ChallengeRewardRes,
    PinewickGame::ChallengeSeason, PinewickGame::ChallengeStage, PinewickGame::ChangeClanMemberGradeReq,
    PinewickGame::ChangeClanMemberGradeRes, PinewickGame::ChangeClanOptionReq, PinewickGame::ChangeClanOptionRes,
    PinewickGame::ChangeCountryReq, PinewickGame::ChangeCountryRes, PinewickGame::ChangeNickNameReq,
    PinewickGame::ChangeNickNameRes, PinewickGame::ChangePhotoReq, PinewickGame::ChangePhotoRes,
    PinewickGame::CheckClanNameReq, PinewickGame::CheckClanNameRes, PinewickGame::ChestBoxItem,
    PinewickGame::ChoiceBallReq, PinewickGame::ChoiceBallRes, PinewickGame::ChoiceGolfBagSlotReq,
    PinewickGame::ChoiceGolfBagSlotRes, PinewickGame::ClanChatReq, PinewickGame::ClanChatRes,
    PinewickGame::ClanLastSeasonMemberContributionReq, PinewickGame::ClanLastSeasonMemberContributionRes,
    PinewickGame::ClanLeagueChangeReq, PinewickGame::ClanLeagueChangeRes, PinewickGame::ClanRankCheckReq,
    PinewickGame::ClanRankCheckRes, PinewickGame::ClanRanksReq, PinewickGame::ClanRanksRes,
    PinewickGame::ClanRequireJoinAcceptReq, PinewickGame::ClanRequireJoinAcceptRes, PinewickGame::ClanSearchReq,
    PinewickGame::ClanSearchRes, PinewickGame::ComboMission, PinewickGame::CountryChangeCountReq,
    PinewickGame::CountryChangeCountRes, PinewickGame::CreateClanReq, PinewickGame::CreateClanRes,
    PinewickGame::CurrencyDetailReq, PinewickGame::CurrencyDetailRes, PinewickGame::ErrorRes,
    PinewickGame::FittingClubReq, PinewickGame::FittingClubRes, PinewickGame::FreeChest, PinewickGame::FreeRewardCount,
    PinewickGame::FreeRewardCountReq, PinewickGame::FreeRewardCountRes, PinewickGame::FriendBattleHistoryVsMeReq,
    PinewickGame::FriendBattleHistoryVsMeRes, PinewickGame::FriendBattleInviteAnserRes, PinewickGame::FriendConnectReq,
    PinewickGame::FriendConnectRes, PinewickGame::FriendDeleteReq, PinewickGame::FriendDeleteRes,
    PinewickGame::FriendInviteAcceptReq, PinewickGame::FriendInviteAcceptRes, PinewickGame::FriendInviteTokenIssueReq,
    PinewickGame::FriendInviteTokenIssueRes, PinewickGame::FriendListReq, PinewickGame::FriendListRes,
    PinewickGame::FriendPlayStateReq, PinewickGame::FriendPlayStateRes, PinewickGame::FriendRewardsInfoReq,
    PinewickGame::FriendRewardsInfoRes, PinewickGame::GemUseEvent, PinewickGame::GemUseEventInfosReq,
    PinewickGame::GemUseEventInfosRes, PinewickGame::GemUseEventRewardReq, PinewickGame::GemUseEventRewardRes,
    PinewickGame::GetBagStateReq, PinewickGame::GetBagStateRes, PinewickGame::GetClanChatReq,
    PinewickGame::GetClanChatRes, PinewickGame::GetClanInfoReq, PinewickGame::GetClanInfoRes,
    PinewickGame::GetClanItemReq, PinewickGame::GetClanItemRes, PinewickGame::GetClanRequireJoinReq,
    PinewickGame::GetClanRequireJoinRes, PinewickGame::GetCommunityServerInfoReq,
    PinewickGame::GetCommunityServerInfoRes, PinewickGame::GetCouponRewardReq, PinewickGame::GetCouponRewardRes,
    PinewickGame::GetFreeAdRewardReq, PinewickGame::GetFreeAdRewardRes, PinewickGame::GetFreeBaseRewardReq,
    PinewickGame::GetFreeBaseRewardRes, PinewickGame::GetFreeFacebookRewardReq, PinewickGame::GetFreeFacebookRewardRes,
    PinewickGame::GetFriendRankReq, PinewickGame::GetFriendRankRes, PinewickGame::GetFriendsRewardItemReq,
    PinewickGame::GetFriendsRewardItemRes, PinewickGame::GetGlobalRankReq, PinewickGame::GetGlobalRankRes,
    PinewickGame::GetItemFreeChestReq, PinewickGame::GetItemFreeChestRes, PinewickGame::GetItemPinChestReq,
    PinewickGame::GetItemPinChestRes, PinewickGame::GetItemTourChestReq, PinewickGame::GetItemTourChestRes,
    PinewickGame::GetItemTourStarChestReq, PinewickGame::GetItemTourStarChestRes, PinewickGame::GetItemTrophyChestReq,
    PinewickGame::GetItemTrophyChestRes, PinewickGame::GetLeagueRankDivisionReq, PinewickGame::GetLeagueRankDivisionRes,
    PinewickGame::GetLeagueRankResultReq, PinewickGame::GetLeagueRankResultRes, PinewickGame::GetMyClanGradeReq,
    PinewickGame::GetMyClanGradeRes, PinewickGame::GetRewardShopWeeklyPackageReq,
    PinewickGame::GetRewardShopWeeklyPackageRes, PinewickGame::GetShopWeeklyPackageReq,
    PinewickGame::GetShopWeeklyPackageRes, PinewickGame::HandshakeReq, PinewickGame::HandshakeRes,
    PinewickGame::HistoryShotListReq, PinewickGame::HistoryShotListRes, PinewickGame::HistoryShotReplayDataReq,
    PinewickGame::HistoryShotReplayDataRes, PinewickGame::InviteClanAnswerReq, PinewickGame::InviteClanAnswerRes,
    PinewickGame::InviteClanReq, PinewickGame::InviteClanRes, PinewickGame::KickClanMemberReq,
    PinewickGame::KickClanMemberRes, PinewickGame::League, PinewickGame::LeagueDivision, PinewickGame::LeagueGrade,
    PinewickGame::LeaguePlayerRank, PinewickGame::LeagueResultRank, PinewickGame::LeagueSeason,
    PinewickGame::LeagueSeasonChange, PinewickGame::LeagueUpdateGradeReq, PinewickGame::LeagueUpdateGradeRes,
    PinewickGame::LeagueView, PinewickGame::LeaveClanReq, PinewickGame::LeaveClanRes, PinewickGame::Mail,
    PinewickGame::MailItemReceiveReq, PinewickGame::MailItemReceiveRes, PinewickGame::MailListReq,
    PinewickGame::MailListRes, PinewickGame::MessageAlarmReq, PinewickGame::MessageAlarmRes,
    PinewickGame::MissionComboClearByCurrencyReq, PinewickGame::MissionComboClearByCurrencyRes,
    PinewickGame::MissionComboInfoReq, PinewickGame::MissionComboInfoRes, PinewickGame::MissionComboRewardReq,
    PinewickGame::MissionComboRewardRes, PinewickGame::MissionDailyRewardReq, PinewickGame::MissionDailyRewardRes,
    PinewickGame::MissionWeeklyRewardReq, PinewickGame::MissionWeeklyRewardRes, PinewickGame::MonthlyLoginRewardInfoReq,
    PinewickGame::MonthlyLoginRewardInfoRes, PinewickGame::MonthlyLoginRewardItemReceiveReq,
    PinewickGame::MonthlyLoginRewardItemReceiveRes, PinewickGame::MyShotAdditionReq, PinewickGame::MyShotAdditionRes,
    PinewickGame::MyShotConfiguration, PinewickGame::MyShotDeletionReq, PinewickGame::MyShotDeletionRes,
    PinewickGame::MyShotDeletionResult, PinewickGame::MyShotListReq, PinewickGame::MyShotListRes,
    PinewickGame::MyShotRenameReq, PinewickGame::MyShotRenameRes, PinewickGame::MyShotReplayDataReq,
    PinewickGame::MyShotReplayDataRes, PinewickGame::NearpinChallengeBestPlayersReq,
    PinewickGame::NearpinChallengeBestPlayersRes, PinewickGame::NearpinChallengeInfoReq,
    PinewickGame::NearpinChallengeInfoRes, PinewickGame::NearpinChallengeParameter,
    PinewickGame::NearpinChallengePlayerRecordReq, PinewickGame::NearpinChallengePlayerRecordRes,
    PinewickGame::NearpinChallengePlayRewardReq, PinewickGame::NearpinChallengePlayRewardRes,
    PinewickGame::NearpinChallengeRankRewardReq, PinewickGame::NearpinChallengeRankRewardRes,
    PinewickGame::NearpinChallengeRanksReq, PinewickGame::NearpinChallengeRanksRes, PinewickGame::NearpinRankReward,
    PinewickGame::OpenedChest, PinewickGame::PlayerProfileReq, PinewickGame::PlayerProfileRes, PinewickGame::PostItem,
    PinewickGame::PostTicketItem, PinewickGame::PremiumPassBuyReq, PinewickGame::PremiumPassBuyRes,
    PinewickGame::PremiumPassDataReq, PinewickGame::PremiumPassDataRes, PinewickGame::PremiumPassPointBuyReq,
    PinewickGame::PremiumPassPointBuyRes, PinewickGame::PremiumPassQuestRefreshReq,
    PinewickGame::PremiumPassQuestRefreshRes, PinewickGame::PremiumPassSeasonReq, PinewickGame::PremiumPassSeasonRes,
    PinewickGame::PremiumPassTierRewardItemReq, PinewickGame::PremiumPassTierRewardItemRes, PinewickGame::ProtocolReq,
    PinewickGame::RewardCongratulationReq, PinewickGame::RewardCongratulationRes, PinewickGame::SaveModeOpenDisplayReq,
    PinewickGame::SaveModeOpenDisplayRes, PinewickGame::SetGolfBagClubReq, PinewickGame::SetGolfBagClubRes,
    PinewickGame::ShopBeginnerPackageBuyReq, PinewickGame::ShopBeginnerPackageBuyRes, PinewickGame::ShopCashProduct,
    PinewickGame::ShopCashProductsToReceiveReq, PinewickGame::ShopCashProductsToReceiveRes,
    PinewickGame::ShopPackageDeal, PinewickGame::ShopProductBuyReq, PinewickGame::ShopProductBuyRes,
    PinewickGame::ShopProductsReq, PinewickGame::ShopProductsRes, PinewickGame::ShopSpecialDealBuyReq,
    PinewickGame::ShopSpecialDealBuyRes, PinewickGame::ShopSpecialDealInfo, PinewickGame::ShopSpecialDealItem,
    PinewickGame::ShopSpecialDealResetReq, PinewickGame::ShopSpecialDealResetRes, PinewickGame::ShopSpecialGoldBuyReq,
    PinewickGame::ShopSpecialGoldBuyRes, PinewickGame::ShopTourDealBuyReq, PinewickGame::ShopTourDealBuyRes,
    PinewickGame::ShortUserDataLoadReq, PinewickGame::ShortUserDataLoadRes, PinewickGame::SocialDetailMultipleReq,
    PinewickGame::SocialDetailMultipleRes, PinewickGame::SocialDetailReq, PinewickGame::SocialDetailRes,
    PinewickGame::SocialFriendAddReq, PinewickGame::SocialFriendAddRes, PinewickGame::SpecialLoginEventInfoReq,
    PinewickGame::SpecialLoginEventInfoRes, PinewickGame::SpecialLoginRewardReq, PinewickGame::SpecialLoginRewardRes,
    PinewickGame::TourChest, PinewickGame::TournamentJoinReq, PinewickGame::TournamentJoinRes,
    PinewickGame::TournamentOtherPlayerInfoReq, PinewickGame::TournamentOtherPlayerInfoRes,
    PinewickGame::TournamentPlayInfoReq, PinewickGame::TournamentPlayInfoRes, PinewickGame::TournamentRankRewardReq,
    PinewickGame::TournamentRankRewardRes, PinewickGame::TournamentRewardReq, PinewickGame::TournamentRewardRes,
    PinewickGame::TournamentWorldBestReq, PinewickGame::TournamentWorldBestRes, PinewickGame::TourPot,
    PinewickGame::TourRouletteCumulativeAmountReq, PinewickGame::TourRouletteCumulativeAmountRes,
    PinewickGame::TourRouletteGetAdRewardReq, PinewickGame::TourRouletteGetAdRewardRes,
    PinewickGame::TourRouletteGetTryRewardReq, PinewickGame::TourRouletteGetTryRewardRes,
    PinewickGame::TourRouletteInfoReq, PinewickGame::TourRouletteInfoRes, PinewickGame::TourRoulettePlayReq,
    PinewickGame::TourRoulettePlayRes, PinewickGame::TourRouletteRedDotInfoReq, PinewickGame::TourRouletteRedDotInfoRes,
    PinewickGame::TourRouletteRewardResetReq, PinewickGame::TourRouletteRewardResetRes,
    PinewickGame::TourStarChestKeyRefreshReq, PinewickGame::TourStarChestKeyRefreshRes, PinewickGame::TourStarDataReq,
    PinewickGame::TourStarDataRes, PinewickGame::UnlockTourChestReq, PinewickGame::UnlockTourChestRes,
    PinewickGame::UpgradeClubReq, PinewickGame::UpgradeClubRes, PinewickGame::UserDataLoadReq,
    PinewickGame::UserDataLoadRes, PinewickCommon::BuffType, PinewickCommon::ClubFittingUseCurrencyType,
    PinewickCommon::eClanMemberGrade, PinewickCommon::eClanMessageType, PinewickCommon::eJoinType,
    PinewickCommon::ePrimiumPassRewardType, PinewickCommon::ePrimiumPassType, PinewickCommon::FreeRewardType,
    PinewickCommon::GolfMessageType, PinewickCommon::PremiumQuestType, PinewickCommon::SocialFriendType,
    PinewickCommon::TicketKind, PinewickCommon::ZRGameMode, PinewickCommon::ZRItemType, PinewickCommon::ZRTourType,
    Ptr<PinewickCommon::GolfBaseMessage>, PinewickCommon::BallItem, PinewickCommon::BuyShopWeeklyPackageInfo,
    PinewickCommon::ChestItem, PinewickCommon::ClanChatSummary, PinewickCommon::ClanInvite,
    PinewickCommon::ClanJoinLimit, PinewickCommon::ClanMemberContribution, PinewickCommon::ClanRank,
    PinewickCommon::ClanSearchParamter, PinewickCommon::ClanSimpleInfo, PinewickCommon::ClubFittingOption,
    PinewickCommon::ClubFittingUseGoldResult, PinewickCommon::ClubItem, PinewickCommon::CombineClanRequireJoinAndPlayer,
    PinewickCommon::CompatibleClanMember, PinewickCommon::CompatibleClanRequireJoin,
    PinewickCommon::CreateClanParameter, PinewickCommon::DayWeekMission, PinewickCommon::Friend,
    PinewickCommon::FriendBattleHistory, PinewickCommon::FriendRoom, PinewickCommon::GameCurrencyResult,
    PinewickCommon::GemItem, PinewickCommon::GlobalPlayerRank, PinewickCommon::GlobalPlayerScore,
    PinewickCommon::GoldItem, PinewickCommon::GolfBagItem, PinewickCommon::GolfBagSlot, PinewickCommon::GolfBuff,
    PinewickCommon::GolfExpiredMessage, PinewickCommon::GolfTourRouletteJackpotMessage,
    PinewickCommon::HistoryShotConfiguration, PinewickCommon::MultiSelectedGachaBalls,
    PinewickCommon::NearpinChallengeBestPlayer, PinewickCommon::NearpinChallengeDayInfo,
    PinewickCommon::NearpinChallengeLevelInfo, PinewickCommon::NearpinChallengeRank,
    PinewickCommon::NearpinChallengeRankSummary, PinewickCommon::NearpinChallengeRecord,
    PinewickCommon::NearpinChallengeShortInfo, PinewickCommon::PhotoItem, PinewickCommon::PiggyBank,
    PinewickCommon::PinChest, PinewickCommon::PlayerProfile, PinewickCommon::PremiumPassBonusUsePoint,
    PinewickCommon::PremiumPassNextOpenSeason, PinewickCommon::PremiumPassSeason, PinewickCommon::PremiumPassTierReward,
    PinewickCommon::PremiumQuest, PinewickCommon::PremiumQuestRefresh, PinewickCommon::ProfileBattleHistory,
    PinewickCommon::RewardItem, PinewickCommon::SelectedGachaBall, PinewickCommon::ShotResult,
    PinewickCommon::SocialCongratulation, PinewickCommon::SpecialLoginStepRewards, PinewickCommon::tblClan,
    PinewickCommon::tblClanMemer, PinewickCommon::tblClanRequireJoin, PinewickCommon::TicketItem,
    PinewickCommon::TotalResult, PinewickCommon::Tournament, PinewickCommon::TournamentBuyStarRewardInfo,
    PinewickCommon::TournamentGrade, PinewickCommon::TournamentHistory, PinewickCommon::TournamentNextOpen,
    PinewickCommon::TournamentPass, PinewickCommon::TournamentPlayerRank, PinewickCommon::TournamentResult,
    PinewickCommon::TournamentRewardSeason, PinewickCommon::TournamentRoundResult, PinewickCommon::TournamentSeason,
    PinewickCommon::TournamentSeasonRankReward, PinewickCommon::TournamentStar,
    PinewickCommon::TournamentWorldBestPlayer, PinewickCommon::TourRoulette, PinewickCommon::TourRouletteRedDotInfo,
    PinewickCommon::TourRouletteRewardItem, PinewickCommon::TourStar, PinewickCommon::TourStarChestKey,
    PinewickCommon::TourTrophy, PinewickCommon::UserItem, PinewickCommon::UserItemSummary,
    PinewickCommon::UserPlayState, PinewickCommon::UserSocialDetail, PinewickCommon::ZRVector2,
    PinewickCommon::ZRVector3, PinewickCommon::Communication::eGCSyncType, PinewickCommon::Communication::ePlayerState,
    PinewickCommon::Communication::eSyncAlertType, PinewickCommon::Communication::eSyncType,
    PinewickCommon::Communication::ProtocolId, Ptr<PinewickCommon::Communication::Protocol>,
    PinewickCommon::Communication::AddFriendData, PinewickCommon::Communication::Alive,
    PinewickCommon::Communication::AuthA, PinewickCommon::Communication::AuthQ, PinewickCommon::Communication::EchoA,
    PinewickCommon::Communication::EchoQ, PinewickCommon::Communication::GCRelay, PinewickCommon::Communication::GCSync,
    PinewickCommon::Communication::HandshakeA, PinewickCommon::Communication::HandshakeQ,
    PinewickCommon::Communication::RoomEnterA, PinewickCommon::Communication::RoomEnterQ,
    PinewickCommon::Communication::RoomLeaveA, PinewickCommon::Communication::RoomLeaveQ,
    PinewickCommon::Communication::SetLocation, PinewickCommon::Communication::SyncAlert,
    PinewickCommon::Communication::SyncIn, PinewickCommon::Communication::SyncInitialize,
    PinewickCommon::Communication::SyncOut, PinewickCommon::Communication::SyncStateChange,
    PinewickRTNetClass::CAMERA_STATE, PinewickRTNetClass::CLUB_TYPE, PinewickRTNetClass::DRAG_STATE,
    PinewickRTNetClass::GOLF_DATA_ID, PinewickRTNetClass::GolfPlayState, PinewickRTNetClass::ParResult,
    PinewickRTNetClass::PlayCompleteType, PinewickRTNetClass::SHOT_TYPE, PinewickRTNetClass::TERRAIN_TYPE,
    PinewickRTNetClass::ZRCreateMode, PinewickRTNetClass::ZREmoticonType, PinewickRTNetClass::ZRPlayMode,
    Ptr<PinewickRTNetClass::GolfDataBase>, PinewickRTNetClass::AckSetupShot,
    PinewickRTNetClass::CameraStateAimBeginDrag, PinewickRTNetClass::CameraStateAimDrag,
    PinewickRTNetClass::CameraStateAimDragUpdate, PinewickRTNetClass::CameraStateAimEndDrag,
    PinewickRTNetClass::CameraStateAimEnter, PinewickRTNetClass::CameraStateAimPinch,
    PinewickRTNetClass::CameraStateAimRotate, PinewickRTNetClass::CameraStateAimSecondEnter,
    PinewickRTNetClass::CameraStateImpactBeginDrag, PinewickRTNetClass::CameraStateImpactDrag,
    PinewickRTNetClass::CameraStateImpactEndDrag, PinewickRTNetClass::CameraStateImpactEnter,
    PinewickRTNetClass::CameraStateImpactExit, PinewickRTNetClass::CameraStatePuttingBeginDrag,
    PinewickRTNetClass::CameraStatePuttingDrag, PinewickRTNetClass::CameraStatePuttingEndDrag,
    PinewickRTNetClass::CameraStatePuttingEnter, PinewickRTNetClass::CameraStatePuttingExit,
    PinewickRTNetClass::CameraSync, PinewickRTNetClass::CastClubRandomOption, PinewickRTNetClass::ChangeBag,
    PinewickRTNetClass::ChangeBall, PinewickRTNetClass::EquipBag, PinewickRTNetClass::EquipBall,
    PinewickRTNetClass::GolfBuffResult, PinewickRTNetClass::GolfData, PinewickRTNetClass::HoleBestPlayer,
    PinewickRTNetClass::HoleStatistics, PinewickRTNetClass::NearpinChallengeGameResult,
    PinewickRTNetClass::NearpinChallengePlayerInfo, PinewickRTNetClass::NtAllLoadDone,
    PinewickRTNetClass::NtBallFlightSync, PinewickRTNetClass::NtChangeMaster,
    PinewickRTNetClass::NtDisconnectFromBattleServer, PinewickRTNetClass::NtEndGame, PinewickRTNetClass::NtEndTurn,
    PinewickRTNetClass::NtEnterInGamePlayer, PinewickRTNetClass::NtEnterRoomPlayer,
    PinewickRTNetClass::NtGolfBagSlotChoice, PinewickRTNetClass::NtHoleInfo,
    PinewickRTNetClass::NtInGamePlayerShotProcess, PinewickRTNetClass::NtLeaveRoomPlayer,
    PinewickRTNetClass::NtLeaveRoomPlayerInGame, PinewickRTNetClass::NtLoadDone, PinewickRTNetClass::NtLoadDonePlayer,
    PinewickRTNetClass::NtMoveWaitRoom, PinewickRTNetClass::NtPingState, PinewickRTNetClass::NtPlayComplete,
    PinewickRTNetClass::NtPopupMessage, PinewickRTNetClass::NtReconnectTryBattleServer,
    PinewickRTNetClass::NtReLoginGameServerDone, PinewickRTNetClass::NtRetireLimitCountdown,
    PinewickRTNetClass::NtScratchGiveInfo, PinewickRTNetClass::NtSetupShot, PinewickRTNetClass::NtShotLimitCountdown,
    PinewickRTNetClass::NtStartGame, PinewickRTNetClass::NtStrokeMoneyInfo, PinewickRTNetClass::NtTakeShotComplete,
    PinewickRTNetClass::NtWaitCountdown, PinewickRTNetClass::PhysicsInfo,
    PinewickRTNetClass::PlayerPingStateAndIngameTime, PinewickRTNetClass::PlayerTurnInfo,
    PinewickRTNetClass::ResultEquipItem, PinewickRTNetClass::RetireLimitTimeInfo, PinewickRTNetClass::RqCancelMatch,
    PinewickRTNetClass::RqCreateGameRoom, PinewickRTNetClass::RqJoinGameRoom, PinewickRTNetClass::RqLeaveGameRoom,
    PinewickRTNetClass::RqLoginGameServer, PinewickRTNetClass::RqPing, PinewickRTNetClass::RqQuickJoinGameRoom,
    PinewickRTNetClass::RqReadyGameRoom, PinewickRTNetClass::RqReLoginGameServer, PinewickRTNetClass::RqRoomChat,
    PinewickRTNetClass::RqStartCountdown, PinewickRTNetClass::RqStartGame, PinewickRTNetClass::RqUserBetting,
    PinewickRTNetClass::RqUserInfo, PinewickRTNetClass::RqWatchingTarget, PinewickRTNetClass::RsCancelMatch,
    PinewickRTNetClass::RsEnterGameServer, PinewickRTNetClass::RsGameRoomInfo, PinewickRTNetClass::RsJoinGameRoom,
    PinewickRTNetClass::RsLeaveGameRoom, PinewickRTNetClass::RsLoginGameServer, PinewickRTNetClass::RsPing,
    PinewickRTNetClass::RsReadyGameRoom, PinewickRTNetClass::RsReLoginGameServer,
    PinewickRTNetClass::RsReplyMatchingAcknowledge, PinewickRTNetClass::RsRoomChat, PinewickRTNetClass::RsStartGame,
    PinewickRTNetClass::RsUserBetting, PinewickRTNetClass::RsWatchingTarget,
    PinewickRTNetClass::ShotCompleteLimitTimeInfo, PinewickRTNetClass::SnChangeReadyState,
    PinewickRTNetClass::SnEnableGameStart, PinewickRTNetClass::SpinControl, PinewickRTNetClass::SwingInfo,
    PinewickRTNetClass::TournamentParams, PinewickRTNetClass::TournamentRoundInfo, PinewickRTNetClass::UserBettingRatio,
    PinewickRTNetClass::UserComboMissionResult, PinewickRTNetClass::UserDisplyInfo,
    PinewickRTNetClass::UserInGameMissionResult, PinewickRTNetClass::UserTourChestReward,
    PinewickRTNetClass::ZRBagItemInfo, PinewickRTNetClass::ZRChallengeStage, PinewickRTNetClass::ZRGameResult,
    PinewickRTNetClass::ZRPlayerInfo, PinewickRTNetClass::ZRTournamentHistory,
    PinewickRTNetClass::ZRTournamentRoundResult, PinewickRTNetClass::ZRUserItem, NorvikGame::ConsumptionState,
    NorvikGame::ProtocolId, NorvikGame::TransactionState, NorvikGame::VersionCheck, NorvikGame::WithdrawAction,
    NorvikGame::WithdrawState, Ptr<NorvikGame::Protocol>, Ptr<NorvikGame::ProtocolRes>, NorvikGame::AliveReq,
    NorvikGame::AliveRes, NorvikGame::ApnsRegisterReq, NorvikGame::ApnsRegisterRes, NorvikGame::AuthAppleIdReq,
    NorvikGame::AuthAppleIdRes, NorvikGame::AuthAppleReq, NorvikGame::AuthAppleRes, NorvikGame::AuthFacebookReq,
    NorvikGame::AuthFacebookRes, NorvikGame::AuthGoogleReq, NorvikGame::AuthGoogleRes, NorvikGame::AuthReq,
    NorvikGame::AuthRes, NorvikGame::AuthSteamReq, NorvikGame::AuthSteamRes, NorvikGame::ConsumeAppleReceiptReq,
    NorvikGame::ConsumeAppleReceiptRes, NorvikGame::ConsumeGoogleReceiptReq, NorvikGame::ConsumeGoogleReceiptRes,
    NorvikGame::ConsumeOneStoreReceiptReq, NorvikGame::ConsumeOneStoreReceiptRes, NorvikGame::ConsumeSamsungReceiptReq,
    NorvikGame::ConsumeSamsungReceiptRes, NorvikGame::CouponReq, NorvikGame::CouponRes, NorvikGame::ErrorRes,
    NorvikGame::EventItem, NorvikGame::EventListReq, NorvikGame::EventListRes, NorvikGame::FcmRegisterReq,
    NorvikGame::FcmRegisterRes, NorvikGame::FcmUnregisterReq, NorvikGame::FcmUnregisterRes,
    NorvikGame::GameCenterPlayer, NorvikGame::GameCenterSignature, NorvikGame::GoogleConsumedProduct,
    NorvikGame::GooglePurchasedProduct, NorvikGame::Handshake2Req, NorvikGame::Handshake2Res, NorvikGame::HandshakeReq,
    NorvikGame::HandshakeRes, NorvikGame::KeyCountReq, NorvikGame::KeyCountRes, NorvikGame::LogUrl,
    NorvikGame::LogVariable, NorvikGame::MaintenanceCheckReq, NorvikGame::MaintenanceCheckRes,
    NorvikGame::MaintenanceCheckV2Req, NorvikGame::MaintenanceCheckV2Res, NorvikGame::NoticeReq, NorvikGame::NoticeRes,
    NorvikGame::OneStorePurchasedProduct, NorvikGame::PlayerSummaries, NorvikGame::PlayerSummary,
    NorvikGame::ProtocolReq, NorvikGame::SamsungStorePurchasedProduct, NorvikGame::ShopProductInfo,
    NorvikGame::ShopProductListReq, NorvikGame::ShopProductListRes, NorvikGame::SteamFinalizeTransactionReq,
    NorvikGame::SteamFinalizeTransactionRes, NorvikGame::SteamInitTransactionReq, NorvikGame::SteamInitTransactionRes,
    NorvikGame::StoreKitTransaction, NorvikGame::Terms, NorvikGame::TermsConfirmReq, NorvikGame::TermsConfirmRes,
    NorvikGame::TermsKindVersion, NorvikGame::TermsListReq, NorvikGame::TermsListRes, NorvikGame::UpdateAdidReq,
    NorvikGame::UpdateAdidRes, NorvikGame::WithdrawReq, NorvikGame::WithdrawRes, Norvik::AccountType,
    Norvik::BannerType, Norvik::BlockType, Norvik::Language, Norvik::LinkOption, Norvik::MarketType, Norvik::OsType,
    Norvik::Result, Norvik::PurchasedInfo, ClientErrorMessage, ZRGameRoomState,
    std::vector<Maybe<PinewickRTNetClass::PlayerPingStateAndIngameTime>>,
    std::vector<Maybe<PinewickRTNetClass::UserBettingRatio>>,
    std::vector<Maybe<PinewickRTNetClass::UserInGameMissionResult>>,
    std::vector<Maybe<PinewickRTNetClass::UserTourChestReward>>, std::vector<Maybe<PinewickRTNetClass::ZRGameResult>>,
    OrderedMap<std::int32_t, Maybe<std::vector<std::int32_t>>>,
    OrderedMap<std::int32_t, Maybe<std::vector<Maybe<PinewickCommon::ClubFittingOption>>>>,
    OrderedMap<std::int32_t, Maybe<std::vector<Maybe<PinewickCommon::NearpinChallengeRecord>>>>,
    OrderedMap<std::int32_t, Maybe<std::vector<Maybe<PinewickCommon::RewardItem>>>>,
    OrderedMap<std::int32_t, std::int32_t>, OrderedMap<std::int32_t, Maybe<PinewickCommon::NearpinChallengeDayInfo>>,
    OrderedMap<std::int32_t, Maybe<PinewickCommon::NearpinChallengeLevelInfo>>,
    OrderedMap<std::int32_t, Maybe<PinewickCommon::SpecialLoginStepRewards>>,
    OrderedMap<std::int32_t, Maybe<PinewickCommon::TourStar>>,
    OrderedMap<std::int32_t, Maybe<PinewickCommon::TourTrophy>>,
    OrderedMap<std::int64_t, Maybe<PinewickCommon::ClanSimpleInfo>>,
    OrderedMap<std::int64_t, Maybe<PinewickCommon::UserSocialDetail>>,
    OrderedMap<std::int64_t, Maybe<PinewickRTNetClass::UserDisplyInfo>>, OrderedMap<std::string, std::int32_t>,
    OrderedMap<std::string, Maybe<std::string>>, std::vector<Vector3>,
    std::vector<Maybe<std::vector<Maybe<PinewickRTNetClass::ZRGameResult>>>>, std::vector<std::uint8_t>,
    std::vector<std::int32_t>, std::vector<std::int64_t>, std::vector<Maybe<NorvikGame::EventItem>>,
    std::vector<Maybe<NorvikGame::GoogleConsumedProduct>>, std::vector<Maybe<NorvikGame::GooglePurchasedProduct>>,
    std::vector<Maybe<NorvikGame::LogVariable>>, std::vector<Maybe<NorvikGame::OneStorePurchasedProduct>>,
    std::vector<Maybe<NorvikGame::SamsungStorePurchasedProduct>>, std::vector<Maybe<NorvikGame::ShopProductInfo>>,
    std::vector<Maybe<NorvikGame::StoreKitTransaction>>, std::vector<Maybe<NorvikGame::Terms>>,
    std::vector<Maybe<NorvikGame::TermsKindVersion>>, std::vector<Maybe<PinewickCommon::BallItem>>,
    std::vector<Maybe<PinewickCommon::BuyShopWeeklyPackageInfo>>, std::vector<Maybe<PinewickCommon::ChestItem>>,
    std::vector<Maybe<PinewickCommon::ClanChatSummary>>, std::vector<Maybe<PinewickCommon::ClanInvite>>,
    std::vector<Maybe<PinewickCommon::ClanRank>>, std::vector<Maybe<PinewickCommon::ClubFittingOption>>,
    std::vector<Maybe<PinewickCommon::ClubItem>>, std::vector<Maybe<PinewickCommon::CompatibleClanMember>>,
    std::vector<Maybe<PinewickCommon::CompatibleClanRequireJoin>>, std::vector<Maybe<PinewickCommon::DayWeekMission>>,
    std::vector<Maybe<PinewickCommon::Friend>>, std::vector<Maybe<PinewickCommon::FriendBattleHistory>>,
    std::vector<Maybe<PinewickCommon::FriendRoom>>, std::vector<Maybe<PinewickCommon::GemItem>>,
    std::vector<Maybe<PinewickCommon::GlobalPlayerRank>>, std::vector<Maybe<PinewickCommon::GlobalPlayerScore>>,
    std::vector<Maybe<PinewickCommon::GoldItem>>, std::vector<Maybe<PinewickCommon::GolfBagItem>>,
    std::vector<Ptr<PinewickCommon::GolfBaseMessage>>, std::vector<Maybe<PinewickCommon::GolfBuff>>,
    std::vector<Maybe<PinewickCommon::HistoryShotConfiguration>>,
    std::vector<Maybe<PinewickCommon::NearpinChallengeBestPlayer>>,
    std::vector<Maybe<PinewickCommon::NearpinChallengeRank>>,
    std::vector<Maybe<PinewickCommon::NearpinChallengeRecord>>, std::vector<Maybe<PinewickCommon::PhotoItem>>,
    std::vector<Maybe<PinewickCommon::PremiumPassBonusUsePoint>>,
    std::vector<Maybe<PinewickCommon::PremiumPassTierReward>>, std::vector<Maybe<PinewickCommon::PremiumQuest>>,
    std::vector<Maybe<PinewickCommon::PremiumQuestRefresh>>, std::vector<Maybe<PinewickCommon::ProfileBattleHistory>>,
    std::vector<Maybe<PinewickCommon::RewardItem>>, std::vector<Maybe<PinewickCommon::SelectedGachaBall>>,
    std::vector<Maybe<PinewickCommon::SocialCongratulation>>, std::vector<Maybe<PinewickCommon::tblClan>>,
    std::vector<Maybe<PinewickCommon::TicketItem>>, std::vector<Maybe<PinewickCommon::TournamentHistory>>,
    std::vector<Maybe<PinewickCommon::TournamentPlayerRank>>, std::vector<Maybe<PinewickCommon::TournamentResult>>,
    std::vector<Maybe<PinewickCommon::TournamentRoundResult>>, std::vector<Maybe<PinewickCommon::TournamentSeason>>,
    std::vector<Maybe<PinewickCommon::TournamentWorldBestPlayer>>,
    std::vector<Maybe<PinewickCommon::TourRouletteRewardItem>>, std::vector<Maybe<PinewickCommon::TourTrophy>>,
    std::vector<Maybe<PinewickCommon::UserItem>>, std::vector<Maybe<PinewickCommon::UserItemSummary>>,
    std::vector<Maybe<PinewickCommon::UserPlayState>>, std::vector<Maybe<PinewickCommon::UserSocialDetail>>,
    std::vector<Maybe<PinewickGame::Achievement>>, std::vector<Maybe<PinewickGame::ChallengeStage>>,
    std::vector<Maybe<PinewickGame::ChestBoxItem>>, std::vector<Maybe<PinewickGame::FreeChest>>,
    std::vector<Maybe<PinewickGame::FreeRewardCount>>, std::vector<Maybe<PinewickGame::LeaguePlayerRank>>,
    std::vector<Maybe<PinewickGame::Mail>>, std::vector<Maybe<PinewickGame::MyShotConfiguration>>,
    std::vector<Maybe<PinewickGame::NearpinRankReward>>, std::vector<Maybe<PinewickGame::PostTicketItem>>,
    std::vector<Maybe<PinewickGame::ShopCashProduct>>, std::vector<Maybe<PinewickGame::ShopPackageDeal>>,
    std::vector<Maybe<PinewickGame::ShopSpecialDealItem>>, std::vector<Maybe<PinewickGame::TourChest>>,
    std::vector<Maybe<PinewickRTNetClass::CastClubRandomOption>>,
    std::vector<Maybe<PinewickRTNetClass::GolfBuffResult>>, std::vector<Maybe<PinewickRTNetClass::HoleBestPlayer>>,
    std::vector<Maybe<PinewickRTNetClass::UserInGameMissionResult>>,
    std::vector<Maybe<PinewickRTNetClass::ZRBagItemInfo>>, std::vector<Maybe<PinewickRTNetClass::ZRChallengeStage>>,
    std::vector<Maybe<PinewickRTNetClass::ZRGameResult>>, std::vector<Maybe<PinewickRTNetClass::ZRPlayerInfo>>,
    std::vector<Maybe<PinewickRTNetClass::ZRTournamentHistory>>,
    std::vector<Maybe<PinewickRTNetClass::ZRTournamentRoundResult>>, std::vector<Maybe<PinewickRTNetClass::ZRUserItem>>,
    std::vector<Maybe<std::string>>, std::set<std::int32_t>, std::vector<std::int64_t>>;
static_assert(std::size(MessageTypes::Entries) == 781);

}  // namespace

const Formatter* PinewickResolver::GetFormatter(std::type_index type) {
  static const auto formatters = [] {
    std::unordered_map<std::type_index, const Formatter*> map;
    for (const Entry* entry : MessageTypes::Entries) map.emplace(*entry->Type, &entry->How);
    return map;
  }();
  const auto found = formatters.find(type);
  return found == formatters.end() ? nullptr : found->second;
}

}  // namespace Pinewick::Resolvers

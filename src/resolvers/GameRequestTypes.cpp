/*
 * Names the PinewickGame requests that can be written and read when their type is known only at
 * run time. The one function hands out a table of entries, each joining a type's identity to the
 * pair of functions that write and read its values. PinewickResolver walks the table during its
 * first lookup, together with those of the other five families, and files each entry under its
 * type. Nothing registers itself and nothing is filled in here at run time: the table is constant
 * data, made from the list of names. The includes are needed because writing and reading work on
 * the full definition of a type.
 */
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
#include "resolvers/TypeList.hpp"

namespace Pinewick::Resolvers {

// To make another request known to the resolver, its name goes into this list and the header that
// defines it among the includes. A type that no family names gets a null pointer from
// PinewickResolver::GetFormatter. The place in the list has no effect on the lookup, which goes by
// type, so alphabetical order only helps people to find a name. A name given twice would do no
// harm either: both places would point to the same entry, and the map keeps one. The span that
// comes back points to static storage, so the caller has nothing to free and may keep the entries'
// addresses.
Entries GameRequestTypes() {
  // All becomes an array with one pointer for each name: AchievementInfoReq gives
  // &entryOf<AchievementInfoReq> at index 0, AchievementRewardReq the one at index 1, and so on to
  // UserDataLoadReq at the end. The array takes its length from the list and the span takes it
  // from the array, so there is no count to keep in step. Naming a type also instantiates
  // Format<T>::Write and Format<T>::Read for it, so a type that lacks them stops the build and not
  // a lookup. The match is exact: Ptr<AliveReq> or a base class would be another key than AliveReq
  // and would need an entry of its own.
  return TypeList<
      PinewickGame::AchievementInfoReq, PinewickGame::AchievementRewardReq, PinewickGame::AliveReq,
      PinewickGame::ApplyClanReq, PinewickGame::BattleConnectReq, PinewickGame::BattleResultLoadReq,
      PinewickGame::BotSaveReq, PinewickGame::BuffInfosReq, PinewickGame::BuyClanItemReq, PinewickGame::BuyItemReq,
      PinewickGame::BuyPinChestReq, PinewickGame::BuyShopWeeklyPackageReq, PinewickGame::ChallengePlayerInfoReq,
      PinewickGame::ChallengeRewardReq, PinewickGame::ChangeClanMemberGradeReq, PinewickGame::ChangeClanOptionReq,
      PinewickGame::ChangeCountryReq, PinewickGame::ChangeNickNameReq, PinewickGame::ChangePhotoReq,
      PinewickGame::CheckClanNameReq, PinewickGame::ChoiceBallReq, PinewickGame::ChoiceGolfBagSlotReq,
      PinewickGame::ClanChatReq, PinewickGame::ClanLastSeasonMemberContributionReq, PinewickGame::ClanLeagueChangeReq,
      PinewickGame::ClanRankCheckReq, PinewickGame::ClanRanksReq, PinewickGame::ClanRequireJoinAcceptReq,
      PinewickGame::ClanSearchReq, PinewickGame::CountryChangeCountReq, PinewickGame::CreateClanReq,
      PinewickGame::CurrencyDetailReq, PinewickGame::FittingClubReq, PinewickGame::FreeRewardCountReq,
      PinewickGame::FriendBattleHistoryVsMeReq, PinewickGame::FriendConnectReq, PinewickGame::FriendDeleteReq,
      PinewickGame::FriendInviteAcceptReq, PinewickGame::FriendInviteTokenIssueReq, PinewickGame::FriendListReq,
      PinewickGame::FriendPlayStateReq, PinewickGame::FriendRewardsInfoReq, PinewickGame::GemUseEventInfosReq,
      PinewickGame::GemUseEventRewardReq, PinewickGame::GetBagStateReq, PinewickGame::GetClanChatReq,
      PinewickGame::GetClanInfoReq, PinewickGame::GetClanItemReq, PinewickGame::GetClanRequireJoinReq,
      PinewickGame::GetCommunityServerInfoReq, PinewickGame::GetCouponRewardReq, PinewickGame::GetFreeAdRewardReq,
      PinewickGame::GetFreeBaseRewardReq, PinewickGame::GetFreeFacebookRewardReq, PinewickGame::GetFriendRankReq,
      PinewickGame::GetFriendsRewardItemReq, PinewickGame::GetGlobalRankReq, PinewickGame::GetItemFreeChestReq,
      PinewickGame::GetItemPinChestReq, PinewickGame::GetItemTourChestReq, PinewickGame::GetItemTourStarChestReq,
      PinewickGame::GetItemTrophyChestReq, PinewickGame::GetLeagueRankDivisionReq, PinewickGame::GetLeagueRankResultReq,
      PinewickGame::GetMyClanGradeReq, PinewickGame::GetRewardShopWeeklyPackageReq,
      PinewickGame::GetShopWeeklyPackageReq, PinewickGame::HandshakeReq, PinewickGame::HistoryShotListReq,
      PinewickGame::HistoryShotReplayDataReq, PinewickGame::InviteClanAnswerReq, PinewickGame::InviteClanReq,
      PinewickGame::KickClanMemberReq, PinewickGame::LeagueUpdateGradeReq, PinewickGame::LeaveClanReq,
      PinewickGame::MailItemReceiveReq, PinewickGame::MailListReq, PinewickGame::MessageAlarmReq,
      PinewickGame::MissionComboClearByCurrencyReq, PinewickGame::MissionComboInfoReq,
      PinewickGame::MissionComboRewardReq, PinewickGame::MissionDailyRewardReq, PinewickGame::MissionWeeklyRewardReq,
      PinewickGame::MonthlyLoginRewardInfoReq, PinewickGame::MonthlyLoginRewardItemReceiveReq,
      PinewickGame::MyShotAdditionReq, PinewickGame::MyShotDeletionReq, PinewickGame::MyShotListReq,
      PinewickGame::MyShotRenameReq, PinewickGame::MyShotReplayDataReq, PinewickGame::NearpinChallengeBestPlayersReq,
      PinewickGame::NearpinChallengeInfoReq, PinewickGame::NearpinChallengePlayerRecordReq,
      PinewickGame::NearpinChallengePlayRewardReq, PinewickGame::NearpinChallengeRankRewardReq,
      PinewickGame::NearpinChallengeRanksReq, PinewickGame::PlayerProfileReq, PinewickGame::PremiumPassBuyReq,
      PinewickGame::PremiumPassDataReq, PinewickGame::PremiumPassPointBuyReq, PinewickGame::PremiumPassQuestRefreshReq,
      PinewickGame::PremiumPassSeasonReq, PinewickGame::PremiumPassTierRewardItemReq, PinewickGame::ProtocolReq,
      PinewickGame::RewardCongratulationReq, PinewickGame::SaveModeOpenDisplayReq, PinewickGame::SetGolfBagClubReq,
      PinewickGame::ShopBeginnerPackageBuyReq, PinewickGame::ShopCashProductsToReceiveReq,
      PinewickGame::ShopProductBuyReq, PinewickGame::ShopProductsReq, PinewickGame::ShopSpecialDealBuyReq,
      PinewickGame::ShopSpecialDealResetReq, PinewickGame::ShopSpecialGoldBuyReq, PinewickGame::ShopTourDealBuyReq,
      PinewickGame::ShortUserDataLoadReq, PinewickGame::SocialDetailMultipleReq, PinewickGame::SocialDetailReq,
      PinewickGame::SocialFriendAddReq, PinewickGame::SpecialLoginEventInfoReq, PinewickGame::SpecialLoginRewardReq,
      PinewickGame::TournamentJoinReq, PinewickGame::TournamentOtherPlayerInfoReq, PinewickGame::TournamentPlayInfoReq,
      PinewickGame::TournamentRankRewardReq, PinewickGame::TournamentRewardReq, PinewickGame::TournamentWorldBestReq,
      PinewickGame::TourRouletteCumulativeAmountReq, PinewickGame::TourRouletteGetAdRewardReq,
      PinewickGame::TourRouletteGetTryRewardReq, PinewickGame::TourRouletteInfoReq, PinewickGame::TourRoulettePlayReq,
      PinewickGame::TourRouletteRedDotInfoReq, PinewickGame::TourRouletteRewardResetReq,
      PinewickGame::TourStarChestKeyRefreshReq, PinewickGame::TourStarDataReq, PinewickGame::UnlockTourChestReq,
      PinewickGame::UpgradeClubReq, PinewickGame::UserDataLoadReq>::All;
}

}  // namespace Pinewick::Resolvers

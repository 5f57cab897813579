/*
 * Gathers the answer types of the PinewickGame protocol into one Entries value. There is no logic
 * here: a long list of types goes to the TypeList template, and its All is the result. Requests
 * have no place in the list, and each name in it ends in Res. The names are written with their
 * namespace, because NorvikGame has a HandshakeRes, an AliveRes and an ErrorRes too, and those are
 * different types. The protocol headers are included above so that the names are declared before
 * the template is given them.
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

// Takes no input, and which types it covers is settled when the program is compiled. To add an
// answer, put its name into the list and, if needed, include the header that declares it. A
// misspelt name stops the build, because nothing declares it. A forgotten one does not: the file
// still compiles, and the list given to TypeList just lacks that type. So a new answer calls for a
// look at this list, as the compiler gives no reminder. When an answer is removed, its name has to
// leave the list together with its declaration.
Entries GameAnswerTypes() {
  // All is reached through the type itself, so no TypeList object is made. The names are in
  // alphabetical order without regard to case, which makes a missing or double entry easy to spot.
  // NearpinChallengePlayerRecordRes stands before NearpinChallengePlayRewardRes, because after the
  // common part one goes on with e and the other with R. In the same way TournamentWorldBestRes
  // comes before TourRouletteCumulativeAmountRes, n being before R. The ending counts as well:
  // InviteClanAnswerRes comes before InviteClanRes, because A is before R.
  return TypeList<
      PinewickGame::AchievementInfoRes, PinewickGame::AchievementRewardRes, PinewickGame::AliveRes,
      PinewickGame::ApplyClanRes, PinewickGame::BattleConnectRes, PinewickGame::BattleResultLoadRes,
      PinewickGame::BotSaveRes, PinewickGame::BuffInfosRes, PinewickGame::BuyClanItemRes, PinewickGame::BuyItemRes,
      PinewickGame::BuyPinChestRes, PinewickGame::BuyShopWeeklyPackageRes, PinewickGame::ChallengePlayerInfoRes,
      PinewickGame::ChallengeRewardRes, PinewickGame::ChangeClanMemberGradeRes, PinewickGame::ChangeClanOptionRes,
      PinewickGame::ChangeCountryRes, PinewickGame::ChangeNickNameRes, PinewickGame::ChangePhotoRes,
      PinewickGame::CheckClanNameRes, PinewickGame::ChoiceBallRes, PinewickGame::ChoiceGolfBagSlotRes,
      PinewickGame::ClanChatRes, PinewickGame::ClanLastSeasonMemberContributionRes, PinewickGame::ClanLeagueChangeRes,
      PinewickGame::ClanRankCheckRes, PinewickGame::ClanRanksRes, PinewickGame::ClanRequireJoinAcceptRes,
      PinewickGame::ClanSearchRes, PinewickGame::CountryChangeCountRes, PinewickGame::CreateClanRes,
      PinewickGame::CurrencyDetailRes, PinewickGame::ErrorRes, PinewickGame::FittingClubRes,
      PinewickGame::FreeRewardCountRes, PinewickGame::FriendBattleHistoryVsMeRes,
      PinewickGame::FriendBattleInviteAnserRes, PinewickGame::FriendConnectRes, PinewickGame::FriendDeleteRes,
      PinewickGame::FriendInviteAcceptRes, PinewickGame::FriendInviteTokenIssueRes, PinewickGame::FriendListRes,
      PinewickGame::FriendPlayStateRes, PinewickGame::FriendRewardsInfoRes, PinewickGame::GemUseEventInfosRes,
      PinewickGame::GemUseEventRewardRes, PinewickGame::GetBagStateRes, PinewickGame::GetClanChatRes,
      PinewickGame::GetClanInfoRes, PinewickGame::GetClanItemRes, PinewickGame::GetClanRequireJoinRes,
      PinewickGame::GetCommunityServerInfoRes, PinewickGame::GetCouponRewardRes, PinewickGame::GetFreeAdRewardRes,
      PinewickGame::GetFreeBaseRewardRes, PinewickGame::GetFreeFacebookRewardRes, PinewickGame::GetFriendRankRes,
      PinewickGame::GetFriendsRewardItemRes, PinewickGame::GetGlobalRankRes, PinewickGame::GetItemFreeChestRes,
      PinewickGame::GetItemPinChestRes, PinewickGame::GetItemTourChestRes, PinewickGame::GetItemTourStarChestRes,
      PinewickGame::GetItemTrophyChestRes, PinewickGame::GetLeagueRankDivisionRes, PinewickGame::GetLeagueRankResultRes,
      PinewickGame::GetMyClanGradeRes, PinewickGame::GetRewardShopWeeklyPackageRes,
      PinewickGame::GetShopWeeklyPackageRes, PinewickGame::HandshakeRes, PinewickGame::HistoryShotListRes,
      PinewickGame::HistoryShotReplayDataRes, PinewickGame::InviteClanAnswerRes, PinewickGame::InviteClanRes,
      PinewickGame::KickClanMemberRes, PinewickGame::LeagueUpdateGradeRes, PinewickGame::LeaveClanRes,
      PinewickGame::MailItemReceiveRes, PinewickGame::MailListRes, PinewickGame::MessageAlarmRes,
      PinewickGame::MissionComboClearByCurrencyRes, PinewickGame::MissionComboInfoRes,
      PinewickGame::MissionComboRewardRes, PinewickGame::MissionDailyRewardRes, PinewickGame::MissionWeeklyRewardRes,
      PinewickGame::MonthlyLoginRewardInfoRes, PinewickGame::MonthlyLoginRewardItemReceiveRes,
      PinewickGame::MyShotAdditionRes, PinewickGame::MyShotDeletionRes, PinewickGame::MyShotListRes,
      PinewickGame::MyShotRenameRes, PinewickGame::MyShotReplayDataRes, PinewickGame::NearpinChallengeBestPlayersRes,
      PinewickGame::NearpinChallengeInfoRes, PinewickGame::NearpinChallengePlayerRecordRes,
      PinewickGame::NearpinChallengePlayRewardRes, PinewickGame::NearpinChallengeRankRewardRes,
      PinewickGame::NearpinChallengeRanksRes, PinewickGame::PlayerProfileRes, PinewickGame::PremiumPassBuyRes,
      PinewickGame::PremiumPassDataRes, PinewickGame::PremiumPassPointBuyRes, PinewickGame::PremiumPassQuestRefreshRes,
      PinewickGame::PremiumPassSeasonRes, PinewickGame::PremiumPassTierRewardItemRes,
      PinewickGame::RewardCongratulationRes, PinewickGame::SaveModeOpenDisplayRes, PinewickGame::SetGolfBagClubRes,
      PinewickGame::ShopBeginnerPackageBuyRes, PinewickGame::ShopCashProductsToReceiveRes,
      PinewickGame::ShopProductBuyRes, PinewickGame::ShopProductsRes, PinewickGame::ShopSpecialDealBuyRes,
      PinewickGame::ShopSpecialDealResetRes, PinewickGame::ShopSpecialGoldBuyRes, PinewickGame::ShopTourDealBuyRes,
      PinewickGame::ShortUserDataLoadRes, PinewickGame::SocialDetailMultipleRes, PinewickGame::SocialDetailRes,
      PinewickGame::SocialFriendAddRes, PinewickGame::SpecialLoginEventInfoRes, PinewickGame::SpecialLoginRewardRes,
      PinewickGame::TournamentJoinRes, PinewickGame::TournamentOtherPlayerInfoRes, PinewickGame::TournamentPlayInfoRes,
      PinewickGame::TournamentRankRewardRes, PinewickGame::TournamentRewardRes, PinewickGame::TournamentWorldBestRes,
      PinewickGame::TourRouletteCumulativeAmountRes, PinewickGame::TourRouletteGetAdRewardRes,
      PinewickGame::TourRouletteGetTryRewardRes, PinewickGame::TourRouletteInfoRes, PinewickGame::TourRoulettePlayRes,
      PinewickGame::TourRouletteRedDotInfoRes, PinewickGame::TourRouletteRewardResetRes,
      PinewickGame::TourStarChestKeyRefreshRes, PinewickGame::TourStarDataRes, PinewickGame::UnlockTourChestRes,
      PinewickGame::UpgradeClubRes, PinewickGame::UserDataLoadRes>::All;
}

}  // namespace Pinewick::Resolvers

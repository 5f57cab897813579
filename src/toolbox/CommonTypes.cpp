/*
 * Gathers the protocol types from the common and community headers into one compile-time list and
 * returns it as Entries. The list runs from single types, through the ones held by Ptr, to the
 * maps, vectors and the one set built from them. Nothing is computed from input and nothing is
 * remembered between calls. Changing what callers receive therefore means changing the template
 * arguments, together with the includes that declare them.
 */
#include "protocol/ClientErrorMessage.hpp"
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
#include "toolbox/TypeList.hpp"

namespace Pinewick::Resolvers {

// Each container is named with its exact key, element and wrapper types, since the compiler treats
// every different spelling of these as a different type. For example, an OrderedMap from
// std::int32_t to std::int32_t says nothing about one from std::string to std::int32_t, so both
// are written out. When a message gains a container with a new combination, look for precisely
// that combination here, not merely for its element type.
Entries CommonTypes() {
  // Nested containers are listed from the outside and the inside. The map from std::int32_t to a
  // list of RewardItem is one argument, the vector of Maybe<RewardItem> that it holds is another,
  // and RewardItem itself is a third. The same goes for ClubFittingOption and
  // NearpinChallengeRecord, so keep the three together when one of them changes. Maybe marks the
  // places where a value can be absent: in these maps both the list under a key and a single
  // element of it. GolfBaseMessage and Communication::Protocol appear through Ptr, and the vector
  // of GolfBaseMessage holds that same Ptr form without a Maybe. Vectors of plain numbers and of
  // Vector3 have no Maybe either.
  return TypeList<
      PinewickCommon::BuffType, PinewickCommon::ClubFittingUseCurrencyType, PinewickCommon::eClanMemberGrade,
      PinewickCommon::eClanMessageType, PinewickCommon::eJoinType, PinewickCommon::ePrimiumPassRewardType,
      PinewickCommon::ePrimiumPassType, PinewickCommon::FreeRewardType, PinewickCommon::GolfMessageType,
      PinewickCommon::PremiumQuestType, PinewickCommon::SocialFriendType, PinewickCommon::TicketKind,
      PinewickCommon::ZRGameMode, PinewickCommon::ZRItemType, PinewickCommon::ZRTourType,
      Ptr<PinewickCommon::GolfBaseMessage>, PinewickCommon::BallItem, PinewickCommon::BuyShopWeeklyPackageInfo,
      PinewickCommon::ChestItem, PinewickCommon::ClanChatSummary, PinewickCommon::ClanInvite,
      PinewickCommon::ClanJoinLimit, PinewickCommon::ClanMemberContribution, PinewickCommon::ClanRank,
      PinewickCommon::ClanSearchParamter, PinewickCommon::ClanSimpleInfo, PinewickCommon::ClubFittingOption,
      PinewickCommon::ClubFittingUseGoldResult, PinewickCommon::ClubItem,
      PinewickCommon::CombineClanRequireJoinAndPlayer, PinewickCommon::CompatibleClanMember,
      PinewickCommon::CompatibleClanRequireJoin, PinewickCommon::CreateClanParameter, PinewickCommon::DayWeekMission,
      PinewickCommon::Friend, PinewickCommon::FriendBattleHistory, PinewickCommon::FriendRoom,
      PinewickCommon::GameCurrencyResult, PinewickCommon::GemItem, PinewickCommon::GlobalPlayerRank,
      PinewickCommon::GlobalPlayerScore, PinewickCommon::GoldItem, PinewickCommon::GolfBagItem,
      PinewickCommon::GolfBagSlot, PinewickCommon::GolfBuff, PinewickCommon::HistoryShotConfiguration,
      PinewickCommon::MultiSelectedGachaBalls, PinewickCommon::NearpinChallengeBestPlayer,
      PinewickCommon::NearpinChallengeDayInfo, PinewickCommon::NearpinChallengeLevelInfo,
      PinewickCommon::NearpinChallengeRank, PinewickCommon::NearpinChallengeRankSummary,
      PinewickCommon::NearpinChallengeRecord, PinewickCommon::NearpinChallengeShortInfo, PinewickCommon::PhotoItem,
      PinewickCommon::PiggyBank, PinewickCommon::PinChest, PinewickCommon::PlayerProfile,
      PinewickCommon::PremiumPassBonusUsePoint, PinewickCommon::PremiumPassNextOpenSeason,
      PinewickCommon::PremiumPassSeason, PinewickCommon::PremiumPassTierReward, PinewickCommon::PremiumQuest,
      PinewickCommon::PremiumQuestRefresh, PinewickCommon::ProfileBattleHistory, PinewickCommon::RewardItem,
      PinewickCommon::SelectedGachaBall, PinewickCommon::ShotResult, PinewickCommon::SocialCongratulation,
      PinewickCommon::SpecialLoginStepRewards, PinewickCommon::tblClan, PinewickCommon::tblClanMemer,
      PinewickCommon::tblClanRequireJoin, PinewickCommon::TicketItem, PinewickCommon::TotalResult,
      PinewickCommon::Tournament, PinewickCommon::TournamentBuyStarRewardInfo, PinewickCommon::TournamentGrade,
      PinewickCommon::TournamentHistory, PinewickCommon::TournamentNextOpen, PinewickCommon::TournamentPass,
      PinewickCommon::TournamentPlayerRank, PinewickCommon::TournamentResult, PinewickCommon::TournamentRewardSeason,
      PinewickCommon::TournamentRoundResult, PinewickCommon::TournamentSeason,
      PinewickCommon::TournamentSeasonRankReward, PinewickCommon::TournamentStar,
      PinewickCommon::TournamentWorldBestPlayer, PinewickCommon::TourRoulette, PinewickCommon::TourRouletteRedDotInfo,
      PinewickCommon::TourRouletteRewardItem, PinewickCommon::TourStar, PinewickCommon::TourStarChestKey,
      PinewickCommon::TourTrophy, PinewickCommon::UserItem, PinewickCommon::UserItemSummary,
      PinewickCommon::UserPlayState, PinewickCommon::UserSocialDetail, PinewickCommon::ZRVector2,
      PinewickCommon::ZRVector3, PinewickCommon::Communication::eGCSyncType,
      PinewickCommon::Communication::ePlayerState, PinewickCommon::Communication::eSyncAlertType,
      PinewickCommon::Communication::eSyncType, PinewickCommon::Communication::ProtocolId,
      Ptr<PinewickCommon::Communication::Protocol>, PinewickCommon::Communication::AddFriendData, ClientErrorMessage,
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
      OrderedMap<std::int64_t, Maybe<PinewickCommon::UserSocialDetail>>, OrderedMap<std::string, std::int32_t>,
      OrderedMap<std::string, Maybe<std::string>>, std::vector<Vector3>, std::vector<std::uint8_t>,
      std::vector<std::int32_t>, std::vector<std::int64_t>, std::vector<Maybe<PinewickCommon::BallItem>>,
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
      std::vector<Maybe<std::string>>, std::set<std::int32_t>, std::vector<std::int64_t>>::All;
}

}  // namespace Pinewick::Resolvers

/*
 * Gathers the PinewickGame types into one compile-time list and returns it as Entries. The single
 * function only passes on the All member that TypeList forms from its arguments, so the result is
 * the same for each call and depends on nothing but the list as written.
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
#include "protocol/game/ChestRecords.hpp"
#include "protocol/game/Events.hpp"
#include "protocol/game/FreeRewards.hpp"
#include "protocol/game/Friends.hpp"
#include "protocol/game/MailRecords.hpp"
#include "protocol/game/MissionRecords.hpp"
#include "protocol/game/NearpinRecords.hpp"
#include "protocol/game/PlayState.hpp"
#include "protocol/game/ProtocolId.hpp"
#include "protocol/game/ShopRecords.hpp"
#include "protocol/game/Shots.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "toolbox/TypeList.hpp"

namespace Pinewick::Resolvers {

// A record that also travels in a list needs two arguments, the record and the vector of its
// Maybe. Mail, for example, is listed both ways, whereas GemUseEvent is listed only as a single
// record. The vectors' records are all present by themselves as well.
Entries GameRecordTypes() {
  // Protocol and ProtocolRes are listed through Ptr, but ProtocolReq and
  // FriendBattleInviteAnserRes, at the end after the vectors, are listed bare. Ptr<T> and T are
  // different types, so swapping one form for the other changes which type is listed, even though
  // the name inside stays the same.
  return TypeList<
      PinewickGame::MailBoxTab, PinewickGame::PlayState, PinewickGame::PriceType, PinewickGame::ProtocolId,
      PinewickGame::Result, PinewickGame::TextFormat, Ptr<PinewickGame::Protocol>, Ptr<PinewickGame::ProtocolRes>,
      PinewickGame::Achievement, PinewickGame::BuyItem, PinewickGame::Challenge, PinewickGame::ChallengeNextOpen,
      PinewickGame::ChallengePlayerInfo, PinewickGame::ChallengeSeason, PinewickGame::ChallengeStage,
      PinewickGame::ChestBoxItem, PinewickGame::ComboMission, PinewickGame::FreeChest, PinewickGame::FreeRewardCount,
      PinewickGame::GemUseEvent, PinewickGame::League, PinewickGame::LeagueDivision, PinewickGame::LeagueGrade,
      PinewickGame::LeaguePlayerRank, PinewickGame::LeagueResultRank, PinewickGame::LeagueSeason,
      PinewickGame::LeagueSeasonChange, PinewickGame::LeagueView, PinewickGame::Mail, PinewickGame::MyShotConfiguration,
      PinewickGame::MyShotDeletionResult, PinewickGame::NearpinChallengeParameter, PinewickGame::NearpinRankReward,
      PinewickGame::OpenedChest, PinewickGame::PostItem, PinewickGame::PostTicketItem, PinewickGame::ShopCashProduct,
      PinewickGame::ShopPackageDeal, PinewickGame::ShopSpecialDealInfo, PinewickGame::ShopSpecialDealItem,
      PinewickGame::TourChest, PinewickGame::TourPot, std::vector<Maybe<PinewickGame::Achievement>>,
      std::vector<Maybe<PinewickGame::ChallengeStage>>, std::vector<Maybe<PinewickGame::ChestBoxItem>>,
      std::vector<Maybe<PinewickGame::FreeChest>>, std::vector<Maybe<PinewickGame::FreeRewardCount>>,
      std::vector<Maybe<PinewickGame::LeaguePlayerRank>>, std::vector<Maybe<PinewickGame::Mail>>,
      std::vector<Maybe<PinewickGame::MyShotConfiguration>>, std::vector<Maybe<PinewickGame::NearpinRankReward>>,
      std::vector<Maybe<PinewickGame::PostTicketItem>>, std::vector<Maybe<PinewickGame::ShopCashProduct>>,
      std::vector<Maybe<PinewickGame::ShopPackageDeal>>, std::vector<Maybe<PinewickGame::ShopSpecialDealItem>>,
      std::vector<Maybe<PinewickGame::TourChest>>, PinewickGame::FriendBattleInviteAnserRes,
      PinewickGame::ProtocolReq>::All;
}

}  // namespace Pinewick::Resolvers

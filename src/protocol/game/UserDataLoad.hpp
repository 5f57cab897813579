#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Nearpin.hpp"
#include "protocol/common/PlayerProfile.hpp"
#include "protocol/common/Social.hpp"
#include "protocol/common/Tournaments.hpp"
#include "protocol/common/Tours.hpp"
#include "protocol/game/ChallengeRecords.hpp"
#include "protocol/game/LeagueRecords.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

// Everything about the player.
struct UserDataLoadReq : Request<701> {};

struct UserDataLoadRes : Response<701> {
  std::int64_t Suid = 0;
  Maybe<PinewickCommon::UserSocialDetail> UserDetail;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  std::int32_t TrophyMax = 0;  // highest count ever; opens the tours
  Maybe<OrderedMap<std::int32_t, Maybe<PinewickCommon::TourTrophy>>> TourTrophys;  // by tour
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  Maybe<std::vector<Maybe<PinewickCommon::GolfBagItem>>> GolfBag;
  Maybe<PinewickCommon::PinChest> PinSlot;
  Maybe<::PinewickGame::League> League;
  bool Reconnect = false;                                   // the player still belongs to a running match
  PinewickCommon::ClubFittingOptionMap ClubFittingOptions;  // by club
  Maybe<::PinewickGame::Challenge> Challenge;
  Maybe<PinewickCommon::Tournament> Tournament;
  bool HasTournamentReward = false;  // a rank reward waits
  std::int32_t NewMailCount = 0;
  std::int32_t ChoiceBall = 0;
  std::int32_t NicknameChangeCount = 0;
  Maybe<PinewickCommon::TotalResult> TotalTourResultSummary;
  std::int32_t TutorialStep = 0;                                               // 3: finished
  Maybe<OrderedMap<std::int32_t, Maybe<PinewickCommon::TourStar>>> TourStars;  // by tour
  Maybe<PinewickCommon::TourStarChestKey> TourStarChestKey;
  std::int32_t ModeOpenDisplayNo = 0;  // the player's flags
  Maybe<std::string> ConnectCountry;   // from where the player connects
  Maybe<PinewickCommon::GolfBagSlot> GolfBagSlot;
  Maybe<PinewickCommon::NearpinChallengeShortInfo> NearpinChallenge;
  Maybe<PinewickCommon::PiggyBank> PiggyBank;
  Maybe<std::vector<Maybe<PinewickCommon::TicketItem>>> TicketItems;
  Maybe<PinewickCommon::TourRouletteRedDotInfo> TourRouletteRedDotInfo;

  FIELDS_OF(ProtocolRes, Suid, UserDetail, Gold, Gem, TrophyMax, TourTrophys, Inventory, GolfBag, PinSlot, League,
            Reconnect, ClubFittingOptions, Challenge, Tournament, HasTournamentReward, NewMailCount, ChoiceBall,
            NicknameChangeCount, TotalTourResultSummary, TutorialStep, TourStars, TourStarChestKey, ModeOpenDisplayNo,
            ConnectCountry, GolfBagSlot, NearpinChallenge, PiggyBank, TicketItems, TourRouletteRedDotInfo)
};

// What is needed before the home scene exists.
struct ShortUserDataLoadReq : Request<716> {};

// The one answer whose id is unset until it is read.
struct ShortUserDataLoadRes : ProtocolRes {
  static constexpr int UnionKey = 716;
  static constexpr ::PinewickGame::ProtocolId Id{UnionKey};

  std::int64_t Suid = 0;
  std::int32_t ClientBitFlags = 0;  // the player's flags
  Maybe<PinewickCommon::UserSocialDetail> UserDetail;
  bool Reconnect = false;      // the player still belongs to a running match
  std::int32_t TrophyMax = 0;  // highest count ever
  Maybe<OrderedMap<std::int32_t, Maybe<PinewickCommon::TourStar>>> TourStars;  // by tour
  Maybe<PinewickCommon::TicketItem> TourStarChestKey;  // counts only if the ticket is of that kind

  FIELDS_OF(ProtocolRes, Suid, ClientBitFlags, UserDetail, Reconnect, TrophyMax, TourStars, TourStarChestKey)
};

}  // namespace PinewickGame

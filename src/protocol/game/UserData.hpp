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
#include "protocol/game/Challenge.hpp"
#include "protocol/game/League.hpp"
#include "protocol/game/Protocol.hpp"

// The player, as the server keeps it.
namespace PinewickGame {

// Everything about the player.
struct UserDataLoadReq : Request<ProtocolId::UserDataLoad> {};

struct UserDataLoadRes : Response<ProtocolId::UserDataLoad> {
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
struct ShortUserDataLoadReq : Request<ProtocolId::ShortUserDataLoad> {};

// Alone in leaving its id unset until it is read.
struct ShortUserDataLoadRes : ProtocolRes {
  static constexpr auto Id = ::PinewickGame::ProtocolId::ShortUserDataLoad;
  static constexpr int UnionKey = int(Id);

  std::int64_t Suid = 0;
  std::int32_t ClientBitFlags = 0;  // the player's flags
  Maybe<PinewickCommon::UserSocialDetail> UserDetail;
  bool Reconnect = false;      // the player still belongs to a running match
  std::int32_t TrophyMax = 0;  // highest count ever
  Maybe<OrderedMap<std::int32_t, Maybe<PinewickCommon::TourStar>>> TourStars;  // by tour
  Maybe<PinewickCommon::TicketItem> TourStarChestKey;  // counts only if it is that kind of ticket

  FIELDS_OF(ProtocolRes, Suid, ClientBitFlags, UserDetail, Reconnect, TrophyMax, TourStars, TourStarChestKey)
};

// The player's totals after a match that gave rewards.
struct BattleResultLoadReq : Request<ProtocolId::BattleResultLoad> {
  std::int32_t Tour = 0;

  FIELDS_OF(Protocol, Tour)
};

struct BattleResultLoadRes : Response<ProtocolId::BattleResultLoad> {
  std::int64_t Suid = 0;
  std::int32_t Gem = 0;
  std::int64_t Gold = 0;
  std::int32_t TrophyMax = 0;                                                       // highest count ever
  Maybe<OrderedMap<std::int32_t, Maybe<PinewickCommon::TourTrophy>>> TourTrophies;  // by tour; absent: unchanged
  Maybe<PinewickCommon::PinChest> PinChest;                                         // absent: unchanged

  FIELDS_OF(ProtocolRes, Suid, Gem, Gold, TrophyMax, TourTrophies, PinChest)
};

struct CurrencyDetailReq : Request<ProtocolId::CurrencyDetail> {};

// The balances, split into what was given and what was paid for: a balance is the sum of both.
struct CurrencyDetailRes : Response<ProtocolId::CurrencyDetail> {
  std::int64_t FreeGold = 0;
  std::int64_t Gold = 0;  // paid for
  std::int32_t FreeGem = 0;
  std::int32_t Gem = 0;  // paid for

  FIELDS_OF(ProtocolRes, FreeGold, Gold, FreeGem, Gem)
};

struct TourStarDataReq : Request<ProtocolId::TourStarData> {};

struct TourStarDataRes : Response<ProtocolId::TourStarData> {
  Maybe<OrderedMap<std::int32_t, Maybe<PinewickCommon::TourStar>>> TourStars;  // by tour
  Maybe<PinewickCommon::TourStarChestKey> TourStarChestKey;

  FIELDS_OF(ProtocolRes, TourStars, TourStarChestKey)
};

// Keeps the player's flags on the server.
struct SaveModeOpenDisplayReq : Request<ProtocolId::SaveModeOpenDisplay> {
  std::int32_t DisplayNo = 0;  // all flags

  FIELDS_OF(Protocol, DisplayNo)
};

struct SaveModeOpenDisplayRes : Response<ProtocolId::SaveModeOpenDisplay> {
  std::int32_t DisplayNo = 0;  // all flags

  FIELDS_OF(ProtocolRes, DisplayNo)
};

struct TourStarChestKeyRefreshReq : Request<ProtocolId::TourStarChestKeyRefresh> {};

struct TourStarChestKeyRefreshRes : Response<ProtocolId::TourStarChestKeyRefresh> {
  Maybe<PinewickCommon::TourStarChestKey> TourStarChestKey;  // absent: unchanged

  FIELDS_OF(ProtocolRes, TourStarChestKey)
};

}  // namespace PinewickGame

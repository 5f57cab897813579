/*
 * Carries the premium pass: its state, the purchase of points or of a pass, quest refreshes, tier
 * rewards and seasons. PremiumPassDataRes holds the full lists, while the answers to a refresh or
 * a claim bring single entries of the same types, which a client can merge into them. The current
 * and the next season come separately, through PremiumPassSeasonRes.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/PremiumPass.hpp"
#include "protocol/game/Protocol.hpp"

namespace PinewickGame {

struct PremiumPassDataReq : Request<1221> {};

struct PremiumPassDataRes : Response<1221> {
  std::int32_t TotalPoint = 0;
  // Test it bit by bit: comparing it with a single pass fails for a player who holds both.
  PinewickCommon::ePrimiumPassType PremiumPassState{};                       // bits: both passes can be held
  Maybe<std::vector<Maybe<PinewickCommon::PremiumPassTierReward>>> Rewards;  // already taken
  Maybe<std::vector<Maybe<PinewickCommon::PremiumQuestRefresh>>> Refreshes;
  Maybe<std::vector<Maybe<PinewickCommon::PremiumQuest>>> Quests;
  std::int32_t OpenUnlockTour = 0;
  std::int32_t RewardGroup = 0;  // chooses the rows of the tier table
  Maybe<std::vector<Maybe<PinewickCommon::PremiumPassBonusUsePoint>>>
      BonusUsePoints;  // spent on rewards past the last tier

  FIELDS_OF(ProtocolRes, TotalPoint, PremiumPassState, Rewards, Refreshes, Quests, OpenUnlockTour, RewardGroup,
            BonusUsePoints)
};

struct PremiumPassPointBuyReq : Request<1222> {
  // The default 0 names no row, so the sender has to set it.
  std::int32_t PassPointIdx = 0;  // place in the table, from 1

  FIELDS_OF(Protocol, PassPointIdx)
};

struct PremiumPassPointBuyRes : Response<1222> {
  std::int32_t Gem = 0;
  std::int32_t TotalPoint = 0;

  FIELDS_OF(ProtocolRes, Gem, TotalPoint)
};

struct PremiumPassBuyReq : Request<1223> {
  std::int32_t ShopIdx = 0;

  FIELDS_OF(Protocol, ShopIdx)
};

struct PremiumPassBuyRes : Response<1223> {
  std::int32_t Gem = 0;
  std::int32_t ShopIdx = 0;
  // The default 0 means that a key is due now, so an answer that leaves the timer alone has to set
  // a negative value such as -1.
  std::int32_t ChestKeyRemainTime = 0;  // seconds until the next key; below 0: unchanged

  FIELDS_OF(ProtocolRes, Gem, ShopIdx, ChestKeyRemainTime)
};

struct PremiumPassQuestRefreshReq : Request<1224> {
  PinewickCommon::PremiumQuestType QuestType{};
  std::int32_t SlotId = 0;

  FIELDS_OF(Protocol, QuestType, SlotId)
};

struct PremiumPassQuestRefreshRes : Response<1224> {
  Maybe<PinewickCommon::PremiumQuestRefresh> Refresh;
  Maybe<PinewickCommon::PremiumQuest> Quest;
  std::int32_t Gem = 0;

  FIELDS_OF(ProtocolRes, Refresh, Quest, Gem)
};

struct PremiumPassTierRewardItemReq : Request<1225> {
  std::int32_t Tier = 0;
  PinewickCommon::ePrimiumPassRewardType RewardStep{};

  FIELDS_OF(Protocol, Tier, RewardStep)
};

struct PremiumPassTierRewardItemRes : Response<1225> {
  Maybe<PinewickCommon::ChestItem> ChestItem;
  Maybe<std::vector<Maybe<PinewickCommon::UserItem>>> Inventory;
  std::int64_t Gold = 0;
  std::int32_t Gem = 0;
  // An entry of the kind in PremiumPassDataRes::Rewards, as BonusUsePoint is one of the kind in
  // BonusUsePoints. Either can be empty, so test each on its own.
  Maybe<PinewickCommon::PremiumPassTierReward> TierReward;
  Maybe<PinewickCommon::PremiumPassBonusUsePoint> BonusUsePoint;

  FIELDS_OF(ProtocolRes, ChestItem, Inventory, Gold, Gem, TierReward, BonusUsePoint)
};

struct PremiumPassSeasonReq : Request<1226> {};

struct PremiumPassSeasonRes : Response<1226> {
  // Either season can be missing without the other, so test Current and Next apart.
  Maybe<PinewickCommon::PremiumPassSeason> Current;
  Maybe<PinewickCommon::PremiumPassNextOpenSeason> Next;
  std::int32_t PlayerLastSeason = 0;  // in which the player took part last

  FIELDS_OF(ProtocolRes, Current, Next, PlayerLastSeason)
};

}  // namespace PinewickGame

/*
 * Keeps a season of points, passes and rewards for the player, and quests that bring points. The
 * season number comes from the clock alone and no timer ends it, so whatever reads or changes the
 * season's points first calls TurnSeason, which mails rewards not yet taken and clears the last
 * season's state. Earn, bought points and finished quests raise PassPoints while isOpen().
 * takeTier then decides, for both the request handler and the mail, whether a reward is still to
 * be had, and records it. Quests follow periods of their own, which quests() renews when it is
 * called.
 */
#include "peers/game/PremiumPass.hpp"

#include <algorithm>
#include <array>

#include "peers/game/Calendar.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/Players.hpp"
#include "protocol/battle/SwingInfo.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "protocol/game/Result.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;
using PinewickRTNetClass::TERRAIN_TYPE;

namespace {

// A season of the premium pass lasts four weeks.
constexpr std::int64_t SeasonLength = 28 * Day;
constexpr std::int64_t LastDay = Day;  // on this day nothing is won any more, and rewards can still be taken
// Counted from the clock's zero, so the season changes at the same moment for all players.
std::int32_t season() { return std::int32_t(now() / SeasonLength); }
std::int32_t untilNextSeason() { return std::int32_t(SeasonLength - now() % SeasonLength); }

// The order is fixed by the callers, who turn the track bits 1, 2 and 4 into the places 0, 1 and 2
// by halving them.
std::array<Reward, 3> rewardsOf(const golf::TbPremiumPass& tier) {
  return {Reward{REWARD_TYPE(tier.RewardType1), tier.RewardSubtype1, tier.RewardValue1},
          Reward{REWARD_TYPE(tier.RewardType2), tier.RewardSubtype2, tier.RewardValue2},
          Reward{REWARD_TYPE(tier.RewardType3), tier.RewardSubtype3, tier.RewardValue3}};
}

constexpr std::size_t QuestsOfAKind = 2;

struct QuestKind {
  PremiumQuestType Type;
  std::int64_t Length;  // seconds until there are other quests
  std::int32_t Times;   // how often the quest has to be done
};
// quests() keeps each kind at its place in this list, so a changed order makes it draw the moved
// kinds anew. Premium quests last exactly as long as a season and change together with it.
constexpr QuestKind QuestKinds[] = {
    {PremiumQuestType::Daily, Day, 1}, {PremiumQuestType::Weekly, Week, 3}, {PremiumQuestType::Premium, 28 * Day, 5}};

bool fulfils(const golf::TbMission& mission, const BattleWorld::Shot& shot) {
  enum { HoleIn = 1, Drive = 2, Strike = 5, Putt = 7, Approach = 8 };  // kinds of missions
  const PinewickRTNetClass::SwingInfo& swing = shot.Swing;
  const bool isPutt = swing.startTerrain == TERRAIN_TYPE::GREEN;
  const bool isLost = swing.shotType == PinewickRTNetClass::SHOT_TYPE::OB;
  switch (mission.MissionType) {
    case HoleIn:
      // MissionValue is relative to par: with -1, the third shot holed on a par 4 fulfils it, and
      // the fourth does not.
      return swing.holeIn && shot.Number - shot.Par <= mission.MissionValue;
    case Drive:
      return shot.Length() >= float(mission.MissionValue);
    case Strike:
      return ComboMissionShots::IsPerfect(swing);
    case Putt:
      return isPutt && swing.holeIn && shot.Length() >= float(mission.MissionValue);
    case Approach:
      return !isPutt && !isLost && shot.ToPin <= float(mission.MissionValue);
    default:
      return false;
  }
}

}  // namespace

// --- The season

bool PremiumPass::isOpen() const { return untilNextSeason() > LastDay; }

std::int32_t PremiumPass::MoreGold() {
  TurnSeason();
  return isOpen() ? _tables.PassEffects.MoreGold(_player.Passes) : 0;
}

void PremiumPass::TurnSeason() {
  if (_player.PassSeason == season()) return;
  // Has to come before the lines below, which clear the points, passes and marks that mailRewards
  // reads. A PassSeason of 0 means that there was no season before.
  if (_player.PassSeason != 0) mailRewards();
  _player.PassSeason = season();
  _player.PassPoints = 0;
  _player.Passes = ePrimiumPassType::NONE;
  _player.PassRewards.clear();
  _player.PassBonusPoints.clear();
}

// Sends the rewards that the player has won and not taken by mail.
void PremiumPass::mailRewards() {
  const auto* tiers = _tables.Passes.GetPremiumPassDataByRewardGroup(_player.HighestTour());
  if (!tiers) return;
  std::vector<Reward> waiting;
  for (const auto& [number, tier] : *tiers) {
    for (const std::int32_t track : {1, 2, 4}) {
      // Track 1 is free. Doubling moves the pass bits onto the tracks 2 and 4: Passes 1 gives 2,
      // which opens track 2, and Passes 3 gives 6, which opens both.
      const bool isOwned = track == 1 || (Number(_player.Passes) * 2 & track) != 0;
      PremiumPassTierRewardItemReq request;
      request.Tier = number;
      request.RewardStep = ePrimiumPassRewardType(track);
      PremiumPassTierRewardItemRes taken;
      // takeTier records what it gives, so it comes last, after the checks. An ordinary tier ends
      // the loop at its second call; a repeating one goes on until its bonus points are spent.
      while (isOwned && _player.PassPoints >= tier->PassPointTotal && takeTier(*tier, request, taken)) {
        waiting.push_back(rewardsOf(*tier)[std::size_t(track / 2)]);
      }
    }
  }
  if (!waiting.empty()) _player.Mail("SEASON", waiting);
}

void PremiumPass::Answer(GameRules& rules) {
  rules.On<PremiumPassSeasonReq, PremiumPassSeasonRes>([this](const auto&, auto& answer) {
    TurnSeason();
    const std::int32_t left = untilNextSeason();
    const std::int32_t number =
        season() - std::int32_t(_players.Begun() / SeasonLength) + 1;  // the first player's first one is 1
    // The time told leaves out the last day: ten days before the next season it says nine, and on
    // the last day 0.
    answer.Current = PremiumPassSeason{number, std::max(left - std::int32_t(LastDay), 0), _player.HighestTour()};
    const bool hasPlayed = isOpen() || _player.PassPoints > 0 || _player.Passes != ePrimiumPassType::NONE;
    answer.PlayerLastSeason = number - !hasPlayed;
    if (!isOpen()) answer.Next = PremiumPassNextOpenSeason{number + 1, left};
  });
  rules.On<PremiumPassDataReq, PremiumPassDataRes>([this](const auto&, auto& answer) {
    TurnSeason();
    answer.TotalPoint = _player.PassPoints;
    answer.PremiumPassState = _player.Passes;
    answer.Rewards = listOf(_player.PassRewards);
    answer.BonusUsePoints = listOf(_player.PassBonusPoints);
    answer.RewardGroup = _player.HighestTour();
    tellQuests(answer);
  });
  answerQuests(rules);
  rules.On<PremiumPassPointBuyReq, PremiumPassPointBuyRes>([this](const auto& asked, auto& answer) {
    const auto row = FindRow(_tables.PassPoints, asked.PassPointIdx);
    TurnSeason();
    if (!row || !isOpen()) return void(answer.Result = Result::PremiumPassNeedToRefresh);
    answer.Result = _player.Pay(row->PassPointPrice, PriceType::Gem);
    if (answer.Result == Result::OK) _player.PassPoints += row->PassPointValue;
    answer.Gem = _player.Gem;
    answer.TotalPoint = _player.PassPoints;
  });
  rules.On<PremiumPassBuyReq, PremiumPassBuyRes>([this](const auto& asked, auto& answer) {
    const auto item = FindRow(_tables.Shop, asked.ShopIdx);
    if (!item) return void(answer.Result = Result::ShopProductNotExist);
    TurnSeason();
    if (!_player.TakePaid(asked.ShopIdx))
      answer.Result = _player.Pay(std::int32_t(item->PriceValue), PriceType(item->PriceType));
    if (answer.Result != Result::OK) return;
    _player.StarChestKeys();  // first gives out the keys that have come at the old pace
    // Passes are bits, so one bought later joins the earlier one: 1 and 2 make 3.
    _player.Passes = ePrimiumPassType(Number(_player.Passes) | item->SubCategoryIdX);
    // The wait for the next key can only become shorter here; one that ends sooner than the new
    // KeySeconds() stays.
    _player.NextKey = std::min(_player.NextKey, now() + _player.KeySeconds());
    answer.Gem = _player.Gem;
    answer.ShopIdx = asked.ShopIdx;
    const bool hasAll = _player.Keys >= _tables.Balance.TOUR_BOX_KEY_MAX;
    answer.ChestKeyRemainTime = hasAll ? -1 : secondsUntil(_player.NextKey);
  });
  rules.On<PremiumPassTierRewardItemReq, PremiumPassTierRewardItemRes>([this](const auto& asked, auto& answer) {
    TurnSeason();
    const auto* tiers = _tables.Passes.GetPremiumPassDataByRewardGroup(_player.HighestTour());
    const auto tier = tiers ? FindRow(*tiers, asked.Tier) : nullptr;
    const std::int32_t track = Number(asked.RewardStep);
    const bool isFree = asked.RewardStep == ePrimiumPassRewardType::BASIC;
    const bool isOwned = isFree || (Number(_player.Passes) * 2 & track) != 0;
    // This local isOpen hides the method of that name: it asks whether the tier is reached and its
    // track owned, not about the season, so rewards can be taken on the last day.
    const bool isOpen = tier && isOwned && _player.PassPoints >= tier->PassPointTotal;
    // A missing tier, a track not owned, too few points and a reward already taken all get the
    // same result. takeTier has recorded the reward before Grant gives it out.
    if (!isOpen || !takeTier(*tier, asked, answer)) return void(answer.Result = Result::PremiumPassRewardAlreadyGet);
    _player.Grant(rewardsOf(*tier)[std::size_t(track / 2)], answer.ChestItem.Emplace());
    _player.TellGoods(answer);
  });
}

bool PremiumPass::takeTier(const golf::TbPremiumPass& tier, const PremiumPassTierRewardItemReq& asked,
                           PremiumPassTierRewardItemRes& answer) {
  return tier.RepeatReward ? spendBonus(asked.RewardStep, answer) : markTier(asked, answer);
}

bool PremiumPass::markTier(const PremiumPassTierRewardItemReq& asked, PremiumPassTierRewardItemRes& answer) {
  const auto known = std::ranges::find(_player.PassRewards, asked.Tier, &PremiumPassTierReward::Tier);
  PremiumPassTierReward& taken =
      known != _player.PassRewards.end() ? *known : _player.PassRewards.emplace_back(PremiumPassTierReward{asked.Tier});
  // RewardStep gathers the tracks taken as bits: with 1 taken, 4 makes it 5, and asking for 1
  // again fails.
  if ((Number(taken.RewardStep) & Number(asked.RewardStep)) != 0) return false;
  taken.RewardStep = ePrimiumPassRewardType(Number(taken.RewardStep) | Number(asked.RewardStep));
  answer.TierReward = taken;
  return true;
}

// Spends points beyond the last tier, which buy its reward again.
bool PremiumPass::spendBonus(ePrimiumPassRewardType track, PremiumPassTierRewardItemRes& answer) {
  const TbPremiumPassEx& passes = _tables.Passes;
  const std::int32_t group = _player.HighestTour();
  const auto known = std::ranges::find(_player.PassBonusPoints, track, &PremiumPassBonusUsePoint::RewardType);
  PremiumPassBonusUsePoint& used = known != _player.PassBonusPoints.end()
                                       ? *known
                                       : _player.PassBonusPoints.emplace_back(PremiumPassBonusUsePoint{track});
  const std::int32_t points = std::min(_player.PassPoints, passes.GetMaxPointIncludeBonus(group, track));
  const std::int32_t step = passes.GetPassPoint(group);
  // PassPoints stay as they are; only UsePoint grows, for each track on its own. With a last tier
  // at 1,000, a step of 100, 200 used and 1,350 points, 150 are left: one more reward is given,
  // and then 50 are too few.
  if (points - passes.GetMaxPoint(group) - used.UsePoint < step) return false;
  used.UsePoint += step;
  answer.TierReward = PremiumPassTierReward{(passes.GetPremiumPassDataByRewardGroup(group)->end() - 1)->Key};
  answer.BonusUsePoint = used;
  return true;
}

// --- What brings points

void PremiumPass::Earn(std::int32_t points) {
  // Without this, the first points of a new season would count for the last one and be cleared
  // with it.
  TurnSeason();
  if (isOpen()) _player.PassPoints += points;
}

void PremiumPass::EndShot(const BattleWorld::Shot& shot) {
  TurnSeason();
  for (KeptQuests& kind : quests()) {
    for (PremiumQuest& quest : kind.Quests) {
      if (!isOpen()) break;
      const auto row = FindRow(_tables.Quests, quest.QuestId);
      const auto mission = row ? FindRow(_tables.MatchMissions, row->MissionId) : nullptr;
      const bool needsPass = quest.QuestType == PremiumQuestType::Premium && _player.Passes == ePrimiumPassType::NONE;
      // A finished quest is passed over, so the points below are paid once, at the step that
      // reaches MaxCount.
      if (!mission || needsPass || quest.Count >= quest.MaxCount || !fulfils(*mission, shot)) continue;
      if (++quest.Count == quest.MaxCount) _player.PassPoints += quest.RewardPoint;
    }
  }
}

// --- Quests

PremiumQuest PremiumPass::drawQuest(const KeptQuests& kind, std::int32_t slot) const {
  const auto& [type, length, times] = *std::ranges::find(QuestKinds, kind.Type, &QuestKind::Type);
  std::vector<Ptr<golf::TbPremiumMission>> others;
  for (const auto& [id, row] : _tables.Quests) {
    const bool isThere = std::ranges::count(kind.Quests, id, &PremiumQuest::QuestId) > 0;
    // Leaving out the quests that the kind already holds keeps the slots different and makes a
    // refresh bring another quest.
    if (row->PremiumMissionType == Number(type) && !isThere) others.push_back(row);
  }
  if (others.empty()) return {};
  // The choice is fixed by the period and the refreshes, not by chance: in period 10 after one
  // refresh, 11 % 4 takes the last of four rows.
  const golf::TbPremiumMission& row = *others[std::size_t(kind.Period + kind.Refreshes) % others.size()];
  return {type, slot, row.PremiumMissionIdX, 0, times, row.PassPoint};
}

std::vector<KeptQuests>& PremiumPass::quests() {
  _player.Quests.resize(std::size(QuestKinds));
  for (std::size_t i = 0; i < std::size(QuestKinds); ++i) {
    KeptQuests& kept = _player.Quests[i];
    const std::int64_t period = now() / QuestKinds[i].Length;
    if (kept.Period == period && kept.Type == QuestKinds[i].Type) continue;
    // Starting from only the type and period drops old progress and refreshes. The loop below
    // needs the period set, and adds each quest before drawing the next, so that drawQuest sees
    // it.
    kept = {QuestKinds[i].Type, period};
    for (std::size_t slot = 1; slot <= QuestsOfAKind; ++slot) {
      const PremiumQuest quest = drawQuest(kept, std::int32_t(slot));
      if (quest.QuestId != 0) kept.Quests.push_back(quest);
    }
  }
  return _player.Quests;
}

static PremiumQuestRefresh refreshOf(const KeptQuests& kind) {
  const std::int64_t length = std::ranges::find(QuestKinds, kind.Type, &QuestKind::Type)->Length;
  return {kind.Type, kind.Refreshes + 1, std::int32_t(length - now() % length)};
}

void PremiumPass::tellQuests(PremiumPassDataRes& answer) {
  answer.Quests.Emplace();
  answer.Refreshes.Emplace();
  for (const KeptQuests& kind : quests()) {
    answer.Refreshes->push_back(refreshOf(kind));
    for (const PremiumQuest& quest : kind.Quests) answer.Quests->push_back(quest);
  }
}

// Adds the rules for quests. In each period the first change of a quest is free.
void PremiumPass::answerQuests(GameRules& rules) {
  rules.On<PremiumPassQuestRefreshReq, PremiumPassQuestRefreshRes>([this](const auto& asked, auto& answer) {
    const auto kind = std::ranges::find(quests(), asked.QuestType, &KeptQuests::Type);
    if (kind == _player.Quests.end() || !isOpen()) return void(answer.Result = Result::PremiumPassQuestInvalidSlot);
    const auto quest = std::ranges::find(kind->Quests, asked.SlotId, &PremiumQuest::SlotId);
    const PremiumQuest other = drawQuest(*kind, asked.SlotId);
    // Finished quests stay, so a slot brings its points once in a period.
    if (quest == kind->Quests.end() || other.QuestId == 0 || quest->Count >= quest->MaxCount) {
      return void(answer.Result = Result::PremiumPassQuestInvalidSlot);
    }
    // The count is kept for the kind, so a refresh of one slot makes the next one cost gems for
    // the other slot too.
    const std::int32_t price = kind->Refreshes == 0 ? 0 : _tables.Balance.PREMIUM_PASS_MISSION_REFRESH_PRICE2;
    answer.Result = _player.Pay(price, PriceType::Gem);
    answer.Gem = _player.Gem;
    if (answer.Result != Result::OK) return;
    // Only after payment, so that a refused one leaves quest and count unchanged.
    ++kind->Refreshes;
    *quest = other;
    answer.Quest = other;
    answer.Refresh = refreshOf(*kind);
  });
}

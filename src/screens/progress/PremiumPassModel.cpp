/*
 * Keeps the client's copy of the premium pass in step with the server and answers questions about
 * it. The season reply sets the state of the pass and, if there is a season for this player, asks
 * for the data reply, which fills _data. The replies to purchases, taken rewards and refreshed
 * quests then patch that copy in place, and WhenChanged tells listeners to read again. The tier
 * queries combine _data with the tier table, so until the data reply has come there are no tiers,
 * none is reached and no rewards are counted.
 */
#include "screens/progress/PremiumPassModel.hpp"

#include <algorithm>

#include "engine/Time.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/PremiumPass.hpp"

using namespace PinewickGame;
using golf::TbPremiumPass;
using PinewickCommon::PremiumPassBonusUsePoint;
using PinewickCommon::PremiumPassTierReward;
using Track = PremiumPassModel::Track;

namespace {

Ptr<const TbPremiumPassEx> passes() { return TheTables().TbPremiumPassEx(); }

// An absent list is created first, so the record is kept in any case. Empty entries are passed
// over by the search, so isSame is only called on entries that hold a value, and only the first
// match is overwritten.
template <class T, class Same>
void replaceOrAdd(Maybe<std::vector<Maybe<T>>>& list, const T& record, Same isSame) {
  if (!list) list = std::vector<Maybe<T>>();
  const auto old = std::ranges::find_if(*list, [&](const Maybe<T>& one) { return one && isSame(*one); });
  if (old != list->end()) {
    *old = record;
  } else {
    list->push_back(record);
  }
}

}  // namespace

PremiumPassModel::PremiumPassModel() = default;
PremiumPassModel::~PremiumPassModel() = default;

void PremiumPassModel::Refresh() { ClientNetworkManager::RequestPremiumPassSeasonReq(); }

void PremiumPassModel::OnInstance() {
  PersonalUserData& user = TheUser();
  _subscriptions += Replies<PremiumPassSeasonRes>().Subscribe([this, &user](const auto& reply) {
    if (!reply.IsOk()) return;
    const auto numberOf = [](const PremiumPassSeasonRes& answer) { return answer.Current.OrEmpty().Season; };
    // _season still holds the previous reply here, so the comparison must come before the
    // assignment below. The very first reply does not count as a new season, because there is
    // nothing to compare it with.
    const bool isNext = _season && numberOf(*_season) != numberOf(*reply.Message);
    _season = reply.Message;
    user.PremiumPassState = StateOf(*_season);
    const bool isThere = user.PremiumPassState != PremiumPassState::CommingSoon;
    // Without this, the points and passes of the earlier season would stay on show until new data
    // arrives, and if there is no season to show, no data is asked for that could replace them.
    if (isNext || !isThere) {
      // Nothing of the last one is worth anything now.
      _data = nullptr;
      user.PremiumPassType = Pass::NONE;
    }
    // Asked after each season reply, also when the season is the same, so Refresh renews the
    // points and rewards as well.
    if (isThere) ClientNetworkManager::RequestPremiumPassDataReq();
    WhenChanged.Raise();
  });
  _subscriptions += Replies<PremiumPassDataRes>().Subscribe([this, &user](const auto& reply) {
    if (!reply.IsOk()) return;
    _data = reply.Message;
    // Set only here, not when points are bought. If this reply says 1000 and a purchase raises
    // TotalPoint to 1200, IsReached goes by 1200 while Earned still counts bonus rewards from
    // 1000.
    _bonusFrom = _data->TotalPoint;
    for (const PinewickCommon::PremiumQuestRefresh& quests : Present(_data->Refreshes)) noteEnd(quests);
    user.PremiumPassType = _data->PremiumPassState;
    WhenChanged.Raise();
  });
  _subscriptions += Replies<PremiumPassPointBuyRes>().Subscribe([this, &user](const auto& reply) {
    if (!reply.IsOk()) return;
    user.Gem = reply.Message->Gem;
    // The reply carries the new total, not the amount bought, so it is assigned and not added.
    if (_data) _data->TotalPoint = reply.Message->TotalPoint;
    WhenChanged.Raise();
  });
  _subscriptions += Replies<PremiumPassBuyRes>().Subscribe([this, &user](const auto& reply) {
    if (!reply.IsOk()) return;
    user.AddPremiumPassType(PassOf(reply.Message->ShopIdx));
    // Owns reads _data and not the user's record, so the new pass has to be copied over before
    // listeners are told.
    if (_data) _data->PremiumPassState = user.PremiumPassType;
    WhenChanged.Raise();
  });
  _subscriptions += Replies<PremiumPassTierRewardItemRes>().Subscribe([this](const auto& reply) {
    if (reply.IsOk()) take(*reply.Message);
  });
  _subscriptions += Replies<PremiumPassQuestRefreshRes>().Subscribe([this, &user](const auto& reply) {
    if (!reply.IsOk() || !reply.Message->Quest || !reply.Message->Refresh || !_data) return;
    const PinewickCommon::PremiumQuest& quest = *reply.Message->Quest;
    // A quest is matched by type and slot together, a refresh record by type alone. So one quest
    // is exchanged while the others of its type stay, and each type keeps one refresh record.
    replaceOrAdd(_data->Quests, quest,
                 [&](const auto& one) { return one.QuestType == quest.QuestType && one.SlotId == quest.SlotId; });
    replaceOrAdd(_data->Refreshes, *reply.Message->Refresh,
                 [&](const auto& one) { return one.QuestType == quest.QuestType; });
    noteEnd(*reply.Message->Refresh);
    user.Gem = reply.Message->Gem;
    WhenChanged.Raise();
  });
}

// The server sends the seconds that are left. They are stored as a moment on the Time::Real clock,
// so QuestTime can give the rest later without a new reply: 90 seconds received at 100 become 190,
// and asking at 130 gives 60.
void PremiumPassModel::noteEnd(const PinewickCommon::PremiumQuestRefresh& quests) {
  _questEnds[quests.QuestType] = Time::Real() + TimeSpan::FromSeconds(quests.EndSec);
}
bool PremiumPassModel::DoesQuest(PinewickCommon::PremiumQuestType type) const {
  if (!_data || TheUser().PremiumPassState != PremiumPassState::Open) return false;
  // Quests of the type Premium also need a pass; for the other types an open season with loaded
  // data is enough.
  return type != PinewickCommon::PremiumQuestType::Premium || _data->PremiumPassState != Pass::NONE;
}
TimeSpan PremiumPassModel::QuestTime(PinewickCommon::PremiumQuestType type) const {
  const TimeSpan* end = _questEnds.Find(type);
  // Goes below zero once the end has passed. A type for which no end was noted gives an empty
  // span.
  return end ? *end - Time::Real() : TimeSpan();
}

void PremiumPassModel::take(const PremiumPassTierRewardItemRes& answer) {
  TheUser().Gold = answer.Gold;
  TheUser().Gem = answer.Gem;
  if (!_data || !answer.TierReward) return;
  const PremiumPassTierReward& taken = *answer.TierReward;
  // The new record takes the place of the old one for this tier, so from now on its RewardStep
  // alone decides which tracks IsTaken reports as taken.
  replaceOrAdd(_data->Rewards, taken, [&](const auto& one) { return one.Tier == taken.Tier; });
  const auto* tiers = Tiers();
  const auto tier = tiers ? FindRow(*tiers, taken.Tier) : nullptr;
  // Only an answer to the last tier, which repeats, says how many points were used.
  if (const auto& used = answer.BonusUsePoint; used && tier && tier->RepeatReward) {
    replaceOrAdd(_data->BonusUsePoints, *used, [&](const auto& one) { return one.RewardType == used->RewardType; });
  }
  WhenChanged.Raise();
}

// --- Seasons and passes

// After the end of a season its players can still take their rewards.
PremiumPassState PremiumPassModel::StateOf(const PremiumPassSeasonRes& season) {
  if (!season.Current) return PremiumPassState::CommingSoon;
  // A ClosedSec of 1 or more means that the season runs. Below that the player's last season
  // decides: with season 7 closed, a player whose PlayerLastSeason is 7 can still open the pass,
  // while one with 6 sees it as coming soon.
  if (season.Current->ClosedSec >= 1) return PremiumPassState::Open;
  const bool tookPart = season.PlayerLastSeason == season.Current->Season;
  return tookPart ? PremiumPassState::OpenButSeasonCloesed : PremiumPassState::CommingSoon;
}

// Tells only 1500 apart and takes every other index for FLATINUM, so it must be given the index of
// a pass.
PremiumPassModel::Pass PremiumPassModel::PassOf(std::int32_t shopIndex) {
  constexpr std::int32_t gold = 1500;
  return shopIndex == gold ? Pass::GOLD : Pass::FLATINUM;
}

bool PremiumPassModel::Owns(Track track) const {
  if (track == Track::BASIC) return true;
  const Pass pass = track == Track::GOLD ? Pass::GOLD : Pass::FLATINUM;
  // The passes are tested as bits, so a state with both bits set owns both paid tracks. Before the
  // data has come only the free track is owned.
  return _data && (Number(_data->PremiumPassState) & Number(pass)) != 0;
}

// --- Tiers

const Table<TbPremiumPass>* PremiumPassModel::Tiers() const {
  const auto table = passes();
  // A result that is not null also proves that the table and _data are there. IsComplete and
  // BonusOf rely on that check before they dereference either.
  return table && _data ? table->GetPremiumPassDataByRewardGroup(_data->RewardGroup) : nullptr;
}

Reward PremiumPassModel::RewardOf(const TbPremiumPass& tier, Track track) {
  switch (track) {
    case Track::GOLD:
      return {REWARD_TYPE(tier.RewardType2), tier.RewardSubtype2, tier.RewardValue2};
    case Track::FLATINUM:
      return {REWARD_TYPE(tier.RewardType3), tier.RewardSubtype3, tier.RewardValue3};
    default:
      return {REWARD_TYPE(tier.RewardType1), tier.RewardSubtype1, tier.RewardValue1};
  }
}

bool PremiumPassModel::IsReached(const TbPremiumPass& tier) const {
  return _data && _data->TotalPoint >= tier.PassPointTotal;
}

bool PremiumPassModel::IsTaken(const TbPremiumPass& tier, Track track) const {
  if (!_data) return false;
  if (tier.RepeatReward) {
    // The repeating tier goes by used points and not by its record in Rewards. It is taken once
    // the limit of the track is used up; a track with a limit of 0 does not count as taken.
    const Bonus bonus = BonusOf(track);
    return bonus.Most > 0 && bonus.Taken >= bonus.Most;
  }
  // There is one record for each tier, and its RewardStep has a bit for each track. If the bits of
  // BASIC and GOLD are set, FLATINUM is still to be taken.
  return std::ranges::any_of(_data->Rewards.OrEmpty(), [&](const Maybe<PremiumPassTierReward>& taken) {
    return taken && taken->Tier == tier.PassTier && (Number(taken->RewardStep) & Number(track)) != 0;
  });
}

std::int32_t PremiumPassModel::Earned(const TbPremiumPass& tier, Track track) const {
  // A track whose reward is of type MESSAGE has nothing to collect, so it must not add to the
  // count of waiting rewards.
  if (!IsReached(tier) || RewardOf(tier, track).Type == REWARD_TYPE::MESSAGE) return 0;
  if (!tier.RepeatReward) return IsTaken(tier, track) ? 0 : 1;
  // Points are capped at the limit of the track; what lies beyond the last tier, less the used
  // points, is divided into whole steps. With 1350 points, a last tier at 1000, 200 used and a
  // step of 100, that is 150 / 100 = 1, and 50 points wait for more. A purchase can lift
  // TotalPoint past the last tier while _bonusFrom is still below it; the difference is then
  // negative and becomes 0.
  const std::int32_t points = std::min(_bonusFrom, passes()->GetMaxPointIncludeBonus(_data->RewardGroup, track));
  return std::max((points - passes()->GetMaxPoint(_data->RewardGroup) - usedPoints(track)) / step(), 0);
}

std::int32_t PremiumPassModel::CountRewards() const {
  const auto* tiers = Tiers();
  std::int32_t count = 0;
  if (!tiers) return count;
  for (const auto& [number, tier] : *tiers) {
    // The repeating tier can add more than 1 here, and a track without its pass adds 0.
    for (const Track track : Tracks) count += CanTake(*tier, track);
  }
  return count;
}

bool PremiumPassModel::IsComplete() const {
  return Tiers() && _data->TotalPoint >= passes()->GetMaxPointIncludeBonus(_data->RewardGroup);
}

// --- Beyond the last tier

std::int32_t PremiumPassModel::step() const { return std::max(passes()->GetPassPoint(_data->RewardGroup), 1); }

// Needs _data, so callers check for it first. A track without a record has used no points.
std::int32_t PremiumPassModel::usedPoints(Track track) const {
  for (const PremiumPassBonusUsePoint& used : Present(_data->BonusUsePoints)) {
    if (used.RewardType == track) return used.UsePoint;
  }
  return 0;
}

PremiumPassModel::Bonus PremiumPassModel::BonusOf(Track track) const {
  if (!Tiers()) return {};
  // Turns points into numbers of rewards: with a step of 100, 200 used points and a limit of 500
  // give 2 taken of at most 5. step() is at least 1, so the division is defined.
  return {usedPoints(track) / step(), passes()->GetBonusMaxPoint(_data->RewardGroup, track) / step()};
}

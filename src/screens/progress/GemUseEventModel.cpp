/*
 * Keeps the state of the gem event between the server's answers. An answer replaces the event
 * data, a fall of the player's gems is added to the total at once, and a taken reward is noted in
 * the list of those received. Each of these ends in recount, which derives the numbers of reached
 * and open steps from the event data. When the event's time runs out, the server is asked again.
 */
#include "screens/progress/GemUseEventModel.hpp"

#include <algorithm>
#include <limits>

#include "engine/Stream.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/LeagueModel.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/Reward.hpp"
#include "screens/rewards/GrantedChest.hpp"
#include "ui/SceneParts.hpp"

HOME_MODEL(GemUseEventModel)

using namespace PinewickGame;

GemUseEventModel::GemUseEventModel() {
  const ClientNetworkManager& network = TheNetwork();
  ClientNetworkManager::RequestGemUseEventInfosReq();
  _subscriptions +=
      network.WhenReceiveGemUseEventInfosRes.Subscribe([this](const auto& answer) { take(answer->GemUseEvent); });
  _subscriptions += network.WhenReceiveGemUseEventRewardRes.Subscribe([this](const auto& answer) { receive(*answer); });
  _subscriptions += Stream(TheUser().Gem).Pairs().Subscribe([this](int before, int now) {
    // Only a fall counts as spending; gems that are gained leave the total alone.
    if (now < before) spend(std::int64_t(before) - now);
  });
}
GemUseEventModel::~GemUseEventModel() = default;

void GemUseEventModel::Dispose() {
  _subscriptions.Clear();
  _end.Stop();
}

void GemUseEventModel::take(const Maybe<GemUseEvent>& event) {
  gemUseEventData = event;
  const auto& steps = event.OrEmpty().RewardsByUseGem.OrEmpty();
  // An answer without steps leaves the former maximum standing.
  if (!steps.empty()) maxGemCount = 0;
  for (const auto& [gems, rewards] : steps) maxGemCount = std::max(maxGemCount, gems);
  WhenGemUseEventDataChanged.Raise();
  HasEvent = bool(event);
  if (event) {
    _end.Start(event->RemainEndSec, ClientNetworkManager::RequestGemUseEventInfosReq);
    UsedGemCount = event->TotalUseGem;
  }
  recount();
}

void GemUseEventModel::spend(std::int64_t gems) {
  const auto add = [gems](std::int32_t sum) {
    // The sum is made in 64 bits and held at the 32-bit maximum: 2147483000 and 1000 more give
    // 2147483647, not a negative total.
    return std::int32_t(std::min<std::int64_t>(sum + gems, std::numeric_limits<std::int32_t>::max()));
  };
  // recount reads the total in the event data, not UsedGemCount, so both have to grow.
  if (gemUseEventData) gemUseEventData->TotalUseGem = add(gemUseEventData->TotalUseGem);
  UsedGemCount = add(UsedGemCount);
  recount();
}

void GemUseEventModel::recount() {
  std::int32_t reached = 0;
  Maybe<std::int32_t> first;
  if (gemUseEventData) {
    const auto& received = gemUseEventData->RewardsReceived.OrEmpty();
    std::int32_t step = 0;
    // With steps at 100, 300 and 500 gems, a total of 350 and the 100 already received, two steps
    // are reached, one reward is open, and the first open index is 1.
    for (const auto& [gems, rewards] : gemUseEventData->RewardsByUseGem.OrEmpty()) {
      if (gems <= gemUseEventData->TotalUseGem) {
        ++reached;
        if (!first && std::ranges::count(received, gems) == 0) first = step;
      }
      ++step;
    }
    RedDotCount = reached - std::int32_t(received.size());
  } else {
    first = 0;
  }
  // If all reached rewards are taken, first stays empty and the index keeps its former value.
  if (first) FirstRewardIndexCanGet = *first;
  CanReceiveRewardNum = reached;
}

// Gold and gems of a step come out of its chest, if it has one.
void GemUseEventModel::receive(const GemUseEventRewardRes& answer) {
  if (!gemUseEventData) return;
  if (!gemUseEventData->RewardsReceived) gemUseEventData->RewardsReceived = std::vector<std::int32_t>();
  auto& received = *gemUseEventData->RewardsReceived;
  // RedDotCount subtracts the size of this list, so a step entered twice would hide a reward that
  // is still open.
  if (std::ranges::count(received, answer.GemToReceiveReward) == 0) received.push_back(answer.GemToReceiveReward);
  WhenGemUseEventDataChanged.Raise();

  const auto& rewards = answer.Rewards.OrEmpty();
  const auto& items = answer.ReceiveItems.OrEmpty();
  std::int32_t gold = 0, gems = 0, chestIndex = 0;
  Maybe<std::size_t> chestAt;
  // A reward and its item share an index. If the lists differ in length they can't be matched, and
  // no chest is shown.
  for (std::size_t i = 0; i < rewards.size() && rewards.size() == items.size(); ++i) {
    if (!rewards[i]) continue;
    const auto type = REWARD_TYPE(rewards[i]->ItemType);
    if (type == REWARD_TYPE::GOLD) gold = rewards[i]->ItemValue;
    if (type == REWARD_TYPE::GEM) gems = rewards[i]->ItemValue;
    if (type == REWARD_TYPE::BOX) {
      chestAt = i;
      chestIndex = rewards[i]->ItemSubtype;
    }
  }
  if (chestAt && items[*chestAt]) {
    // The answer is read-only, so the gold and gems are added to a copy of its chest.
    PinewickCommon::ChestItem chest = *items[*chestAt];
    GrantedChest::Add(chest.Gold, gold);
    GrantedChest::Add(chest.Gem, gems);
    const std::int32_t league = TheUser().leagueModel.GetLeagueGrade();
    if (GrantedChest::Show(chest, {REWARD_TYPE::BOX, chestIndex, 1}, league)) SetVisible(false);
  }
  // This assignment also reaches the subscription that watches spending, which passes over a rise.
  TheUser().Gem = answer.Gem;
  TheUser().Gold = answer.Gold;
  // Needed after the received list has grown, so that the red dot and the first open index follow.
  recount();
}

/*
 * Pays extra for matches in certain hours and rewards gems spent during a week. The extra follows
 * from the clock alone: buffOf works out a period from its number, so EndMatch and the list for
 * the client agree without shared state. The gem event is kept with the player, as the amount
 * spent and the steps taken, and is fetched through RunningGemEvent. EndMatch pays the extra and
 * records it in the result, from which GoldOf reads the whole sum.
 */
#include "peers/game/Events.hpp"

#include <algorithm>
#include <array>
#include <utility>
#include <vector>

#include "foundation/EnumerableExtention.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/GameTables.hpp"
#include "protocol/battle/GameResult.hpp"
#include "protocol/game/Events.hpp"
#include "protocol/game/Result.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

namespace {

// Now and then matches pay more for two hours: in gold, the next time in stars. Five such periods don't fill a day, so
// whoever always plays at the same hour meets all of them.
constexpr std::int64_t BuffLength = 2 * Hour;
constexpr std::array<std::pair<BuffType, std::uint8_t>, 5> Buffs{
    {{BuffType::GoldBuff, 20}, {BuffType::None, 0}, {BuffType::StarBuff, 1}, {BuffType::None, 0}, {BuffType::None, 0}}};

GolfBuff buffOf(std::int64_t period) {
  // A day has 12 periods and 12 % 5 = 2, so the same hour moves on by two entries a day: 0, 2, 4,
  // 1, 3, which is all five in five days.
  const auto [type, value] = Buffs[std::size_t(period % std::int64_t(Buffs.size()))];
  GolfBuff buff;
  buff.BuffId = std::int16_t(type);
  buff.BuffType = type;
  buff.BuffValue = value;
  // This is 0 for the running period, whose start has passed. At hour 3 period 1 runs and has
  // 3,600 seconds left.
  buff.BuffStartRemainSec = std::int32_t(std::max<std::int64_t>(period * BuffLength - now(), 0));
  buff.BuffEndRemainSec = std::int32_t((period + 1) * BuffLength - now());
  buff.StartTime = {DateTime::UnixEpochTicks + period * BuffLength * TimeSpan::TicksPerSecond, DateKind::Utc};
  buff.Global = true;
  return buff;
}

// The rewards for gems that were spent in a week, by their number.
const std::vector<std::pair<std::int32_t, std::vector<Reward>>>& gemSteps() {
  // Steps are reached by the total of the week and fetched one by one: with 150 spent the first
  // three are open. The list is static, so iterators from separate calls belong to the same
  // vector, which the reward handler needs.
  static const std::vector<std::pair<std::int32_t, std::vector<Reward>>> steps{
      {20, {{REWARD_TYPE::GOLD, 0, 300}}},
      {60, {{REWARD_TYPE::GOLD, 0, 800}, {REWARD_TYPE::GEM, 0, 5}}},
      {150, {{REWARD_TYPE::BOX, 102, 1}, {REWARD_TYPE::GOLD, 0, 1'500}, {REWARD_TYPE::GEM, 0, 15}}},
      {400, {{REWARD_TYPE::BOX, 103, 1}, {REWARD_TYPE::GOLD, 0, 4'000}, {REWARD_TYPE::GEM, 0, 50}}}};
  return steps;
}

Maybe<std::vector<Maybe<RewardItem>>> itemsOf(const std::vector<Reward>& rewards) {
  std::vector<Maybe<RewardItem>> items;
  for (const Reward& one : rewards) items.push_back(RewardItem{Number(one.Type), one.Index, one.Amount});
  return items;
}

}  // namespace

// --- Matches that pay more

void Events::EndMatch(PinewickRTNetClass::ZRGameResult& result) {
  const GolfBuff buff = buffOf(now() / BuffLength);
  if (buff.BuffType == BuffType::None) return;
  const bool isGold = buff.BuffType == BuffType::GoldBuff;
  const bool bringsStars = result.TourStarPoint > 0 && !IsTournament(ZRGameMode(_player.Mode));
  // The value is a percentage for gold but a plain number for stars: 20 adds a fifth of the
  // match's gold, 1 adds one star, and that only to a match that brought stars and is no
  // tournament.
  const std::int32_t more = isGold ? percentOf(result.RewardGold, buff.BuffValue) : bringsStars ? buff.BuffValue : 0;
  if (more <= 0) return;
  // The player is paid right here, so a second call for the same match would pay again.
  isGold ? void(_player.Gold += more) : void(_player.StarOf(TourOfRewards(_player.Tour)).Amount += more);
  if (IsAllAtOnce(ZRGameMode(_player.Mode))) {
    add(result.GolfBuffResult, PinewickRTNetClass::GolfBuffResult{buff.BuffType, buff.BuffValue, more});
  } else {  // in other modes the result only has the whole sum
    (isGold ? result.RewardGold : result.TourStarPoint) += more;
  }
}

std::int32_t Events::GoldOf(const PinewickRTNetClass::ZRGameResult& result) {
  // EndMatch either lists the extra apart or has already put it into RewardGold, so nothing counts
  // twice: 500 gold with 100 extra comes to 600 both ways.
  std::int32_t gold = result.RewardGold;
  for (const auto& buff : Present(result.GolfBuffResult)) {
    if (buff.BuffType == BuffType::GoldBuff) gold += buff.AppliedResult;
  }
  return gold;
}

// --- Gems that were spent

void Events::Answer(GameRules& rules) {
  rules.On<BuffInfosReq, BuffInfosRes>([](const auto&, auto& answer) {
    const std::int64_t period = now() / BuffLength;
    if (buffOf(period).BuffType != BuffType::None) add(answer.CurrentBuffs, buffOf(period));
    for (const std::int64_t next : {period + 1, period + 2}) {
      if (buffOf(next).BuffType != BuffType::None) add(answer.NextBuffs, buffOf(next));
    }
  });
  rules.On<GemUseEventInfosReq, GemUseEventInfosRes>([this](const auto&, auto& answer) {
    const KeptGemEvent& kept = _player.RunningGemEvent();
    if (kept.Spent == 0 && _player.IsNewcomer()) return;  // a beginner has enough to look at
    GemUseEvent& event = answer.GemUseEvent.Emplace();
    event.EventGroup = std::uint8_t(kept.Group);
    // Dividing first rounds down to the start of the running week.
    event.StartTimeTicks = DateTime::UnixEpochTicks + now() / Week * Week * TimeSpan::TicksPerSecond;
    event.EndTimeTicks = event.StartTimeTicks + Week * TimeSpan::TicksPerSecond;
    event.RemainEndSec = std::int32_t(Week - now() % Week);
    event.TotalUseGem = kept.Spent;
    event.RewardsReceived = kept.Taken;
    auto& steps = event.RewardsByUseGem.Emplace();
    for (const auto& [gems, rewards] : gemSteps()) steps.Add(gems, itemsOf(rewards));
  });
  rules.On<GemUseEventRewardReq, GemUseEventRewardRes>([this](const auto& asked, auto& answer) {
    KeptGemEvent& kept = _player.RunningGemEvent();
    if (asked.EventGroup != kept.Group) return void(answer.Result = Result::GemUseEventClosed);
    const auto step =
        std::ranges::find(gemSteps(), asked.GemToReceiveReward, [](const auto& one) { return one.first; });
    // The number must be exactly that of a step. With 70 spent, 60 is accepted, 150 isn't reached
    // and 50 is no step.
    const bool isReached = step != gemSteps().end() && kept.Spent >= step->first;
    if (!isReached || std::ranges::count(kept.Taken, step->first) > 0) {
      return void(answer.Result = Result::ParameterError);
    }
    // Noted in the player's event, where the test above finds it when the same step is asked for
    // again.
    kept.Taken.push_back(step->first);
    answer.EventGroup = asked.EventGroup;
    answer.GemToReceiveReward = step->first;
    answer.Rewards = itemsOf(step->second);
    answer.ReceiveItems.Emplace();
    for (const Reward& reward : step->second) _player.Grant(reward, answer.ReceiveItems->emplace_back().Emplace());
    _player.TellGoods(answer);
  });
}

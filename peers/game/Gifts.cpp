/*
 * Hands out what costs nothing: rewards that come again after a wait, a monthly calendar of gifts,
 * and a few steps for a player's first days. Each rule checks what the player has taken already,
 * notes the new gift in `_player`, passes it to `Grant` and reports with `TellGoods`. Nothing runs
 * on a timer: counts and calendars that have expired are renewed when the next request looks at
 * them, so even requests for information may change the player.
 */
#include "peers/game/Gifts.hpp"

#include <algorithm>
#include <vector>

#include "engine/DateTime.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/PremiumPass.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Events.hpp"
#include "protocol/game/FreeRewards.hpp"
#include "protocol/game/Result.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

// Tours above 3 have no column of their own: tour 7 pays what tour 3 does.
static std::int32_t amountOf(const golf::TbFreeReward& row, std::int32_t tour) {
  return tour < 2 ? row.RewardValueTour01 : tour == 2 ? row.RewardValueTour02 : row.RewardValueTour03;
}

// `GiveWhatIsAskedFor` isn't among these, so its rule is only there if somebody calls it
// separately.
void Gifts::Answer(GameRules& rules) {
  answerFreeRewards(rules);
  answerLoginRewards(rules);
  answerFirstDays(rules);
}

// --- What is free. Each kind comes again after a while, or never.

static std::int32_t waitOf(const golf::TbFreeReward& row) {
  // In seconds, twenty years are 630,720,000, which still fits into 32 bits.
  constexpr std::int64_t forever = 20 * 365 * Day;
  return row.Cooltime > 0 ? row.Cooltime : std::int32_t(forever);
}

// How often the player has taken a free reward since its count began anew.
KeptPurchases& Gifts::takenOf(const golf::TbFreeReward& row) {
  const auto known = std::ranges::find(_player.FreeRewards, row.FreeRewardId, &KeptPurchases::Item);
  // A reward that was never taken gets an entry too. Don't hold the reference across a call for
  // another row, since that may append to the same list.
  KeptPurchases& taken = known != _player.FreeRewards.end() ? *known : _player.FreeRewards.emplace_back();
  taken.Item = row.FreeRewardId;
  // The count is reset here and nowhere else, so it must be read through this method: an entry
  // read directly may still show a wait that is over.
  if (taken.Until <= now()) taken.Count = 0;
  return taken;
}

// Callers must have made sure that the count is 0, since nothing is refused here. Returns the
// seconds until the reward comes again.
std::int32_t Gifts::takeFree(const golf::TbFreeReward& row, ChestItem& goods) {
  KeptPurchases& taken = takenOf(row);
  ++taken.Count;
  taken.Until = now() + waitOf(row);
  // With a wait of 600, taking one reward at 0 and the next of its kind at 100 makes both come
  // again at 700. Those not taken yet stay free to take.
  for (const auto& [id, other] : _tables.FreeRewards) {  // all rewards of a kind come again together
    if (other->SubType == row.SubType && takenOf(*other).Count > 0) takenOf(*other).Until = now() + waitOf(row);
  }
  std::int32_t amount = amountOf(row, _player.HighestTour());
  const bool isAtEntrance = row.SubType == Number(FreeRewardType::TourFreeGold);
  // The fraction is dropped: 150 gold with 25 percent more become 187. Gold of the kind
  // `TourFreeGold` gets no such bonus.
  if (REWARD_TYPE(row.RewardType) == REWARD_TYPE::GOLD && !isAtEntrance) amount += amount * _pass.MoreGold() / 100;
  _player.Grant({REWARD_TYPE(row.RewardType), row.RewardSubtype, amount}, goods);
  return waitOf(row);
}

void Gifts::answerFreeRewards(GameRules& rules) {
  rules.On<FreeRewardCountReq, FreeRewardCountRes>([this](const auto&, auto& answer) {
    for (const auto& [id, row] : _tables.FreeRewards) {
      const KeptPurchases& taken = takenOf(*row);
      const FreeRewardType kind{row->SubType};
      // This reward is only listed once it was taken.
      if (kind == FreeRewardType::FacebookReward && taken.Count == 0) continue;
      add(answer.Rewards, FreeRewardCount{id, kind, taken.Count, _player.HighestTour()});
      if (taken.Count == 0) continue;
      // Created once only, because a second `Emplace` would throw away the kinds already entered.
      // Rows of one kind write to the same key, which does no harm as they share their end.
      if (!answer.ResetRemainSecBySubTypes) answer.ResetRemainSecBySubTypes.Emplace();
      (*answer.ResetRemainSecBySubTypes)[row->SubType] = std::int32_t(taken.Until - now());
    }
  });
  rules.On<GetFreeBaseRewardReq, GetFreeBaseRewardRes>([this](const auto& asked, auto& answer) {
    const auto row = FindRow(_tables.FreeRewards, asked.FreeRewardId);
    if (!row) return void(answer.Result = Result::FreeRewardNotExists);
    if (takenOf(*row).Count > 0) return void(answer.Result = Result::FreeRewardAlreadyReceived);
    answer.RemainResetSec = takeFree(*row, answer.ChestItem.Emplace());
    // The count is 1 because it was 0 before and `takeFree` has just raised it.
    answer.FreeRewardCount = FreeRewardCount{row->FreeRewardId, FreeRewardType(row->SubType), 1, _player.HighestTour()};
    _player.TellGoods(answer);
  });
  rules.On<GetFreeAdRewardReq, GetFreeAdRewardRes>([this](const auto&, auto& answer) {
    // The request names no reward, so the first one of this kind that isn't taken yet is next.
    // When none is left, the answer is the same as for a reward taken twice.
    const auto next = std::ranges::find_if(_tables.FreeRewards, [this](const auto& one) {
      return one.Value->SubType == Number(FreeRewardType::AdReward) && takenOf(*one.Value).Count == 0;
    });
    if (next == _tables.FreeRewards.end()) return void(answer.Result = Result::FreeRewardAlreadyReceived);
    answer.FreeRewardId = next->Key;
    answer.RemainResetSec = takeFree(*next->Value, answer.ChestItem.Emplace());
    _player.TellGoods(answer);
  });
}

// --- For coming back: a calendar with something for each day. Whoever has played no match yet has other things to do.

void Gifts::answerLoginRewards(GameRules& rules) {
  // Counts months through the years, so that the same month of two years differs. March 2024 is
  // 24290, and 24290 % 12 + 1 gives its group 3.
  const auto monthOf = [](std::int64_t day) {
    const DateTime date{DateTime::UnixEpochTicks + day * TimeSpan::TicksPerDay};
    return date.Year() * 12 + date.Month() - 1;
  };
  const auto daysOf = [this](std::int32_t month) {
    std::vector<const golf::TbMonthlyLoginReward*> days;
    for (const auto& [index, row] : _tables.Calendar) {
      if (row->LoginRewardGroup == month % 12 + 1) days.push_back(row.Get());
    }
    return days;
  };
  // The calendar of a month goes on for a week, so that whoever has begun it on the last day gets through.
  const auto calendar = [this, monthOf, daysOf] {
    // On 7 February, a week ago is still January, so a January calendar goes on. From 8 February
    // on it is over.
    const std::int32_t current = monthOf(today()), open = monthOf(today() - 7);
    if (_player.LoginMonth == 0) _player.LoginMonth = monthOf(_player.LoginDay);  // old files don't have it
    const bool isOver = _player.LoginDays == 0 || (_player.LoginMonth != current && _player.LoginMonth != open);
    // On the day of the last gift the finished calendar stays on show; the new one begins with the
    // next day.
    const bool isThrough =
        _player.LoginDay != today() && _player.LoginDays >= std::int32_t(daysOf(_player.LoginMonth).size());
    if (isOver || isThrough) _player.LoginDays = 0, _player.LoginMonth = current;
    return daysOf(_player.LoginMonth);
  };
  const auto tell = [this](auto& answer, const auto& days) {
    // Callers must have made sure that there are days, as `front` needs one.
    answer.RewardGroupId = std::int16_t(days.front()->LoginRewardGroup);
    answer.LastReceivedDayCount = std::uint8_t(_player.LoginDays);
    answer.NextRewardRemainSec = secondsOfToday();
    // The rest of today plus one day for each gift still open: with 10 of 30 taken, 20 days more.
    answer.EndsRemainSec = std::int32_t(secondsOfToday() + Day * (std::int32_t(days.size()) - _player.LoginDays));
  };
  rules.On<MonthlyLoginRewardInfoReq, MonthlyLoginRewardInfoRes>([this, calendar, tell](const auto&, auto& answer) {
    const auto days = calendar();
    if (days.empty()) return;
    tell(answer, days);
    answer.CanReceiveDayReward = _player.LoginDay != today() && !_player.Matches.empty();
  });
  rules.On<MonthlyLoginRewardItemReceiveReq, MonthlyLoginRewardItemReceiveRes>(
      [this, calendar, tell](const auto& asked, auto& answer) {
        const auto days = calendar();
        if (days.empty()) return void(answer.Result = Result::MonthlyLoginRewardRewardNotExists);
        // This must come before the gift is looked up. On any other day `calendar` has left
        // `LoginDays` below the number of days, but after the last gift it equals that number and
        // would point past the end.
        if (_player.LoginDay == today()) return void(answer.Result = Result::MonthlyLoginRewardAlreadyReceived);
        // The screen still has the calendar of the last month, with other gifts.
        const bool isOld = asked.RewardGroupId != days.front()->LoginRewardGroup;
        if (isOld) return void(answer.Result = Result::MonthlyLoginRewardNeedRefresh);
        _player.Grant(goodsOf(*days[std::size_t(_player.LoginDays)]), answer.ChestItem.Emplace());
        // Both are updated before `tell`, so that the answer already counts this gift.
        ++_player.LoginDays;
        _player.LoginDay = today();
        tell(answer, days);
        _player.TellGoods(answer);
      });
}

// --- The first days after his first match, each of which can be claimed later too.

void Gifts::answerFirstDays(GameRules& rules) {
  static const std::vector<Reward> rewards{{REWARD_TYPE::GOLD, 0, 200},
                                           {REWARD_TYPE::BALL, 1002, 3},
                                           {REWARD_TYPE::GEM, 0, 10},
                                           {REWARD_TYPE::GOLD, 0, 500},
                                           {REWARD_TYPE::GEM, 0, 50}};
  constexpr std::int64_t length = 14;  // in days
  // The first day is 1. With `FirstDay` 100, day 102 gives step 3, days 104 to 113 give 5, and
  // from 114 on it is 0 for closed.
  const auto dayAtHand = [this] {
    const std::int64_t day = today() - _player.FirstDay + 1;
    return day > length ? 0 : std::int32_t(std::min<std::int64_t>(day, std::int64_t(rewards.size())));
  };
  const auto itemOf = [](const Reward& reward) { return RewardItem{Number(reward.Type), reward.Index, reward.Amount}; };
  rules.On<SpecialLoginEventInfoReq, SpecialLoginEventInfoRes>([this, dayAtHand, itemOf](const auto&, auto& answer) {
    answer.RefreshRemainSec = secondsOfToday();
    if (_player.Matches.empty()) return void(answer.RefreshRemainSec = 0);
    // The days start with the first time that this is asked after a match, not with the match
    // itself.
    if (_player.FirstDay == 0) _player.FirstDay = today();
    if (dayAtHand() == 0 || _player.FirstRewards.size() == rewards.size()) return;
    answer.EventSeason = answer.TargetGroup = 1;
    answer.CurrentStep = std::uint8_t(dayAtHand());
    answer.RewardReceivedSteps = _player.FirstRewards;
    answer.StartUtcTimeTicks = DateTime::UnixEpochTicks + _player.FirstDay * TimeSpan::TicksPerDay;
    answer.EndUtcTimeTicks = answer.StartUtcTimeTicks + (length - 1) * TimeSpan::TicksPerDay;
    auto& steps = answer.RewardsByStep.Emplace();
    for (std::int32_t i = 0; i < std::int32_t(rewards.size()); ++i) {
      SpecialLoginStepRewards step;
      step.Step = i + 1;
      step.StepType = step.Step == std::int32_t(rewards.size()) ? 2 : 1;  // the last step is a bonus
      add(step.RewardItems, itemOf(rewards[std::size_t(i)]));
      steps[step.Step] = step;
    }
  });
  rules.On<SpecialLoginRewardReq, SpecialLoginRewardRes>([this, dayAtHand, itemOf](const auto& asked, auto& answer) {
    if (_player.FirstDay == 0 || dayAtHand() == 0) return void(answer.Result = Result::SpecialLoginEventClosed);
    // Steps up to the one at hand are open, so a missed day can be made up for. The bound also
    // keeps the index below within the list.
    if (asked.RewardStep < 1 || asked.RewardStep > dayAtHand()) {
      return void(answer.Result = Result::SpecialLoginRewardNotExists);
    }
    if (std::ranges::count(_player.FirstRewards, asked.RewardStep) > 0) {
      return void(answer.Result = Result::SpecialLoginRewardAlreadyReceived);
    }
    const Reward& reward = rewards[std::size_t(asked.RewardStep - 1)];
    _player.FirstRewards.push_back(asked.RewardStep);
    answer.EventSeason = answer.TargetGroup = 1;
    answer.CurrentStep = std::uint8_t(dayAtHand());
    answer.RewardStep = asked.RewardStep;
    answer.RefreshRemainSec = secondsOfToday();
    _player.Grant(reward, answer.ChestItems.Emplace().emplace_back().Emplace());
    add(answer.RewardItems, itemOf(reward));
    // Here the goods are told in a part of the answer, not in the answer itself as with the other
    // gifts.
    _player.TellGoods(answer.CurrencyResult.Emplace());
  });
}

void Gifts::GiveWhatIsAskedFor(GameRules& rules) {
  rules.On<BuyItemReq, BuyItemRes>([this](const auto& asked, auto& answer) {
    const BuyItem& wish = asked.Item.OrEmpty();
    // Grants need somewhere to put their goods, but this stays local: the answer carries the wish
    // as it was asked.
    ChestItem goods;
    for (const auto& gold : wish.Gold.OrEmpty()) _player.Grant({REWARD_TYPE::GOLD, 0, gold.OrEmpty().Amount}, goods);
    for (const auto& gems : wish.Gem.OrEmpty()) _player.Grant({REWARD_TYPE::GEM, 0, gems.OrEmpty().Amount}, goods);
    for (const auto& club : wish.Club.OrEmpty()) {
      _player.Grant({REWARD_TYPE::CLUB, club.OrEmpty().ClubIdx, club.OrEmpty().Amount}, goods);
    }
    for (const auto& ball : wish.Ball.OrEmpty()) {
      const std::int32_t index = ball.OrEmpty().GolfBallIdx;
      // A ball without a row in the table is skipped without an error, and the rest of the wish is
      // still granted.
      if (FindRow(_tables.Balls, index)) _player.Grant({REWARD_TYPE::BALL, index, ball.OrEmpty().Amount}, goods);
    }
    if (wish.Chest != 0) _player.Grant({REWARD_TYPE::BOX, wish.Chest, 1}, goods);
    answer.Item = asked.Item;
    _player.TellGoods(answer);
  });
}

/*
 * Answers the requests for gifts: free rewards, the login calendar, the first days, and the
 * wheels; the piggy bank at the end only changes the player's record. A handler that gives
 * something first checks and refuses with a Result, then changes the record, grants the goods into
 * the answer and finishes with TellGoods. Waiting times run on now(), while calendars and wheels
 * go by today(). The prizes of a wheel are not stored but worked out anew from the day and the
 * paid renewals, so that showing the wheel and turning it agree.
 */
#include <numeric>
#include <random>

#include "engine/DateTime.hpp"
#include "peers/Neighbours.hpp"
#include "peers/PlayerRules.hpp"
#include "protocol/common/ServerMessages.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Events.hpp"
#include "protocol/game/FreeRewards.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/Roulette.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "serialization/Codec.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

namespace {

// Works for tables that share these three column names. Free rewards name their subtype
// differently and have an amount for each tour, so takeFree puts its reward together itself.
template <class Row>
Reward goodsOf(const Row& row) {
  return {REWARD_TYPE(row.RewardType), row.RewardSubType, row.RewardValue};
}

// Tours below 2, zero included, get the first amount, and those from 3 on share the third.
std::int32_t amountOf(const golf::TbFreeReward& row, std::int32_t tour) {
  return tour < 2 ? row.RewardValueTour01 : tour == 2 ? row.RewardValueTour02 : row.RewardValueTour03;
}

}  // namespace

void PlayerServer::answerRewards() {
  answerFreeRewards();
  answerLoginRewards();
  answerFirstDays();
  answerRoulette();
}

// --- What is free. Each kind comes again after a while, or never.

static std::int32_t waitOf(const golf::TbFreeReward& row) {
  // Twenty years stand for never. As seconds that is 630720000, which still fits into 32 bits.
  constexpr std::int64_t forever = 20 * 365 * Day;
  return row.Cooltime > 0 ? row.Cooltime : std::int32_t(forever);
}

// How often the player has taken a free reward since its count began anew.
KeptPurchases& PlayerServer::takenOf(const golf::TbFreeReward& row) {
  // Asking is enough to create an entry. As that can make the list grow, a reference from an
  // earlier call should not be used after a call for another reward.
  const auto known = std::ranges::find(_player.FreeRewards, row.FreeRewardId, &KeptPurchases::Item);
  KeptPurchases& taken = known != _player.FreeRewards.end() ? *known : _player.FreeRewards.emplace_back();
  taken.Item = row.FreeRewardId;
  // Nothing runs when a wait ends; the count goes back to zero the next time somebody asks. So
  // Count has to be read through this method and not from the list directly.
  if (taken.Until <= now()) taken.Count = 0;
  return taken;
}

// Books the reward as taken, grants it into goods and returns the seconds until it comes again. It
// doesn't check whether the reward is still waiting, so callers have to see a Count of 0 first.
std::int32_t PlayerServer::takeFree(const golf::TbFreeReward& row, ChestItem& goods) {
  KeptPurchases& taken = takenOf(row);
  ++taken.Count;
  taken.Until = now() + waitOf(row);
  for (const auto& [id, other] : _tables.FreeRewards) {  // all rewards of a kind come again together
    // Only rewards already taken get the new time; the others stay available. If one was taken at
    // second 0 and another at 1000, each with a wait of 3600, both come again at 4600. The
    // reference taken is not used after this loop, since takenOf may add entries.
    if (other->SubType == row.SubType && takenOf(*other).Count > 0) takenOf(*other).Until = now() + waitOf(row);
  }
  std::int32_t amount = amountOf(row, _player.HighestTour());
  const bool isAtEntrance = row.SubType == Number(FreeRewardType::TourFreeGold);
  // The extra gold of the pass is a percentage, rounded down: 55 gold with 10 percent more gives 5
  // extra, so 60. The free gold of a tour goes without it.
  if (REWARD_TYPE(row.RewardType) == REWARD_TYPE::GOLD && !isAtEntrance) amount += amount * _pass.MoreGold() / 100;
  _player.Grant({REWARD_TYPE(row.RewardType), row.RewardSubtype, amount}, goods);
  return waitOf(row);
}

void PlayerServer::answerFreeRewards() {
  on<FreeRewardCountReq, FreeRewardCountRes>([this](const auto&, auto& answer) {
    for (const auto& [id, row] : _tables.FreeRewards) {
      const KeptPurchases& taken = takenOf(*row);
      const FreeRewardType kind{row->SubType};
      // This reward is only listed once it was taken.
      if (kind == FreeRewardType::FacebookReward && taken.Count == 0) continue;
      add(answer.Rewards, FreeRewardCount{id, kind, taken.Count, _player.HighestTour()});
      if (taken.Count == 0) continue;
      // The map is created only when something was taken. Rewards of one kind write to the same
      // key, which does no harm because takeFree gives them a common time.
      if (!answer.ResetRemainSecBySubTypes) answer.ResetRemainSecBySubTypes.Emplace();
      (*answer.ResetRemainSecBySubTypes)[row->SubType] = std::int32_t(taken.Until - now());
    }
  });
  on<GetFreeBaseRewardReq, GetFreeBaseRewardRes>([this](const auto& asked, auto& answer) {
    const auto row = FindRow(_tables.FreeRewards, asked.FreeRewardId);
    if (!row) return void(answer.Result = Result::FreeRewardNotExists);
    if (takenOf(*row).Count > 0) return void(answer.Result = Result::FreeRewardAlreadyReceived);
    answer.RemainResetSec = takeFree(*row, answer.ChestItem.Emplace());
    answer.FreeRewardCount = FreeRewardCount{row->FreeRewardId, FreeRewardType(row->SubType), 1, _player.HighestTour()};
    _player.TellGoods(answer);
  });
  on<GetFreeAdRewardReq, GetFreeAdRewardRes>([this](const auto&, auto& answer) {
    // Takes the first video reward in the order of the table that is not taken yet, so one video
    // after the other moves through the rows until none is left.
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

void PlayerServer::answerLoginRewards() {
  // Months are numbered through the years, so that December and January are neighbours: December
  // 2024 is 24299 and January 2025 is 24300. The rest by 12, plus 1, gives the month of the year
  // again, which daysOf compares with the group.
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
    // On 5 March the day a week ago lies in February, so a calendar begun in February goes on. On
    // 8 March it is 1 March, and the old calendar is over.
    const std::int32_t current = monthOf(today()), open = monthOf(today() - 7);
    if (_player.LoginMonth == 0) _player.LoginMonth = monthOf(_player.LoginDay);  // old files don't have it
    const bool isOver = _player.LoginDays == 0 || (_player.LoginMonth != current && _player.LoginMonth != open);
    // A calendar that is all taken stays for the rest of that day, so that the screen shows it as
    // complete. From the next day on it begins anew with the current month.
    const bool isThrough =
        _player.LoginDay != today() && _player.LoginDays >= std::int32_t(daysOf(_player.LoginMonth).size());
    if (isOver || isThrough) _player.LoginDays = 0, _player.LoginMonth = current;
    return daysOf(_player.LoginMonth);
  };
  // Needs at least one day, because it reads the first; both callers leave before this when the
  // list is empty.
  const auto tell = [this](auto& answer, const auto& days) {
    answer.RewardGroupId = std::int16_t(days.front()->LoginRewardGroup);
    answer.LastReceivedDayCount = std::uint8_t(_player.LoginDays);
    answer.NextRewardRemainSec = secondsOfToday();
    // With 28 days of which 10 are taken, the rest of today and 18 more days remain.
    answer.EndsRemainSec = std::int32_t(secondsOfToday() + Day * (std::int32_t(days.size()) - _player.LoginDays));
  };
  on<MonthlyLoginRewardInfoReq, MonthlyLoginRewardInfoRes>([this, calendar, tell](const auto&, auto& answer) {
    const auto days = calendar();
    if (days.empty()) return;
    tell(answer, days);
    answer.CanReceiveDayReward = _player.LoginDay != today() && !_player.Matches.empty();
  });
  on<MonthlyLoginRewardItemReceiveReq, MonthlyLoginRewardItemReceiveRes>(
      [this, calendar, tell](const auto& asked, auto& answer) {
        const auto days = calendar();
        if (days.empty()) return void(answer.Result = Result::MonthlyLoginRewardRewardNotExists);
        if (_player.LoginDay == today()) return void(answer.Result = Result::MonthlyLoginRewardAlreadyReceived);
        // The screen still has the calendar of the last month, with other gifts.
        const bool isOld = asked.RewardGroupId != days.front()->LoginRewardGroup;
        if (isOld) return void(answer.Result = Result::MonthlyLoginRewardNeedRefresh);
        // LoginDays is a valid place here: it counts from 0, and since nothing was received today,
        // calendar() has already set it back if all days were taken.
        _player.Grant(goodsOf(*days[std::size_t(_player.LoginDays)]), answer.ChestItem.Emplace());
        ++_player.LoginDays;
        // Set together with LoginDays and before tell, which reports the new count. This is what
        // refuses a second gift on the same day.
        _player.LoginDay = today();
        tell(answer, days);
        _player.TellGoods(answer);
      });
}

// --- The first days after his first match, each of which can be claimed later too.

void PlayerServer::answerFirstDays() {
  static const std::vector<Reward> rewards{{REWARD_TYPE::GOLD, 0, 200},
                                           {REWARD_TYPE::BALL, 1002, 3},
                                           {REWARD_TYPE::GEM, 0, 10},
                                           {REWARD_TYPE::GOLD, 0, 500},
                                           {REWARD_TYPE::GEM, 0, 50}};
  constexpr std::int64_t length = 14;  // in days
  const auto dayAtHand = [this] {
    // FirstDay itself is day 1. If it was day 100, day 103 gives step 4, day 106 would be 7 and is
    // held at step 5, and day 114 would be 15, which is past the end and gives 0.
    const std::int64_t day = today() - _player.FirstDay + 1;
    return day > length ? 0 : std::int32_t(std::min<std::int64_t>(day, std::int64_t(rewards.size())));
  };
  const auto itemOf = [](const Reward& reward) { return RewardItem{Number(reward.Type), reward.Index, reward.Amount}; };
  on<SpecialLoginEventInfoReq, SpecialLoginEventInfoRes>([this, dayAtHand, itemOf](const auto&, auto& answer) {
    answer.RefreshRemainSec = secondsOfToday();
    if (_player.Matches.empty()) return void(answer.RefreshRemainSec = 0);
    // The days begin with the first time this is asked after a match, not with the match itself.
    // Until then the claim below answers that the event is closed.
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
  on<SpecialLoginRewardReq, SpecialLoginRewardRes>([this, dayAtHand, itemOf](const auto& asked, auto& answer) {
    if (_player.FirstDay == 0 || dayAtHand() == 0) return void(answer.Result = Result::SpecialLoginEventClosed);
    // Steps up to the present day can be claimed in any order. The check also keeps the place in
    // the list of rewards within its bounds.
    if (asked.RewardStep < 1 || asked.RewardStep > dayAtHand()) {
      return void(answer.Result = Result::SpecialLoginRewardNotExists);
    }
    // As no step gets into the list twice, its size alone tells the handler above whether
    // everything was claimed.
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
    _player.TellGoods(answer.CurrencyResult.Emplace());
  });
}

// --- The wheels. The player's gems feed the pot of a tour, and the rarest prize is a share of it.

KeptWheel& PlayerServer::wheelOf(std::int32_t tour) {
  // Makes a wheel for a tour that has none yet, whether or not the tables know the tour. Handlers
  // that need its row look that up themselves.
  const auto known = std::ranges::find(_player.Wheels, tour, &KeptWheel::Tour);
  KeptWheel& wheel = known != _player.Wheels.end() ? *known : _player.Wheels.emplace_back();
  wheel.Tour = tour;
  return wheel;
}

// Works out the prizes from the tables, the day and the wheel's Order, and changes nothing but a
// missing wheel entry. The same inputs give the same prizes in the same places, so the wheel that
// was shown is the one that is turned.
std::vector<TourRouletteRewardItem> PlayerServer::prizesOf(const golf::TbTourRoulette& row) {
  const KeptWheel& wheel = wheelOf(row.TourNo);
  // A new day and a paid renewal both move on by one, so a renewal today brings the cards that
  // tomorrow would have brought.
  const std::int64_t renewals = wheel.Order + today();
  std::map<std::int32_t, std::vector<const golf::TbTourRouletteRewardList*>> places;
  // Rows with the same chance compete for one place on the wheel. The map is sorted by chance, so
  // its first entry is the rarest.
  for (const auto& [index, one] : _tables.WheelPrizes) places[one->RewardProb].push_back(one.Get());
  std::vector<TourRouletteRewardItem> prizes;
  for (auto& [chance, rows] : places) {
    // The prizes come like cards: they are shuffled anew when each has been there.
    const auto count = std::int64_t(rows.size());
    // The seed stays the same for one round through the rows. With 5 rows, renewal 20003 is round
    // 4000 and takes card 3; renewal 20005 begins round 4001 with a new order. The chance is added
    // so that the places are shuffled differently.
    std::mt19937 order(std::uint32_t(renewals / count * 100 + chance));
    std::ranges::shuffle(rows, order);
    const golf::TbTourRouletteRewardList& one = *rows[std::size_t(renewals % count)];
    TourRouletteRewardItem prize(one.Index, 0, {one.RewardType, one.RewardSubType, one.RewardValue});
    prize.IsJackpotReward = chance == places.begin()->first;
    // The jackpot ignores the amount in its row: a pot of 900 with a rate of 50 makes 450. It
    // therefore changes with each paid turn, even if the wheel stays the same.
    if (prize.IsJackpotReward) prize.ItemValue = std::int32_t(wheel.Pot * row.MileageRate / 100);
    prizes.push_back(prize);
  }
  // The places on the wheel come from the renewals alone, so they stay put until the next day or
  // renewal.
  std::mt19937 order{std::uint32_t(renewals)};
  std::ranges::shuffle(prizes, order);
  return prizes;
}

TourRouletteRedDotInfo PlayerServer::waitingWheels() const {
  TourRouletteRedDotInfo waiting;
  waiting.ResetRemainSec = secondsOfToday();
  // Looks only at wheels the player already has and creates none. The set of tours stays absent
  // when no wheel has enough pins.
  for (const KeptWheel& wheel : _player.Wheels) {
    const auto row = FindRow(_tables.Wheels, wheel.Tour);
    if (!row || wheel.Pins < row->RequirePinCnt) continue;
    if (!waiting.RedDotTours) waiting.RedDotTours.Emplace();
    waiting.RedDotTours->insert(wheel.Tour);
  }
  return waiting;
}

void PlayerServer::answerRoulette() {
  constexpr std::int32_t videoWait = 3600, pinsForVideo = 1;
  // The neighbours turn their wheels too, and everybody hears of the lucky ones. A player who has just come only learns
  // the last message's id.
  on<MessageAlarmReq, MessageAlarmRes>([this](const auto& asked, auto& answer) {
    constexpr std::int64_t pause = 600;  // seconds between two jackpots
    // The number of the ten-minute span serves as the id, so asking twice within it brings no
    // second message.
    const std::int64_t last = now() / pause;
    const std::string id = std::to_string(last), known = asked.MessageId.OrEmpty();
    if (known.empty()) answer.MessageId = id;
    if (known.empty() || known == id) return;
    const auto jackpot = Ptr<GolfTourRouletteJackpotMessage>::Make();
    jackpot->MessageId = id;
    jackpot->Tour = std::next(_tables.Wheels.begin(), last % std::int64_t(_tables.Wheels.size()))->Key;
    // The amount follows from the span too and lies between 200 and 899: span 2000 gives 74000 %
    // 700 = 500, so 700 gems.
    jackpot->JackpotGem = std::int32_t(200 + last * 37 % 700);
    jackpot->UserSocialDetail = Neighbour::All()[std::size_t(last) % Neighbour::All().size()].Card();
    answer.Messages.Emplace().push_back(jackpot);
  });
  on<TourRouletteRedDotInfoReq, TourRouletteRedDotInfoRes>(
      [this](const auto&, auto& answer) { answer.RedDotInfo = waitingWheels(); });
  on<TourRouletteInfoReq, TourRouletteInfoRes>([this](const auto& asked, auto& answer) {
    const auto row = FindRow(_tables.Wheels, asked.Tour);
    if (!row) return void(answer.Result = Result::TourRouletteNeedToRefresh);
    const KeptWheel& wheel = wheelOf(asked.Tour);
    answer.Tour = asked.Tour;
    answer.NeedRewardsInfo = asked.NeedRewardsInfo;
    answer.CumulativeAmount = wheel.Pot;
    answer.Pin = wheel.Pins;
    answer.ShowAdResetRemainSec = secondsUntil(wheel.NextVideo);
    answer.HasWatchableAd = answer.ShowAdResetRemainSec == 0;
    answer.RemoveRedDot = wheel.Pins < row->RequirePinCnt;
    answer.ResetRemainSec = answer.ShowRewardResetRemainSec = secondsOfToday();
    if (asked.NeedRewardsInfo) answer.RewardItems = listOf(prizesOf(*row));
    answer.CurrentTryCount = wheel.Spins;
    answer.ReceivedTryCountRewards = wheel.Taken;
  });
  on<TourRoulettePlayReq, TourRoulettePlayRes>([this](const auto& asked, auto& answer) {
    const auto row = FindRow(_tables.Wheels, asked.Tour);
    if (!row) return void(answer.Result = Result::TourRouletteNeedToRefresh);
    KeptWheel& wheel = wheelOf(asked.Tour);
    if (asked.UsePin && wheel.Pins < row->RequirePinCnt) return void(answer.Result = Result::TourRouletteLackPinCount);
    // Pins are checked before and only taken off below, while gems are paid right here. A failed
    // payment leaves with the pot and the count of turns untouched.
    if (!asked.UsePin) answer.Result = _player.Pay(row->RouletteFeeGem, PriceType::Gem);
    if (answer.Result != Result::OK) return;
    if (asked.UsePin) {
      wheel.Pins -= row->RequirePinCnt;
    } else {
      // Only gems feed the pot. It has to grow before prizesOf is called, so that the fee of this
      // turn already counts for the jackpot: 900 and a fee of 100 at a rate of 50 make 500 to win.
      wheel.Pot += row->RouletteFeeGem;
    }
    answer.BeforeCumulativeAmount = wheel.Pot;

    // The turn itself must not be repeatable like the shuffles in prizesOf, so this generator gets
    // a random seed and is kept from one turn to the next.
    static std::mt19937 luck{std::random_device{}()};
    std::vector<double> chances;
    const std::vector<TourRouletteRewardItem> prizes = prizesOf(*row);
    // The chances are weights and need not add up to 100: of 1, 9 and 30 the first comes once in
    // 40 turns on average. They must be in the order of the prizes, as the number drawn is used as
    // a place there.
    for (const auto& prize : prizes) chances.push_back(_tables.WheelPrizes.At(prize.Id)->RewardProb);
    const TourRouletteRewardItem& won =
        prizes[std::size_t(std::discrete_distribution<int>(chances.begin(), chances.end())(luck))];
    _player.Grant({REWARD_TYPE(won.ItemType), won.ItemSubtype, won.ItemValue}, answer.ChestItem.Emplace());
    // Only the share that was won leaves the pot; the rest stays for the next jackpot.
    if (won.IsJackpotReward) wheel.Pot -= won.ItemValue;
    answer.Tour = asked.Tour;
    answer.UsePin = asked.UsePin;
    answer.PinCount = wheel.Pins;
    answer.AfterCumulativeAmount = wheel.Pot;
    answer.RewardItem = won;
    answer.RemoveRedDot = wheel.Pins < row->RequirePinCnt;
    answer.CurrentTryCount = ++wheel.Spins;
    _player.TellGoods(answer.CurrencyResult.Emplace());
  });
  on<TourRouletteGetTryRewardReq, TourRouletteGetTryRewardRes>([this](const auto& asked, auto& answer) {
    KeptWheel& wheel = wheelOf(asked.Tour);
    const auto row = _tables.WheelSteps.GetDatasReward(asked.Tour, asked.RequireTryCount);
    if (!row || wheel.Spins < asked.RequireTryCount) {
      return void(answer.Result = Result::TourRouletteLackTryCount);
    }
    if (std::ranges::count(wheel.Taken, asked.RequireTryCount) > 0) {
      return void(answer.Result = Result::TourRouletteRewardAlreadyReceived);
    }
    wheel.Taken.push_back(asked.RequireTryCount);
    // After the last step they begin anew.
    if (wheel.Taken.size() == _tables.WheelSteps.GetDatas(asked.Tour)->size()) {
      // Turns beyond the last step are kept: with steps at 10, 20 and 30, a player with 34 turns
      // begins again with 4. The highest step has to be read before the list is cleared.
      wheel.Spins -= std::ranges::max(wheel.Taken);
      wheel.Taken.clear();
    }
    _player.Grant(goodsOf(*row), answer.Item.Emplace());
    answer.Tour = asked.Tour;
    answer.RequireTryCount = asked.RequireTryCount;
    answer.CurrentTryCount = wheel.Spins;
    answer.ReceivedTryCountRewards = wheel.Taken;
    answer.RewardInfo = RewardItem{row->RewardType, row->RewardSubType, row->RewardValue};
    _player.TellGoods(answer.CurrencyResult.Emplace());
  });
  on<TourRouletteRewardResetReq, TourRouletteRewardResetRes>([this](const auto& asked, auto& answer) {
    const auto row = FindRow(_tables.Wheels, asked.Tour);
    if (!row) return void(answer.Result = Result::TourRouletteNeedToRefresh);
    answer.Result = _player.Pay(row->ResetFeeGem, PriceType::Gem);
    // Only the order is stored; prizesOf turns it into other prizes below. If the payment failed,
    // the answer carries the same prizes as before.
    if (answer.Result == Result::OK) ++wheelOf(asked.Tour).Order;
    answer.Tour = asked.Tour;
    answer.RewardItems = listOf(prizesOf(*row));
    answer.TotalGem = _player.Gem;
  });
  on<TourRouletteGetAdRewardReq, TourRouletteGetAdRewardRes>([this](const auto& asked, auto& answer) {
    KeptWheel& wheel = wheelOf(asked.Tour);
    if (wheel.NextVideo > now()) return void(answer.Result = Result::TourRouletteRemainAdSeconds);
    wheel.NextVideo = now() + videoWait;
    answer.Tour = asked.Tour;
    answer.PinCount = wheel.Pins += pinsForVideo;
    answer.ShowAdResetRemainSec = videoWait;
    // Asked after the pin was added, so that the mark appears with the very pin that makes a turn
    // possible.
    answer.AddRedDot = waitingWheels().RedDotTours.OrEmpty().contains(asked.Tour);
  });
  on<TourRouletteCumulativeAmountReq, TourRouletteCumulativeAmountRes>([this](const auto& asked, auto& answer) {
    answer.Tour = asked.Tour;
    answer.CumulativeAmount = wheelOf(asked.Tour).Pot;
  });
}

// --- The piggy bank. Each match brings a few gems; a full one can be bought, and the next is larger.

void PlayerServer::feedBank() {
  // A bank that was never fed has round 0 and begins with the first row.
  const auto row = FindRow(_tables.Banks, std::max<std::int32_t>(_player.Bank.Round, 1));
  if (!row) return;
  _player.Bank.Round = std::int16_t(row->IdX);
  _player.Bank.MaxValue = row->PiggyGemCount;
  // What goes beyond the size of the bank is lost: 95 gems and a gain of 10 in a bank for 100 make
  // 100.
  _player.Bank.Value = std::min(_player.Bank.Value + row->PiggyPlayGainGem, row->PiggyGemCount);
}

void PlayerServer::nextBank(ShopProductBuyRes& answer) {
  const std::int32_t next = _player.Bank.Round + 1;
  // After the last row the same round is repeated, so there is always a next bank to fill.
  _player.Bank.Round = std::int16_t(_tables.Banks.Contains(next) ? next : _player.Bank.Round);
  _player.Bank.Value = 0;
  // The size is read after the round has changed, so it belongs to the new bank. The round must
  // have a row, because At is used here without a check.
  _player.Bank.MaxValue = _tables.Banks.At(_player.Bank.Round)->PiggyGemCount;
  answer.AdditionalInfo = Encode(_player.Bank);
}

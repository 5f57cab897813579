/*
 * Keeps the player's prize wheels and answers the game's requests about them. Answer registers the
 * handlers. They share the KeptWheel entries in the player's state, which wheelOf finds or makes
 * by tour. The prizes are worked out by prizesOf from the day and the wheel's Order, so that info,
 * spin and renewal agree on what is on the wheel. Once the day has changed, a wheel that was shown
 * before can be neither turned nor renewed until an info request has sent the new prizes and noted
 * the day in Shown.
 */
#include "peers/game/Wheels.hpp"

#include <algorithm>
#include <map>
#include <random>

#include "peers/Neighbours.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/GameTables.hpp"
#include "protocol/common/ServerMessages.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/Roulette.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

// A tour without an entry gets one here, so even a request that only reads may add a wheel. The
// reference leads into the player's own state: what is changed through it is kept.
KeptWheel& Wheels::wheelOf(std::int32_t tour) {
  const auto known = std::ranges::find(_player.Wheels, tour, &KeptWheel::Tour);
  KeptWheel& wheel = known != _player.Wheels.end() ? *known : _player.Wheels.emplace_back();
  wheel.Tour = tour;
  return wheel;
}

void Wheels::AddPin(std::int32_t tour) { ++wheelOf(tour).Pins; }

// Whether the player still sees the prizes of a day that is over. He mustn't pay for others.
static bool isOutdated(const KeptWheel& wheel) { return wheel.Shown != 0 && wheel.Shown != today(); }

// Gives one prize for each different chance in the table. Nothing here is left to luck: the same
// day, Order and pot give the same list, and a spin relies on that when it draws from what the
// player was shown.
std::vector<TourRouletteRewardItem> Wheels::prizesOf(const golf::TbTourRoulette& row) {
  const KeptWheel& wheel = wheelOf(row.TourNo);
  // A new day and a paid renewal both add one, so either moves each group of prizes on by one
  // card.
  const std::int64_t renewals = wheel.Order + today();
  std::map<std::int32_t, std::vector<const golf::TbTourRouletteRewardList*>> places;
  for (const auto& [index, one] : _tables.WheelPrizes) places[one->RewardProb].push_back(one.Get());
  std::vector<TourRouletteRewardItem> prizes;
  for (auto& [chance, rows] : places) {
    // The prizes come like cards: they are shuffled anew when each has been there.
    const auto count = std::int64_t(rows.size());
    // The seed changes only when the whole group has been shown. With three rows, renewals 6, 7
    // and 8 share the seed 200 + chance and take cards 0, 1 and 2; renewal 9 shuffles with 300 +
    // chance and starts at card 0 again.
    std::mt19937 order(std::uint32_t(renewals / count * 100 + chance));
    std::ranges::shuffle(rows, order);
    const golf::TbTourRouletteRewardList& one = *rows[std::size_t(renewals % count)];
    TourRouletteRewardItem prize(one.Index, 0, {one.RewardType, one.RewardSubType, one.RewardValue});
    // The map is sorted by chance, so its first key is the smallest one and its prize is the
    // jackpot.
    prize.IsJackpotReward = chance == places.begin()->first;
    // The jackpot's value comes from the pot and not from the table: a pot of 500 at a rate of 30
    // gives 150.
    if (prize.IsJackpotReward) prize.ItemValue = std::int32_t(wheel.Pot * row.MileageRate / 100);
    prizes.push_back(prize);
  }
  // Until here the prizes stand in order of rising chance. Their places on the wheel are mixed
  // with a seed of their own, which also has to be the same at each call.
  std::mt19937 order{std::uint32_t(renewals)};
  std::ranges::shuffle(prizes, order);
  return prizes;
}

// Lists the tours with pins enough for a turn. RedDotTours stays unset when there is none, and a
// kept wheel whose tour isn't in the table is passed over.
TourRouletteRedDotInfo Wheels::Waiting() const {
  TourRouletteRedDotInfo waiting;
  waiting.ResetRemainSec = secondsOfToday();
  for (const KeptWheel& wheel : _player.Wheels) {
    const auto row = FindRow(_tables.Wheels, wheel.Tour);
    if (!row || wheel.Pins < row->RequirePinCnt) continue;
    if (!waiting.RedDotTours) waiting.RedDotTours.Emplace();
    waiting.RedDotTours->insert(wheel.Tour);
  }
  return waiting;
}

void Wheels::Answer(GameRules& rules) {
  answerJackpots(rules);
  answerInfos(rules);
  answerSpins(rules);
  answerPins(rules);
}

void Wheels::answerJackpots(GameRules& rules) {
  // The neighbours turn their wheels too, and everybody hears of the lucky ones. A player who has just come only learns
  // the last message's id.
  rules.On<MessageAlarmReq, MessageAlarmRes>([this](const auto& asked, auto& answer) {
    constexpr std::int64_t pause = 600;  // seconds between two jackpots
    // Numbers the spans of ten minutes: the seconds 6000 to 6599 all give 10. The number is the
    // message's id, and tour, gems and neighbour follow from it too, so nothing has to be stored.
    const std::int64_t last = now() / pause;
    const std::string id = std::to_string(last), known = asked.MessageId.OrEmpty();
    if (known.empty()) answer.MessageId = id;
    if (known.empty() || known == id) return;
    const auto jackpot = Ptr<GolfTourRouletteJackpotMessage>::Make();
    jackpot->MessageId = id;
    jackpot->Tour = std::next(_tables.Wheels.begin(), last % std::int64_t(_tables.Wheels.size()))->Key;
    // Between 200 and 899 gems: number 10 gives 200 + 370 % 700 = 570.
    jackpot->JackpotGem = std::int32_t(200 + last * 37 % 700);
    jackpot->UserSocialDetail = Neighbour::All()[std::size_t(last) % Neighbour::All().size()].Card();
    answer.Messages.Emplace().push_back(jackpot);
  });
}

void Wheels::answerInfos(GameRules& rules) {
  rules.On<TourRouletteRedDotInfoReq, TourRouletteRedDotInfoRes>(
      [this](const auto&, auto& answer) { answer.RedDotInfo = Waiting(); });
  rules.On<TourRouletteInfoReq, TourRouletteInfoRes>([this](const auto& asked, auto& answer) {
    const auto row = FindRow(_tables.Wheels, asked.Tour);
    if (!row) return void(answer.Result = Result::TourRouletteNeedToRefresh);
    KeptWheel& wheel = wheelOf(asked.Tour);
    answer.Tour = asked.Tour;
    // Prizes of a day that is over are replaced even when the game didn't ask for them.
    answer.NeedRewardsInfo = asked.NeedRewardsInfo || isOutdated(wheel);
    answer.CumulativeAmount = wheel.Pot;
    answer.Pin = wheel.Pins;
    answer.ShowAdResetRemainSec = secondsUntil(wheel.NextVideo);
    answer.HasWatchableAd = answer.ShowAdResetRemainSec == 0;
    answer.RemoveRedDot = wheel.Pins < row->RequirePinCnt;
    answer.ResetRemainSec = answer.ShowRewardResetRemainSec = secondsOfToday();
    if (answer.NeedRewardsInfo) {
      answer.RewardItems = listOf(prizesOf(*row));
      // Set only when the prizes really go out with the answer, since a spin takes this day as
      // proof that the player has seen them.
      wheel.Shown = today();
    }
    answer.CurrentTryCount = wheel.Spins;
    answer.ReceivedTryCountRewards = wheel.Taken;
  });
}

void Wheels::answerSpins(GameRules& rules) {
  rules.On<TourRoulettePlayReq, TourRoulettePlayRes>([this](const auto& asked, auto& answer) {
    const auto row = FindRow(_tables.Wheels, asked.Tour);
    if (!row) return void(answer.Result = Result::TourRouletteNeedToRefresh);
    KeptWheel& wheel = wheelOf(asked.Tour);
    // This comes before the payment, so a refused spin costs neither gems nor pins.
    if (isOutdated(wheel)) return void(answer.Result = Result::TourRouletteNeedToRefresh);
    if (asked.UsePin && wheel.Pins < row->RequirePinCnt) return void(answer.Result = Result::TourRouletteLackPinCount);
    if (!asked.UsePin) answer.Result = _player.Pay(row->RouletteFeeGem, PriceType::Gem);
    if (answer.Result != Result::OK) return;
    if (asked.UsePin) {
      wheel.Pins -= row->RequirePinCnt;
    } else {
      // The whole fee goes into the pot. A turn paid with pins adds nothing.
      wheel.Pot += row->RouletteFeeGem;
    }
    answer.BeforeCumulativeAmount = wheel.Pot;

    static std::mt19937 luck{std::random_device{}()};
    std::vector<double> chances;
    // Must come after the fee has reached the pot, as the jackpot is a share of it. With 400 in
    // the pot, a fee of 100 and a rate of 30, the jackpot is 150 and not 120.
    const std::vector<TourRouletteRewardItem> prizes = prizesOf(*row);
    // The chances are only weights and needn't add up to 100: 1, 3 and 4 win in 1, 3 and 4 of 8
    // turns. They stand in the order of the prizes, so the drawn index fits both lists.
    for (const auto& prize : prizes) chances.push_back(_tables.WheelPrizes.At(prize.Id)->RewardProb);
    const TourRouletteRewardItem& won =
        prizes[std::size_t(std::discrete_distribution<int>(chances.begin(), chances.end())(luck))];
    _player.GrantWithExtraCardsApart({REWARD_TYPE(won.ItemType), won.ItemSubtype, won.ItemValue},
                                     answer.ChestItem.Emplace());
    // Only a won jackpot empties the pot, and only by its share: of 500 with a prize of 150, 350
    // stay for the next one.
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
  rules.On<TourRouletteGetTryRewardReq, TourRouletteGetTryRewardRes>([this](const auto& asked, auto& answer) {
    KeptWheel& wheel = wheelOf(asked.Tour);
    const auto row = _tables.WheelSteps.GetDatasReward(asked.Tour, asked.RequireTryCount);
    // A tour without a step at this count gets the same refusal as a player with too few spins.
    if (!row || wheel.Spins < asked.RequireTryCount) {
      return void(answer.Result = Result::TourRouletteLackTryCount);
    }
    // Keeps each step in Taken at most once. The comparison of sizes below needs that to know when
    // all steps are taken.
    if (std::ranges::count(wheel.Taken, asked.RequireTryCount) > 0) {
      return void(answer.Result = Result::TourRouletteRewardAlreadyReceived);
    }
    wheel.Taken.push_back(asked.RequireTryCount);
    // After the last step they begin anew.
    if (wheel.Taken.size() == _tables.WheelSteps.GetDatas(asked.Tour)->size()) {
      // Spins beyond the last step count for the next round: with steps at 10, 30 and 50, a player
      // with 53 spins goes on with 3.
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
  rules.On<TourRouletteRewardResetReq, TourRouletteRewardResetRes>([this](const auto& asked, auto& answer) {
    const auto row = FindRow(_tables.Wheels, asked.Tour);
    if (!row || isOutdated(wheelOf(asked.Tour))) return void(answer.Result = Result::TourRouletteNeedToRefresh);
    answer.Result = _player.Pay(row->ResetFeeGem, PriceType::Gem);
    // Moving Order on is the whole renewal. When the payment fails it stays, and the answer below
    // carries the prizes the player already has.
    if (answer.Result == Result::OK) ++wheelOf(asked.Tour).Order;
    answer.Tour = asked.Tour;
    answer.RewardItems = listOf(prizesOf(*row));
    answer.TotalGem = _player.Gem;
  });
}

void Wheels::answerPins(GameRules& rules) {
  constexpr std::int32_t videoWait = 3600, pinsForVideo = 1;
  rules.On<TourRouletteGetAdRewardReq, TourRouletteGetAdRewardRes>([this](const auto& asked, auto& answer) {
    KeptWheel& wheel = wheelOf(asked.Tour);
    if (wheel.NextVideo > now()) return void(answer.Result = Result::TourRouletteRemainAdSeconds);
    wheel.NextVideo = now() + videoWait;
    answer.Tour = asked.Tour;
    // The pin is added before Waiting is asked, so that the red dot appears with the very pin that
    // completes a turn.
    answer.PinCount = wheel.Pins += pinsForVideo;
    answer.ShowAdResetRemainSec = videoWait;
    answer.AddRedDot = Waiting().RedDotTours.OrEmpty().contains(asked.Tour);
  });
  rules.On<TourRouletteCumulativeAmountReq, TourRouletteCumulativeAmountRes>([this](const auto& asked, auto& answer) {
    answer.Tour = asked.Tour;
    answer.CumulativeAmount = wheelOf(asked.Tour).Pot;
  });
}

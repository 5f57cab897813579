/*
 * Keeps the rules for opening chests: stars and a key for a tour's star chest, a full count of
 * pins, a waiting time for free ones, and a finished trophy for its reward. A request that opens
 * something checks its conditions first and takes the price afterwards, so a refusal costs
 * nothing. The counts and times all lie in the active player, who also puts the goods into the
 * answer. Pins and their lock belong together: collecting, opening and buying the lock off all
 * depend on both or change one of them.
 */
#include "peers/game/Chests.hpp"

#include <algorithm>

#include "peers/game/Calendar.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/Leagues.hpp"
#include "peers/game/Missions.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserData.hpp"
#include "tables/lookups/BalanceEx.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

static constexpr std::int32_t StarChest = 3;  // a grade

Maybe<OrderedMap<std::int32_t, Maybe<TourStar>>> Chests::Stars() {
  // The result isn't used: the call is there so that each tour has its entry in Stars before the
  // next loop goes over them. A tour without a star chest is told with index 0.
  for (const auto& [number, row] : _tables.Tours) _player.StarOf(number);
  for (TourStar& tour : _player.Stars) {
    const golf::TbChest* chest = _tables.Chest(tour.TourId, StarChest);
    tour.ChestIdx = chest ? chest->IdX : 0;
  }
  return mapOf(_player.Stars, &TourStar::TourId);
}

// There is a single pin chest, told as slot 1 of 1. The lock time is 0 once the lock is over.
PinChest Chests::Pins() const {
  PinChest chest;
  chest.SlotCount = chest.SlotId = 1;
  chest.PinCount = std::int16_t(_player.Pins);
  chest.LockTimeSec = secondsUntil(_player.PinLock);
  return chest;
}

// A pin that comes while the chest is full or locked is lost; it isn't saved for later.
void Chests::AddPin() {
  const bool isFull = _player.Pins >= _tables.Balance.PIN_CHEST_OPEN_CONDITION_CNT;
  if (!isFull && secondsUntil(_player.PinLock) == 0) ++_player.Pins;
}

void Chests::Answer(GameRules& rules) {
  rules.On<TourStarDataReq, TourStarDataRes>([this](const auto&, auto& answer) {
    answer.TourStars = Stars();
    answer.TourStarChestKey = _player.StarChestKeys();
  });
  rules.On<TourStarChestKeyRefreshReq, TourStarChestKeyRefreshRes>(
      [this](const auto&, auto& answer) { answer.TourStarChestKey = _player.StarChestKeys(); });
  rules.On<GetItemTourStarChestReq, GetItemTourStarChestRes>([this](const auto& asked, auto& answer) {
    const auto tour = FindRow(_tables.Tours, asked.TourId);
    TourStar& stars = _player.StarOf(asked.TourId);
    if (!tour || stars.Amount < tour->RequireStarToOpenBox) return void(answer.Result = Result::LackTourStar);
    if (_player.StarChestKeys().Count < 1) return void(answer.Result = Result::LackTourStarChestKey);
    --_player.Keys;
    // Only the required stars go, and the rest count towards the next chest: of 25 stars with 20
    // required, 5 stay.
    stars.Amount -= tour->RequireStarToOpenBox;
    _missions.Count(ComboMissionType::STAR_CHEST_OPEN_COUNT, 1);
    answer.TourId = asked.TourId;
    answer.ChestGrade = StarChest;
    answer.LeagueGrade = _leagues.Mine().Grade;
    _player.Open(_tables.Chest(asked.TourId, answer.ChestGrade), answer.ChestItem.Emplace());
    answer.NextTourStar = stars;
    answer.TourStarChestKey = _player.StarChestKeys();
    answer.UnlockTour = _player.HighestTour();
    _player.TellGoods(answer);
  });
  rules.On<GetItemPinChestReq, GetItemPinChestRes>([this](const auto&, auto& answer) {
    const std::int32_t needed = _tables.Balance.PIN_CHEST_OPEN_CONDITION_CNT;
    if (_player.Pins < needed || secondsUntil(_player.PinLock) > 0) {
      return void(answer.Result = Result::ErrorOpenPinChest);
    }
    constexpr std::int64_t lock = 30 * 60;
    // The pins and the lock are set before Pins() is read for the answer, which so shows an empty
    // chest with 1800 seconds to wait. AddPin counts nothing in that time.
    _player.Pins = 0;
    _player.PinLock = now() + lock;
    _missions.Count(ComboMissionType::PIN_CHEST_OPEN_COUNT, 1);
    answer.UsedChest.Emplace().ChestGrade = 2;
    answer.LeagueGrade = _leagues.Mine().Grade;
    _player.Open(_tables.Chest(_player.HighestTour(), 2), answer.ChestItem.Emplace());
    answer.PinSlot = Pins();
    answer.UnlockTour = _player.HighestTour();
    _player.TellGoods(answer);
  });
  rules.On<BuyPinChestReq, BuyPinChestRes>([this](const auto& asked, auto& answer) {
    // The price depends on the seconds that are left. Paying only lifts the lock; the chest isn't
    // opened, and its pins must still be collected. The gems are told after a refusal as well.
    const std::int32_t seconds = secondsUntil(_player.PinLock);
    answer.Result = _player.Pay(BalanceEx::PinChestResetPrice(_tables.Balance, seconds), PriceType::Gem);
    if (answer.Result == Result::OK) _player.PinLock = 0;
    answer.SlotId = asked.SlotId;
    answer.LastGem = _player.Gem;
  });
  rules.On<GetItemFreeChestReq, GetItemFreeChestRes>([this](const auto& asked, auto& answer) {
    constexpr std::int64_t wait = 4 * 3600;
    // Holds for each slot the time from which its chest can be opened.
    std::vector<std::int64_t>& chests = _player.FreeChests;
    // Slots are numbered from 1. A slot 0 wraps round to the largest size_t, which the check of
    // the size then refuses.
    const std::size_t place = std::size_t{asked.SlotId} - 1;
    if (place >= chests.size() || chests[place] > now()) return void(answer.Result = Result::WrongChestState);
    // The wait starts at the opening, not when the chest became ready, so a chest left alone for a
    // day is still just one chest.
    chests[place] = now() + wait;
    answer.UsedChest.Emplace().ChestGrade = 1;
    _player.Open(_tables.Chest(_player.HighestTour(), 1), answer.ChestItem.Emplace());
    // The answer tells all slots, not just the opened one, each with the seconds until it is
    // ready.
    for (std::size_t i = 0; i < chests.size(); ++i) {
      add(answer.FreeSlot, FreeChest{std::uint8_t(i + 1), secondsUntil(chests[i])});
    }
    _player.TellGoods(answer);
  });
  rules.On<GetItemTrophyChestReq, GetItemTrophyChestRes>([this](const auto& asked, auto& answer) {
    TourTrophy& trophy = _player.TrophyOf(asked.TourId);
    const auto tour = FindRow(_tables.Tours, asked.TourId);
    if (!tour || !trophy.MaxComplete || trophy.RewardComplete) return void(answer.Result = Result::WrongChestState);
    // Marked before the grant, and checked above, so a tour pays this reward once.
    trophy.RewardComplete = true;
    _player.Grant({REWARD_TYPE(tour->TrophyMaxRewardType), tour->TrophyMaxRewardSubtype, tour->TrophyMaxRewardValue},
                  answer.ChestItem.Emplace());
    _player.TellGoods(answer);
  });
}

/*
 * Computes prices, waiting times, limits and warning levels from the row of constants that the
 * caller passes in. Nothing is kept between calls, so a new row takes effect with the next call.
 * Numbers that run past a list of prices or a scale are clamped to its ends, and cases without an
 * answer give nothing, 0 or false.
 */
#include "tables/lookups/BalanceEx.hpp"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "engine/maths/Math.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "tables/rows/Balance.hpp"

using golf::tb_Balance;
using PinewickCommon::TournamentGradeType;
using PinewickCommon::ZRGameMode;

// The last price holds from then on.
template <std::size_t Count>
static std::int32_t priceOf(const std::int32_t (&prices)[Count], std::int32_t time) {
  // Times count from 1 and the array from 0. With five prices, time 0 or 1 reads the first, 3 the
  // third and 9 the fifth.
  return prices[std::clamp(time, 1, std::int32_t(Count)) - 1];
}

Maybe<std::int32_t> BalanceEx::ChallengeTicketPrice(const tb_Balance& balance, std::int32_t retries) {
  // Refused here because priceOf would otherwise clamp 0 to the first price.
  if (retries < 1) return std::nullopt;
  return priceOf({balance.CAHLLENGE_MODE_ENTRY_TICKET_PRICE1, balance.CAHLLENGE_MODE_ENTRY_TICKET_PRICE2,
                  balance.CAHLLENGE_MODE_ENTRY_TICKET_PRICE3, balance.CAHLLENGE_MODE_ENTRY_TICKET_PRICE4,
                  balance.CAHLLENGE_MODE_ENTRY_TICKET_PRICE5},
                 retries);
}

// Unlike the challenge ticket this has a price for 0 resets as well: the same as for 1.
std::int32_t BalanceEx::SpecialDealResetPrice(const tb_Balance& balance, std::int32_t resets) {
  return priceOf({balance.SHOP_SPECIAL_PRICE_REFRESH_PRICE01, balance.SHOP_SPECIAL_PRICE_REFRESH_PRICE02,
                  balance.SHOP_SPECIAL_PRICE_REFRESH_PRICE03, balance.SHOP_SPECIAL_PRICE_REFRESH_PRICE04,
                  balance.SHOP_SPECIAL_PRICE_REFRESH_PRICE05},
                 resets);
}

std::int32_t BalanceEx::KeySeconds(const tb_Balance& balance, float factor) {
  return Math::ToInt(factor * float(balance.TOUR_BOX_KEY_CREATION_TIME));
}

std::int32_t BalanceEx::FullKeysSeconds(const tb_Balance& balance, float factor, std::int32_t untilNextKey) {
  // The key under way is left out, since its time comes in as untilNextKey, to which the factor
  // isn't applied again. With 3 keys of 100 seconds, a factor of 0.5 and 40 seconds until the next
  // key, that is 2 * 100 * 0.5 + 40 = 140.
  const float others = (float(balance.TOUR_BOX_KEY_MAX) - 1) * float(balance.TOUR_BOX_KEY_CREATION_TIME);
  return Math::ToInt(untilNextKey + std::trunc(double(others * factor)));
}

float BalanceEx::PinChestGauge(const tb_Balance& balance, std::int32_t pins) {
  const std::int32_t full = balance.PIN_CHEST_OPEN_CONDITION_CNT;
  // Not capped at 1: 5 pins of 4 give 1.25. The check for 0 avoids a division by zero.
  return full == 0 ? 0 : float(pins) / float(full);
}

std::int32_t BalanceEx::PinChestResetPrice(const tb_Balance& balance, std::int32_t secondsLeft) {
  // Part of a minute counts, and the price is rounded up at the end: 90 seconds at a cost of 3 are
  // 4.5, so 5. The price never falls below 1, even with no time left.
  const float price = std::ceil(float(secondsLeft) / 60 * balance.PINCHEST_RESET_COST);
  return std::isinf(price) ? 1 : std::max(Math::ToInt(price), 1);
}

std::int32_t BalanceEx::NetworkStep(const tb_Balance& balance, double silence) {
  const double late = silence - balance.NETWORK_WARNING_START;
  if (late < 0) return 0;
  // The steps are quarters of this span. With a start of 2 and a span of 12, 8 silent seconds are
  // 6 late, and 6 * 4 / 12 gives step 2; from 9 late on it is step 3. A span of 0 can't be divided
  // by, so any lateness goes straight to 3.
  const double scale = balance.NETWORK_WARNING_DISCONNECT;
  if (scale == 0) return late > 0 ? 3 : 0;
  return Math::ToInt(std::clamp(late * 4 / scale, 0.0, 3.0));
}

static Maybe<std::int32_t> byMode(ZRGameMode mode, std::int32_t maxTime, std::int32_t freeForAll) {
  // Asked first, so a mode that answers to both checks gets the value for max time.
  if (IsMaxTime(mode)) return maxTime;
  if (IsFreeForAll(mode)) return freeForAll;
  return std::nullopt;
}

Maybe<std::int32_t> BalanceEx::ShotLimit(const tb_Balance& balance, ZRGameMode mode) {
  return byMode(mode, balance.MODE_4PLAYER_SHOT_COUNT_LIMIT, balance.MODE_8PLAYER_SHOT_COUNT_LIMIT);
}

Maybe<std::int32_t> BalanceEx::OverShotPenalty(const tb_Balance& balance, ZRGameMode mode) {
  return byMode(mode, balance.MODE_4PLAYER_OVER_SHOT_COUNT_PENALTY, balance.MODE_8PLAYER_OVER_SHOT_COUNT_PENALTY);
}

Maybe<std::int32_t> BalanceEx::TournamentLeague(const tb_Balance& balance, TournamentGradeType grade) {
  switch (grade) {
    case TournamentGradeType::Rookie:
      return balance.TOURNAMENT_LEAGUE01_UNLCOK_LEAGUE;
    case TournamentGradeType::Amateur:
      return balance.TOURNAMENT_LEAGUE02_UNLCOK_LEAGUE;
    case TournamentGradeType::SemiPro:
      return balance.TOURNAMENT_LEAGUE03_UNLCOK_LEAGUE;
    case TournamentGradeType::Pro:
      return balance.TOURNAMENT_LEAGUE04_UNLCOK_LEAGUE;
    default:
      return std::nullopt;
  }
}

bool BalanceEx::IsReviewWin(const tb_Balance& balance, ZRGameMode mode, std::int32_t rank) {
  using enum ZRGameMode;
  const bool isRanked =
      mode == FREE_FOR_ALL_BATTLE || mode == FREE_FOR_ALL_BATTLE_MAX_TIME || mode == CLASSIC_ONE_HOLE_PLAY;
  // A rank of 0 or below never passes, however large the constant is. With a constant of 3, ranks
  // 1 to 3 do.
  return isRanked && 1 <= rank && rank <= balance.REVIEW_POPUP_CONDITION_BRISANE_RANK;
}

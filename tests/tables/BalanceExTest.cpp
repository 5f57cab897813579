/*
 * Checks calculations on a balance record: prices, waiting times, warning steps and shot limits.
 * Each test fills in just the fields it needs and passes the record straight to BalanceEx, so no
 * table has to be loaded.
 */
#include <gtest/gtest.h>

#include "tables/lookups/BalanceEx.hpp"
#include "tables/rows/Balance.hpp"

using golf::tb_Balance;
using enum PinewickCommon::ZRGameMode;

TEST(BalanceEx, KeepsToTheLastPriceOfAList) {
  const tb_Balance balance{.CAHLLENGE_MODE_ENTRY_TICKET_PRICE1 = 10,
                           .CAHLLENGE_MODE_ENTRY_TICKET_PRICE2 = 20,
                           .CAHLLENGE_MODE_ENTRY_TICKET_PRICE5 = 50,
                           .SHOP_SPECIAL_PRICE_REFRESH_PRICE01 = 5,
                           .SHOP_SPECIAL_PRICE_REFRESH_PRICE03 = 20,
                           .SHOP_SPECIAL_PRICE_REFRESH_PRICE05 = 80};
  EXPECT_EQ(BalanceEx::ChallengeTicketPrice(balance, 0), std::nullopt);
  // The list ends at the fifth price, so the ninth retry costs 50 like the fifth. Nothing retried
  // has no price, whereas zero resets below already cost the first price.
  for (const auto& [retries, price] : {std::pair(1, 10), {2, 20}, {5, 50}, {9, 50}}) {
    EXPECT_EQ(BalanceEx::ChallengeTicketPrice(balance, retries), price);
  }
  for (const auto& [resets, price] : {std::pair(0, 5), {1, 5}, {3, 20}, {7, 80}}) {
    EXPECT_EQ(BalanceEx::SpecialDealResetPrice(balance, resets), price);
  }
}

TEST(BalanceEx, TimesKeysAndPinChests) {
  const tb_Balance balance{.PIN_CHEST_OPEN_CONDITION_CNT = 8,
                           .TOUR_BOX_KEY_MAX = 5,
                           .TOUR_BOX_KEY_CREATION_TIME = 3600,
                           .PINCHEST_RESET_COST = 0.5f};
  EXPECT_EQ(BalanceEx::KeySeconds(balance, 0.8f), 2880);
  // The key in progress needs 100 s more and the other four take 3600 * 0.8 = 2880 s each: 100 + 4
  // * 2880 = 11620.
  EXPECT_EQ(BalanceEx::FullKeysSeconds(balance, 0.8f, 100), 11620);
  // The sum is far beyond 32 bits and has to stop at the limit instead of overflowing.
  EXPECT_EQ(BalanceEx::FullKeysSeconds(balance, 1e9f, 100), INT32_MAX);
  // Half a gem a minute, rounded up and at least 1: 600 s cost exactly 5, one second more costs 6.
  for (const auto& [seconds, gems] : {std::pair(0, 1), {30, 1}, {600, 5}, {601, 6}}) {
    EXPECT_EQ(BalanceEx::PinChestResetPrice(balance, seconds), gems);
  }
  EXPECT_EQ(BalanceEx::PinChestGauge(balance, 2), 0.25f);
  // An empty record has a condition count of 0, which must not be divided by.
  EXPECT_EQ(BalanceEx::PinChestGauge({}, 2), 0);
}

TEST(BalanceEx, WarnsOfASilentConnection) {
  const tb_Balance balance{.NETWORK_WARNING_START = 2, .NETWORK_WARNING_DISCONNECT = 8};
  // The 6 s between start and disconnect make three steps of 2 s, and a step counts once it is
  // complete: 4.0 gives 1, and 20.0 stays at 3.
  for (const auto& [silence, step] : {std::pair(1.9, 0), {2.0, 0}, {4.0, 1}, {6.0, 2}, {20.0, 3}}) {
    EXPECT_EQ(BalanceEx::NetworkStep(balance, silence), step);
  }
  EXPECT_EQ(BalanceEx::NetworkStep({.NETWORK_WARNING_START = 2}, 2), 0);
  // With no disconnect time there is nothing to divide, so the step jumps from 0 to 3 right after
  // the start.
  EXPECT_EQ(BalanceEx::NetworkStep({.NETWORK_WARNING_START = 2}, 2.1), 3);
}

TEST(BalanceEx, LimitsShotsByMode) {
  const tb_Balance balance{.MODE_4PLAYER_SHOT_COUNT_LIMIT = 4, .MODE_8PLAYER_SHOT_COUNT_LIMIT = 3};
  EXPECT_EQ(BalanceEx::ShotLimit(balance, FREE_FOR_ALL_BATTLE), 3);
  EXPECT_EQ(BalanceEx::ShotLimit(balance, FREE_FOR_ALL_BATTLE_MAX_TIME), 4);
  EXPECT_EQ(BalanceEx::ShotLimit(balance, ONE_VS_ONE), std::nullopt);
}

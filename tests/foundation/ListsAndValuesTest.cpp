/*
 * Exercises small helpers for lists, random numbers, texts and floats. Most checks sit on an edge:
 * ties, empty lists, equal bounds, and floats that are next to each other. Random results are
 * checked by the range and variety of many draws.
 */
#include <gtest/gtest.h>

#include <limits>
#include <map>
#include <stdexcept>

#include "engine/Ptr.hpp"
#include "foundation/CommonExtention.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "foundation/FloatExtention.hpp"
#include "foundation/RandomExtensions.hpp"

namespace {

using Pairs = std::vector<std::pair<char, int>>;
// A pointer to a member serves as the key function, so the helpers must accept more than plain
// calls.
constexpr auto number = &Pairs::value_type::second;
const std::vector<int> four{1, 2, 3, 4};

}  // namespace

TEST(Lists, FindElementsByKey) {
  const Pairs pairs{{'a', 3}, {'b', 5}, {'c', 5}, {'d', 1}, {'e', 1}};
  // b and c tie for the highest number, d and e for the lowest; the first one wins.
  EXPECT_EQ(MaxBy(pairs, number).first, 'b');
  EXPECT_EQ(MinBy(pairs, number).first, 'd');
  const Pairs none;
  EXPECT_THROW(MaxBy(none, number), std::logic_error);
  EXPECT_EQ(DistinctBy(four, [](int i) { return i % 2; }), (std::vector{1, 2}));
  int first = 9;
  EXPECT_TRUE(HasDuplicate(std::vector{1, 2, 3, 2, 1}, first));
  // The answer is the value whose repetition comes first. Reading from the left, the second 2
  // turns up before the second 1. Without a duplicate the variable is set to 0.
  EXPECT_EQ(first, 2);
  EXPECT_FALSE(HasDuplicate(four, first));
  EXPECT_EQ(first, 0);
}

TEST(Lists, CombineAndFilter) {
  const auto join = [](int a, int b, int c) { return a * 100 + b * 10 + c; };
  // Zip stops with the shortest list. The first result is 1 * 100 + 5 * 10 + 1 = 151.
  EXPECT_EQ(Zip(four, std::vector{5, 6, 7}, four, join), (std::vector{151, 262, 373}));
  const std::vector<Ptr<int>> pointers{Ptr<int>::Make(1), nullptr, Ptr<int>::Make(3)};
  EXPECT_EQ(NotNull(pointers).size(), 2u);
  std::string text;
  Each(four, [&](int one, int position) { text += std::to_string(one * position); });
  // Positions count from 0, so the products are 0, 2, 6 and 12.
  EXPECT_EQ(text, "02612");
  EXPECT_EQ(Merge(Bytes{1}, Bytes{}, Bytes{2, 3}), (Bytes{1, 2, 3}));
}

TEST(Lists, ShuffleReachesEveryOrder) {
  std::map<std::vector<int>, int> orders;
  for (int i = 0; i < 600; ++i) {
    std::vector<int> list{1, 2, 3};
    ++orders[Shuffle(list)];
  }
  EXPECT_EQ(orders.size(), 6u);
  // Each of the six orders should come up about 100 times in 600, so 50 leaves plenty of room for
  // chance.
  for (const auto& [order, times] : orders) EXPECT_GT(times, 50);
}

TEST(RandomExtensions, KeepsItsBounds) {
  using PinewickData::Util::Next;
  using PinewickData::Util::NextFloat;
  Random random(1);
  std::map<int, int> dice;
  std::map<float, int> tenths;
  for (int i = 0; i < 500; ++i) {
    // The last argument says whether the upper bound itself may come up.
    ++dice[Next(random, 1, 6, true)];
    EXPECT_LT(Next(random, 1, 6, false), 6);
    ++tenths[NextFloat(random, 0.5f, 1.5f, 1, true)];
  }
  EXPECT_EQ(dice.size(), 6u);
  // With one decimal, 0.5 to 1.5 has eleven values, both ends included.
  EXPECT_EQ(tenths.size(), 11u);
  EXPECT_EQ(tenths.begin()->first, 0.5f);
  EXPECT_EQ(tenths.rbegin()->first, 1.5f);
  // Equal bounds give that value even when the upper one is excluded; reversed bounds throw.
  EXPECT_EQ(NextFloat(random, 2, 2, 3, false), 2);
  EXPECT_THROW(NextFloat(random, 1, 0, 0, false), std::invalid_argument);
}

TEST(Values, ReadAndWriteAsTheGameDoes) {
  // 0.999 * 255 is about 254.7 and is cut off, not rounded.
  EXPECT_EQ(ToString255({0.999f, 0, 1, 1}), "254 0 255 255");
  EXPECT_EQ(ToDecimalFromStringDecimalOrMoneyFormattedDecimal("US$1,234.50"), 1234.5);
  EXPECT_EQ(ToDecimalFromStringDecimalOrMoneyFormattedDecimal("-3"), -3);
  EXPECT_THROW(ToDecimalFromStringDecimalOrMoneyFormattedDecimal("free"), std::invalid_argument);
  const float none = std::numeric_limits<float>::quiet_NaN();
  // The tolerance is tiny: the smallest float above 0 still equals 0, but the next float after 1
  // no longer equals 1.
  EXPECT_TRUE(IsEquals(0, 1e-45f));
  EXPECT_FALSE(IsEquals(1, 1.0000001f));
  // With NaN both answers are false, so one function can't be replaced by negating the other.
  EXPECT_FALSE(IsEquals(none, none) || IsNotEquals(none, none));
}

/*
 * Runs random additions and removals on an OrderedMap and on a plain vector of pairs side by side,
 * and compares the two after each step. The fixed seed makes a failing row come back in the next
 * run.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <vector>

#include "engine/OrderedMap.hpp"
#include "engine/maths/Random.hpp"

// Any row of additions and removals leaves what a plain list of pairs would hold.
TEST(OrderedMap, KeepsTheOrderOfAdditionAndFindsEveryKey) {
  Random random(3);
  for (int round = 0; round < 200; ++round) {
    OrderedMap<int, int> map;
    std::vector<std::pair<int, int>> list;
    for (int step = 0; step < 40; ++step) {
      // Twelve keys for forty steps make repeated additions and removals of present keys common.
      const int key = random.Range(0, 12);
      const auto found = std::find_if(list.begin(), list.end(), [&](const auto& pair) { return pair.first == key; });
      if (random.Range(0, 3) == 0) {
        EXPECT_EQ(map.Remove(key), found != list.end());
        if (found != list.end()) list.erase(found);
      } else {
        // Adding a present key is refused and keeps the old value: after Add(5, 3), Add(5, 8)
        // returns false and 5 still leads to 3.
        EXPECT_EQ(map.Add(key, step), found == list.end());
        if (found == list.end()) list.emplace_back(key, step);
      }
      ASSERT_TRUE(std::equal(map.begin(), map.end(), list.begin(), list.end(), [](const auto& entry, const auto& pair) {
        return entry.Key == pair.first && entry.Value == pair.second;
      }));
      // Walking the entries wouldn't reveal a lookup that still uses positions from before a
      // removal, so each key is looked up as well.
      for (const auto& [existing, value] : list) ASSERT_EQ(map.At(existing), value);
    }
  }
}

/*
 * Pins down whom Signal and Property reach, and in what order. Listeners change subscriptions,
 * values or the signal itself while a delivery is running, and the collected calls show who was
 * still told. The Subscription objects hold the listeners, so they stay in named variables.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <memory>

#include "engine/Signal.hpp"

using testing::ElementsAre;

TEST(Signal, ReachesThoseWhoWereSubscribedWhenItBegan) {
  Signal<int> signal;
  std::vector<int> heard;
  Subscription late, second;
  const Subscription first = signal.Subscribe([&](int value) {
    heard.push_back(value);
    // The second listener has ended before its turn comes, which keeps -1 out of heard.
    second.End();
    late = signal.Subscribe([&](int value) { heard.push_back(100 + value); });
  });
  second = signal.Subscribe([&](int value) { heard.push_back(-value); });
  signal.Raise(1);
  EXPECT_THAT(heard, ElementsAre(1));
  signal.Raise(2);
  EXPECT_THAT(heard, ElementsAre(1, 2));  // the late listener was replaced while the second delivery ran
}

TEST(Signal, SurvivesItsOwnDestructionInsideADelivery) {
  auto signal = std::make_unique<Signal<>>();
  int calls = 0;
  const Subscription first = signal->Subscribe([&] { signal.reset(); });
  const Subscription second = signal->Subscribe([&] { ++calls; });
  signal->Raise();
  EXPECT_EQ(calls, 1);
}

TEST(Property, TellsItsValueAndThenOnlyChanges) {
  Property<int> property(1);
  std::vector<int> heard;
  const Subscription subscription = property.Subscribe([&](int value) { heard.push_back(value); });
  property = 1;
  property = 2;
  property.SetAndTell(2);
  EXPECT_THAT(heard, ElementsAre(1, 2, 2));
}

TEST(Property, LastValueWinsWhenSetInsideADelivery) {
  Property<int> property(0);
  std::vector<int> heard;
  const Subscription first = property.SubscribeToChanges([&](int value) {
    if (value < 3) property = value + 1;
  });
  const Subscription second = property.SubscribeToChanges([&](int value) { heard.push_back(value); });
  property = 1;
  // Setting 1 leads to 2 and then to 3 inside the first listener. The second hears the 3, and the
  // outer deliveries of 2 and 1 are given up.
  EXPECT_THAT(heard, ElementsAre(3));
}

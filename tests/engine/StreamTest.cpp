/*
 * Sends values through the operators that Stream puts between a source and a listener, then tests
 * Event, Component and the reactive collections. A chain listens to its sources from Subscribe
 * until its Subscription ends, so the tests keep that object for as long as values should arrive.
 * In the stream tests the values end up in heard, where their order is compared.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Event.hpp"
#include "engine/ReactiveList.hpp"
#include "engine/ReactiveMap.hpp"
#include "engine/Stream.hpp"
#include "support/Stage.hpp"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct StreamTest : testing::Test {
  Stage stage;
  Signal<int> numbers;
  Property<int> level{1};
  std::vector<int> heard;
  std::function<void(const int&)> hear = [this](int value) { heard.push_back(value); };
  // Empties heard while reading it, so the next check sees just what came later.
  std::vector<int> taken() { return std::exchange(heard, {}); }
};

}  // namespace

TEST_F(StreamTest, ChangesValuesOnTheirWay) {
  const Subscription odd =
      Stream(numbers).Filter([](int x) { return x % 2 == 1; }).Map([](int x) { return x * 10; }).Subscribe(hear);
  for (int i = 1; i <= 4; ++i) numbers.Raise(i);
  EXPECT_THAT(taken(), ElementsAre(10, 30));

  // Pairs has nothing to tell at once: the present level 1 becomes the first half, and setting 5
  // completes the pair, 5 - 1 = 4.
  const Subscription steps = Stream(level).Pairs().Subscribe([&](int from, int to) { heard.push_back(to - from); });
  level = 5;
  EXPECT_THAT(taken(), ElementsAre(4));
}

TEST_F(StreamTest, FirstEndsAfterOneValueEvenOneThatIsThereAtOnce) {
  // The property tells its 1 while Subscribe is still running, so First has to end a subscription
  // that the caller doesn't hold yet.
  const Subscription now = Stream(level).First().Subscribe(hear);
  const Subscription next = Stream(level).SkipFirst().First().Subscribe(hear);
  level = 2;
  level = 3;
  EXPECT_THAT(heard, ElementsAre(1, 2));
  EXPECT_FALSE(numbers.HasSubscribers());
}

TEST_F(StreamTest, MergesAndJoinsSourcesUntilAnotherOneTells) {
  Signal<> stop;
  const Subscription merged = Stream(level).Merge(numbers).Until(stop).Subscribe(hear);
  numbers.Raise(7);
  level = 2;
  stop.Raise();
  numbers.Raise(8);
  EXPECT_THAT(taken(), ElementsAre(1, 7, 2));
  EXPECT_FALSE(numbers.HasSubscribers());

  // Latest waits until both sources have told something. The level is 2 by now, so raising 5 gives
  // 2 * 100 + 5 = 205.
  const Subscription both = Latest(level, numbers).Subscribe([&](int a, int b) { heard.push_back(a * 100 + b); });
  EXPECT_THAT(taken(), IsEmpty());
  numbers.Raise(5);
  level = 3;
  EXPECT_THAT(taken(), ElementsAre(205, 305));
}

TEST_F(StreamTest, DelaysValuesAndDropsThemWithTheSubscription) {
  // Here a value is due after two frames, so ending late drops the 2, which has waited for one.
  // The other chain counts frames and still delivers both.
  Subscription late = Stream(numbers).Delay(0.04f).Subscribe(hear);
  const Subscription frames = Stream(numbers).DelayFrames(3).Map([](int x) { return -x; }).Subscribe(hear);
  numbers.Raise(1);
  stage.Frames();
  numbers.Raise(2);
  stage.Frames();
  EXPECT_THAT(taken(), ElementsAre(1));
  late.End();
  stage.Frames(5);
  EXPECT_THAT(taken(), ElementsAre(-1, -2));
}

TEST_F(StreamTest, OutlivesItsSource) {
  auto signal = std::make_unique<Signal<int>>();
  const Stream stream(*signal);
  signal.reset();
  const Subscription nothing = stream.Subscribe(hear);
  EXPECT_THAT(heard, IsEmpty());
}

TEST(Event, KeepsTheTemplatesListenersApartFromTheCodes) {
  Event<> clicked;
  std::vector<std::string> calls;
  const Callback<> first = [&] { calls.push_back("first"); };
  clicked.AddListener(first);
  const Subscription second = clicked.Subscribe([&] { calls.push_back("second"); });
  // Wired last but told first. It also survives RemoveAllListeners, which does end the listener
  // from Subscribe.
  clicked.Wire([&] { calls.push_back("template"); });
  clicked.Raise();
  EXPECT_THAT(std::exchange(calls, {}), ElementsAre("template", "first", "second"));
  clicked.RemoveListener(first);
  clicked.Raise();
  EXPECT_THAT(std::exchange(calls, {}), ElementsAre("template", "second"));
  clicked.RemoveAllListeners();
  clicked.Raise();
  EXPECT_THAT(calls, ElementsAre("template"));
}

TEST_F(StreamTest, ComponentsListenUntilTheyAreDestroyed) {
  struct Counter : Component {
    int Sum = 0;
    void Count(int value) { Sum += value; }
    void OnWake() override { Listen(Numbers(), &Counter::Count); }
    // A local class can't have static data members, so the signal is a static inside a function.
    // It outlives the component, and a listener left behind would show.
    static Signal<int>& Numbers() {
      static Signal<int> numbers;
      return numbers;
    }
  };
  Counter& counter = stage.Add<Counter>();
  Counter::Numbers().Raise(3);
  EXPECT_EQ(counter.Sum, 3);
  counter.Destroy();
  stage.Frames();
  EXPECT_FALSE(Counter::Numbers().HasSubscribers());
}

TEST(ReactiveCollections, TellWhatChanges) {
  std::vector<std::string> calls;
  Subscriptions all;
  ReactiveMap<int, std::string> map;
  all += map.Added.Subscribe(
      [&](int key, const std::string& value) { calls.push_back("+" + std::to_string(key) + value); });
  all += map.Removed.Subscribe(
      [&](int key, const std::string& value) { calls.push_back("-" + std::to_string(key) + value); });
  all += map.Cleared.Subscribe([&] { calls.push_back("cleared"); });
  // Count tells its 0 at once and later follows Added, Removed or Cleared. Replacing the value of
  // key 7 tells nothing, and Clear doesn't report key 3 as removed.
  all += map.Count().Subscribe([&](int count) { calls.push_back(std::to_string(count)); });
  map.Set(7, "a");
  map.Set(3, "b");
  map.Set(7, "c");
  EXPECT_EQ(map.Entries().begin()->Value, "c");
  map.Remove(7);
  map.Clear();
  EXPECT_THAT(calls, ElementsAre("0", "+7a", "1", "+3b", "2", "-7c", "1", "cleared", "0"));

  ReactiveList<int> list;
  all += list.Removed.Subscribe([&](int item) { calls.push_back("-" + std::to_string(item)); });
  list.Add(4);
  list.Add(5);
  EXPECT_TRUE(list.Remove(4));
  EXPECT_FALSE(list.Remove(4));
  EXPECT_THAT(list.Items(), ElementsAre(5));
  EXPECT_EQ(calls.back(), "-4");
}

#pragma once

#include <deque>
#include <optional>
#include <tuple>
#include <type_traits>

#include "engine/Signal.hpp"
#include "engine/Tasks.hpp"

// What a signal or property tells, changed on its way to the one who listens:
//
//   Listen(Stream(user.Gems).SkipFirst().Delay(0.5f), [this](int gems) { … });
//
// Every subscription runs through a chain of its own. What is still on its way ends with it.
template <class... T>
class Stream {
 public:
  using Handler = std::function<void(const T&...)>;
  using Source = std::function<Subscription(Handler)>;

  Stream() = default;  // tells nothing
  explicit Stream(Source source) : _source(std::move(source)) {}
  Stream(const Signal<T...>& signal) : _source(signal.Opening()) {}
  template <class V>
  requires std::is_same_v<std::tuple<V>, std::tuple<T...>> Stream(const Property<V>& property)
      : _source(property.Opening()) {}

  [[nodiscard]] Subscription Subscribe(Handler handler) const { return _source(std::move(handler)); }

  template <class Condition>
  Stream Filter(Condition condition) const {
    return Stream([source = _source, condition](Handler handler) {
      return source([handler, condition](const T&... values) {
        if (condition(values...)) handler(values...);
      });
    });
  }

  template <class Function>
  auto Map(Function function) const {
    using Result = std::decay_t<std::invoke_result_t<Function, const T&...>>;
    return Stream<Result>([source = _source, function](typename Stream<Result>::Handler handler) {
      return source([handler, function](const T&... values) { handler(function(values...)); });
    });
  }

  Stream SkipFirst(int count = 1) const {
    return Stream([source = _source, count](Handler handler) {
      return source([handler, left = count](const T&... values) mutable {
        if (left == 0) return handler(values...);
        --left;
      });
    });
  }

  // One value and no more.
  Stream First() const {
    return linked([source = _source](const auto& link, Handler handler) {
      link->Add(source([link, handler](const T&... values) {
        if (link->End()) handler(values...);
      }));
    });
  }

  // Ends as soon as the other one tells anything.
  template <class Other>
  Stream Until(const Other& other) const {
    return linked([source = _source, other = ::Stream(other)](const auto& link, Handler handler) {
      link->Add(other.Subscribe([link](const auto&...) { link->End(); }));
      if (!link->IsOver) link->Add(source(handler));
    });
  }

  Stream Merge(const Stream& other) const {
    return linked([a = _source, b = other._source](const auto& link, Handler handler) {
      link->Add(a(handler));
      link->Add(b(handler));
    });
  }

  // Each value with the one before it; the first value alone tells nothing.
  auto Pairs() const {
    using Value = std::tuple_element_t<0, std::tuple<T...>>;
    return Stream<Value, Value>([source = _source](typename Stream<Value, Value>::Handler handler) {
      return source([handler, before = std::optional<Value>()](const Value& value) mutable {
        const std::optional<Value> previous = std::exchange(before, value);
        if (previous) handler(*previous, value);
      });
    });
  }

  Stream Delay(float seconds, Span span = Span::Game) const {
    return delayed([seconds, span](std::function<void()> action) { return After(seconds, std::move(action), span); });
  }
  Stream DelayFrames(int frames) const {
    return delayed([frames](std::function<void()> action) { return AfterFrames(frames, std::move(action)); });
  }

 private:
  // Subscriptions that end together, even from inside the first of them.
  struct Link {
    bool IsOver = false;
    Subscriptions All;

    void Add(Subscription one) {
      if (!IsOver) All += std::move(one);
    }
    bool End() {
      if (std::exchange(IsOver, true)) return false;
      All.Clear();
      return true;
    }
  };

  template <class Open>
  static Stream linked(Open open) {
    return Stream([open](Handler handler) {
      const auto link = std::make_shared<Link>();
      open(link, std::move(handler));
      return Subscription([link] { link->End(); });
    });
  }

  template <class Timer>
  Stream delayed(Timer timer) const {
    return Stream([source = _source, timer](Handler handler) {
      // Values leave in the order in which they came, since all wait equally long.
      const auto waiting = std::make_shared<std::deque<Subscription>>();
      const auto link = std::make_shared<Subscription>(source([=](const T&... values) {
        waiting->push_back(timer([=, weak = std::weak_ptr(waiting)] {
          if (const auto queue = weak.lock()) queue->pop_front();
          handler(values...);
        }));
      }));
      return Subscription([link, waiting] {
        link->End();
        waiting->clear();
      });
    });
  }

  Source _source = [](Handler) { return Subscription(); };
};

template <class V>
Stream(const Property<V>&) -> Stream<V>;

template <class... T>
Stream<T...> LatestOf(const Stream<T>&... streams) {
  using Result = Stream<T...>;
  return Result([streams...](typename Result::Handler handler) {
    const auto values = std::make_shared<std::tuple<std::optional<T>...>>();
    const auto tell = [=] {
      std::apply(
          [&](const auto&... value) {
            if ((value.has_value() && ...)) handler(*value...);
          },
          std::tuple(*values));
    };
    const auto all = std::make_shared<Subscriptions>();
    [&]<std::size_t... I>(std::index_sequence<I...>) {
      ((*all += streams.Subscribe([=](const T& value) {
         std::get<I>(*values) = value;
         tell();
       })),
       ...);
    }
    (std::index_sequence_for<T...>());
    return Subscription([all] { all->Clear(); });
  });
}

// The latest values of several single-valued sources, each time one of them tells; not before all have told something.
template <class... Sources>
auto Latest(const Sources&... sources) {
  return LatestOf(Stream(sources)...);
}

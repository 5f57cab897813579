#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/Guard.hpp"

// Ends what it stands for when it is destroyed: one subscriber, one timer.
class Subscription {
 public:
  Subscription() = default;
  explicit Subscription(std::function<void()> end) : _end(std::move(end)) {}
  Subscription(Subscription&& other) noexcept : _end(std::exchange(other._end, nullptr)) {}
  Subscription& operator=(Subscription&& other) noexcept {
    if (this != &other) {
      End();
      _end = std::exchange(other._end, nullptr);
    }
    return *this;
  }
  ~Subscription() { End(); }

  void End() {
    if (auto end = std::exchange(_end, nullptr)) end();
  }
  explicit operator bool() const { return _end != nullptr; }

 private:
  std::function<void()> _end;
};

// Subscriptions that end together. Can be cleared and used again.
class Subscriptions {
 public:
  void operator+=(Subscription one);
  void Clear() { std::exchange(_list, {}).clear(); }
  bool IsEmpty() const { return _list.empty(); }

 private:
  std::vector<Subscription> _list;
};

// What signals of all types have in common, so that it is compiled once.
struct Subscribers {
  struct Entry {
    bool Live = true;
  };
  // Counts while somebody walks over the entries, which keep their places as long.
  struct Delivery {
    explicit Delivery(Subscribers& to) : To(to) { ++To.Deliveries; }
    ~Delivery() {
      if (--To.Deliveries == 0 && To.HasDead) To.Remove();
    }
    Subscribers& To;
  };

  static Subscription Add(const std::shared_ptr<Subscribers>& to, std::shared_ptr<Entry> entry);
  void Remove();  // those that are dead
  void Clear();
  bool HasAny() const;

  std::vector<std::shared_ptr<Entry>> Entries;
  int Deliveries = 0;
  bool HasDead = false;
};

// Tells its subscribers at once, in the order in which they came, and remembers nothing. Whoever subscribes inside a
// delivery hears the next one. An error of a subscriber travels to the caller.
template <class... T>
class Signal {
 public:
  using Handler = std::function<void(const T&...)>;

  Signal() : _state(std::make_shared<Subscribers>()) {}
  Signal(const Signal&) = delete;
  Signal& operator=(const Signal&) = delete;
  Signal(Signal&&) = default;
  Signal& operator=(Signal&&) = default;

  [[nodiscard]] Subscription Subscribe(Handler handler) const { return Opening()(std::move(handler)); }

  // Subscribes like this signal and may outlive it; then there is nothing more to hear.
  auto Opening() const {
    return [state = _state](Handler handler) {
      return Subscribers::Add(state, std::make_shared<Entry>(std::move(handler)));
    };
  }

  void Raise(const T&... values) const {
    RaiseWhile([] { return true; }, values...);
  }

  // Stops between two subscribers when `goOn` says no.
  template <class Condition>
  void RaiseWhile(Condition goOn, const T&... values) const {
    const auto state = _state;  // a handler may destroy this signal
    const Subscribers::Delivery delivery(*state);
    for (std::size_t i = 0, count = state->Entries.size(); i < count && goOn(); ++i) {
      const auto& entry = static_cast<const Entry&>(*state->Entries[i]);
      if (entry.Live) entry.Handle(values...);
    }
  }

  // Reaches every subscriber: an error of one is logged, and the others hear it all the same.
  void RaiseToAll(std::string_view place, const T&... values) const {
    const auto state = _state;
    const Subscribers::Delivery delivery(*state);
    for (std::size_t i = 0, count = state->Entries.size(); i < count; ++i) {
      const auto& entry = static_cast<const Entry&>(*state->Entries[i]);
      if (entry.Live) Guarded(place, [&] { entry.Handle(values...); });
    }
  }

  bool HasSubscribers() const { return _state->HasAny(); }
  void Clear() { _state->Clear(); }

 private:
  struct Entry : Subscribers::Entry {
    explicit Entry(Handler handle) : Handle(std::move(handle)) {}
    Handler Handle;
  };

  std::shared_ptr<Subscribers> _state;
};

// A value that tells. A new subscriber gets the value at once, and after that only changes. Setting it again inside a
// delivery is fine: the last value wins, and nobody hears an old one after it.
template <class T>
class Property {
 public:
  using Value = T;

  Property() = default;
  explicit Property(T value) : _state(std::make_shared<State>(std::move(value))) {}
  Property(const Property&) = delete;
  Property& operator=(const Property&) = delete;

  const T& Get() const { return _state->Current; }
  operator const T&() const { return Get(); }

  Property& operator=(T value) {
    Set(std::move(value));
    return *this;
  }
  void Set(T value) {
    if (!(_state->Current == value)) SetAndTell(std::move(value));
  }
  // Tells also when the value is the one that it has.
  void SetAndTell(T value) {
    const auto state = _state;
    state->Current = std::move(value);
    const auto version = ++state->Version;
    const T told = state->Current;
    state->Changed.RaiseWhile([&] { return state->Version == version; }, told);
  }

  [[nodiscard]] Subscription Subscribe(std::function<void(const T&)> handler) const {
    return Opening()(std::move(handler));
  }
  // Without the value of now.
  [[nodiscard]] Subscription SubscribeToChanges(std::function<void(const T&)> handler) const {
    return _state->Changed.Subscribe(std::move(handler));
  }

  // Subscribes like this property and may outlive it.
  auto Opening() const {
    return [state = _state](std::function<void(const T&)> handler) {
      auto shared = std::make_shared<std::function<void(const T&)>>(std::move(handler));
      Subscription subscription = state->Changed.Subscribe([shared](const T& value) { (*shared)(value); });
      const T told = state->Current;
      (*shared)(told);
      return subscription;
    };
  }

 private:
  struct State {
    State() = default;
    explicit State(T value) : Current(std::move(value)) {}
    T Current{};
    std::uint64_t Version = 0;
    Signal<T> Changed;
  };
  std::shared_ptr<State> _state = std::make_shared<State>();
};

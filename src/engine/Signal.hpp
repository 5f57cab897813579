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
  void operator+=(Subscription one) { _list.push_back(std::move(one)); }
  void Clear() { std::exchange(_list, {}).clear(); }
  bool IsEmpty() const { return _list.empty(); }

 private:
  std::vector<Subscription> _list;
};

// Tells its subscribers at once, in the order in which they came, and remembers nothing. Whoever subscribes inside a
// delivery hears the next one. An error of a subscriber travels to the caller.
template <class... T>
class Signal {
 public:
  using Handler = std::function<void(const T&...)>;

  Signal() : _state(std::make_shared<State>()) {}
  Signal(const Signal&) = delete;
  Signal& operator=(const Signal&) = delete;
  Signal(Signal&&) = default;
  Signal& operator=(Signal&&) = default;

  [[nodiscard]] Subscription Subscribe(Handler handler) const { return Opening()(std::move(handler)); }

  // Subscribes like this signal and may outlive it; then there is nothing more to hear.
  auto Opening() const {
    return [state = _state](Handler handler) {
      auto entry = std::make_shared<Entry>(Entry{std::move(handler), true});
      state->Entries.push_back(entry);
      return Subscription([weak = std::weak_ptr<State>(state), entry] {
        if (!std::exchange(entry->Live, false)) return;
        if (const auto state = weak.lock()) state->Remove();
      });
    };
  }

  void Raise(const T&... values) const {
    RaiseWhile([] { return true; }, values...);
  }

  // Stops between two subscribers when `goOn` says no.
  template <class Condition>
  void RaiseWhile(Condition goOn, const T&... values) const {
    const auto state = _state;  // a handler may destroy this signal
    const Delivery delivery(*state);
    for (std::size_t i = 0, count = state->Entries.size(); i < count && goOn(); ++i) {
      Entry& entry = *state->Entries[i];
      if (entry.Live) entry.Handle(values...);
    }
  }

  // Reaches every subscriber: an error of one is logged, and the others hear it all the same.
  void RaiseToAll(std::string_view place, const T&... values) const {
    const auto state = _state;
    const Delivery delivery(*state);
    for (std::size_t i = 0, count = state->Entries.size(); i < count; ++i) {
      Entry& entry = *state->Entries[i];
      if (entry.Live) Guarded(place, [&] { entry.Handle(values...); });
    }
  }

  bool HasSubscribers() const {
    return std::any_of(_state->Entries.begin(), _state->Entries.end(), [](auto& entry) { return entry->Live; });
  }
  void Clear() {
    for (auto& entry : _state->Entries) entry->Live = false;
    _state->Remove();
  }

 private:
  struct Entry {
    Handler Handle;
    bool Live;
  };
  struct State {
    std::vector<std::shared_ptr<Entry>> Entries;
    int Deliveries = 0;
    bool HasDead = false;

    // Entries keep their places while a delivery walks over them.
    void Remove() {
      HasDead = Deliveries > 0;
      if (HasDead) return;
      std::vector<std::shared_ptr<Entry>> dead;  // its handlers may end further subscriptions when they go
      for (auto& entry : Entries) {
        if (!entry->Live) dead.push_back(std::move(entry));
      }
      std::erase(Entries, nullptr);
    }
  };
  struct Delivery {
    State& Of;
    explicit Delivery(State& state) : Of(state) { ++Of.Deliveries; }
    ~Delivery() {
      if (--Of.Deliveries == 0 && Of.HasDead) Of.Remove();
    }
  };

  std::shared_ptr<State> _state;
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

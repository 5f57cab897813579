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

  void End();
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

// What signals and properties of all types have in common, so that it is compiled once.
class Subscribers {
 public:
  struct Entry {
    virtual ~Entry() = default;
    bool Live = true;
  };
  using Fresh = std::unique_ptr<Entry>;
  template <class... T>
  struct EntryOf : Entry {
    explicit EntryOf(std::function<void(const T&...)> handle) : Handle(std::move(handle)) {}
    std::function<void(const T&...)> Handle;
  };
  using Hand = void (*)(const Entry& to, const void* told);
  using Condition = std::function<bool()>;

  Subscribers();
  virtual ~Subscribers();
  Subscribers(const Subscribers&) = delete;
  Subscribers& operator=(const Subscribers&) = delete;

  static std::shared_ptr<Subscribers> Make();
  static Subscription Add(const std::shared_ptr<Subscribers>& to, Fresh entry);
  // Hands something to the new one at once.
  static Subscription Add(const std::shared_ptr<Subscribers>& to, Fresh entry, Hand hand, const void* told);
  // Hands something to everybody who is there now, as long as a condition says so.
  static void Tell(std::shared_ptr<Subscribers> who, Hand hand, const void* told, const Condition& goOn = {});
  // Or until something newer is told.
  static void TellLatest(std::shared_ptr<Subscribers> who, Hand hand, const void* told);
  // An error of one is logged, and the others hear it all the same.
  static void TellAll(std::shared_ptr<Subscribers> who, Hand hand, const void* told, std::string_view place);
  void Clear();
  bool HasAny() const;

 private:
  struct Delivery;
  void remove();  // takes the ended subscriptions out

  std::vector<std::shared_ptr<Entry>> _entries;
  std::uint64_t _latest = 0;
  int _deliveries = 0;  // how many are under way; the entries keep their places until the last one is over
  bool _hasDead = false;
};

// Tells its subscribers at once, in the order in which they came, and remembers nothing. Whoever subscribes inside a
// delivery hears the next one. An error of a subscriber travels to the caller.
template <class... T>
class Signal {
 public:
  using Handler = std::function<void(const T&...)>;

  Signal() : _subscribers(Subscribers::Make()) {}
  Signal(const Signal&) = delete;
  Signal& operator=(const Signal&) = delete;
  Signal(Signal&&) = default;
  Signal& operator=(Signal&&) = default;

  [[nodiscard]] Subscription Subscribe(Handler handler) const {
    return Subscribers::Add(_subscribers, Subscribers::Fresh(new Subscribers::EntryOf<T...>(std::move(handler))));
  }

  // Subscribes like this signal and may outlive it; then there is nothing more to hear.
  auto Opening() const {
    return [to = _subscribers](Handler handler) {
      return Subscribers::Add(to, Subscribers::Fresh(new Subscribers::EntryOf<T...>(std::move(handler))));
    };
  }

  void Raise(const T&... values) const { RaiseWhile({}, values...); }

  // Stops between two subscribers when `goOn` says no.
  void RaiseWhile(const Subscribers::Condition& goOn, const T&... values) const {
    const auto call = [&](const Subscribers::EntryOf<T...>& to) { to.Handle(values...); };
    Subscribers::Tell(_subscribers, &hand<decltype(call)>, &call, goOn);
  }

  // Reaches every subscriber: an error of one is logged, and the others hear it all the same.
  void RaiseToAll(std::string_view place, const T&... values) const {
    const auto call = [&](const Subscribers::EntryOf<T...>& to) { to.Handle(values...); };
    Subscribers::TellAll(_subscribers, &hand<decltype(call)>, &call, place);
  }

  bool HasSubscribers() const { return _subscribers->HasAny(); }
  void Clear() { _subscribers->Clear(); }

 private:
  template <class Call>
  static void hand(const Subscribers::Entry& to, const void* call) {
    (*static_cast<const Call*>(call))(static_cast<const Subscribers::EntryOf<T...>&>(to));
  }

  std::shared_ptr<Subscribers> _subscribers;
};

// A value that tells. A new subscriber gets the value at once, and after that only changes. Setting it again inside a
// delivery is fine: the last value wins, and nobody hears an old one after it.
template <class T>
class Property {
 public:
  using Value = T;
  using Handler = std::function<void(const T&)>;

  Property() : _state(static_cast<Subscribers*>(new State)) {}
  explicit Property(T value) : _state(static_cast<Subscribers*>(new State(std::move(value)))) {}
  Property(const Property&) = delete;
  Property& operator=(const Property&) = delete;

  const T& Get() const { return static_cast<const State&>(*_state).Current; }
  operator const T&() const { return Get(); }

  Property& operator=(T value) {
    Set(std::move(value));
    return *this;
  }
  void Set(T value) {
    if (!(Get() == value)) SetAndTell(std::move(value));
  }
  // Tells also when the value is the one that it has.
  void SetAndTell(T value) {
    static_cast<State&>(*_state).Current = std::move(value);
    const T told = Get();
    Subscribers::TellLatest(_state, &hand, &told);
  }

  [[nodiscard]] Subscription Subscribe(Handler handler) const { return open(_state, std::move(handler)); }
  // Without the value of now.
  [[nodiscard]] Subscription SubscribeToChanges(Handler handler) const {
    return Subscribers::Add(_state, Subscribers::Fresh(new Subscribers::EntryOf<T>(std::move(handler))));
  }

  // Subscribes like this property and may outlive it.
  auto Opening() const {
    return [state = _state](Handler handler) { return open(state, std::move(handler)); };
  }

 private:
  struct State : Subscribers {
    State() = default;
    explicit State(T value) : Current(std::move(value)) {}
    T Current{};
  };

  static Subscription open(const std::shared_ptr<Subscribers>& state, Handler handler) {
    const T told = static_cast<const State&>(*state).Current;
    return Subscribers::Add(state, Subscribers::Fresh(new Subscribers::EntryOf<T>(std::move(handler))), &hand, &told);
  }
  static void hand(const Subscribers::Entry& to, const void* told) {
    static_cast<const Subscribers::EntryOf<T>&>(to).Handle(*static_cast<const T*>(told));
  }

  std::shared_ptr<Subscribers> _state;
};

#pragma once

#include "engine/Callback.hpp"
#include "engine/Signal.hpp"

// What a control tells: first to those whom its template wires, then to those whom code added, each in their order.
template <class... T>
class Event : public Signal<T...> {
 public:
  void Raise(const T&... values) const { RaiseWhile({}, values...); }
  void RaiseWhile(const Subscribers::Condition& goOn, const T&... values) const {
    _wired.RaiseWhile(goOn, values...);
    Signal<T...>::RaiseWhile(goOn, values...);
  }

  // Adds a listener in the name of the template, for screens that take the place of one.
  void Wire(typename Signal<T...>::Handler handler) { _wires += _wired.Subscribe(std::move(handler)); }

  void AddListener(const Callback<T...>& callback) {
    if (callback) _listeners.emplace_back(callback, this->Subscribe(callback));
  }
  void RemoveListener(const Callback<T...>& callback) {
    std::erase_if(_listeners, [&](const auto& one) { return one.first == callback; });
  }
  // Removes the listeners that code has added; those of the template stay.
  void RemoveAllListeners() {
    _listeners.clear();
    this->Clear();
  }

 private:
  Signal<T...> _wired;
  Subscriptions _wires;
  std::vector<std::pair<Callback<T...>, Subscription>> _listeners;
};

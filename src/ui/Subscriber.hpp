#pragma once

#include <memory>
#include <vector>

#include "engine/Event.hpp"
#include "engine/Ptr.hpp"

class CompositRemover;

// A callback that was put on an event and can be taken off again.
class ISubscriber : public std::enable_shared_from_this<ISubscriber> {
 public:
  virtual ~ISubscriber() = default;
  virtual void RemoveListener() = 0;
  void AddTo(CompositRemover* remover);
};

template <class... T>
class Subscriber : public ISubscriber {
 public:
  // Puts the callback on once, however often it is called. What was put on before stays, unless it is the same again,
  // and can't be taken off any more. Without an event or a callback it does nothing.
  Subscriber& Subscribe(Event<T...>* event, Callback<T...> action) {
    const bool isSame = event == _event && action == _action;
    if (!isSame) _forgotten += std::move(_listening);
    _listening.End();
    _event = event;
    _action = action;
    if (event != nullptr && action) _listening = event->Subscribe(std::move(action));
    return *this;
  }
  void RemoveListener() override { _listening.End(); }

 private:
  const Event<T...>* _event = nullptr;  // only compared
  Callback<T...> _action;
  Subscription _listening;
  Subscriptions _forgotten;
};

// Subscribers that are taken off together.
class CompositRemover {
 public:
  void Add(Ptr<ISubscriber> subscriber) {
    if (subscriber) _list.push_back(std::move(subscriber));
  }
  void RemoveListener() {
    for (const Ptr<ISubscriber>& subscriber : _list) subscriber->RemoveListener();
  }

 private:
  std::vector<Ptr<ISubscriber>> _list;
};

inline void ISubscriber::AddTo(CompositRemover* remover) {
  if (remover != nullptr) remover->Add(shared_from_this());
}

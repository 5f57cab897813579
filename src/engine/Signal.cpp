#include "engine/Signal.hpp"

#include <algorithm>

void Subscriptions::operator+=(Subscription one) { _list.push_back(std::move(one)); }

Subscription Subscribers::Add(const std::shared_ptr<Subscribers>& to, std::shared_ptr<Entry> entry) {
  to->Entries.push_back(entry);
  return Subscription([weak = std::weak_ptr(to), entry = std::move(entry)] {
    if (!std::exchange(entry->Live, false)) return;
    if (const auto subscribers = weak.lock()) subscribers->Remove();
  });
}

void Subscribers::Remove() {
  HasDead = Deliveries > 0;
  if (HasDead) return;
  std::vector<std::shared_ptr<Entry>> dead;  // its handlers may end further subscriptions when they go
  for (auto& entry : Entries) {
    if (!entry->Live) dead.push_back(std::move(entry));
  }
  std::erase(Entries, nullptr);
}

void Subscribers::Clear() {
  for (const auto& entry : Entries) entry->Live = false;
  Remove();
}

bool Subscribers::HasAny() const {
  return std::ranges::any_of(Entries, [](const auto& entry) { return entry->Live; });
}

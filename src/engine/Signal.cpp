/*
 * Keeps the list of subscribers behind signals and properties and walks it when something is told.
 * Tell is the one loop; TellLatest gives it a condition and TellAll a guarded call. Ending a
 * subscription clears the Live flag of its entry, and remove takes the entry out once no delivery
 * is under way.
 */
#include "engine/Signal.hpp"

#include <algorithm>

void Subscription::End() {
  // Emptied before the call, so an End from inside it does nothing more.
  if (const auto end = std::exchange(_end, nullptr)) end();
}

void Subscriptions::operator+=(Subscription one) { _list.push_back(std::move(one)); }

// Counts while somebody walks over the entries.
struct Subscribers::Delivery {
  explicit Delivery(Subscribers& to) : To(to) { ++To._deliveries; }
  ~Delivery() {
    if (--To._deliveries == 0 && To._hasDead) To.remove();
  }
  Subscribers& To;
};

Subscribers::Subscribers() = default;
Subscribers::~Subscribers() = default;

std::shared_ptr<Subscribers> Subscribers::Make() { return std::make_shared<Subscribers>(); }

Subscription Subscribers::Add(const std::shared_ptr<Subscribers>& to, Fresh entry) {
  return Add(
      to, std::move(entry), [](const Entry&, const void*) {}, nullptr);
}

Subscription Subscribers::Add(const std::shared_ptr<Subscribers>& to, Fresh fresh, Hand hand, const void* told) {
  const std::shared_ptr<Entry> entry = std::move(fresh);
  to->_entries.push_back(entry);
  // Made before the first hand, so an error thrown there ends the entry again.
  Subscription subscription([weak = std::weak_ptr(to), entry] {
    if (!std::exchange(entry->Live, false)) return;
    if (const auto subscribers = weak.lock()) subscribers->remove();
  });
  hand(*entry, told);
  return subscription;
}

void Subscribers::Tell(std::shared_ptr<Subscribers> who, Hand hand, const void* told, const Condition& goOn) {
  const Delivery delivery(*who);
  for (std::size_t i = 0, count = who->_entries.size(); i < count && (!goOn || goOn()); ++i) {
    const Entry& entry = *who->_entries[i];
    if (entry.Live) hand(entry, told);
  }
}

void Subscribers::TellLatest(std::shared_ptr<Subscribers> who, Hand hand, const void* told) {
  // Stays valid after the move, since Tell holds `who` while it asks. With own at 1, a handler
  // that sets again makes latest 2, and the outer walk stops.
  const std::uint64_t& latest = who->_latest;
  const std::uint64_t own = ++who->_latest;
  Tell(std::move(who), hand, told, [&latest, own] { return latest == own; });
}

void Subscribers::TellAll(std::shared_ptr<Subscribers> who, Hand hand, const void* told, std::string_view place) {
  const auto guarded = [&](const Entry& to) { Guarded(place, [&] { hand(to, told); }); };
  // A Hand is a plain function pointer and can't capture, so the guarded call travels as `told`.
  const auto call = [](const Entry& to, const void* function) {
    (*static_cast<const decltype(guarded)*>(function))(to);
  };
  Tell(std::move(who), call, &guarded);
}

void Subscribers::Clear() {
  for (const auto& entry : _entries) entry->Live = false;
  remove();
}

bool Subscribers::HasAny() const {
  return std::ranges::any_of(_entries, [](const auto& entry) { return entry->Live; });
}

void Subscribers::remove() {
  // Inside a delivery this only leaves a note; ~Delivery calls again when the count is back at 0.
  _hasDead = _deliveries > 0;
  if (_hasDead) return;
  std::vector<std::shared_ptr<Entry>> dead;  // a handler that goes may end further subscriptions
  for (auto& entry : _entries) {
    if (!entry->Live) dead.push_back(std::move(entry));
  }
  std::erase(_entries, nullptr);
}

#pragma once

#include <set>

#include "engine/Enum.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"

// Shows the offers that a match has brought, one after the other, when the player is home again.
class ShopPackagePopupContoller : public Singleton<ShopPackagePopupContoller> {
 public:
  // In the order in which they are shown.
  ENUM_MEMBER(Offer, std::int32_t, TourOpenPackage, SpecialGold)

  void Enqueue(Offer offer) { _waiting.insert(offer); }
  // Shows the next one, if home has nothing else to tell; or else it waits for the next match to end. It is called
  // again when that one closes.
  void Dequeue();

 protected:
  void OnInstance() override;

 private:
  void whenHome();
  void offerNewTour();

  std::set<Offer> _waiting;
  bool _hasPlayed = false;
  bool _isCelebrated = false;  // the new tour, on its card
  bool _hasLooked = false;     // for a package for it
  std::int32_t _lastTour = -1;
  Subscription _popup;
  Subscriptions _scenes, _atHome;
};

#pragma once

#include <set>

#include "engine/Enum.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"

// Shows the offers that a match has brought, one after the other, when the player is home again.
class ShopPackagePopupContoller : public Singleton<ShopPackagePopupContoller> {
 public:
  // The offers in the order in which they are shown.
  ENUM_MEMBER(Offer, std::int32_t, TourOpenPackage, SpecialGold)

  void Enqueue(Offer offer) { _waiting.insert(offer); }
  // Shows the next offer, if home has nothing else to tell; or else the offer waits for the next match to end. Called
  // again when that offer closes.
  void Dequeue();

 protected:
  void OnInstance() override;

 private:
  void whenHome();
  void offerNewTour();

  std::set<Offer> _waiting;
  bool _hasPlayed = false;
  bool _isCelebrated = false;  // whether the card has celebrated the new tour
  bool _hasLooked = false;     // whether a package for the new tour was looked for
  std::int32_t _lastTour = -1;
  Subscription _popup;
  Subscriptions _scenes, _atHome;
};

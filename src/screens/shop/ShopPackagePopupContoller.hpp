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
  // Shows the next offer, as soon as nothing else is open. Called again when that offer closes.
  void Dequeue();
  // Forgets the offers, as leaving home does.
  void Clear() { _waiting.clear(); }

 protected:
  void OnInstance() override;

 private:
  void whenHome();
  void offerNewTour();
  void showNext();

  std::set<Offer> _waiting;
  bool _hasPlayed = false;
  bool _isCelebrated = false;  // whether the card has celebrated the new tour
  bool _hasLooked = false;     // whether a package for the new tour was looked for
  std::int32_t _lastTour = -1;
  Subscription _turn;  // of the next offer
  Subscription _popup;
  Subscriptions _scenes, _atHome;
};

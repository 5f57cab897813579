#pragma once

#include <set>

#include "engine/Enum.hpp"
#include "foundation/Singleton.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"

// Shows the offers that a match has brought, one after the other, when the player is home again.
class ShopPackagePopupContoller : public Singleton<ShopPackagePopupContoller> {
 public:
  using SelectDepth = UiMenu_HomeModel::SelectDepth;
  // In the order in which they are shown.
  ENUM_MEMBER(Offer, std::int32_t, TourOpenPackage, SpecialGold)

  void Enqueue(Offer offer) { _waiting.insert(offer); }
  // Shows the next one. It is called again when that one closes.
  void Dequeue();
  void Clear() { _waiting.clear(); }

  // Where the player lands after a match. On the card of a new tour the offers wait for its celebration.
  void SetNextHomeDepth(SelectDepth depth) { _homeDepth = depth; }

 protected:
  void OnInstance() override;

 private:
  void whenHome();
  void offerNewTour();

  std::set<Offer> _waiting;
  bool _hasPlayed = false;
  bool _isCelebrated = false;  // the new tour, on its card
  SelectDepth _homeDepth = SelectDepth::Start;
  Subscription _popup;
  Subscriptions _scenes, _atHome;
};

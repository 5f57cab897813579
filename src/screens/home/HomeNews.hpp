#pragma once

#include "engine/Callback.hpp"
#include "engine/Enum.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"

// What the home screen opens by itself comes one after the other, each as soon as nothing else is open, and nothing
// while friends wait for the player.
class HomeNews : public Singleton<HomeNews> {
 public:
  ENUM_MEMBER(Kind, std::int32_t, Season, DailyGift, LoginEvent, Buff, NewMode, Offer, TournamentPackage)

  // Calls back once: now, or as soon as nothing else is open any more.
  [[nodiscard]] Subscription Follow(Kind kind, const Callback<>& show);

 private:
  bool canCome(Kind kind) const;

  double _last = -1;  // when something opened, on the player's watch
};

#pragma once

#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"

// Home tells one thing by itself after each match, so that a player isn't kept from playing, and nothing while friends
// wait for him. Whoever has something to show takes the turn first. Who doesn't get it keeps his news and asks again
// when the player is home the next time.
class HomeNews : public Singleton<HomeNews> {
 public:
  ENUM_MEMBER(Kind, std::int32_t, Season, DailyGift, LoginEvent, Buff, NewMode, ModeRules, Offer, TournamentPackage)

  // What has the turn already may go on: a season brings its board and then its chest.
  bool Take(Kind kind);
  // For what mustn't get lost: without the turn, but only once nothing else is open any more.
  bool Follow(Kind kind);
  // After each match.
  void BeginAnew() { _told.Reset(); }

 protected:
  void OnInstance() override;

 private:
  Maybe<Kind> _told;  // since the last match
  Subscription _match;
};

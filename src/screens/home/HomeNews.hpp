#pragma once

#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"

// After each match the home screen tells one thing by itself, so that a player isn't kept from playing, and nothing
// while friends wait for him. Whoever has something to show takes the turn first. If another kind of news has the turn,
// he keeps his own and asks again when the player is home the next time.
class HomeNews : public Singleton<HomeNews> {
 public:
  ENUM_MEMBER(Kind, std::int32_t, Season, DailyGift, LoginEvent, Buff, NewMode, ModeRules, Offer, TournamentPackage)

  // Asks for the turn. The kind that has it already gets it again: a season brings its board and then its chest.
  bool Take(Kind kind);
  // For news that mustn't get lost: calls back at once, or as soon as nothing else is open any more. To be ended when
  // it was shown.
  [[nodiscard]] Subscription Follow(Kind kind, const Callback<>& show);
  // Called after each match.
  void BeginAnew() { _told.Reset(); }

 protected:
  void OnInstance() override;

 private:
  bool isFree() const;

  Maybe<Kind> _told;  // the kind of news that has been told since the last match
  Subscription _match;
};

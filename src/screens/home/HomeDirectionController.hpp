#pragma once

#include "engine/Callback.hpp"
#include "engine/Enum.hpp"
#include "engine/OrderedMap.hpp"
#include "foundation/Singleton.hpp"
#include "protocol/common/Tournaments.hpp"

// What happened while the player was away is played on the home screen once, one thing after the other.
class HomeDirectionController : public Singleton<HomeDirectionController> {
 public:
  ENUM_MEMBER(DirectionType, std::int32_t, Tournament, LeagueUpDown)

  Maybe<PinewickCommon::TournamentRewardSeason> tournamentReward;  // until its direction has been played

  void RegisterDirection(DirectionType type, Callback<> play);
  void DirectionStart() { playFirst(); }
  // The one on show has ended.
  void PlayNextDirection();

 private:
  void playFirst();
  OrderedMap<DirectionType, Callback<>> _directions;
};

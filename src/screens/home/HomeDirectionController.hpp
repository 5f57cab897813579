#pragma once

#include "engine/Callback.hpp"
#include "engine/Enum.hpp"
#include "engine/OrderedMap.hpp"
#include "engine/Ptr.hpp"
#include "foundation/Singleton.hpp"
#include "protocol/common/Tournaments.hpp"
#include "protocol/game/LeagueRecords.hpp"

namespace PinewickGame {
struct LeagueUpdateGradeRes;
}

// Shows on the home screen what happened while the player was away, each thing once, one after the other. It keeps what
// there is to be told; see HomeDirections for who tells it.
class HomeDirectionController : public Singleton<HomeDirectionController> {
 public:
  ENUM_MEMBER(DirectionType, std::int32_t, Tournament, LeagueUpDown)

  // What a season has brought, until that was shown. News that waits isn't replaced when more of its kind comes.
  Maybe<PinewickCommon::TournamentRewardSeason> tournamentReward;
  Maybe<PinewickGame::LeagueSeasonChange> leagueSeasonChange;
  bool HasNews() const { return tournamentReward || leagueSeasonChange; }
  void AddDirection(const Maybe<PinewickCommon::TournamentRewardSeason>& reward, std::int32_t prefLeagueSeason);
  void AddDirection(const Maybe<PinewickGame::LeagueSeasonChange>& change, std::int32_t prefLeagueSeason);
  std::int32_t PrefLeagueSeason = 0;  // number of the last league season
  bool HasLeagueChange = false;       // whether a league season has ended
  Ptr<PinewickGame::LeagueUpdateGradeRes> LeagueUpdateGradeRes;

  // Whether the player still reads the board. A chest that opens above it is another one, such as that of a purchase.
  bool IsOnBoard = false;

  // Adds a show. Nothing is added for a kind without anything to tell, or while the player is taught to open a chest.
  void RegisterDirection(DirectionType type, Callback<> play);
  void SetDefault() {
    _directions.clear();
    IsOnBoard = false;
  }
  bool IsPlaying() const { return !_directions.empty(); }
  void DirectionStart() { playFirst(); }
  // Called when a show has ended.
  void PlayNextDirection();

 private:
  void playFirst();
  OrderedMap<DirectionType, Callback<>> _directions;
};

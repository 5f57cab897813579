/*
 * Keeps one piece of news for each kind of season and a queue of shows for them. A show must end
 * with PlayNextDirection(), which drops its news and starts the next.
 */
#include "screens/home/HomeDirectionController.hpp"

#include "screens/progress/ChestOpenTutorialManager.hpp"

void HomeDirectionController::AddDirection(const Maybe<PinewickCommon::TournamentRewardSeason>& reward,
                                           std::int32_t prefLeagueSeason) {
  // Taken over even if the reward is not, because an earlier one still waits.
  PrefLeagueSeason = prefLeagueSeason;
  if (!tournamentReward) tournamentReward = reward;
}

void HomeDirectionController::AddDirection(const Maybe<PinewickGame::LeagueSeasonChange>& change,
                                           std::int32_t prefLeagueSeason) {
  PrefLeagueSeason = prefLeagueSeason;
  if (leagueSeasonChange) return;
  leagueSeasonChange = change;
  if (change) HasLeagueChange = true;
}

void HomeDirectionController::RegisterDirection(DirectionType type, Callback<> play) {
  const bool isPending = type == DirectionType::Tournament ? bool(tournamentReward) : bool(leagueSeasonChange);
  if (isPending && !ChestOpenTutorialManager::nowPlayingtutorial) _directions.Add(type, std::move(play));
}

void HomeDirectionController::PlayNextDirection() {
  if (_directions.empty()) return;
  // Copied, since the entry is removed below and the key is still needed for that.
  const DirectionType played = _directions.begin()->Key;
  if (played == DirectionType::Tournament) tournamentReward.Reset();
  if (played == DirectionType::LeagueUpDown) leagueSeasonChange.Reset();
  _directions.Remove(played);
  playFirst();
}

void HomeDirectionController::playFirst() {
  if (_directions.empty()) return;
  // Plays a copy: a show without anything to open calls PlayNextDirection() at once, which removes
  // the entry while the callback still runs.
  const Callback<> play = _directions.begin()->Value;
  play();
}

/*
 * Passes the events of a competition on to the objects that keep the tournaments, leagues,
 * challenge and near pin, and chooses between them by the game mode. A match goes through
 * enterCompetition, then payForCompetition, then endCompetition. Describe completes the rules of a
 * room with what depends on the player and on the challenge.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <tuple>

#include "foundation/EnumerableExtention.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "peers/BattleWorld.hpp"
#include "peers/Neighbours.hpp"
#include "peers/PlayerRules.hpp"
#include "protocol/battle/GameResult.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/Challenge.hpp"
#include "protocol/game/League.hpp"
#include "protocol/game/Nearpin.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "serialization/Codec.hpp"
#include "tables/lookups/BalanceEx.hpp"
#include "tables/lookups/MatchRewards.hpp"

// Leagues, the challenge and near the pin. Leagues and near-pin seasons begin on Mondays. Tournaments are in
// PlayerServerTournaments.cpp.

using namespace PinewickGame;
using namespace PinewickCommon;

void PlayerServer::answerCompetitions() {
  GameRules rules = this->rules();
  _tournaments.Answer(rules);
  _leagues.Answer(rules);
  _challenges.Answer(rules);
  _nearPin.Answer(rules);
}

void PlayerServer::tellCompetitions(UserDataLoadRes& answer) {
  _tournaments.Tell(answer);
  _leagues.Tell(answer);
  _challenges.Tell(answer.Challenge.Emplace());
  _nearPin.Tell(answer.NearpinChallenge.Emplace());
}

// --- Matches

Result PlayerServer::enterCompetition(const BattleConnectReq& asked) {
  // A mode that belongs to none of these competitions has nothing to enter and gets OK.
  if (IsTournament(asked.GameMode)) return _tournaments.Enter();
  if (asked.GameMode == ZRGameMode::CHALLENGE) return _challenges.Enter(asked.ChallengeStage);
  if (!IsNearPinChallenge(asked.GameMode) || !asked.Parameters) return Result::OK;
  return _nearPin.Enter(Decode<NearpinChallengeParameter>(*asked.Parameters));
}

// Takes the price of a competition once the match begins: until then the player may still leave.
void PlayerServer::payForCompetition() {
  if (_player.Mode == ZRGameMode::CHALLENGE) _challenges.PayForMatch();
  if (IsNearPinChallenge(_player.Mode)) _nearPin.PayForMatch();
}

void PlayerServer::endCompetition(PinewickRTNetClass::ZRGameResult& result) {
  if (_player.Mode == ZRGameMode::CHALLENGE) _challenges.EndMatch(result);
  if (IsNearPinChallenge(_player.Mode)) _nearPin.EndMatch(result);
  // Leagues count the gold of a match in every mode, after the challenge or near pin has handled
  // the same result.
  _leagues.EndMatch(result.RewardGold);
}

BattleWorld::Rules PlayerServer::Describe(PinewickRTNetClass::RsGameRoomInfo& room, const RoomRules& usual) {
  float mercy = 0;
  Maybe<Challenges::Limits> limits;
  {
    // Held while _player and the competitions are used, and released before usual is called below.
    const std::scoped_lock lock(_lock);
    if (!room.arrPlayerInfo.OrEmpty().empty()) serve(room.arrPlayerInfo->front().OrEmpty().UserUID);
    constexpr float matchesToLearn = 6;
    // Falls evenly with the matches played: none gives 1, three give 0.5, and from six on it stays
    // at 0.
    mercy = std::max(0.0f, 1 - float(_player.Results.TotalGame) / matchesToLearn);
    if (room.byGameMode == ZRGameMode::CHALLENGE) limits = _challenges.Describe(room);
    if (IsNearPinChallenge(room.byGameMode)) _nearPin.Describe(room);
  }
  BattleWorld::Rules rules = usual(room);
  rules.Mercy = mercy;
  // Only a challenge sets limits. They replace what usual chose for shots and wind, so they must
  // come after it.
  if (!limits) return rules;
  rules.MostShots = limits->MostShots;
  rules.LeastWind = limits->LeastWind;
  rules.MostWind = limits->MostWind;
  return rules;
}

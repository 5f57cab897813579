#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"

namespace PinewickGame {

struct ChallengeSeason {
  std::int32_t Season = 0;
  std::int64_t ClosedSec = 0;  // until the season closes

  FIELDS(Season, ClosedSec)
};

struct ChallengeNextOpen {
  std::int32_t Season = 0;
  std::int64_t OpenSec = 0;  // until the season opens

  FIELDS(Season, OpenSec)
};

struct Challenge {
  Maybe<ChallengeSeason> Current;
  Maybe<ChallengeNextOpen> Next;
  std::int32_t PlayerLastSeason = 0;  // in which the player played last

  FIELDS(Current, Next, PlayerLastSeason)
};

struct ChallengeStage {
  std::int32_t Stage = 0;
  std::int32_t Mission = 0;   // medals earned, 0 to 3
  std::int32_t Rewarded = 0;  // medals whose reward was taken

  FIELDS(Stage, Mission, Rewarded)
};

struct ChallengePlayerInfo {
  std::int32_t RetryCount = 0;  // paid entries so far
  std::int32_t RetrySec = 0;    // until the next free try
  Maybe<std::vector<Maybe<ChallengeStage>>> Stages;
  std::int32_t Ticket = 0;

  FIELDS(RetryCount, RetrySec, Stages, Ticket)
};

}  // namespace PinewickGame

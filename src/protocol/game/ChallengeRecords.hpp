#pragma once

#include <cstdint>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"

namespace PinewickGame {

struct ChallengeSeason {
  std::int32_t Season = 0;
  std::int64_t ClosedSec = 0;  // until it closes

  FIELDS(Season, ClosedSec)
};

struct ChallengeNextOpen {
  std::int32_t Season = 0;
  std::int64_t OpenSec = 0;  // until it opens

  FIELDS(Season, OpenSec)
};

struct Challenge {
  Maybe<ChallengeSeason> Current;
  Maybe<ChallengeNextOpen> Next;
  std::int32_t PlayerLastSeason = 0;  // in which the player played last

  FIELDS(Current, Next, PlayerLastSeason)
};

}  // namespace PinewickGame

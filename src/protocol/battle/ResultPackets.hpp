#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "engine/maths/Vector.hpp"
#include "protocol/battle/GameResult.hpp"
#include "protocol/battle/GolfData.hpp"

namespace PinewickRTNetClass {

// The last packet of a match.
struct NtEndGame : PacketOf<120> {
  Maybe<std::vector<Maybe<ZRGameResult>>> gameResults;
  bool bReward = false;  // false: first place is to be decided, or only a round is over
  Vector3 HolePos;
  Maybe<OrderedMap<std::int64_t, Maybe<UserDisplyInfo>>> PlayUserMap;    // by player id
  Maybe<OrderedMap<std::int64_t, Maybe<UserDisplyInfo>>> GiveUpUserMap;  // by player id

  FIELDS_OF(GolfDataBase, gameResults, bReward, HolePos, PlayUserMap, GiveUpUserMap)
};

}  // namespace PinewickRTNetClass

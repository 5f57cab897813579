#pragma once

#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"
#include "protocol/battle/GolfData.hpp"

// What the scene that conducts a round tells those who stand below it.
class RoundNews : public Singleton<RoundNews> {
 public:
  Signal<> WhenFirstTurn;                                      // of a hole
  Signal<> WhenGuideShown;                                     // the intro leaves the course to the player
  Signal<PinewickRTNetClass::GOLF_DATA_ID> WhenProcessPacket;  // of those that the scene deals with
};

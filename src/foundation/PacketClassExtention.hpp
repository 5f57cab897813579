#pragma once

#include <cstdint>
#include <vector>

#include "engine/maths/Vector.hpp"
#include "protocol/common/Items.hpp"
#include "protocol/common/Tournaments.hpp"
#include "protocol/common/Tours.hpp"

// Helpers for records, beside the records: call them without a qualifier.
namespace PinewickCommon {

// All bundles in one. Gold and gems become one entry each; photos are left out.
ChestItem CombineChestItem(const std::vector<Maybe<ChestItem>>& chests);
// A bundle that lacks any of its lists, as a combined one does, doesn't count as empty.
bool IsEmpty(const Maybe<ChestItem>& chest);

inline void CopyFrom(TourStar& origin, const TourStar& from) { origin = from; }

// Holes and shots of the step that the player has reached; -1 for a step that doesn't exist.
std::int32_t GetStepHole(const TournamentPlayerRank& rank, bool isPreSeason);
std::int32_t GetStepShotCount(const TournamentPlayerRank& rank, bool isPreSeason);

}  // namespace PinewickCommon

namespace PinewickRTNetClass {

struct CameraStateImpactDrag;
struct CameraStateImpactEndDrag;
struct CameraStatePuttingDrag;
struct CameraStatePuttingEndDrag;
struct SwingInfo;

// The end of a drag as the drag that it ended. Who sent it and when stays as it is.
void Copy(CameraStatePuttingDrag& dest, const CameraStatePuttingEndDrag& src);
void Copy(CameraStateImpactDrag& dest, const CameraStateImpactEndDrag& src);

// Where the next shot is played: a lost ball goes back.
Vector3 NextPos(const SwingInfo& shot);

}  // namespace PinewickRTNetClass

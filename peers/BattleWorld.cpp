/*
 * Builds the part of a battle server's rules that comes from a content folder. BattleWorldOf loads
 * the tables once and hands them to two functions that share them: one describes a room, the other
 * gives a player clubs. For a room, Describe looks up stake, seats, rounds and winds by mode and
 * tour, then walks from the tour through its courses to the holes that fit. Besides returning the
 * rules it writes into the room itself: hole number, missions and pars.
 */
#include "peers/BattleWorld.hpp"

#include <algorithm>

#include "engine/Ptr.hpp"
#include "foundation/PacketClassExtention.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "peers/SampleBag.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "tables/lookups/TbCourseEx.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/rows/Balance.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "tables/text/ContentTable.hpp"

using namespace PinewickRTNetClass;

float BattleWorld::Shot::Length() const { return Distance(Swing.srcPos, NextPos(Swing)); }

namespace {

struct Tables {
  explicit Tables(const std::filesystem::path& content)
      : Tours(ContentTable<golf::TbTour>(content)),
        Courses(ContentTable<golf::TbCourse>(content)),
        Holes(ContentTable<golf::TbHole>(content)),
        Modes(ContentTable<golf::TbMode>(content)),
        Fees(ContentTable<golf::TbEntryFee>(content)),
        Clubs(ContentTable<golf::TbClub>(content)) {}

  // The holes that fit a room, in the order in which they are played. Near the pin is played on short holes, which can
  // be reached from the tee.
  std::vector<Ptr<golf::TbHole>> HolesOf(const RsGameRoomInfo& room) const {
    std::vector<Ptr<golf::TbHole>> found;
    const auto tour = FindRow(Tours, Number(room.byTourType));
    for (const std::int32_t number : tour ? TbTourEx::GetCoursesIndex(*tour) : std::vector<std::int32_t>()) {
      const auto course = FindRow(Courses, number);
      for (const std::int32_t index : course ? TbCourseEx::GetHoleIndexes(*course) : std::vector<std::int32_t>()) {
        const auto hole = FindRow(Holes, index);
        const bool isShort = hole && hole->Par == 3;
        const bool needsShort = room.byCreateMode == ZRCreateMode::NEAR_PIN || IsNearPinChallenge(room.byGameMode);
        if (hole && (isShort || !needsShort)) found.push_back(hole);
      }
    }
    return found;
  }

  BattleWorld::Rules Describe(RsGameRoomInfo& room) const {
    BattleWorld::Rules rules;
    rules.Stake = Fees.TryGetValue(Number(room.byTourType), room.byGameMode).ValueOr(0);
    if (const auto mode = FindRow(Modes, Number(room.byGameMode))) {
      // An entry of 0 would leave a room without seats, so there is at least one.
      rules.Players = std::size_t(std::max(mode->UserMax, 1));
      // Other modes have a single hole.
      if (IsAllAtOnce(room.byGameMode)) rules.Rounds = mode->RoundCount;
    }
    if (const auto tour = FindRow(Tours, Number(room.byTourType))) {
      rules.LeastWind = tour->WindSpeedMin;
      rules.MostWind = tour->WindSpeedMax;
      const auto mode = FindRow(Modes, Number(room.byGameMode));
      if (mode && mode->ScratchLock == 1) rules.StrokeFee = tour->ScratchMoney;
    }
    const auto holes = HolesOf(room);
    const auto holeOf = [&](std::int32_t round) {
      // Consecutive rounds walk through the list and start over at its end: with 5 holes, room 7
      // plays index 3 in round 1 and index 4 in round 2. An empty list would mean a division by
      // zero, so both uses check for it first.
      return holes[(std::size_t(room.ulGameRoomUID) + std::size_t(round)) % holes.size()];
    };
    // A number that the table knows is kept, be it a wish or the hole of an earlier call. A new
    // round therefore gets its own hole only once the number has been reset.
    if (!FindRow(Holes, room.HoleNo) && !holes.empty()) room.HoleNo = holeOf(room.Round)->HoleNo;
    if (const auto hole = FindRow(Holes, room.HoleNo)) {
      rules.Par = hole->Par;
      rules.Pin = {hole->HoleCupX, hole->HoleCupY, hole->HoleCupZ};
    }
    // Missions and pars are set once per room. A later call finds the pars and stops here, as
    // Emplace would replace the missions along with any marks on them.
    if (room.RoundHolePar || holes.empty()) return rules;
    auto& missions = room.arrInGameMission.Emplace();
    for (const std::int32_t mission : MissionsOf(room.byGameMode)) {
      missions.push_back(UserInGameMissionResult{.MissionId = mission});
    }
    auto& pars = room.RoundHolePar.Emplace();
    pars.push_back(0);  // the first entry belongs to no round
    for (std::int32_t round = 1; round <= rules.Rounds; ++round) pars.push_back(holeOf(round)->Par);
    // A wished hole may stand in for the one that holeOf picks for round 1, so its own par goes
    // in.
    pars[1] = rules.Par;
    return rules;
  }

  Table<golf::TbTour> Tours;
  Table<golf::TbCourse> Courses;
  Table<golf::TbHole> Holes;
  Table<golf::TbMode> Modes;
  TbEntryFeeEx Fees;
  ClubDatas Clubs;
};

}  // namespace

std::vector<std::int32_t> MissionsOf(PinewickCommon::ZRGameMode mode) {
  constexpr std::int32_t parOrBetter = 1, perfectShot = 4;
  if (mode != PinewickCommon::ZRGameMode::ONE_VS_ONE) return {};
  return {parOrBetter, perfectShot};
}

BattleWorld BattleWorldOf(const std::filesystem::path& content) {
  const auto tables = Ptr<const Tables>::Make(content);
  BattleWorld world;
  world.DescribeRoom = [tables](RsGameRoomInfo& room) { return tables->Describe(room); };
  world.DescribePlayer = [tables](ZRPlayerInfo& player) { GiveClubs(player, tables->Clubs, 1, 1); };
  return world;
}

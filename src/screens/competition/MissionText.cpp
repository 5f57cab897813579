/*
 * Turns a mission row into the texts that MissionText carries. Create picks, by the kind of
 * mission, which numbers and words go in; the small functions above it turn values of the row into
 * text keys, and GameText and FormatText make finished text of them. Summary and description are
 * finished at once, while the progress stays a key until GetInGameProgress is called with its
 * three parameters.
 */
#include "screens/competition/MissionText.hpp"

#include <stdexcept>

#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"
#include "protocol/BattleEnums.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "tables/rows/Missions.hpp"

using PinewickRTNetClass::MissionGroup;

namespace {

// Makes a key, not a text: MissionGroup 5 and the part DESC give CHALLENGE_MISSION_5_DESC, which
// the caller still has to look up.
std::string term(const golf::TbMission& mission, std::string_view part) {
  return FormatText("CHALLENGE_MISSION_{0}_{1}", mission.MissionGroup, part);
}

// Compares the start of the upper-cased kind, so ball_spin2_x finds BACK_SPIN. An empty kind
// matches no prefix and throws too.
std::string spinKey(const std::string& kind) {
  static constexpr std::pair<std::string_view, const char*> spins[] = {{"BALL_SPIN1", "TOP_SPIN"},
                                                                       {"BALL_SPIN2", "BACK_SPIN"},
                                                                       {"BALL_SPIN3", "INGAME_BALL_SPIN_SIDE_SPIN"},
                                                                       {"CURL", "CURL"}};
  for (const auto& [prefix, key] : spins) {
    if (ToUpper(kind).starts_with(prefix)) return key;
  }
  throw std::invalid_argument("no mission about the spin " + kind);
}

// The values count from 1, hence the minus one: 2 is TERRAIN_FAIRWAY and 10 the last entry, while
// 0 or 11 falls to TERRAIN_OB.
const char* terrainKey(std::int32_t value) {
  static constexpr const char* terrains[] = {
      "TERRAIN_TEE",        "TERRAIN_FAIRWAY", "TERRAIN_GREEN", "TERRAIN_EDGE", "TERRAIN_ROUGH_HEAVY",
      "TERRAIN_ROUGH_SEMI", "TERRAIN_BUNKER",  "TERRAIN_ROAD",  "TERRAIN_HOLE", "TERRAIN_WATERHAZARD"};
  return value >= 1 && value <= std::int32_t(std::size(terrains)) ? terrains[value - 1] : "TERRAIN_OB";
}

}  // namespace

std::string MissionText::GetInGameProgress(const std::array<std::string, 3>& params) const {
  return InGameProgressTerm.empty() ? "" : FormatText(GameText(InGameProgressTerm), params[0], params[1], params[2]);
}

std::string MissionText::MissionValueToJugementTerm(std::int32_t value) {
  static constexpr const char* terms[] = {"CHALLENGE_CHECK_SHOT_PERFECT", "CHALLENGE_CHECK_SHOT_NICE",
                                          "CHALLENGE_CHECK_SHOT_GOOD"};
  return value >= 1 && value <= 3 ? terms[value - 1] : "";
}

MissionText ChallengeMissionTextFactory::Create(const golf::TbMission& mission, const golf::TbChallenge& challenge) {
  const std::int32_t value = Math::ToInt(mission.MissionValue);
  // Worked out for each kind of mission, though just the shot kinds use it; a value outside 1 to
  // 3, such as a distance, simply gives an empty key.
  const std::string judgement = MissionText::MissionValueToJugementTerm(value);
  const auto counted = [&](const std::string& summary, const auto&... values) {
    return MissionText{summary, FormatText(GameText(term(mission, "DESC")), values...), term(mission, "PROGRESS")};
  };
  // The choice goes by MissionType, but the keys from term are built from MissionGroup, so a row
  // needs both to fit together.
  switch (MissionGroup(mission.MissionType)) {
    case MissionGroup::GROUP_HOLE_OUT: {
      // The value is counted from par: par 4 with a value of -1 means 3 shots.
      const std::int32_t shots = Math::ToInt(float(challenge.Par) + mission.MissionValue);
      return counted(std::to_string(shots), shots);
    }
    case MissionGroup::GROUP_DISTANCE:
    case MissionGroup::GROUP_HOLE_APPROACH:
      return counted(FormatText(GameText("INGAME_RESULT_NEAR_PIN_SCORE"), value), value);
    case MissionGroup::GROUP_SHOT:
    case MissionGroup::GROUP_SHOT_FULL_OVER:
      return counted(std::to_string(mission.MissionCount), GameText(judgement), mission.MissionCount);
    case MissionGroup::GROUP_SHOT_PUTTING:
    case MissionGroup::GROUP_DUNK_SHOT:
      return counted(std::to_string(value), value);
    case MissionGroup::GROUP_SPIN: {
      const std::string spin = GameText(spinKey(mission.MissionKind.OrEmpty()));
      return {spin, FormatText(GameText("MISSION_USE_SPIN_DESC"), spin), ""};
    }
    case MissionGroup::GROUP_TERRAIN: {
      const std::string terrain = GameText(terrainKey(value));
      return {terrain, terrain, ""};
    }
    case MissionGroup::GROUP_SHOT_OVER:
      return {GameText(judgement), FormatText(GameText("MISSION_OVERPOWER_DESC"), GameText(judgement)), ""};
    default:
      return {};
  }
}

MissionText ChallengeMissionTextFactory::Create(std::int32_t mission, const golf::TbChallenge& challenge) {
  const auto row = TheTables().GetMissionDatas(mission);
  return row ? Create(*row, challenge) : MissionText();
}

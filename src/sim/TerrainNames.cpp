/*
 * Turns the names of meshes and objects into surface types, surface groups and kinds of obstacle,
 * and converts between types and groups. A name is put into upper case and compared with the
 * beginnings in a constant table, where the first row that fits decides. Names that fit no row
 * have a fallback: surfaces become water or road in silence, while obstacles become NOWHERE with
 * an error in the log. A type tells surfaces out of bounds apart, a group doesn't. Nothing is kept
 * between calls.
 */
#include <algorithm>
#include <string>

#include "engine/host/Log.hpp"
#include "sim/Terrain.hpp"

namespace {

using TERRAIN_TYPE = Terrain::TERRAIN_TYPE;
using TERRAIN_GROUP = Terrain::TERRAIN_GROUP;
using OBJECT_TYPE = Terrain::OBJECT_TYPE;

struct Surface {
  std::string_view Start;  // how the mesh's name begins
  TERRAIN_TYPE Type;
  TERRAIN_GROUP Group;
};

// No beginning here is also the beginning of another row, so the order has no effect yet; a
// shorter one such as ROUGH would have to stand below ROUGH_SEMI. Type and group are separate
// answers: OB_TEE_1 has the type ROAD but the group TEE, so the group can't be derived from the
// type.
constexpr Surface Surfaces[] = {
    {"TEE", TERRAIN_TYPE::TEE, TERRAIN_GROUP::TEE},
    {"FAIRWAY", TERRAIN_TYPE::FAIRWAY, TERRAIN_GROUP::FAIRWAY},
    {"GREEN", TERRAIN_TYPE::GREEN, TERRAIN_GROUP::GREEN},
    {"ROUGH_SEMI", TERRAIN_TYPE::ROUGH_SEMI, TERRAIN_GROUP::ROUGH_SEMI},
    {"ROUGH_HEAVY", TERRAIN_TYPE::ROUGH_HEAVY, TERRAIN_GROUP::ROUGH_HEAVY},
    {"BUNKER", TERRAIN_TYPE::BUNKER, TERRAIN_GROUP::BUNKER},
    {"ROAD", TERRAIN_TYPE::ROAD, TERRAIN_GROUP::ROAD},
    {"HOLE", TERRAIN_TYPE::HOLE, TERRAIN_GROUP::HOLE},
    {"EDGE", TERRAIN_TYPE::EDGE, TERRAIN_GROUP::EDGE},
    {"WATERHAZARD", TERRAIN_TYPE::WATERHAZARD, TERRAIN_GROUP::WATERHAZARD},
    {"OB_TEE", TERRAIN_TYPE::ROAD, TERRAIN_GROUP::TEE},
    {"OB_FAIRWAY", TERRAIN_TYPE::OB_FAIRWAY, TERRAIN_GROUP::FAIRWAY},
    {"OB_GREEN", TERRAIN_TYPE::OB_GREEN, TERRAIN_GROUP::GREEN},
    {"OB_ROUGH_SEMI", TERRAIN_TYPE::OB_ROUGH_SEMI, TERRAIN_GROUP::ROUGH_SEMI},
    {"OB_ROUGH_HEAVY", TERRAIN_TYPE::OB_ROUGH_HEAVY, TERRAIN_GROUP::ROUGH_HEAVY},
    {"OB_BUNKER", TERRAIN_TYPE::OB_BUNKER, TERRAIN_GROUP::BUNKER},
    {"OB_ROAD", TERRAIN_TYPE::OB_ROAD, TERRAIN_GROUP::ROAD},
    {"OB_HOLE", TERRAIN_TYPE::ROAD, TERRAIN_GROUP::HOLE},
    {"OB_EDGE", TERRAIN_TYPE::OB_EDGE, TERRAIN_GROUP::EDGE},
    {"OB_WATERHAZARD", TERRAIN_TYPE::OB_WATERHAZARD, TERRAIN_GROUP::WATERHAZARD},
    {"HAZED", TERRAIN_TYPE::OB_WATERHAZARD, TERRAIN_GROUP::WATERHAZARD},
    {"WATER01", TERRAIN_TYPE::OB_WATERHAZARD, TERRAIN_GROUP::WATERHAZARD},
    {"WATER02", TERRAIN_TYPE::OB_WATERHAZARD, TERRAIN_GROUP::WATERHAZARD},
    {"STONE", TERRAIN_TYPE::OB_ROAD, TERRAIN_GROUP::ROAD},
    {"BG_PLANE", TERRAIN_TYPE::OB_ROUGH_HEAVY, TERRAIN_GROUP::ROUGH_HEAVY},
};

struct Obstacle {
  std::string_view Start;
  OBJECT_TYPE Type;
};

constexpr Obstacle Obstacles[] = {
    {"TREE", OBJECT_TYPE::TREE},   {"FLAG", OBJECT_TYPE::FLAG}, {"LEAF", OBJECT_TYPE::LEAF},
    {"GRASS", OBJECT_TYPE::GRASS}, {"ROCK", OBJECT_TYPE::ROCK}, {"POLE", OBJECT_TYPE::POLE},
    {"DOOR", OBJECT_TYPE::TREE},
};

constexpr std::string_view Water = "WATER";

// Upper case without the device's language: its rules for letters differ, and every player must see the same surfaces.
std::string upper(std::string_view name) {
  std::string text(name);
  std::transform(text.begin(), text.end(), text.begin(),
                 [](char c) { return c >= 'a' && c <= 'z' ? char(c - 32) : c; });
  return text;
}

template <class Row, std::size_t N>
const Row* match(const Row (&rows)[N], const std::string& name) {
  // The result points into the constant table and not into the name, so it stays valid when the
  // name was a temporary, as in GetObjectTypeFromName.
  const auto found =
      std::find_if(std::begin(rows), std::end(rows), [&](const Row& row) { return name.starts_with(row.Start); });
  return found == std::end(rows) ? nullptr : found;
}

}  // namespace

TERRAIN_TYPE Terrain::GetTerrainTypeFromName(std::string_view name) {
  const std::string text = upper(name);
  if (const Surface* surface = match(Surfaces, text)) return surface->Type;
  // The rows come first: WATER01 is OB_WATERHAZARD by its row, while WATER_A has no row and
  // becomes WATERHAZARD here.
  return text.starts_with(Water) ? TERRAIN_TYPE::WATERHAZARD : TERRAIN_TYPE::ROAD;
}

TERRAIN_GROUP Terrain::GetTerrainGroupFromName(std::string_view name) {
  const std::string text = upper(name);
  if (const Surface* surface = match(Surfaces, text)) return surface->Group;
  const std::string firstWord = text.substr(0, text.find_first_of("_ "));
  return Water.find(firstWord) != Water.npos ? TERRAIN_GROUP::WATERHAZARD : TERRAIN_GROUP::ROAD;
}

OBJECT_TYPE Terrain::GetObjectTypeFromName(std::string_view name) {
  if (const Obstacle* obstacle = match(Obstacles, upper(name))) return obstacle->Type;
  Log::Error("알 수 없는 이름의 오브젝트. GetObjectTypeFromName(" + std::string(name) + ")");
  return OBJECT_TYPE::NOWHERE;
}

TERRAIN_GROUP Terrain::GetTerrainGroupFromTerrainType(TERRAIN_TYPE type) {
  using enum PinewickRTNetClass::TERRAIN_GROUP;
  // Indexed by the number of the type, so the entries must keep the order of TERRAIN_TYPE. Numbers
  // 1 and 10 both give FAIRWAY.
  static constexpr TERRAIN_GROUP Groups[] = {
      TEE,     FAIRWAY, GREEN, EDGE,       ROUGH_HEAVY, ROUGH_SEMI, BUNKER, ROAD,        HOLE,    WATERHAZARD,
      FAIRWAY, GREEN,   EDGE,  ROUGH_SEMI, ROUGH_HEAVY, BUNKER,     ROAD,   WATERHAZARD, NOWHERE, COUNT};
  // A negative number turns into a huge index here, so the test below sends it to ROAD too.
  const auto index = static_cast<std::size_t>(type);
  return index < std::size(Groups) ? Groups[index] : ROAD;
}

TERRAIN_TYPE Terrain::GetTerrainTypeFromTerrainGroup(TERRAIN_GROUP group) {
  // NOWHERE and COUNT are matched by name because eight more types stand before them in
  // TERRAIN_TYPE. A type that goes through its group and back loses its bounds: OB_FAIRWAY returns
  // as FAIRWAY.
  if (group == TERRAIN_GROUP::NOWHERE) return TERRAIN_TYPE::NOWHERE;
  if (group == TERRAIN_GROUP::COUNT) return TERRAIN_TYPE::COUNT;
  // Up to here both count the same.
  return group >= TERRAIN_GROUP::TEE && group < TERRAIN_GROUP::NOWHERE ? TERRAIN_TYPE(Number(group))
                                                                       : TERRAIN_TYPE::ROAD;
}

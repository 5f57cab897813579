#include "match/MatchManager.hpp"

#include <algorithm>

#include "tables/TableManager.hpp"
#include "tables/lookups/TbCourseEx.hpp"

MatchManager::MatchManager() = default;
MatchManager::~MatchManager() = default;

Ptr<golf::TbHole> MatchManager::HoleInfo() const {
  const auto holes = TableManager::Instance().HoleDatas();
  return holes ? FindRow(*holes, holeIdx) : nullptr;
}

std::int32_t MatchManager::GetCourseIdxFromHoleNo(std::int32_t hole) {
  if (hole < 1000) return 0;
  if (hole == 9901) return 99;
  const auto courses = TableManager::Instance().CourseDatas();
  if (!courses) return 0;
  const auto hasHole = [hole](const Ptr<golf::TbCourse>& course) {
    return course && std::ranges::count(TbCourseEx::GetHoleIndexes(*course), hole) > 0;
  };
  if (hasHole(FindRow(*courses, hole / 1000))) return hole / 1000;
  for (const auto& [number, course] : *courses) {
    if (hasHole(course)) return number;
  }
  return 0;
}

Ptr<Player> MatchManager::GetPlayerByUID(std::int64_t uid) const {
  for (const Ptr<Player>& player : Players) {
    if (player->UserUID == uid) return player;
  }
  return nullptr;
}

Vector3 MatchManager::CurPlayerPos(std::int64_t uid) const {
  const Ptr<Player> player = GetPlayerByUID(uid);
  return player ? player->CurPos : Vector3{};
}

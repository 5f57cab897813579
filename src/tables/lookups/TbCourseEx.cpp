/*
 * Derives a course's holes, the scenes of these holes and the courses that the scenes belong to.
 * Both kinds of course record pass through the same steps, each built on the one before: columns
 * to hole indexes, indexes to scene names, scene names to course names. They differ only in the
 * column name that is read.
 */
#include "tables/lookups/TbCourseEx.hpp"

#include <algorithm>

// 0 marks an empty column. Repeated holes stay: 5, 0, 7, 5 becomes 5, 7, 5.
static std::vector<std::int32_t> holesIn(std::vector<std::int32_t> columns) {
  std::erase(columns, 0);
  return columns;
}

// The linear search keeps the names in order of first appearance, which a sorted set would lose.
static void addOnce(std::vector<std::string>& names, std::string name) {
  if (std::ranges::find(names, name) == names.end()) names.push_back(std::move(name));
}

static std::vector<std::string> sceneNames(const std::vector<std::int32_t>& indexes, const Table<golf::TbHole>& holes) {
  std::vector<std::string> names;
  for (const std::int32_t index : indexes) {
    const auto hole = FindRow(holes, index);
    // Skipped and repeated scenes make the result shorter than the hole list, so positions in the
    // two don't correspond.
    if (hole && hole->HoleSceneFileName) addOnce(names, *hole->HoleSceneFileName);
  }
  return names;
}

static std::vector<std::string> courseNames(const std::vector<std::string>& scenes) {
  std::vector<std::string> names;
  for (const std::string& scene : scenes) {
    // C05H01 is cut before the H to C05. Without a capital H, find returns npos and substr keeps
    // the whole name.
    const std::string name = scene.substr(0, scene.find('H'));
    // Either case is accepted but not unified, so C05 and c05 would count as two courses.
    if (name.starts_with('C') || name.starts_with('c')) addOnce(names, name);
  }
  return names;
}

std::vector<std::int32_t> TbCourseEx::GetHoleIndexes(const golf::TbCourse& course) {
  return holesIn(NumbersIn(course, "HoleIdX"));
}

std::vector<std::string> TbCourseEx::GetHoleSceneNames(const golf::TbCourse& course, const Table<golf::TbHole>& holes) {
  return sceneNames(GetHoleIndexes(course), holes);
}

std::vector<std::string> TbCourseEx::GetCourseNames(const golf::TbCourse& course, const Table<golf::TbHole>& holes) {
  return courseNames(GetHoleSceneNames(course, holes));
}

std::vector<std::int32_t> TbNearpinChallengeCourseEx::GetHoleIndexes(const golf::TbNearpinChallengeCourse& course) {
  return holesIn(NumbersIn(course, "Hole"));
}

std::vector<std::string> TbNearpinChallengeCourseEx::GetHoleSceneNames(const golf::TbNearpinChallengeCourse& course,
                                                                       const Table<golf::TbHole>& holes) {
  return sceneNames(GetHoleIndexes(course), holes);
}

std::vector<std::string> TbNearpinChallengeCourseEx::GetCourseNames(const golf::TbNearpinChallengeCourse& course,
                                                                    const Table<golf::TbHole>& holes) {
  return courseNames(GetHoleSceneNames(course, holes));
}

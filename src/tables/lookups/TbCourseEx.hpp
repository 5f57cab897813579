#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "tables/Table.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "tables/rows/Tours.hpp"

namespace TbCourseEx {
std::vector<std::int32_t> GetHoleIndexes(const golf::TbCourse& course);
// The scenes of the course's holes, each once; holes that the table lacks are left out.
std::vector<std::string> GetHoleSceneNames(const golf::TbCourse& course, const Table<golf::TbHole>& holes);
// The courses that these scenes belong to: C05H01 is a hole of C05.
std::vector<std::string> GetCourseNames(const golf::TbCourse& course, const Table<golf::TbHole>& holes);
}  // namespace TbCourseEx

// The courses of a near-pin challenge, with their holes from Monday to Sunday.
namespace TbNearpinChallengeCourseEx {
std::vector<std::int32_t> GetHoleIndexes(const golf::TbNearpinChallengeCourse& course);
std::vector<std::string> GetHoleSceneNames(const golf::TbNearpinChallengeCourse& course,
                                           const Table<golf::TbHole>& holes);
std::vector<std::string> GetCourseNames(const golf::TbNearpinChallengeCourse& course, const Table<golf::TbHole>& holes);
}  // namespace TbNearpinChallengeCourseEx

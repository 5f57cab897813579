#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"
#include "tables/Table.hpp"
#include "tables/rows/Tours.hpp"

namespace TbTourEx {

// The tour's courses; numbers outside 1 to 99 are none.
std::vector<std::int32_t> GetCoursesIndex(const golf::TbTour& tour);
// The same as c05, c12.
std::vector<std::string> GetCoursesName(const golf::TbTour& tour);

golf::TbTour Clone(const golf::TbTour& tour);
// Takes courses that don't exist out of a copy of a tour.
void ValidateCourse(golf::TbTour& tour, const Ptr<const Table<golf::TbCourse>>& courses);

// The holes of the tour's first course. Throws Missing when there is no such course.
std::int32_t GetTournamentHoleNum(const golf::TbTour& tour);
Maybe<std::string> GetTeeStringByIdx(const golf::TbTour& tour);

// 0 when the tour costs nothing in this mode.
std::int32_t GetEntryFee(const golf::TbTour& tour, PinewickCommon::ZRGameMode mode);
// What lost strokes can cost a player in one match. He has to bring it.
std::int64_t GetMostScratchMoney(const golf::TbTour& tour);

// What opens the tour for practice; 0 and None in every other mode.
std::int32_t GetPracticeUnlockFee(const golf::TbTour& tour, PinewickCommon::ZRGameMode mode);
std::int32_t GetPracticeUnlockFeeShopIdx(const golf::TbTour& tour, PinewickCommon::ZRGameMode mode);
PinewickCommon::ShopCategory GetPracticeUnlockFeeShopCategory(const golf::TbTour& tour,
                                                              PinewickCommon::ZRGameMode mode);

// The highest tour that is open; -1 for none. The first one found holds for the whole process.
std::int32_t GetMaxOpenTour();

}  // namespace TbTourEx

// The tours that one game mode offers.
struct TbTourListEx {
  explicit TbTourListEx(const golf::TbTourList& row);
  std::vector<std::int32_t> TourList;
};

namespace TbModeEx {
std::vector<std::int32_t> GetTourList(const golf::TbMode& mode);
}

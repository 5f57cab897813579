/*
 * Answers questions about a tour from its row and, where the row holds just an index, from the
 * tables behind TheTables(). Fee and category of a practice unlock come from one shared shop
 * lookup, so they describe the same item. The highest open tour is the one result that is kept
 * between calls, in the shared Found record.
 */
#include "tables/lookups/TbTourEx.hpp"

#include <algorithm>

#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/TbCourseEx.hpp"
#include "tables/lookups/tblStringEx.hpp"

using PinewickCommon::ShopCategory;
using PinewickCommon::ZRGameMode;

std::vector<std::int32_t> TbTourEx::GetCoursesIndex(const golf::TbTour& tour) {
  std::vector<std::int32_t> courses = NumbersIn(tour, "CourseIdX");
  // Also drops the 0 of an empty column. The rest closes up, so a position in the result isn't the
  // column number.
  std::erase_if(courses, [](std::int32_t course) { return course < 1 || course > 99; });
  return courses;
}

std::vector<std::string> TbTourEx::GetCoursesName(const golf::TbTour& tour) {
  std::vector<std::string> names;
  for (const std::int32_t course : GetCoursesIndex(tour)) names.push_back("c" + ToText(course, "D2"));
  return names;
}

golf::TbTour TbTourEx::Clone(const golf::TbTour& tour) { return tour; }

void TbTourEx::ValidateCourse(golf::TbTour& tour, const Ptr<const Table<golf::TbCourse>>& courses) {
  // Without a course table nothing can be checked, and the tour stays unchanged.
  if (!courses) return;
  std::vector<std::int32_t> known = GetCoursesIndex(tour);
  // Unknown courses become 0 in place, while numbers out of range were already removed and closed
  // up. With courses 5, 0, 12 and no course 12, the list goes from 5, 12 to 5, 0 and is then
  // padded to 5, 0, 0.
  std::ranges::replace_if(
      known, [&](std::int32_t course) { return !courses->Contains(course); }, 0);
  // Pads with 0, so that the three reads below exist even for a tour with fewer courses.
  known.resize(3);
  tour.CourseIdX1 = known[0];
  tour.CourseIdX2 = known[1];
  tour.CourseIdX3 = known[2];
}

std::int32_t TbTourEx::GetTournamentHoleNum(const golf::TbTour& tour) {
  const auto courses = TheTables().CourseDatas();
  return std::int32_t(TbCourseEx::GetHoleIndexes(*FindRow(*courses, tour.CourseIdX1)).size());
}

Maybe<std::string> TbTourEx::GetTeeStringByIdx(const golf::TbTour& tour) {
  if (tour.TeeIdX < 1 || tour.TeeIdX > 3) return {};
  // Tees count from 1 but their text keys from 0: tee 1 reads INGAME_TEE_INDEX00 and tee 3
  // INGAME_TEE_INDEX02.
  return GameText("INGAME_TEE_INDEX" + ToText(tour.TeeIdX - 1, "D2"));
}

std::int32_t TbTourEx::GetEntryFee(const golf::TbTour& tour, ZRGameMode mode) {
  return TheTables().EntryFeeDataEx.Find(tour.TourNo, mode).ValueOr(0);
}

std::int64_t TbTourEx::GetMostScratchMoney(const golf::TbTour& tour) {
  // Being 64 bits wide, it makes the product so too: 1,000,000,000 gives 4,000,000,000, which 32
  // bits can't hold.
  constexpr std::int64_t strokes = 4;
  return strokes * tour.ScratchMoney;
}

static Ptr<ShopData> practiceUnlock(const golf::TbTour& tour, ZRGameMode mode) {
  if (mode != ZRGameMode::PRACTICE) return nullptr;
  return TheTables().ShopDatas.Find(tour.TrainingTourUnlock);
}

std::int32_t TbTourEx::GetPracticeUnlockFee(const golf::TbTour& tour, ZRGameMode mode) {
  const auto item = practiceUnlock(tour, mode);
  return item ? Math::ToInt(item->PriceValue()) : 0;
}

std::int32_t TbTourEx::GetPracticeUnlockFeeShopIdx(const golf::TbTour& tour, ZRGameMode mode) {
  // Comes straight from the row, so in practice mode the index is returned even if the shop has no
  // such item, while fee and category are then 0 and None.
  return mode == ZRGameMode::PRACTICE ? tour.TrainingTourUnlock : 0;
}

ShopCategory TbTourEx::GetPracticeUnlockFeeShopCategory(const golf::TbTour& tour, ZRGameMode mode) {
  const auto item = practiceUnlock(tour, mode);
  return item ? item->Category : ShopCategory::None;
}

std::int32_t TbTourEx::GetMaxOpenTour() {
  // A reference into the shared record, so raising it in the loop also stores the answer. As long
  // as no tour qualifies it stays negative, and each call scans again.
  std::int32_t& highest = TheTables().Found.MaxOpenTour;
  if (highest >= 0) return highest;
  const auto tours = TheTables().TourDatas();
  if (!tours) return -1;
  for (const auto& [number, tour] : *tours) {
    if (tour->TourOn && tour->TourCharacter == 1) highest = std::max(highest, tour->TourNo);
  }
  return highest;
}

// 0 stands for an empty column.
TbTourListEx::TbTourListEx(const golf::TbTourList& row) : TourList(NumbersIn(row, "Tour")) { std::erase(TourList, 0); }

std::vector<std::int32_t> TbModeEx::GetTourList(const golf::TbMode& mode) {
  const auto list = TheTables().TbTourList.Find(mode.ModeIdX);
  // A mode without a list gives an empty vector, so callers can loop without a check.
  return list ? list->TourList : std::vector<std::int32_t>();
}

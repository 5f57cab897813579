/*
 * Lists the names of a tour's courses in a popup that its close button toggles and that grows each
 * time it opens.
 */
#include "screens/competition/UiTourviewPopup.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"

COMPONENT(UiTourviewPopup, "Tournament/CoursesPopup")

void UiTourviewPopup::OnWake() { Listen(closeButton->Clicked, &UiTourviewPopup::ShowPopUp); }

void UiTourviewPopup::OnEnable() {
  Object().SetLocalScale(Vector3());
  _growth = ScaleTo(Object(), Vector3::One(), 1).SetEase(Ease::OutBack);
}

void UiTourviewPopup::SetPopUp(const golf::TbTour& tour) {
  std::string names;
  for (const std::int32_t index : TbTourEx::GetCoursesIndex(tour)) {
    const auto course = TheTables().CourseDatas.Find(index);
    if (!course) continue;
    // The line break goes before each name but the first, so a course that isn't in the table
    // leaves no empty line.
    names += (names.empty() ? "" : "\n") + GameText("HOME_COURSE_NAME" + std::to_string(course->CourseNameIdX));
  }
  description->SetText(names);
}

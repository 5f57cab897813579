/*
 * Shows the courses of a tour as tabs and the holes of one course as buttons, and passes the
 * number of the chosen hole to the view model, which starts the practice. The widgets are made and
 * wired once in OnAwake. Whenever the model becomes visible, open() resets the state and fills the
 * tabs, and showCourse() refills the same hole buttons for one course. One button enters for gold,
 * the other after a video. A separate small component leads to the bag while the game mode is
 * practice.
 */
#include "screens/home/TrainingSelectHolePopupView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "hud/HoleInfoAndMiniMap.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "sdk/InHouseAd.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/AdManager.hpp"

COMPONENT(TrainingHoleElement, "Home/TrainingHole")
COMPONENT(TrainingSelectHolePopupView, "Home/TrainingSelectHolePopup")
COMPONENT(TrainingSelectHolePopupViewLink)
COMPONENT(TrainingClubSetButtonView)
HOME_POPUP(TrainingSelectHolePopupViewLink)

void TrainingHoleElement::SetHoleData(const golf::TbHole& hole, std::int32_t course, std::int32_t tour) {
  HoleNo = hole.HoleNo;
  mapImage->Sprite = HoleInfoAndMiniMap::GetHolePreviewSprite(hole, course, tour);
  mapImage->SetActive(bool(mapImage->Sprite));
  HoleInfoAndMiniMap::SetHoleInfoToText(HoleNo, hole.Par, holeAndParText);
  tee->SetTourAndHole(tour, HoleNo);
}

static std::string courseTerm(const TrainingSelectHolePopupViewModel::Course& course) {
  return "HOME_COURSE_NAME" + std::to_string(course.Row.CourseNameIdX);
}

void TrainingSelectHolePopupView::OnAwake() {
  // These buttons are used again for each course: showCourse refills them and hides the spare
  // ones, so a course with more holes than this shows only its first ones.
  for (int i = 0; i < holes; ++i) {
    TrainingHoleElement& element = holeTemplate.Make(&holeGroup->Object());
    element.toggle->SetGroup(holeGroup);
    _holeElement.push_back(element);
  }
  for (std::size_t i = 0; i < courseToggles.size(); ++i) {
    courseToggles[i]->SetGroup(courseGroup);
    Listen(courseToggles[i]->Changed, [this, i](bool isOn) {
      if (isOn) showCourse(i);
    });
  }
  Listen(enterButton->Clicked, &TrainingSelectHolePopupView::OnClickEnterButton);
  Listen(adButton->Clicked, &TrainingSelectHolePopupView::OnClickAdButton);
  Listen(closeButton->Clicked, [this] { Model->SetVisible(false); });
  Listen(Model->VisibleProperty(), [this](bool visible) {
    SetActive(visible);
    if (visible) open();
  });
}

void TrainingSelectHolePopupView::open() {
  // The tabs may now stand for the courses of another tour, so the remembered holes are dropped.
  // The -1 keeps showCourse from saving a choice left over from the last opening.
  _savedHoleIdx.clear();
  _prefCourseIdx = -1;
  _taps = TapGuard(0.5);
  const std::size_t courses = Model->Courses().size();
  for (std::size_t i = 0; i < courseToggles.size(); ++i) {
    courseToggles[i]->SetActive(i < courses);
    // A tab left on from a tour with more courses would otherwise stay chosen while hidden.
    if (i >= courses) courseToggles[i]->SetOn(false);
    const Ref<Label> name = courseToggles[i]->Object().First<Label>(true);
    if (name && i < courses) name->SetTerm(courseTerm(Model->Courses()[i]));
  }
  // A tab that is already on has no change to report, so its listener can't be counted on to show
  // the course; then it is shown directly.
  if (courseToggles.front()->IsOn()) {
    showCourse(0);
  } else {
    courseToggles.front()->SetOn(true);
  }
  adButton->SetActive(Model->EntryFee > 0);  // spares the fee
  enterButtonText->SetParameter("0", tblStringEx::ToKMB(Model->EntryFee));
  // A fee equal to the gold is still white. Red is only a hint: the button keeps working, and the
  // model then offers the way to the shop.
  enterButtonText->Color = TheUser().Gold >= Model->EntryFee ? Color{1, 1, 1, 1} : Color{1, 0, 0, 1};
}

void TrainingSelectHolePopupView::showCourse(std::size_t index) {
  if (index >= Model->Courses().size()) return;
  if (_prefCourseIdx >= 0) {
    const auto isOn = [](const auto& element) { return element->toggle->IsOn(); };
    // Must run before the buttons are refilled. If no toggle is on, the number of buttons is
    // saved, say 9, which the check against `used` below turns into the first hole.
    _savedHoleIdx[std::size_t(_prefCourseIdx)] =
        std::size_t(std::ranges::find_if(_holeElement, isOn) - _holeElement.begin());
  }
  _prefCourseIdx = int(index);
  const auto& course = Model->Courses()[index];
  courseName->SetTerm(courseTerm(course));
  std::size_t used = 0;
  for (const auto& [number, hole] : course.Holes) {
    if (used == _holeElement.size()) break;
    _holeElement[used++]->SetHoleData(*hole, course.Row.CourseNo, Model->Tour().TourNo);
  }
  for (std::size_t i = 0; i < _holeElement.size(); ++i) _holeElement[i]->SetActive(i < used);
  const auto saved = _savedHoleIdx.find(index);
  // A tab not seen since the opening has nothing saved and begins with its first hole. With 5
  // holes in use, a saved 3 is taken, but a saved 5 or more gives 0.
  const std::size_t chosenOne = saved != _savedHoleIdx.end() && saved->second < used ? saved->second : 0;
  if (used > 0) _holeElement[chosenOne]->toggle->SetOn(true);
}

TrainingHoleElement* TrainingSelectHolePopupView::chosen() const {
  for (const auto& element : _holeElement) {
    // A button hidden for a shorter course may still be on and hold a hole of another course, so
    // it must be active too.
    if (element->IsActive() && element->toggle->IsOn()) return element.Get();
  }
  return nullptr;
}

void TrainingSelectHolePopupView::OnClickEnterButton() {
  const TrainingHoleElement* hole = chosen();
  if (_taps.Accept() && hole != nullptr) Model->OnClickEnterButton(hole->HoleNo);
}

// Shows a video of the maker's own if there is one, or else any other.
void TrainingSelectHolePopupView::OnClickAdButton() {
  constexpr const char* placement = "training";
  if (!_taps.Accept()) return;
  Norvik::InHouseAd::ShowInHouseAd(placement, [self = Ref(*this)](Norvik::InHouseAd::InHouseAdStatus status) {
    // The video may outlast the popup, so the captured reference is tested before use, here and
    // again after the second video.
    if (!self) return;
    if (status == Norvik::InHouseAd::InHouseAdStatus::RewardGranted) return self->enterForFree();
    const auto& ads = AdManager::Instance();
    if (!ads || !AdManager::CanSeeAd()) return AdManager::ShowCantSeeAdPopup();
    ads->PlayAd(placement, [self] {
      if (self) self->enterForFree();
    });
  });
}

void TrainingSelectHolePopupView::enterForFree() {
  // The hole is read when the video ends, not when it was asked for; with none chosen nothing is
  // requested.
  if (const TrainingHoleElement* hole = chosen()) Model->MoveToTrainingSceneByAd(hole->HoleNo);
}

// --- The clubs

void TrainingClubSetButtonView::OnWake() {
  const auto home = TheModels().SafeResolve<UiMenu_HomeModel>();
  // The game mode is read again at each order; the call at the end of this method covers the mode
  // that is set already.
  Listen(home->WhenSelectOrder, [this](auto) { show(); });
  Listen(button->Clicked, &TrainingClubSetButtonView::OnClubSetButtonClicked);
  show();
}

void TrainingClubSetButtonView::show() { SetActive(TheNetwork().GameMode() == PinewickCommon::ZRGameMode::PRACTICE); }

void TrainingClubSetButtonView::OnClubSetButtonClicked() {
  if (const auto& menu = UiHomeMenuSelector::Instance()) menu->OnMenuItemSelected(MenuType::Bag);
}

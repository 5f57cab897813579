/*
 * Fills the choice of tours for a game mode. The mode's row lists tour numbers, ToursOf turns them
 * into copies with playable courses, and UpdateTourDatas joins each copy with the player's
 * trophies and driver distance before the scroll view gets the whole list. The cards report back
 * through two callbacks: one opens the tour's info popup, the other moves the single ad button
 * onto the card in focus.
 */
#include "screens/home/CourseManager.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "screens/bag/EquipModel.hpp"
#include "screens/competition/UiTourInfoPopup.hpp"
#include "screens/home/CourseViewCellData.hpp"
#include "screens/home/UIHomeBase.hpp"
#include "screens/home/UiCourseScrollView.hpp"
#include "screens/home/UiMenu_Home.hpp"
#include "screens/progress/UiMissionPopup.hpp"
#include "screens/social/FriendsBattleWaitingRoomViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(CourseManager, "Home/CourseSelect")

using PinewickCommon::ZRGameMode;

// The cards are hidden while friends wait in their room: there is nothing to choose.
void CourseManager::OnWake() {
  const auto room = TheModels().SafeResolve<FriendsBattleWaitingRoomViewModel>();
  // This listener only hides the cards; showing them again is left to MakeCourseViews.
  Listen(room->VisibleProperty(), [this](bool isWaiting) {
    if (isWaiting) scrollView->SetActive(false);
  });
}

void CourseManager::MakeCourseViews(ZRGameMode mode, const Ptr<golf::TbMode>& row) {
  if (!row) return;
  scrollView->SetActive(true);
  modeDescriptionText->SetTerm(UiMenu_Home::GetModeDescriptionText(mode));
  const std::vector<golf::TbTour> datas = ToursOf(*row);
  // A mode without playable tours leaves the scroll view with the data that it had.
  if (!datas.empty()) UpdateTourDatas(datas, mode);
}

std::vector<golf::TbTour> CourseManager::ToursOf(const golf::TbMode& mode) {
  const auto courses = TheTables().CourseDatas();
  std::vector<golf::TbTour> playable;
  for (const std::int32_t number : TbModeEx::GetTourList(mode)) {
    const auto tour = TheTables().TourDatas.Find(number);
    // A number in the mode's list that has no row in the tour table is skipped.
    if (!tour) continue;
    // ValidateCourse gets a clone to change, so the row in the shared table stays whole.
    golf::TbTour copy = TbTourEx::Clone(*tour);
    TbTourEx::ValidateCourse(copy, courses);
    if (!TbTourEx::GetCoursesIndex(copy).empty()) playable.push_back(std::move(copy));
  }
  return playable;
}

void CourseManager::UpdateTourDatas(const std::vector<golf::TbTour>& tours, ZRGameMode mode) {
  PersonalUserData& user = TheUser();
  MissionButtonActive(!IsFriends(mode) && mode != ZRGameMode::PRACTICE);
  // Both callbacks test `self` first, because a card may call after this component is gone.
  const CourseViewCellData::Callbacks callbacks{[self = Ref(*this)](std::int32_t tour) {
                                                  if (self) self->ShowTourInfoPopup(tour);
                                                },
                                                [self = Ref(*this)](const Ref<SceneObject>& place) {
                                                  if (self) self->WhenCourseViewFocusing(place);
                                                }};
  // The same for every card, so it is looked up once before the loop.
  const float power = driverPower();
  std::vector<Ptr<CourseViewCellData>> cards;
  for (const golf::TbTour& tour : tours) {
    const auto* trophy = user.TourTrophys.OrEmpty().Find(tour.TourNo);
    // A tour without a trophy entry counts as 0 won.
    const std::int32_t won = trophy != nullptr ? trophy->OrEmpty().Trophy : 0;
    cards.push_back(Ptr<CourseViewCellData>::Make(tour, mode, user.TrophyMax, won, callbacks, power));
  }
  scrollView->UpdateData(std::move(cards));
}

// How far the player's driver carries; 0 without one.
float CourseManager::driverPower() {
  constexpr auto driver = PinewickRTNetClass::CLUB_TYPE::TYPE_1W;
  const auto equipped = TheModels().SafeResolve<EquipModel>();
  const auto owned = TheModels().SafeResolve<BagViewModel>();
  // Comes back empty when no driver is equipped, and also when the bag has no club under the
  // equipped uid.
  const auto find = [&]() -> Ptr<ItemClub> {
    const std::int64_t* uid = equipped->CurrentEquipClubUids().Find(driver);
    return uid != nullptr ? owned->TryGetValueByUid(driver, *uid) : nullptr;
  };
  Ptr<ItemClub> club = find();
  // The two models may not hold the user's data yet, so a miss refreshes both and searches once
  // more. A second miss is taken as having no driver.
  if (!club) {
    equipped->UpdateUserData();
    owned->UpdateUserData();
    club = find();
  }
  if (!club) return 0;
  const float power = club->ClubStatus() ? float(club->ClubStatus()->Power) : 0;
  // The fitting comes on top of the club's own power: 230 with a fitting of 4.5 gives 234.5.
  // Without a status row the fitting counts alone.
  return power + club->GetClubFittingOption(CLUB_ABIL_TYPE::POWER);
}

void CourseManager::WhenCourseViewFocusing(const Ref<SceneObject>& place) {
  if (!adButtonObject || !place) return;
  adButtonObject->SetParent(place.Get(), false);
  // Position and scale are set anew under each parent, so nothing from the previous card's place
  // carries over.
  adButtonObject->SetLocalPosition({});
  adButtonObject->SetLocalScale(Vector3::One());
}

void CourseManager::MissionButtonActive(bool active) { missionButton->SetActive(active); }

void CourseManager::ShowTourInfoPopup(std::int32_t tour) {
  // Made at the first tap and kept; later taps only fill it for another tour.
  if (!_uiTourInfoPopup) _uiTourInfoPopup = uiTourInfoPopupTemplate.Make(UIHomeBase::AboveTabs(*this));
  _uiTourInfoPopup->Initialize(tour);
}

void CourseManager::OnDisable() {
  // The popup is made under AboveTabs, not under this component, so it has to be hidden
  // explicitly.
  if (_uiTourInfoPopup) _uiTourInfoPopup->SetActive(false);
}

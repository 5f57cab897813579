/*
 * Runs the screen of course cards for a match among friends, driven by the visibility of its view
 * model. When that turns on, open() brings the home screen to the right tab and depth, settles the
 * mode and has MakeCourseViews fill the scroll view. MakeCellDatas supplies a single cell for an
 * invitation that names a tour, or else the tours of the mode. Going back hides the screen and
 * drops both the invitation and the chosen mode.
 */
#include "screens/social/FriendsTourManager.hpp"

#include <limits>

#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "screens/competition/UiTourInfoPopup.hpp"
#include "screens/home/CourseManager.hpp"
#include "screens/home/CourseView.hpp"
#include "screens/home/UIHomeBase.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiMenu_Home.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "screens/social/FriendsViewController.hpp"
#include "screens/social/FriendsViewModel.hpp"
#include "tables/TableManager.hpp"
#include "ui/SceneParts.hpp"

COMPONENT(FriendsTourManager, "Home/FriendsCourseSelect")
HOME_MODEL(FriendsTourManagerViewModel)

using SelectDepth = UiMenu_HomeModel::SelectDepth;

static const Maybe<PinewickCommon::FriendRoom>& invitation() {
  return TheModels().SafeResolve<FriendsGameInviteViewModel>()->toConnectRoom;
}

FriendsTourManagerViewModel::FriendsTourManagerViewModel() { visible = invitation().OrEmpty().CreateTime != 0; }

bool FriendsCourseViewCellData::OnPlayButtonClick(std::int32_t tour) {
  // No mode of his own means that the player is here as a guest, so the invitation's model hears
  // of the tap before the usual handling.
  if (TheModels().SafeResolve<FriendsViewModel>()->InviteMode() == ZRGameMode::NONE) {
    TheModels().SafeResolve<FriendsGameInviteViewModel>()->OnPlayButtonClick();
  }
  return CourseViewCellData::OnPlayButtonClick(tour);
}

void FriendsTourManager::OnAwake() {
  ShowWithModel(Object());
  Listen(Model->VisibleProperty(), [this](bool isVisible) {
    if (isVisible) return open();
    if (_tourInfo) _tourInfo->SetActive(false);
  });
  Listen(TheModels().SafeResolve<UiMenu_HomeModel>()->WhenDoClickBackButton, [this] {
    if (Model->Visible()) whenBackButtonClicked();
  });
  // The friend's room was gone. The player may try again: perhaps there is another one by now.
  Listen(Replies<PinewickGame::BattleConnectRes>(), [this](const auto&) {
    if (!invitation()) return;
    for (const Ref<CourseView>& card : scrollView->Object().All<CourseView>()) card->SetDefault();
  });
}

void FriendsTourManager::open() {
  const auto& menu = UiHomeMenuSelector::Instance();
  // Choosing a tab later would close this screen again.
  if (menu && menu->CurrentMenu() != MenuType::Home) {
    menu->OnMenuItemSelected(MenuType::Home);
    Model->SetVisible(true);
    return;
  }
  const auto& home = UiMenu_Home::Instance();
  if (home && home->IsChanging()) {  // it takes one order at a time
    // First() ends the wait after one change. If that change led elsewhere while this screen is
    // still wanted, open() starts over; if it led here, nothing is left to do. The cards below are
    // made without waiting for it.
    _waiting = Stream(home->WhenChangeRoutineEnd).First().Subscribe([this](SelectDepth depth) {
      if (Model->Visible() && depth != SelectDepth::FriendsCourseSelect) open();
    });
  } else if (home) {
    home->SelectOrder(SelectDepth::FriendsCourseSelect, false);
  }
  const ZRGameMode chosen = TheModels().SafeResolve<FriendsViewModel>()->InviteMode();
  if (chosen == ZRGameMode::NONE && !invitation()) return;
  // The player's own choice goes before an invitation. The test above ensures that there is an
  // invitation to read when he has chosen nothing.
  MakeCourseViews(chosen != ZRGameMode::NONE ? chosen : ZRGameMode(invitation()->GameMode));
  // Has to follow MakeCourseViews, which sets _lastGameMode.
  TheNetwork().gameMode = _lastGameMode;
}

void FriendsTourManager::whenBackButtonClicked() {
  Model->SetVisible(false);
  TheModels().SafeResolve<UiMenu_HomeModel>()->SetNextDepth(SelectDepth::Start);
  // Without this, the next open() would still find a mode or a room and build cards for it.
  FriendsViewController::Instance().ClearToConnectRoom();
}

void FriendsTourManager::ShowTourInfoPopup(std::int32_t tour) {
  // Made at the first request and then reused; closing the screen merely deactivates it.
  if (!_tourInfo) _tourInfo = uiTourInfoPopupTemplate.Make(UIHomeBase::AboveTabs(*this));
  _tourInfo->Initialize(tour);
}

void FriendsTourManager::MakeCourseViews(ZRGameMode mode) {
  _lastGameMode = mode;
  scrollView->UpdateData(MakeCellDatas(mode));
}

static std::int32_t trophiesOn(std::int32_t tour) {
  // A tour without a trophy entry counts as 0 trophies.
  const auto* trophy = TheUser().TourTrophys.OrEmpty().Find(tour);
  return trophy != nullptr ? trophy->OrEmpty().Trophy : 0;
}

FriendsTourManager::Cells FriendsTourManager::MakeCellDatas(ZRGameMode mode) {
  const float power = CourseManager::driverPower();
  const CourseViewCellData::Callbacks callbacks{[self = Ref(*this)](std::int32_t tour) {
                                                  if (self) self->ShowTourInfoPopup(tour);
                                                },
                                                {}};
  if (const std::int32_t tour = invitation().OrEmpty().TourId; tour != 0) {
    // With tour 3 on show, a second call for tour 3 in the same mode returns the same cell object.
    // Tour 4, or another mode, clears it and makes a new one. If the tour has no row, the list
    // stays empty and the next call looks it up again.
    const bool isShown = !_singleCellData.empty() && _singleCellData.front()->TourData.TourNo == tour;
    if (isShown && _singleCellData.front()->GameMode == mode) return _singleCellData;
    _singleCellData.clear();
    const auto row = TheTables().TourDatas.Find(tour);
    constexpr std::int32_t neverLocked = std::numeric_limits<std::int32_t>::max();
    if (row) {
      _singleCellData.push_back(
          Ptr<FriendsCourseViewCellData>::Make(*row, mode, neverLocked, trophiesOn(tour), callbacks, power));
    }
    return _singleCellData;
  }
  // A mode without a row gives an empty list of cards.
  const auto row = TheTables().ModeDatas.Find(Number(mode));
  Cells cells;
  for (const golf::TbTour& tour : row ? CourseManager::ToursOf(*row) : std::vector<golf::TbTour>()) {
    cells.push_back(Ptr<FriendsCourseViewCellData>::Make(tour, mode, 0, trophiesOn(tour.TourNo), callbacks, power));
  }
  return cells;
}

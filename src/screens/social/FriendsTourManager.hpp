#pragma once

#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "screens/home/CourseViewCellData.hpp"
#include "screens/home/UiCourseScrollView.hpp"
#include "screens/social/FriendWidgets.hpp"
#include "screens/social/FriendsTourManagerViewModel.hpp"
#include "ui/View.hpp"

class UiTourInfoPopup;

// The card of a tour on which friends play. For a player who is invited, Play leads into the room of his friend.
class FriendsCourseViewCellData : public CourseViewCellData {
 public:
  using CourseViewCellData::CourseViewCellData;
  bool OnPlayButtonClick(std::int32_t tour) override;
};

// Shows all tours of the mode that the player has chosen for his friends, or the one to which he is invited.
class FriendsTourManager : public MonoView<FriendsTourManagerViewModel> {
 public:
  using ZRGameMode = PinewickCommon::ZRGameMode;
  using Cells = std::vector<Ptr<CourseViewCellData>>;

  Ref<UiFriendInviteRoomTitle> roomTitle;
  Ref<UiCourseScrollView> scrollView;
  Template<UiTourInfoPopup> uiTourInfoPopupTemplate;
  FIELDS(roomTitle, scrollView, uiTourInfoPopupTemplate)

  void MakeCourseViews(ZRGameMode mode);
  Cells MakeCellDatas(ZRGameMode mode);  // keeps the cell of an invitation that is shown already
  void ShowTourInfoPopup(std::int32_t tour);

  void OnAwake() override;

 private:
  void open();
  void whenBackButtonClicked();

  ZRGameMode _lastGameMode = ZRGameMode::NONE;
  Cells _singleCellData;
  Ref<UiTourInfoPopup> _tourInfo;
  Subscription _waiting;
};

#pragma once

#include <vector>

#include "engine/Template.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/CommonEnums.hpp"
#include "tables/rows/Tours.hpp"

class UiCourseScrollView;
class UiMissionBoardButton;
class UiTourInfoPopup;

// The choice of tours: makes a card for each tour of the mode.
class CourseManager : public Component {
 public:
  using ZRGameMode = PinewickCommon::ZRGameMode;

  // The tours of a mode, each only with the courses that there are.
  static std::vector<golf::TbTour> ToursOf(const golf::TbMode& mode);
  friend class FriendsTourManager;  // makes the cards for friends

  Ref<UiCourseScrollView> scrollView;
  Ref<Label> modeDescriptionText;
  Ref<UiMissionBoardButton> missionButton;
  OptionalRef<SceneObject> adButtonObject;  // offers a video for a reward; stands on the card in the middle
  Template<UiTourInfoPopup> uiTourInfoPopupTemplate;
  FIELDS(scrollView, modeDescriptionText, missionButton, adButtonObject, uiTourInfoPopupTemplate)

  void MakeCourseViews(ZRGameMode mode, const Ptr<golf::TbMode>& row);
  void UpdateTourDatas(const std::vector<golf::TbTour>& tours, ZRGameMode mode);
  void ShowTourInfoPopup(std::int32_t tour);
  void WhenCourseViewFocusing(const Ref<SceneObject>& place);
  void MissionButtonActive(bool active);

  void OnWake() override;
  void OnDisable() override;

 private:
  static float driverPower();
  Ref<UiTourInfoPopup> _uiTourInfoPopup;
};

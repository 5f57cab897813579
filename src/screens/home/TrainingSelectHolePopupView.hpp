#pragma once

#include <array>
#include <map>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Toggle.hpp"
#include "hud/HolePreviewTeePosView.hpp"
#include "screens/home/TrainingSelectHolePopupViewModel.hpp"
#include "ui/TapGuard.hpp"
#include "ui/View.hpp"

// The button of a hole that can be chosen.
class TrainingHoleElement : public Component {
 public:
  Ref<Toggle> toggle;
  Ref<Image> mapImage;
  Ref<HolePreviewTeePosView> tee;
  Ref<Label> holeAndParText;
  FIELDS(toggle, mapImage, tee, holeAndParText)

  std::int32_t HoleNo = 0;
  void SetHoleData(const golf::TbHole& hole, std::int32_t course, std::int32_t tour);
};

// The practice holes of a tour: a tab for each course, and the holes of the chosen one.
class TrainingSelectHolePopupView : public MonoView<TrainingSelectHolePopupViewModel> {
 public:
  Ref<Label> courseName;
  std::array<Ref<Toggle>, 3> courseToggles;
  Ref<ToggleGroup> courseGroup, holeGroup;  // the buttons of the holes stand below holeGroup
  Template<TrainingHoleElement> holeTemplate;
  int holes = 9;
  Ref<Button> enterButton;
  Ref<Label> enterButtonText;
  Ref<Button> adButton, closeButton;
  FIELDS(courseName, courseToggles, courseGroup, holeGroup, holeTemplate, holes, enterButton, enterButtonText, adButton,
         closeButton)

  void OnClickEnterButton();
  void OnClickAdButton();

  void OnAwake() override;

 private:
  void open();
  void showCourse(std::size_t course);
  TrainingHoleElement* chosen() const;  // null for none
  void enterForFree();

  std::vector<Ref<TrainingHoleElement>> _holeElement;
  std::map<std::size_t, std::size_t> _savedHoleIdx;  // the hole chosen last on each tab
  int _prefCourseIdx = -1;
  TapGuard _taps{0.5};
};

class TrainingSelectHolePopupViewLink
    : public ViewLinker<TrainingSelectHolePopupViewModel, TrainingSelectHolePopupView> {};

// Leads from the cards of practice to the clubs that are tried there.
class TrainingClubSetButtonView : public Component {
 public:
  Ref<Button> button;
  FIELDS(button)

  void OnClubSetButtonClicked();
  void OnWake() override;

 private:
  void show();
};

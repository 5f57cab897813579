#pragma once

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

// A hole that can be chosen.
class TrainingHoleElement : public Component {
 public:
  Ref<Toggle> toggle;
  Ref<Image> mapImage;
  Ref<Label> holeAndParText;
  Ref<HolePreviewTeePosView> tee;
  FIELDS(toggle, mapImage, holeAndParText, tee)

  std::int32_t HoleNo = 0;
  void SetHoleData(const golf::TbHole& hole, std::int32_t course, std::int32_t tour);
};

// The practice holes of a tour: a tab for each course, and the holes of the chosen one.
class TrainingSelectHolePopupView : public MonoView<TrainingSelectHolePopupViewModel> {
 public:
  Ref<Label> courseName;
  std::vector<Ref<Toggle>> courseToggles;
  std::vector<Ref<TrainingHoleElement>> holeElement;
  Ref<Button> closeButton, adButton, enterButton;
  Ref<Label> enterButtonText;
  FIELDS(courseName, courseToggles, holeElement, closeButton, adButton, enterButton, enterButtonText)

  void OnClickEnterButton();
  void OnClickAdButton();

  void OnAwake() override;

 private:
  void open();
  void showCourse(std::size_t course);
  TrainingHoleElement* chosen() const;  // null for none
  void enterForFree();

  std::map<std::size_t, std::size_t> savedHoleIdx;  // the hole chosen last on each tab
  int prefCourseIdx = -1;
  TapGuard _taps{0.5};
};

class TrainingSelectHolePopupViewLink
    : public ViewLinker<TrainingSelectHolePopupViewModel, TrainingSelectHolePopupView> {};

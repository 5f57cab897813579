#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Dropdown.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Slider.hpp"
#include "tables/Table.hpp"
#include "tables/rows/Tours.hpp"

// Starts a match of any mode on any hole. Each choice fills the lists behind it.
class UiGameModeSelectorForTest : public Component {
 public:
  Ref<Dropdown> gameModeSelectDropDown, tourSelectDropDown, courseSelectDropDown, holeSelectDropDown;
  // How much of each frame new meshes may take, in milliseconds and megabytes, and how urgent they are.
  Ref<InputField> asyncUploadTimeSlice, asyncUploadBufferSize;
  Ref<Dropdown> threadPriorityDropDown;
  Ref<Slider> slider;  // progress of a download
  Ref<Button> startButton;
  FIELDS(gameModeSelectDropDown, tourSelectDropDown, courseSelectDropDown, holeSelectDropDown, asyncUploadTimeSlice,
         asyncUploadBufferSize, threadPriorityDropDown, slider, startButton)

  void modeSelectChanged(int option);
  void tourSelectChanged(int option);
  void courseSelectChanged(int option);
  void holeSelectChanged(int option);
  void OnClickGameStartButton();

  void OnWake() override;
  void OnEnable() override { slider->SetActive(false); }
  void OnDisable() override { _download.Clear(); }

 private:
  bool isForNearPin() const;
  void applyLoadingSettings() const;
  static void whenCoursesAreThere(bool isForNearPin, bool isPlain);

  Rows<golf::TbMode> _playableModeList;  // the modes behind the entries of the list
  Rows<golf::TbTour> _playableTourList;
  std::vector<std::int32_t> _courses, _holes;
  int _lastSelectedMode = 0;
  int _serverPlayed = -1;  // the entry that lets the server choose the hole, if there is one
  Subscriptions _download;
};

#pragma once

#include <array>
#include <cstdint>

#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/competition/CourseGate.hpp"
#include "ui/RedDots.hpp"

// What stands on the buttons of some modes: how long they run, and what there is to do. These parts also download what
// the mode needs before the player goes in.

class TournamentCellView : public Component {
 public:
  static constexpr std::int32_t TournamentTourType = 101;  // the tour with the courses for tournaments

  Ref<Button> button;
  Ref<Image> progress;
  Ref<Label> state;  // says whether a season runs
  FIELDS(button, progress, state)

  void OnWake() override;
  void OnEnable() override { refresh(); }

 private:
  void refresh();
  CourseGate _courses;
};

class EventChallengeCellView : public Component {
 public:
  Ref<Button> button;
  Ref<Label> comingSoon, timerText;
  Ref<Image> progress;
  FIELDS(button, comingSoon, timerText, progress)

  void OnButtonClicked();
  void OnWake() override;
  void OnEnable() override { UpdateSeasonData(); }

 private:
  void UpdateSeasonData();
  CourseGate _courses;
};

class NearpinChallengeStartButton : public Component {
 public:
  Ref<Label> updateTicketObject;  // the parameter "0" is the number of tries, free and bought ones
  Ref<UiBasicRedDot> redDot;      // counts rewards that can be taken
  FIELDS(updateTicketObject, redDot)

  void OnWake() override;
  void OnStart() override;

 private:
  void update();
};

// Leads back into a tournament in which the player has something to play.
class UiModeSelectTournamentBanner : public Component {
 public:
  Ref<Button> button;
  FIELDS(button)

  void OnWake() override;
  void OnEnable() override { CheckActive(); }

 private:
  void CheckActive();
};

// Tells that the courses of a tour have come, so that it can be played now.
class UiDownloadAlarm : public Component {
 public:
  Ref<SceneObject> root;
  float slideTime = 2;
  float distance = 140;  // way from the hidden notice to the one that is read
  FIELDS(root, slideTime, distance)

  void OnWake() override;

 private:
  void show();
  Maybe<Vector2> _shown;
  Tween _slide;
};

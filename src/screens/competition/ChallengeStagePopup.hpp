#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/competition/ChallengeMedals.hpp"
#include "screens/competition/ChallengeViewModel.hpp"
#include "screens/competition/CourseGate.hpp"
#include "ui/View.hpp"

// The popup about a stage that the player may play.
class ChallengeStagePopupViewModel : public ViewModel {
 public:
  void SetData(const PinewickGame::ChallengeStage& stage);
  Signal<PinewickGame::ChallengeStage> WhenSetData;
  PinewickGame::ChallengeStage Stage;
};

// The way into a stage, with what it costs: a free try from time to time, a ticket, or gems for a player without any.
class ChallengePlayRootView : public Component {
 public:
  Ref<Button> playButton;
  Ref<Label> buttonText, priceText;
  Ref<Label> timerText;  // time until the next free try
  Ref<Image> progress;   // progress of the course's download
  FIELDS(playButton, buttonText, priceText, timerText, progress)

  // Shows the way into this stage, while the season runs. There is none when the stage isn't open or has no medal left.
  void SetStage(const PinewickGame::ChallengeStage& stage);
  bool IsDownloading() const { return _course.IsBusy(); }

  void OnWake() override;

 private:
  void showPrice();
  void play();

  PinewickGame::ChallengeStage _stage;
  CourseGate _course;
};

class ChallengeStagePopupView : public MonoView<ChallengeStagePopupViewModel> {
 public:
  Ref<Label> stageTitle;  // the parameter "0" is the stage
  Ref<Label> missionText;
  ChallengeMedalViews medals;
  Ref<ChallengePlayRootView> playRoot;
  Ref<Button> closeButton;
  FIELDS(stageTitle, missionText, medals, playRoot, closeButton)

  void OnAwake() override;

 private:
  void OnSetData(const PinewickGame::ChallengeStage& stage);
};
class ChallengeStagePopupViewLink : public ViewLinker<ChallengeStagePopupViewModel, ChallengeStagePopupView> {};

#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/competition/ChallengeMedals.hpp"
#include "screens/results/UiResultBoardBase.hpp"

class ChallengePlayRootView;

// A mission of a stage, and whether this match has done it.
class UiResultMissionView : public Component {
 public:
  Ref<Label> missionDescription;
  Ref<ChallengeRewardIconView> reward;
  Ref<SceneObject> missionClearObject, missionFailedObject;
  FIELDS(missionDescription, reward, missionClearObject, missionFailedObject)

  void Initialize(const ChallengeMission& mission);
  void SetCheck(bool isReceived) { reward->SetCheck(isReceived); }
  void SetMissionClear(bool isClear);
};

// Shows the two missions of a stage: that of the round, and the one on top of it.
class UiResultMissionBoard : public Component {
 public:
  using Results = std::vector<PinewickRTNetClass::UserInGameMissionResult>;

  Ref<UiResultMissionView> roundMissionView, extraMissionView;
  FIELDS(roundMissionView, extraMissionView)

  void Initialize(const golf::TbChallenge& row);
  void SetResult(const Results& missions);

  void OnWake() override;

 private:
  void showRewarded(std::int32_t rewards) const;
  std::int32_t _level = 0;  // 0 without any mission, 1 with that of the round, 2 with both
};

// The plain board for a stage of the challenge: it lists the missions, and the player fetches his reward here.
// UiChallengeResultNew, which shows the medals, is the one that matches end on.
class UiChallengeResult : public UiResultBoardBase {
 public:
  Ref<Image> titleImage;
  Ref<Label> stageText;  // the parameter "0" is the stage
  Ref<UiResultMissionBoard> uiResultMissionBoard;
  Ref<Button> rewardButton, backButton;
  Ref<ChallengePlayRootView> playRootView;
  FIELDS_OF(UiResultBoardBase, titleImage, stageText, uiResultMissionBoard, rewardButton, backButton, playRootView)

  void MakeNormalGameResult(const NtEndGame& endGame, ResultBoardType type) override;
  void MakeNearPinGameResult(const NtEndGame& endGame, ResultBoardType type) override {
    MakeNormalGameResult(endGame, type);
  }

  void OnWake() override;

 private:
  void OnRewardButtonClicked();
  std::int32_t _stageIndex = 0;
};

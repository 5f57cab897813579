#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/competition/ChallengeMedals.hpp"
#include "screens/competition/ChallengeStagePopup.hpp"
#include "screens/competition/NearpinChallengeMode.hpp"
#include "screens/results/UiResultBoardBase.hpp"

// Plays a sound for the missions that the match has done: none, a single one, or more.
void PlayChallengeOutcome(const PinewickRTNetClass::ZRGameResult& result);
// Leads home from a challenge's results, to its stages.
void LeaveForStages();

// How a stage of the challenge has ended: with new medals, or how far the player was from the next one. From here he
// plays it again, or the next stage.
class UiChallengeResultNew : public UiResultBoardBase {
 public:
  Ref<Label> missionTitle;
  Ref<Image> bestMedal;  // the best medal that the player has now
  ChallengeMedalViews medals;
  Ref<ChallengePlayRootView> playButton;
  Ref<Label> allClear;  // stands in its place when there is no medal left
  Ref<Button> nextButton, returnButton;
  float particleIntervalSec = 0.5f;
  FIELDS_OF(UiResultBoardBase, missionTitle, bestMedal, medals, playButton, allClear, nextButton, returnButton,
            particleIntervalSec)

  void MakeNormalGameResult(const NtEndGame& endGame, ResultBoardType type) override;
  void MakeNearPinGameResult(const NtEndGame& endGame, ResultBoardType type) override {
    MakeNormalGameResult(endGame, type);
  }

  // The medals that a match has won, in order, without those that the player had before.
  static std::vector<std::size_t> NewMedals(const std::array<ChallengeMission, 3>& before, const ZRGameResult& result);

  void OnWake() override;

 private:
  void showNext();
  void OnNextButtonClick();
  std::int32_t _stage = 0;
};

// Shows how close the player has come to the pin, and the chest for it.
class UiNearpinChallengeResult : public UiResultBoardBase {
 public:
  Ref<Label> textLevel, textScore;
  Ref<Label> textRewardBox;
  Ref<Label> textRemainRewardCount;  // the parameter "0" is the number of rewards that are left
  std::array<Ref<NearpinChallengeResultRewardBoxElement>, NearpinChallengePopupView::Bands> rewardBoxs;
  Ref<Button> openRewardButton, homeButton;
  FIELDS_OF(UiResultBoardBase, textLevel, textScore, textRewardBox, textRemainRewardCount, rewardBoxs, openRewardButton,
            homeButton)

  void MakeNearPinGameResult(const NtEndGame& endGame, ResultBoardType type) override;
  void MakeNormalGameResult(const NtEndGame& endGame, ResultBoardType type) override {
    MakeNearPinGameResult(endGame, type);
  }

  void OnWake() override;

 private:
  void updateResult(std::int32_t won, float distance);
  Maybe<PinewickCommon::ChestItem> _chestItemReceived;
};

#pragma once

#include <array>
#include <cstdint>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/Reward.hpp"
#include "protocol/game/ChallengeRecords.hpp"
#include "screens/competition/MissionText.hpp"

namespace golf {
struct TbChallenge;
struct TbMission;
}  // namespace golf

// What a medal of a stage takes, and what it brings.
struct ChallengeMission {
  std::int32_t MissionIdX = 0;
  Ptr<golf::TbMission> Mission;  // none when the table lacks the mission
  MissionText Text;
  Reward Goods;
  bool IsCleared = false;

  // The key of a text that says what all missions of a stage are about; empty when the table lacks them.
  static std::string TitleOf(const golf::TbChallenge& row);
  // The missions for bronze, silver and gold. A player without a record has won none of them.
  static std::array<ChallengeMission, 3> Of(const golf::TbChallenge& row, const PinewickGame::ChallengeStage& mine);
};

class ChallengeRewardIconView : public Component {
 public:
  Ref<Button> button;
  Ref<Image> gradeBg, icon;
  Ref<Label> countText;
  Ref<SceneObject> checkImage;
  FIELDS(button, gradeBg, icon, countText, checkImage)

  void SetData(const Reward& reward);
  void SetCheck(bool isReceived) { checkImage->SetActive(isReceived); }
  void OnWake() override;

 private:
  Reward _reward;
};

class ChallengeStagePopupMedalView : public Component {
 public:
  Ref<Image> medal;
  Ref<Label> missionText;
  Ref<ChallengeRewardIconView> iconView;
  bool useFullText = false;  // tells the whole task; otherwise only its number, as the title says the rest
  FIELDS(medal, missionText, iconView, useFullText)

  void SetData(const ChallengeMission& mission, std::size_t index);
  // Shows a medal that is won right now: after a while its reward springs out.
  void SetReward(float delaySeconds);

 private:
  void showWon(bool isWon);

  Reward _reward;
  Subscription _award;
};

// The picture of the best medal on a stage, by how many medals the player has won there.
Sprite BestMedal(std::int32_t medals);

using ChallengeMedalViews = std::array<Ref<ChallengeStagePopupMedalView>, 3>;
void ShowMedals(const ChallengeMedalViews& views, const golf::TbChallenge& row,
                const PinewickGame::ChallengeStage& mine);

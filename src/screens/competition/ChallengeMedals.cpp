/*
 * Turns the table row of a stage and the player's record of it into three missions with their
 * rewards, and draws them as medals. ShowMedals builds the missions and hands one to each view,
 * which passes the reward on to its icon. The views keep that reward for a later tap or flight, so
 * SetData has to come before SetReward.
 */
#include "screens/competition/ChallengeMedals.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Tasks.hpp"
#include "engine/text/Text.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/rows/Clubs.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "tables/rows/Missions.hpp"

COMPONENT(ChallengeRewardIconView, "Challenge/Reward")
COMPONENT(ChallengeStagePopupMedalView, "Challenge/Medal")

std::array<ChallengeMission, 3> ChallengeMission::Of(const golf::TbChallenge& row,
                                                     const PinewickGame::ChallengeStage& mine) {
  // Bronze, silver and gold stand at 0, 1 and 2 in both arrays. The loop pairs them by place, so
  // both must keep this order.
  const std::int32_t missions[] = {row.MissionIdX1, row.MissionIdX2, row.MissionIdX3};
  const Reward rewards[] = {{REWARD_TYPE(row.RewardType1), row.RewardSubtype1, row.RewardValue1},
                            {REWARD_TYPE(row.RewardType2), row.RewardSubtype2, row.RewardValue2},
                            {REWARD_TYPE(row.RewardType3), row.RewardSubtype3, row.RewardValue3}};
  std::array<ChallengeMission, 3> medals;
  for (std::size_t i = 0; i < medals.size(); ++i) {
    const auto mission = TheTables().GetMissionDatas(missions[i]);
    const MissionText text = mission ? ChallengeMissionTextFactory::Create(*mission, row) : MissionText();
    // Mission counts the medals won from bronze up, so a count of 2 clears places 0 and 1 and
    // leaves gold open. A mission that the table lacks still gets its reward and state, with an
    // empty text.
    medals[i] = {missions[i], mission, text, rewards[i], mine.Mission > std::int32_t(i)};
  }
  return medals;
}

std::string ChallengeMission::TitleOf(const golf::TbChallenge& row) {
  const auto first = TheTables().GetMissionDatas(row.MissionIdX1);
  return first ? FormatText("CHALLENGE_MISSION_{0}_TITLE", first->MissionGroup) : "";
}

// --- A reward

static std::int32_t gradeOf(const Reward& reward) {
  TableManager& tables = TheTables();
  if (reward.Type == REWARD_TYPE::CLUB) return RewardLook::ClubGrade(reward);
  if (reward.Type == REWARD_TYPE::BALL) {
    const auto ball = tables.BallDatas.Find(reward.Index);
    return ball ? ball->Grade : 0;
  }
  // A ball or chest that its table lacks gets grade 0, as do rewards of the remaining types.
  const auto chest = reward.Type == REWARD_TYPE::BOX ? tables.ChestDatas.Find(reward.Index) : nullptr;
  return chest ? chest->ChestGrade : 0;
}

static const char* frameOf(const Reward& reward) {
  static constexpr const char* grades[] = {"soft", "card_club_bg_common", "card_club_bg_rare", "card_club_bg_epic"};
  if (reward.Type == REWARD_TYPE::GOLD || reward.Type == REWARD_TYPE::GOLD2) return "card_back_gold";
  if (reward.Type == REWARD_TYPE::GEM) return "card_back_gem";
  const std::int32_t grade = gradeOf(reward);
  // Grades 1 to 3 pick their own card. Others, say 4, fall back to the first one and so can't read
  // outside the array.
  return grades[grade >= 1 && grade <= 3 ? grade : 0];
}

static std::string countOf(const Reward& reward) {
  switch (reward.Type) {
    case REWARD_TYPE::BOX:
      return "";
    case REWARD_TYPE::CLUB:
      return FormatText("x {0}", reward.Amount);
    case REWARD_TYPE::BALL:
      return FormatText("+ {0}", reward.Amount);
    default:
      return FormatText("{0:n0}", reward.Amount);
  }
}

void ChallengeRewardIconView::OnWake() {
  Listen(button->Clicked, [this] { RewardDetails::Show(_reward); });
}

void ChallengeRewardIconView::SetData(const Reward& reward) {
  _reward = reward;
  gradeBg->Sprite = {frameOf(reward)};
  icon->Sprite = RewardLook::Picture(reward);
  countText->SetText(countOf(reward));
}

// --- A medal

void ChallengeStagePopupMedalView::SetData(const ChallengeMission& mission, std::size_t index) {
  // The index counts from 0 and isn't checked, so it must stay below 3.
  static constexpr const char* medals[] = {"medal_bronze", "medal_silver", "medal_gold"};
  _reward = mission.Goods;
  medal->Sprite = {medals[index]};
  showWon(mission.IsCleared);
  missionText->SetText(useFullText ? mission.Text.DescText : mission.Text.SummaryText);
  iconView->SetData(mission.Goods);
}

// Shows a medal, in pale colours while it is still to be won.
void ChallengeStagePopupMedalView::showWon(bool isWon) {
  medal->Color = {1, 1, 1, isWon ? 1 : 0.4f};
  iconView->SetCheck(isWon);
}

void ChallengeStagePopupMedalView::SetReward(float delaySeconds) {
  // Until the time is up the medal keeps the look that SetData gave it. The reward is read only
  // then, so a SetData in between changes what flies.
  _award = After(delaySeconds, [this] {
    UiGoodsParticleMaker::Fly(_reward, iconView->Object());
    showWon(true);
  });
}

Sprite BestMedal(std::int32_t medals) {
  static constexpr const char* pictures[] = {"medal_open", "medal_bronze", "medal_silver", "medal_gold"};
  // This is a count, so 1 means bronze here, while the medal view's index has bronze at 0. Counts
  // outside 0 to 3 show the open medal.
  return {medals >= 0 && medals <= 3 ? pictures[medals] : pictures[0]};
}

void ShowMedals(const ChallengeMedalViews& views, const golf::TbChallenge& row,
                const PinewickGame::ChallengeStage& mine) {
  const auto missions = ChallengeMission::Of(row, mine);
  for (std::size_t i = 0; i < views.size(); ++i) views[i]->SetData(missions[i], i);
}

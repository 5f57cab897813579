/*
 * Shows the missions of a challenge stage after the match, which of them were done, and a button
 * to fetch the reward. OnWake fills the board from the stage of the match and the player's record,
 * and MakeNormalGameResult later adds the outcome. SetResult keeps that outcome as _level, from
 * which the missions are ticked once the server confirms the reward. The button appears after
 * SetResult has run, so _level is set before the player can ask.
 */
#include "screens/competition/UiChallengeResult.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/Replies.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/game/Challenge.hpp"
#include "screens/competition/ChallengeResults.hpp"
#include "screens/competition/ChallengeScrollViewModel.hpp"
#include "screens/competition/ChallengeStagePopup.hpp"
#include "tables/rows/MatchRewards.hpp"

COMPONENT(UiResultMissionView, "Result/ChallengeMission")
COMPONENT(UiResultMissionBoard)
COMPONENT(UiChallengeResult, "Result/ChallengeMissions")

using PinewickGame::ChallengeRewardRes;
using PinewickGame::ChallengeStage;

template <class Model>
static Ptr<Model> model() {
  return TheModels().SafeResolve<Model>();
}

static ChallengeStage recordOf(std::int32_t stage) {
  const auto* known = model<ChallengeScrollViewModel>()->MyDatas.Find(stage);
  // A stage without a record gets a fresh one made from its number, so callers needn't deal with a
  // missing one.
  return known ? *known : ChallengeStage{stage};
}

// --- Missions

void UiResultMissionView::Initialize(const ChallengeMission& mission) {
  missionDescription->SetText(mission.Text.DescText);
  reward->SetData(mission.Goods);
  SetCheck(false);
}

void UiResultMissionView::SetMissionClear(bool isClear) {
  missionClearObject->SetActive(isClear);
  missionFailedObject->SetActive(!isClear);
}

void UiResultMissionBoard::OnWake() {
  Listen(Replies<ChallengeRewardRes>(), [this](const auto& reply) {
    // The ticks follow the level of this match, not the contents of the reply.
    if (reply.IsOk()) showRewarded(_level);
  });
}

void UiResultMissionBoard::Initialize(const golf::TbChallenge& row) {
  const ChallengeStage mine = recordOf(row.IdX);
  const auto missions = ChallengeMission::Of(row, mine);
  roundMissionView->Initialize(missions[0]);
  extraMissionView->Initialize(missions[1]);
  // Rewards from earlier matches are ticked from the start: 1 ticks the round's mission, 2 ticks
  // both.
  showRewarded(mine.Rewarded);
}

// Shows which missions were done. A single result is that of the second mission, which can't be done without the first.
void UiResultMissionBoard::SetResult(const Results& missions) {
  const bool isRound = missions.size() == 1 || (!missions.empty() && missions[0].bSuccess);
  const bool isExtra = !missions.empty() && missions[missions.size() == 1 ? 0 : 1].bSuccess;
  // A single successful result gives 2, a single failed one gives 1. Of two results, with just the
  // first one done, it is 1; without results it is 0.
  _level = isExtra ? 2 : isRound;
  roundMissionView->SetMissionClear(isRound);
  extraMissionView->SetMissionClear(isExtra);
}

void UiResultMissionBoard::showRewarded(std::int32_t rewards) const {
  roundMissionView->SetCheck(rewards > 0);
  extraMissionView->SetCheck(rewards > 1);
}

// --- The board

void UiChallengeResult::OnWake() {
  titleImage->Sprite = model<ChallengeScrollViewModel>()->ChallengeAtlas.Find("Title");
  // Stays hidden until a result with a finished mission arrives.
  rewardButton->SetActive(false);
  Listen(rewardButton->Clicked, &UiChallengeResult::OnRewardButtonClicked);
  Listen(backButton->Clicked, &LeaveForStages);
  Listen(Replies<ChallengeRewardRes>(), [this](const auto& reply) {
    if (reply.IsOk() && (reply.Message->Reward1 || reply.Message->Reward2)) rewardButton->SetInteractable(false);
  });
  // Registered ahead of the request at the end of this method, so its answer finds a listener and
  // the stage is drawn again with the new record.
  Listen(model<ChallengeViewModel>()->WhenChallengePlayerInfoChanged,
         [this](const auto&) { playRootView->SetStage(recordOf(_stageIndex)); });
  const auto row = TheMatch().ChallengeStage();
  // Without a challenge stage in the match there is nothing to fill or request, but the listeners
  // above are in place.
  if (!row) return;
  _stageIndex = row->IdX;
  stageText->SetParameter("0", _stageIndex);
  uiResultMissionBoard->Initialize(*row);
  TheNetwork().RequestUserDataLoad();
  ClientNetworkManager::SendChallengePlayerInfoReq();
}

void UiChallengeResult::MakeNormalGameResult(const NtEndGame& endGame, ResultBoardType) {
  const auto results = ::Present(endGame.gameResults);
  // A challenge is played alone, so exactly one result is expected; with none or several the board
  // stays as it is.
  if (results.size() != 1) return;
  const auto missions = ::Present(results.front().arrInGameMissionResult);
  // One finished mission is enough to offer the reward.
  const bool isAnyDone = std::ranges::any_of(missions, [](const auto& mission) { return mission.bSuccess; });
  uiResultMissionBoard->SetResult(missions);
  rewardButton->SetActive(isAnyDone);
  rewardButton->Object().SetIndex(0);
  // This board has its own way back to the stages, so the button of the surrounding screen is
  // hidden.
  if (const auto& screen = UIResultBoard::Instance()) screen->ShowBackButton(false);
  PlayChallengeOutcome(results.front());
}

void UiChallengeResult::OnRewardButtonClicked() {
  // Locked before the request goes out, so a second tap can't ask again.
  rewardButton->SetInteractable(false);
  ClientNetworkManager::ReqChallengeReward(_stageIndex);
}

/*
 * Fills the result screens after a challenge stage and after a round near the pin. For a stage,
 * the missions of the match are compared with the record that the player had before; the old
 * medals are drawn first, the new ones follow one by one, and then the server is asked for the
 * player's challenge info. The listeners from OnWake set the buttons as news comes in. Near the
 * pin, a chest that was won is kept until the player taps to open it.
 */
#include "screens/competition/ChallengeResults.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "hud/UiCourseInfo.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/game/Challenge.hpp"
#include "screens/competition/ChallengeMap.hpp"
#include "screens/competition/InGameChallenge.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/NearpinChallenge.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "ui/PinDistance.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(UiChallengeResultNew, "Result/Challenge")
COMPONENT(UiNearpinChallengeResult, "Result/NearPinChallenge")

using PinewickGame::ChallengeStage;

template <class Model>
static Ptr<Model> model() {
  return TheModels().SafeResolve<Model>();
}

// --- A stage

void PlayChallengeOutcome(const PinewickRTNetClass::ZRGameResult& result) {
  // No list at all means silence, while an empty list plays the failure sound, as nothing in it
  // succeeded.
  if (!result.arrInGameMissionResult) return;
  const auto missions = ::Present(result.arrInGameMissionResult);
  const bool isAnyDone = std::ranges::any_of(missions, [](const auto& mission) { return mission.bSuccess; });
  SoundManager::Play(!isAnyDone             ? "CHALLENGE_FAIL_01"
                     : missions.size() == 1 ? "CHALLENGE_SUCCESS_01"
                                            : "CHALLENGE_SUCCESS_02");
}

void LeaveForStages() {
  if (const auto& screen = UIResultBoard::Instance()) screen->OnGoHomeButtonClick();
  model<UiMenu_HomeModel>()->SetNextDepth(UiMenu_HomeModel::SelectDepth::Challenge);
}

void UiChallengeResultNew::OnWake() {
  nextButton->SetInteractable(false);
  Listen(nextButton->Clicked, &UiChallengeResultNew::OnNextButtonClick);
  Listen(returnButton->Clicked, &LeaveForStages);
  Listen(model<ChallengeScrollViewModel>()->WhenSetMyDatas, [this](const auto&) { showNext(); });
  // Without an answer it isn't known what another try costs now.
  Listen(Replies<PinewickGame::ChallengePlayerInfoRes>(),
         [this](const auto& reply) { playButton->playButton->SetInteractable(reply.IsOk()); });
  model<ChallengeStagePopupViewModel>()->SetVisible(false);
  UncoverChallenge();
}

// Gives the places of the medals won in this match, 0 for bronze, in the order in which the result
// lists the missions. A medal won earlier is left out, and a mission listed twice counts once.
// With bronze already won, successes in bronze and silver give just 1.
std::vector<std::size_t> UiChallengeResultNew::NewMedals(const std::array<ChallengeMission, 3>& before,
                                                         const ZRGameResult& result) {
  std::vector<std::size_t> won;
  for (const auto& mission : ::Present(result.arrInGameMissionResult)) {
    for (std::size_t i = 0; i < before.size(); ++i) {
      const bool isNew = mission.bSuccess && !before[i].IsCleared && before[i].MissionIdX == mission.MissionId;
      if (isNew && std::ranges::count(won, i) == 0) won.push_back(i);
    }
  }
  return won;
}

void UiChallengeResultNew::MakeNormalGameResult(const NtEndGame& endGame, ResultBoardType) {
  const auto row = TheMatch().ChallengeStage();
  const auto results = ::Present(endGame.gameResults);
  // Exactly one result is expected for a stage. Otherwise, or without a stage row, the screen is
  // left as it is and nothing is asked of the server.
  if (!row || results.size() != 1) return;
  PlayChallengeOutcome(results.front());
  _stage = row->IdX;
  const auto* known = model<ChallengeScrollViewModel>()->MyDatas.Find(_stage);
  const ChallengeStage before = known ? *known : ChallengeStage{_stage};
  const auto won = NewMedals(ChallengeMission::Of(*row, before), results.front());
  ShowMedals(medals, *row, before);
  // ShowMedals has to run first, as it stores the rewards that fly here and draws the medals as
  // they were before. The first new medal comes without delay, the second after one interval, the
  // third after two.
  for (std::size_t i = 0; i < won.size(); ++i) medals[won[i]]->SetReward(float(i) * particleIntervalSec);
  missionTitle->SetText(won.empty() ? model<ChallengeViewModel>()->ChallengeMissionTitle
                                    : GameText(ChallengeMission::TitleOf(*row)));
  // The best new place plus one: silver at 1 makes 2. This can't fall below the old count, since a
  // place is new only from before.Mission upwards.
  const std::int32_t medalsNow = won.empty() ? before.Mission : std::int32_t(std::ranges::max(won)) + 1;
  playButton->SetStage({_stage, medalsNow});
  bestMedal->SetActive(medalsNow > 0);
  bestMedal->Sprite = BestMedal(medalsNow);
  allClear->SetActive(medalsNow == 3);
  if (const auto& screen = UIResultBoard::Instance()) {
    screen->ShowBackButton(false);
    screen->uiMatchingCourseInfo->SetActive(false);
  }
  ClientNetworkManager::SendChallengePlayerInfoReq();
}

// Allows the way to the next stage. That is open when this one has a medal, and the player's tours reach so far.
void UiChallengeResultNew::showNext() {
  // After stage 12 this needs a record for 13 and at least 13 open stages. Without the record the
  // button is locked.
  const auto* next = model<ChallengeScrollViewModel>()->MyDatas.Find(_stage + 1);
  nextButton->SetInteractable(next && next->Mission <= 1 && ChallengeNewView::GetMaxStage() > _stage &&
                              model<ChallengeViewModel>()->IsOpen());
}

void UiChallengeResultNew::OnNextButtonClick() {
  // Looked up again at the tap, as the records may have changed since the button was unlocked.
  // Without a record the tap does nothing.
  const auto* next = model<ChallengeScrollViewModel>()->MyDatas.Find(_stage + 1);
  if (next) model<ChallengeStagePopupViewModel>()->SetData(*next);
}

// --- Near the pin

void UiNearpinChallengeResult::OnWake() {
  Listen(homeButton->Clicked, [] {
    if (const auto& screen = UIResultBoard::Instance()) screen->ShowLeaguePopup();
  });
  Listen(openRewardButton->Clicked, [this] {
    openRewardButton->SetActive(false);
    if (_chestItemReceived) {
      // Taking the chest out leaves none behind, so it is handed over once at most.
      model<OpenBoxRewardItemsViewModel>()->OnGetNearpinChallengeChest(std::exchange(_chestItemReceived, {}));
    }
  });
}

void UiNearpinChallengeResult::MakeNearPinGameResult(const NtEndGame& endGame, ResultBoardType) {
  PersonalUserData& user = TheUser();
  const auto results = ::Present(endGame.gameResults);
  const auto mine = std::ranges::find_if(results, [&](const auto& one) { return user.IsMyID(one.UID); });
  const ZRGameResult result = mine == results.end() ? ZRGameResult() : *mine;
  const PinewickRTNetClass::NearpinChallengeGameResult& reward = result.NearpinChallengeResult.OrEmpty();
  const bool isSuccess = reward.RewardGroup >= 1 && reward.RewardId >= 1 && reward.ChestItem;
  _chestItemReceived = isSuccess ? reward.ChestItem : std::nullopt;
  openRewardButton->SetActive(isSuccess);
  // Reset first, since each lookup below can fail: a missing row, a prize other than a chest or an
  // unknown chest would otherwise leave the grade of an earlier game.
  user.NearpinChallengeRewardBoxGrade = 0;
  const auto table = TheTables().NearpinChallengeRewardExDatas();
  const auto row =
      isSuccess && table
          ? table->GetDatasReward(reward.RewardGroup, Number(NearpinChallengeRewardType::DayDistance), reward.RewardId)
          : nullptr;
  const bool isChest = row && REWARD_TYPE(row->ItemType) == REWARD_TYPE::BOX;
  const auto chest = isChest ? TheTables().ChestDatas.Find(row->ItemSubtype) : nullptr;
  if (chest) user.NearpinChallengeRewardBoxGrade = chest->ChestGrade;
  user.NearpinChallengeInfoRes->UpdateRemainSeconds = 0;  // makes the lobby ask the server anew
  updateResult(isSuccess ? reward.RewardId : 0, result.NearpinDistance);
}

void UiNearpinChallengeResult::updateResult(std::int32_t won, float distance) {
  const std::int32_t level = TheUser().NearpinChallengeClientCurrentLevel;
  const auto rewards = NearpinChallengePopupViewModel::RewardsOf(NearpinChallengeRewardType::DayDistance, level);
  const auto today =
      NearpinChallengePopupViewModel::DayInfo(level, NearpinChallengePopupViewModel::Record().CurrentDay);
  // Starts at the full number of prizes and loses one for each box whose prize is gone. With 5
  // prizes, 2 taken earlier and 1 won now, 2 are left.
  auto remaining = std::int32_t(rewards.size());
  std::string chestName = "NEARPIN_NO_PRIZE";
  for (std::size_t i = 0; i < rewardBoxs.size(); ++i) {
    rewardBoxs[i]->SetActive(i < rewards.size());
    if (i >= rewards.size()) continue;
    const std::int32_t id = rewards[i]->Id;
    // The prize of this round counts as taken even if the day's record doesn't list it, and is
    // subtracted just once if it does.
    const bool isWon = id == won, isTaken = isWon || NearpinChallengePopupViewModel::IsTaken(today, id);
    rewardBoxs[i]->SetData(i, *rewards[i], isTaken);
    rewardBoxs[i]->SetWon(isWon);
    remaining -= isTaken;
    // The first prize has a name of its own. The others are numbered by place plus one, so i = 2
    // ends in 03.
    if (isWon) chestName = i == 0 ? "CHEST_GRADE_HOLEINONE" : "NEARPIN_MODE_REWARD_CHEST_0" + std::to_string(i + 1);
  }
  textLevel->SetTerm("NEARPIN_MODE_LEVEL_0" + std::to_string(level));
  constexpr float nowhere = 900;  // metres; stands for a player who has let his turn pass
  // The bound is in metres, so it is checked on the raw distance and not on what PinDistance
  // returns. At exactly 900 the dash is shown.
  textScore->SetText(distance < nowhere ? FormatText(GameText("NEARPIN_MODE_YD"), PinDistance(distance)) : "-");
  textRewardBox->SetTerm(chestName);
  textRemainRewardCount->SetParameter("0", remaining);
}

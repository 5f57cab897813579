/*
 * Fills a scrolling list with achievements and lets the player collect their rewards. The board
 * pairs each open table row with the player's record and sorts the pairs into groups; a cell draws
 * one pair and sends the request when its button is tapped. The answer goes to the board and not
 * to the cell: receive puts the new record into the shared pair, refreshes the list and celebrates
 * the star that was won.
 */
#include "screens/progress/UiAchievementBoard.hpp"

#include <algorithm>
#include <array>

#include "engine/ComponentKind.hpp"
#include "engine/shows/Tween.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/AchievementManager.hpp"
#include "protocol/game/Missions.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "tables/TableManager.hpp"

COMPONENT(UiAchievementStar)
COMPONENT(UiAchievementBoardCell, "Home/Achievement")
COMPONENT(UiAchievementBoard)

void UiAchievementStar::Celebrate() {
  // The star jumps to double size and eases back to normal in half a second. OutBack overshoots,
  // so it dips a little below its normal size before it settles.
  constexpr float large = 2, seconds = 0.5f;
  Show(true);
  animator->SetTrigger("Start");
  starObject->SetLocalScale(Vector3::One() * large);
  ScaleTo(*starObject, Vector3::One(), seconds).SetEase(Ease::OutBack);
}

// --- One achievement

void UiAchievementBoardCell::OnWake() {
  Listen(requestRewardButton->Clicked, [this] {
    // The amount is read for the step that is about to be rewarded. The gems fly at once, without
    // waiting for the answer; the balance itself is set in UiAchievementBoard::receive.
    const std::int32_t gems = _shown->tableData->GetRewardNumByLevel(_shown->RewardStep());
    ClientNetworkManager::SendAchievementRewardReq(_shown->Index());
    UiGoodsParticleMaker::Fly({REWARD_TYPE::GEM, 0, gems}, requestRewardButton->Object());
  });
}

void UiAchievementBoardCell::UpdateItemData(const Ptr<AchievementData>& achievement) {
  _shown = achievement;
  const TbAchievementEx& row = *achievement->tableData;
  const std::int32_t step = achievement->RewardStep();
  const bool isDone = step >= row.MaxStep();
  // Levels count from 0, so step is also the level of the next goal. With 5 steps all done, step
  // is 5 and the limit brings it back to level 4, the last goal there is.
  const std::int32_t needed = row.GetMaxAmountByLevel(std::min(step, row.MaxStep() - 1));
  acheiveTitle->SetText(row.GetTitle());
  acheiveDescription->SetText(FormatText(row.GetDescription(), needed));
  for (std::size_t i = 0; i < stars.size(); ++i) stars[i]->Show(std::int32_t(i) < step);
  gemText->SetActive(!isDone);
  gemText->SetText(FormatText("X {0}", row.GetRewardNumByLevel(step)));
  CompleteIcon->SetActive(isDone);
  completeText->SetActive(isDone);
  completeText->SetTerm("ACHIEVEMENT_ALL_DONE");
  if (mainFrame) mainFrame->Sprite = isDone ? completeFrame : normalFrame;
  gaugeText->SetActive(!isDone);
  // A finished achievement gets a full gauge whatever its total is. Without a record from the
  // server the amount is that of an empty one.
  showGauge(isDone ? needed : achievement->serverData.OrEmpty().TotalAmount, needed);
  requestRewardButton->SetActive(achievement->HasReward());
}

// An achievement that is set rather than added up is either reached or not.
void UiAchievementBoardCell::showGauge(std::int32_t amount, std::int32_t needed) {
  enum { Sets = 3, AddsInARow };
  const std::int32_t type = _shown->tableData->RewardType();
  if (type == Sets || type == AddsInARow) {
    // The comparison gives 1 or 0, so for these types 7 of 10 reads 0/1 and 10 of 10 reads 1/1.
    amount = amount >= needed;
    needed = 1;
  }
  // The lower bound keeps a goal of 0 from dividing by zero.
  gauge->SetFill(float(amount) / std::max(float(needed), 0.1f));
  gaugeText->SetText(FormatText("{0}/{1}", amount, needed));
}

// --- All achievements

void UiAchievementBoard::OnWake() {
  Listen(TheNetwork().WhanReceiveAchievementReward, [this](const auto& answer) { receive(*answer); });
}

void UiAchievementBoard::MakeAchievementBoard() {
  enum { WithReward, Open, Done, Groups };
  std::array<std::vector<Ptr<AchievementData>>, Groups> groups;
  const auto table = TheTables().TbAchievements();
  if (!table) return;
  for (const auto& [index, row] : *table) {
    if (!row->OpenCheck()) continue;
    const auto cell =
        Ptr<AchievementData>::Make(AchievementData{row, AchievementManager::Instance().GetAchievementDataByIdx(index)});
    // A waiting reward is tested first and so outranks the other two groups. Within a group the
    // order of the table is kept.
    groups[cell->HasReward() ? WithReward : cell->RewardStep() >= row->MaxStep() ? Done : Open].push_back(cell);
  }
  _cells.clear();
  for (const auto& group : groups) _cells.insert(_cells.end(), group.begin(), group.end());
  achievementScrollView->Show(itemBase, _cells);
}

// The cells stay in their order until the board is made again.
void UiAchievementBoard::receive(const PinewickGame::AchievementRewardRes& answer) {
  if (!answer.Achievement) return;
  TheUser().Gem = answer.Gem;
  const auto cell = std::ranges::find(_cells, answer.Achievement->AchievementId,
                                      [](const Ptr<AchievementData>& one) { return one->Index(); });
  // The gems are already updated by now, so an achievement that is not on the board only skips the
  // drawing.
  if (cell == _cells.end()) return;
  (*cell)->serverData = answer.Achievement;
  // The rows hold the same pair as _cells, so changing its record is enough for the refresh to
  // show it.
  achievementScrollView->Refresh();
  // The new record already counts the reward just taken, so its star is one place lower: step 3
  // celebrates stars[2]. This comes after the refresh, which would otherwise set the stars again.
  // Only a row that shows this achievement right now takes part, as the pair may be scrolled out
  // of sight.
  const auto step = std::size_t((*cell)->RewardStep());
  for (const auto& row : Object().All<UiAchievementBoardCell>()) {
    if (row->Shown() == *cell && step > 0 && step <= row->stars.size()) row->stars[step - 1]->Celebrate();
  }
}

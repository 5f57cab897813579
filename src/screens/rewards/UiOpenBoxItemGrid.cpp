/*
 * Fills the summary of a chest with a cell for each reward. The grid makes cells as they are
 * needed and keeps them for the next chest, so a cell's Initialize() has to set each part both
 * ways, shown or hidden, or something of the last reward would remain. Clubs also get their level
 * and progress through setGauge().
 */
#include "screens/rewards/UiOpenBoxItemGrid.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "ui/RedDotModel.hpp"

COMPONENT(UiBoxOpenGridView, "Rewards/ChestSummaryCard")
COMPONENT(UiOpenBoxItemGrid)

void UiOpenBoxItemGrid::Initialize(const std::vector<Reward>& rewards, int bonusCount) {
  while (_gridViews.size() < rewards.size()) _gridViews.push_back(uiBoxOpenGridViewTemplate.Make(grid.Get()));
  // Runs over the cells and not the rewards, so that cells left from a bigger chest are hidden.
  for (std::size_t i = 0; i < _gridViews.size(); ++i) {
    _gridViews[i]->SetActive(i < rewards.size());
    // With 5 rewards and a bonusCount of 2, cell 3 compares 2 >= 2 and is marked, while cell 2
    // compares 2 >= 3 and isn't.
    if (i < rewards.size()) _gridViews[i]->Initialize(rewards[i], bonusCount >= int(rewards.size() - i));
  }
}

void UiBoxOpenGridView::Initialize(const Reward& reward, bool isBonus) {
  const bool isClub = reward.Type == REWARD_TYPE::CLUB, isMedal = reward.Type == REWARD_TYPE::TOURNAMENT_MEDAL;
  const bool isItem = isClub || reward.Type == REWARD_TYPE::BALL;
  frameImage->SetEnabled(!isMedal);
  frameImage->Sprite = RewardLook::Frame(reward);
  iconImage->SetActive(!isMedal);
  medalObject->SetActive(isMedal);
  (isMedal ? medalObject : iconImage)->Sprite = RewardLook::Picture(reward);
  bonusObject->SetActive(isBonus);
  const std::string name = RewardLook::NameTerm(reward);
  redDot->SetActive(isItem && !name.empty() &&
                    RedDotModel::Instance().HasRedDotNewTextInItemView(
                        isClub ? EquipCategory::Clubs : EquipCategory::Balls, reward.Index));
  itemName->SetActive(!isMedal);
  // A club without a name shows its index, so that the gap in the data can be traced.
  if (isClub && name.empty()) {
    itemName->SetText(FormatText("name error reward idx : {0}", reward.Index));
  } else {
    itemName->SetTerm(name);
  }
  itemNum->SetActive(!isMedal);
  itemNum->SetText(FormatText("+{0}", reward.Amount));
  setGauge(reward);
}

void UiBoxOpenGridView::setGauge(const Reward& reward) {
  const Ptr<ItemClub> club = RewardLook::ClubWith(reward);
  const bool isMax = club && club->IsMaxLevel(), isMedal = reward.Type == REWARD_TYPE::TOURNAMENT_MEDAL;
  levelIcon->SetActive(bool(club));
  levelText->SetActive(bool(club));
  gaugeBg->SetActive(bool(club));
  gaugeInner->SetActive(!isMedal);
  // The bar is full for a club at its highest level and for rewards that aren't clubs, where the
  // text below gives the amount.
  gaugeInner->SetFill(club && !isMax ? club->Progress().Get() : 1);
  gaugeText->SetActive(!isMax && !isMedal);
  gaugeText->SetText(club ? club->CountString() : std::to_string(reward.Amount));
  maxGauge->SetActive(isMax);
  levelUpGauge->SetActive(club && club->CanUpgrade());
  // What follows reads the club. Without one, the level parts keep old content but were hidden
  // above.
  if (!club) return;
  levelIcon->Sprite = CommonResourceContainer::Instance()->GetClubLevelFrameByGrade(club->Grade());
  levelText->SetText(std::to_string(club->Level()));
}

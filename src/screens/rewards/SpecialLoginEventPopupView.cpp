/*
 * Shows a login event as a scrolling list of steps whose rewards can be claimed, and runs the home
 * button that opens it. A tap on a row asks the view model for that step; WhenStepReceived brings
 * the answer, and the matching row lets its goods fly. New event info redraws the list through
 * show() and the button through showButton(). Rows are found by step number, with step 1 in
 * _rows[0].
 */
#include "screens/rewards/SpecialLoginEventPopupView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "engine/ui/RectTransform.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "protocol/game/Events.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/rewards/LoginPeriod.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/UiExtensions.hpp"

COMPONENT(SpecialLoginEventPopupElement, "Rewards/SpecialLoginStep")
COMPONENT(SpecialLoginEventPopupView, "Popup/SpecialLoginEventPopup")
COMPONENT(SpecialLoginEventPopupViewLink, "Home/SpecialLoginEvent")
HOME_TAB(SpecialLoginEventPopupViewLink, Home)

namespace {

// A value of StepType, not the number of a step: the bonus can lie at any place in the list.
constexpr std::int32_t BonusStep = 2;

std::vector<Reward> rewardsOf(const Maybe<std::vector<Maybe<PinewickCommon::RewardItem>>>& items) {
  std::vector<Reward> rewards;
  for (const auto& item : Present(items)) {
    rewards.emplace_back(REWARD_TYPE(item.ItemType), item.ItemSubtype, item.ItemValue);
  }
  return rewards;
}

}  // namespace

// --- A step

void SpecialLoginEventPopupElement::OnWake() {
  Listen(receiveButton->Clicked, [this] {
    // The guard is the one that reward cells use too, so a quick second tap doesn't send the
    // request twice.
    if (!RewardDetails::AcceptTap()) return;
    TheModels().Resolve<SpecialLoginEventPopupViewModel>()->SendSpecialLoginRewardReq(_step);
  });
}

void SpecialLoginEventPopupElement::Initialize(const PinewickCommon::SpecialLoginStepRewards& step,
                                               const SpecialLoginEventPopupViewModel& event) {
  const std::vector<Reward> goods = rewardsOf(step.RewardItems);
  const bool isReceived = event.IsReceived(step.Step);
  _step = step.Step;
  dayParam->SetParameter("0", step.Step);
  bonusObject->SetActive(step.StepType == BonusStep);
  checkObject->SetActive(isReceived);
  // The button needs a step that is reached, not yet received and of a type other than 0: with
  // CurrentStep 3, steps 1 to 3 qualify. Running() is read without a test, so callers must make
  // sure that an event is running, as show() does.
  receiveButton->SetActive(!isReceived && step.StepType != 0 && event.Running()->CurrentStep >= step.Step);
  for (std::size_t i = 0; i < rewards.size(); ++i) {
    // With three cells and two goods the third cell is hidden. A MESSAGE hides its cell as well,
    // and the goods after it keep their places instead of moving up.
    const bool isThere = i < goods.size() && goods[i].Type != REWARD_TYPE::MESSAGE;
    rewards[i]->SetActive(isThere);
    if (isThere) rewards[i]->Show(goods[i]);
  }
}

// Lets the goods fly to their counters. Chests have a show of their own.
void SpecialLoginEventPopupElement::SendGoods(const std::vector<::Reward>& goods) const {
  for (std::size_t i = 0; i < goods.size(); ++i) {
    if (RewardLook::IsChest(goods[i].Type)) continue;
    // Goods beyond the last cell have no picture to start from, so they fly from the row itself.
    UiGoodsParticleMaker::Fly(goods[i], i < rewards.size() ? rewards[i]->Object() : Object());
  }
}

// --- The event

void SpecialLoginEventPopupView::OnAwake() {
  ShowWithModel(Object());
  Listen(closeButton->Clicked, [this] { Model->SetVisible(false); });
  Listen(Model->WhenSpecialLoginEventInfoRes, &SpecialLoginEventPopupView::show);
  Listen(Model->WhenStepReceived, [this](const auto& answer) {
    for (const auto& row : _rows) {
      if (row->Step() == answer->RewardStep) row->SendGoods(rewardsOf(answer->RewardItems));
    }
  });
}

void SpecialLoginEventPopupView::show() {
  if (!Model->Running()) return;
  const SpecialLoginEventPopupViewModel::Event& event = *Model->Running();
  // A group without an entry in titles leaves the title as it is.
  if (event.TargetGroup < titles.size()) titleText->SetTerm(titles[event.TargetGroup]);
  textDate->SetText(
      LoginPeriod::Text({event.StartUtcTimeTicks, DateKind::Utc}, {event.EndUtcTimeTicks, DateKind::Utc}));
  const auto& steps = event.RewardsByStep.OrEmpty();
  while (_rows.size() < steps.size()) _rows.push_back(element.Make(&scroll->Content->Object()));
  // Rows are added but not removed, so a redraw reuses them. The steps are keyed from 1, hence i +
  // 1; a number that the event doesn't have leaves its row as it was.
  for (std::size_t i = 0; i < _rows.size(); ++i) {
    const auto* known = steps.Find(std::int32_t(i + 1));
    if (!known || !*known) continue;
    const PinewickCommon::SpecialLoginStepRewards& step = **known;
    _rows[i]->Initialize(step, *Model);
    const std::vector<Reward> goods = rewardsOf(step.RewardItems);
    if (step.StepType != BonusStep || goods.empty()) continue;
    // The popup has one text for the bonus, filled from the first reward of a bonus step. If there
    // are several such steps, the last one wins.
    textBonusGem->SetText(tblStringEx::GetItemAmountText(REWARD_TYPE::GEM, goods.front().Amount));
  }
}

// Opens with what comes next in the middle, and the step at hand still in sight.
void SpecialLoginEventPopupView::OnEnable() {
  show();
  _scrolling = AfterFrames(1, [this] {  // once the steps have found their places
    if (!Model->Running() || _rows.empty()) return;
    const int step = Model->Running()->CurrentStep;
    // At step 3 this aims at row 4 if 3 has been received, or at row 5 if it still waits. Past the
    // end rowOf() settles for the last row. The next line checks a corner of the current row and
    // centres that row if the corner is out of sight.
    scrollTo(step + (Model->IsReceived(step) ? 1 : 2));
    if (!scroll->Window().Contains(rowOf(step).Corners()[1])) scrollTo(step);  // a low screen shows fewer steps
  });
}

// Steps count from 1.
const RectTransform& SpecialLoginEventPopupView::rowOf(int step) const {
  // With 7 rows, step 9 is taken as 7 and gives index 6, and step 0 gives index 0. There must be
  // at least one row, because clamp needs an upper bound no lower than 1; the caller in OnEnable()
  // tests for that.
  return RectTransform::Of(*_rows[std::size_t(std::clamp(step, 1, int(_rows.size())) - 1)]);
}

void SpecialLoginEventPopupView::scrollTo(int step) { UIExtensions::ScrollToCeneterVertical(*scroll, rowOf(step)); }

// --- The home button

void SpecialLoginEventPopupViewLink::OnWake() {
  ViewLinker::OnWake();
  Listen(Model->WhenSpecialLoginEventInfoRes, &SpecialLoginEventPopupViewLink::showButton);
  Listen(eventButton->Clicked, [this] { Model->SetVisible(!Model->Visible()); });
  // The event info may have come before this button woke, so the first look doesn't wait for the
  // signal.
  showButton();
}

void SpecialLoginEventPopupViewLink::showButton() {
  eventButton->SetActive(bool(Model->Running()));
  redDotObj->SetActive(Model->HasWaitingRewards());
}

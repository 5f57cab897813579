/*
 * Shows the gem-use event as one row per gem threshold, with a gauge, the event's dates and a home
 * button that opens it. GemUseEventModel is the shared state: the button and the popup set its
 * visibility, and its changes run show(), which refills the rows and the gauge. Initialize stores
 * the event and threshold in a row, and the row's claim button sends those two. A click does not
 * mark the row as taken; that changes when show() runs again with new data.
 */
#include "screens/progress/UiGemUseEventPopup.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "engine/ui/RectTransform.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "ui/UiExtensions.hpp"

COMPONENT(UiGemUseEventView, "Home/GemUseStep")
COMPONENT(UiGemUseEventPopup, "Popup/GemUseEventPopup")
COMPONENT(GemEventPopupLink)
COMPONENT(UiGemUseEventButton, "Home/GemUseEventButton")
HOME_POPUP(GemEventPopupLink)
HOME_TAB(UiGemUseEventButton, Home)

// --- A step

void UiGemUseEventView::OnWake() {
  // Both fields are read at the click, so a row reused for another step asks for that step's
  // reward.
  Listen(getButton->Clicked, [this] { ClientNetworkManager::RequestGemUseEventRewardReq(_event, _gemCount); });
}

void UiGemUseEventView::Initialize(std::int32_t threshold, const PinewickGame::GemUseEvent& event,
                                   std::size_t position) {
  if (const auto ground = Object().Get<Image>()) ground->Color = position % 2 == 0 ? evenColor : oddColor;
  _gemCount = threshold;
  _event = event.EventGroup;
  const bool isReceived = std::ranges::count(event.RewardsReceived.OrEmpty(), threshold) > 0;
  gemAmountText->SetText(std::to_string(threshold));
  // The count stops at the threshold: 700 gems used on a step of 500 reads 500/500.
  gemProgressText->SetText(FormatText("{0}/{1}", std::min(event.TotalUseGem, threshold), threshold));
  alreadyGetButton->SetActive(isReceived);
  getButton->SetActive(!isReceived);
  getButton->SetInteractable(event.TotalUseGem >= threshold);

  // From the last cell to the first; the gems have a place of their own.
  const auto* found = event.RewardsByUseGem.OrEmpty().Find(threshold);
  // A local copy, because each reward is erased from it once it has a cell. A threshold without
  // rewards leaves the cells hidden.
  auto rewards = found ? Present(*found) : std::vector<PinewickCommon::RewardItem>();
  constexpr std::size_t gemCell = 2;
  // For the rewards A, gem, B, cell 2 takes the gem, cell 1 takes B and cell 0 takes A. For A
  // alone, cell 1 shows it and the other two are hidden. What is left after cell 0 is not shown.
  for (std::size_t i = uiGemUseEventViewItemCell.size(); i-- > 0;) {
    auto reward = rewards.empty() ? rewards.end() : rewards.end() - 1;
    if (i == gemCell)
      reward = std::ranges::find(rewards, Number(REWARD_TYPE::GEM), &PinewickCommon::RewardItem::ItemType);
    uiGemUseEventViewItemCell[i]->SetActive(reward != rewards.end());
    if (reward == rewards.end()) continue;
    const auto type = REWARD_TYPE(reward->ItemType);
    uiGemUseEventViewItemCell[i]->Show({type, reward->ItemSubtype, reward->ItemValue});
    uiGemUseEventViewItemCell[i]->amount->Color = RewardLook::AmountColor(type);
    // Must stay last in the loop, since erasing invalidates the iterator.
    rewards.erase(reward);
  }
}

// --- All steps

void UiGemUseEventPopup::OnAwake() {
  ShowWithModel(Object());
  Listen(closeButton->Clicked, [this] { Model->SetVisible(false); });
  Listen(Model->WhenGemUseEventDataChanged, &UiGemUseEventPopup::show);
  Listen(Model->UsedGemCount, [this](std::int32_t) { show(); });
  Listen(Model->HasEvent, [this](bool hasEvent) {
    if (!hasEvent) Model->SetVisible(false);
  });
}

// With the first reward that can be taken in sight.
void UiGemUseEventPopup::OnEnable() {
  // A glide left over from before would carry the list away from the step it is about to show.
  scrollRect->Velocity = {};
  // Once all steps have found their places.
  _snap = AfterFrames(1, [this] {
    // A negative index would turn into a huge std::size_t, so it is raised to 0 and the first step
    // is shown.
    const auto first = std::size_t(std::max(Model->FirstRewardIndexCanGet, 0));
    if (first < _steps.size()) {
      UIExtensions::ScrollToCeneterVertical(*scrollRect, RectTransform::Of(_steps[first]->Object()));
    }
  });
}

void UiGemUseEventPopup::show() {
  if (!Model->gemUseEventData) return;
  const PinewickGame::GemUseEvent& event = *Model->gemUseEventData;
  std::size_t count = 0;
  for (const auto& [gems, rewards] : event.RewardsByUseGem.OrEmpty()) {
    // Rows are kept between calls, and a new one is made only when there are more steps than rows.
    if (count == _steps.size()) _steps.push_back(uiGemUseEventViewTemplate.Make(&scrollRect->Content->Object()));
    _steps[count]->SetActive(true);
    _steps[count]->Initialize(gems, event, count);
    ++count;
  }
  for (std::size_t i = count; i < _steps.size(); ++i) _steps[i]->SetActive(false);
  // An event that ends at midnight has its last day before it.
  const DateTime lastMoment{event.EndTimeTicks - 86'400, DateKind::Utc};
  timerText->SetText(
      FormatText("UTC {0:yyyy/MM/dd}~{1:yyyy/MM/dd}", DateTime{event.StartTimeTicks, DateKind::Utc}, lastMoment));
  gaugeProgressImage->SetFill(Filled(event));
}

// How full the bar is. Each step has the same length, whatever it costs; a full one ends just before the next begins,
// and the last one fills the bar.
float UiGemUseEventPopup::Filled(const PinewickGame::GemUseEvent& event) {
  const auto& steps = event.RewardsByUseGem.OrEmpty();
  std::int32_t before = 0;
  float reached = 0;
  // With steps at 100 and 300 and 200 gems used, the first counts 1 and the second (200 - 100) /
  // (300 - 100) = 0.5. That is 1.5 of 2 steps, so 0.75, and 0.747 after the gap. The thresholds
  // must come in ascending order.
  for (const auto& [gems, rewards] : steps) {
    if (event.TotalUseGem < gems) {
      reached += float(event.TotalUseGem - before) / float(gems - before);
      break;
    }
    before = gems;
    ++reached;
  }
  constexpr float gap = 0.003f;
  if (steps.empty()) return 0;
  const float share = reached / float(steps.size());
  // With no gems used the gap would make the share negative, which the clamp turns into 0.
  return share >= 1 ? 1 : Math::Clamp01(share - gap);
}

// --- The button that opens the event

void UiGemUseEventButton::OnWake() {
  const auto model = TheModels().SafeResolve<GemUseEventModel>();
  Listen(button->Clicked, [model] { model->SetVisible(true); });
  Listen(model->RedDotCount, [this](std::int32_t count) { basicRedDot->Initialize(count); });
  Listen(model->HasEvent, [this](bool hasEvent) { SetActive(hasEvent); });
}

/*
 * Shows waiting achievements one at a time on a banner that slides in and out again. OnFrame
 * starts a notice only when the routine of the one before has ended, so two never share the
 * banner.
 */
#include "screens/progress/UiAchievementCheckPopup.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/shows/Tween.hpp"
#include "foundation/PlayerPrefEx.hpp"

COMPONENT(UiAchievementCheckPopup)

void UiAchievementCheckPopup::OnWake() {
  Object().SetName("AchievementNotice");  // it is no dialog: what is behind it can be touched
  banner->SetActive(false);
}

void UiAchievementCheckPopup::OnFrame() {
  if (_waiting.empty() || _notice.IsRunning()) return;
  const Ptr<AchievementData> next = _waiting.front();
  _waiting.pop_front();
  _notice.Start(*this, announce(next));
}

// Takes the pointer by value, because the routine goes on over many frames after the local
// variable in OnFrame is gone.
Routine UiAchievementCheckPopup::announce(Ptr<AchievementData> achievement) {
  // Not again before its reward was taken.
  PlayerPrefEx::SetPersonalInt("DirectedAchievement" + std::to_string(achievement->Index()), 0);
  const TbAchievementEx& row = *achievement->tableData;
  const std::int32_t step = achievement->originRewardStepForDirection;
  // The step counts from 0 and is itself included: step 1 lights the first two stars.
  for (std::size_t i = 0; i < stars.size(); ++i) stars[i]->SetActive(std::int32_t(i) <= step);
  title->SetText(row.GetTitle());
  description->SetText(FormatText(row.GetDescription(), row.GetMaxAmountByLevel(step)));

  constexpr float slide = 3.5f;
  banner->Rect().SetAnchoredPosition(startPos);
  banner->SetActive(true);
  MoveTo(banner->Rect(), endPos, slide).SetEase(Ease::OutExpo);
  // The slide runs by itself, so the routine has to wait for it, or the way back would start at
  // once. A notice takes 7 seconds in all.
  co_await Seconds(slide);
  MoveTo(banner->Rect(), startPos, slide).SetEase(Ease::InExpo);
  co_await Seconds(slide);
  banner->SetActive(false);
}

#include "ui/UiAchievementCheckPopup.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/PlayerPrefEx.hpp"

COMPONENT(UiAchievementCheckPopup)

void UiAchievementCheckPopup::OnWake() {
  Object().SetName("AchievementNotice");  // not named a popup: what is behind the card can be touched
  _card.Start(*banner);
}

void UiAchievementCheckPopup::AddDirection(const Ptr<AchievementData>& achievement) {
  if (std::ranges::count(_waiting, achievement) == 0) _waiting.push_back(achievement);
}

void UiAchievementCheckPopup::OnFrame() {
  if (_waiting.empty() || _notice.IsRunning() || !takePlace()) return;
  const Ptr<AchievementData> next = _waiting.front();
  _waiting.pop_front();
  _notice.Start(*this, announce(next));
}

bool UiAchievementCheckPopup::takePlace() { return !Layout::IsPopupOpen() && NewsPlace::HasTime() && _turn.Take(); }

Routine UiAchievementCheckPopup::announce(Ptr<AchievementData> achievement) {
  // told once until the reward is taken
  PlayerPrefEx::SetPersonalInt("DirectedAchievement" + std::to_string(achievement->Index()), 0);
  const TbAchievementEx& row = *achievement->tableData;
  const std::int32_t step = achievement->originRewardStepForDirection;
  for (std::size_t i = 0; i < stars.size(); ++i) stars[i]->SetActive(std::int32_t(i) <= step);
  title->SetText(row.GetTitle());
  description->SetText(FormatText(row.GetDescription(), row.GetMaxAmountByLevel(step)));

  constexpr float hurry = 0.5f, whole = 7;  // seconds
  float left = whole;
  while (true) {
    Layout::Place(banner->Object(), "top 0 64 344 64");  // matches and their results have a place of their own
    NewsPlace::Put(banner->Object());
    // It comes for half of its time and goes for the other half, but stands nearly still where it is seen as a whole.
    const float half = left / 2;
    const auto canStay = [this] { return _turn.CanStay() && !Layout::IsPopupOpen(); };
    _card.Slide(true, half, {}, Ease::OutQuint);
    co_await While([&] { return (left -= Time::Delta()) > half && canStay(); });
    _card.Slide(false, half, {}, Ease::InQuint);
    co_await While([&] { return (left -= Time::Delta()) > 0 && canStay(); });
    if (left > 0) {  // a shot begins, or something opens
      _card.Slide(false, hurry);
      co_await Seconds(hurry);
    }
    _turn.Leave();
    if (left <= whole / 2) co_return;                // it was read
    co_await Until([this] { return takePlace(); });  // after the shot, or what has opened, it comes back for the rest
  }
}

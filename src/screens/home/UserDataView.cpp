/*
 * Follows the player's gold, gems and keys and keeps their counters on the bar up to date. Gold
 * and gems are held back until the user data has loaded: begin() shows them once, and from then on
 * changes run through count() with the old and the new amount. Keys go through a routine of their
 * own that waits, throbs the counter and counts.
 */
#include "screens/home/UserDataView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/RectTransform.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/ScreensHost.hpp"
#include "screens/rewards/KeyBuyPopupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UserDataView)

void UserDataView::OnWake() {
  PersonalUserData& user = TheUser();
  if (user.ReceivedUserDataLoadRes) begin();
  Listen(user.WhenUpdateUserData, [this] {
    // Later updates are left to the listeners below; another begin() would jump over a count that
    // is still running.
    if (!_isKnown) begin();
  });
  showKeys(float(user.KeyCount));
  Listen(Stream(user.Gold).Pairs(),
         [this](std::int64_t before, std::int64_t now) { count(*gold, *goldTr, _goldThrob, before, now); });
  Listen(Stream(user.Gem).Pairs(),
         [this](std::int32_t before, std::int32_t now) { count(*gem, *gemTr, _gemThrob, before, now); });
  // The first value is skipped because showKeys() has just shown it.
  Listen(Stream(user.KeyCount).SkipFirst(), [this](std::int32_t) { StartRoutine(countKeys()); });
  Listen(goldButton->Clicked, [] { Host<ScreensHost>().ShowGold(); });
  Listen(gemButton->Clicked, [] { Host<ScreensHost>().ShowGem(); });
  Listen(keyBuyButton->Clicked, [] { TheModels().SafeResolve<KeyBuyPopupViewModel>()->SetVisible(true); });
}

// Shows the first amounts at once, without counting up to them.
void UserDataView::begin() {
  const PersonalUserData& user = TheUser();
  _isKnown = true;
  gold->Show(user.Gold);
  gem->Show(user.Gem);
}

void UserDataView::count(CountingText& text, SceneObject& place, Tween& throb, std::int64_t before,
                         std::int64_t now) const {
  if (!_isKnown) return;
  text.Count(before, now);
  CountingText::Throb(place, text.startTime, throb);
}

void UserDataView::showKeys(float count) {
  const std::int32_t most = TheTables().Balance()->TOUR_BOX_KEY_MAX;
  keyText->SetText(FormatText("{0}/{1}", std::int32_t(count), most));
  RectTransform& place = RectTransform::Of(*keyText);
  constexpr float timer = 16;  // room below for the time until the next key
  // With a maximum of 10, 7 keys give a lower offset of 18 and 10 keys one of 2.
  place.SetOffsets({place.OffsetMin().x, std::int32_t(count) < most ? timer + 2 : 2}, place.OffsetMax());
}

// Counts the keys up. Keys that come from a chest fly to the counter first.
Routine UserDataView::countKeys() {
  constexpr float flight = 1.2f;
  co_await Seconds(flight);
  const PersonalUserData& user = TheUser();
  // Read after the wait, so that a change during the flight is included.
  const auto before = float(user.PrefKeyCount), now = float(user.KeyCount);
  CountingText::Throb(*keyTr, 0, _keyThrob);
  for (float time = 0; time < keyTextDirectionTime; time += Time::Delta()) {
    // Going from 3 to 5 keys in 0.2 seconds, this gives 4 after 0.1 seconds; showKeys() cuts off
    // fractions.
    showKeys(before + (now - before) * time / keyTextDirectionTime);
    co_await NextFrame();
  }
  // The loop stops short of the full time, so the exact number is set here.
  showKeys(now);
}

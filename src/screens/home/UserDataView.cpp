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
    if (!_isKnown) begin();
  });
  showKeys(float(user.KeyCount));
  Listen(Stream(user.Gold).Pairs(),
         [this](std::int64_t before, std::int64_t now) { change(*gold, _gold, before, now); });
  Listen(Stream(user.Gem).Pairs(), [this](std::int32_t before, std::int32_t now) { change(*gem, _gem, before, now); });
  Listen(Stream(user.KeyCount).SkipFirst(), [this](std::int32_t) { StartRoutine(countKeys()); });
  Listen(goldButton->Clicked, [] { Host<ScreensHost>().ShowGold(); });
  Listen(gemButton->Clicked, [] { Host<ScreensHost>().ShowGem(); });
  Listen(keyBuyButton->Clicked, [] { TheModels().SafeResolve<KeyBuyPopupViewModel>()->SetVisible(true); });
}

// Shows the first amounts at once, without counting up to them.
void UserDataView::begin() {
  const PersonalUserData& user = TheUser();
  _isKnown = true;
  _gold.Shown = _gold.Now = user.Gold;
  _gem.Shown = _gem.Now = user.Gem;
  gold->Show(user.Gold);
  gem->Show(user.Gem);
}

void UserDataView::change(CountingText& text, Counter& counter, std::int64_t before, std::int64_t now) {
  counter.Now = now;
  if (_isHeld || !_isKnown) return;
  counter.Before = before;
  counter.Changed = Time::Real();
  count(text, counter, before);
}

void UserDataView::count(CountingText& text, Counter& counter, std::int64_t before) {
  text.Count(before, counter.Shown = counter.Now);
  CountingText::Throb(&text == gold.Get() ? *goldTr : *gemTr, text.startTime, counter.Throb);
}

void UserDataView::Hold(bool isHeld) {
  if (std::exchange(_isHeld, isHeld) == isHeld) return;
  const TimeSpan sameAnswer = TimeSpan::FromSeconds(0.2);
  for (const auto& [text, counter] : {std::pair(gold, &_gold), std::pair(gem, &_gem)}) {
    if (isHeld && counter->Changed > TimeSpan() && Time::Real() - counter->Changed < sameAnswer) {
      text->Show(counter->Shown = counter->Before);  // this amount was in the chest, and has only begun to be counted
    }
    if (isHeld) continue;
    if (counter->Shown != counter->Now) count(*text, *counter, counter->Shown);
  }
}

void UserDataView::showKeys(float count) {
  const std::int32_t most = TheTables().Balance()->TOUR_BOX_KEY_MAX;
  keyText->SetText(FormatText("{0}/{1}", std::int32_t(count), most));
  RectTransform& place = RectTransform::Of(*keyText);
  constexpr float timer = 16;  // room below for the time until the next key
  place.SetOffsets({place.OffsetMin().x, std::int32_t(count) < most ? timer + 2 : 2}, place.OffsetMax());
}

// Counts the keys up. Keys that come from a chest fly to the counter first.
Routine UserDataView::countKeys() {
  constexpr float flight = 1.2f;
  co_await Seconds(flight);
  const PersonalUserData& user = TheUser();
  const auto before = float(user.PrefKeyCount), now = float(user.KeyCount);
  CountingText::Throb(*keyTr, 0, _keyThrob);
  for (float time = 0; time < keyTextDirectionTime; time += Time::Delta()) {
    showKeys(before + (now - before) * time / keyTextDirectionTime);
    co_await NextFrame();
  }
  showKeys(now);
}

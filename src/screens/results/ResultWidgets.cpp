/*
 * Runs the small parts of the result screen: messages that hide themselves after ReadingTime, a
 * counter of keys that listens to the user's data, and a row of stars that its owner lights.
 */
#include "screens/results/ResultWidgets.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Button.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Balance.hpp"

COMPONENT(UiResultChestDescription)
COMPONENT(UiResultChestDummyDescription)
COMPONENT(UiResultKeyBoard)
COMPONENT(UiResultMissionStars)

static constexpr float ReadingTime = 2;

// --- Chests

void UiResultChestDescription::ShowAlarmText() {
  messageObject->SetActive(true);
  _disbleRoutine.Start(*this, show());
}

Routine UiResultChestDescription::show() {
  messageObject->SetLocalScale({});
  co_await NextFrame();
  ScaleTo(*messageObject, Vector3::One(), scaleTime);
  // The reading time starts together with the growing, so with the default scaleTime of 0.3 the
  // message stands at full size for about 1.7 of the 2 seconds.
  co_await Seconds(ReadingTime);
  messageObject->SetActive(false);
}

void UiResultChestDummyDescription::OnWake() {
  messageObject->SetActive(false);
  Listen(Object().GetOrAdd<Button>().Clicked, &UiResultChestDummyDescription::OnClickChestButton);
}

void UiResultChestDummyDescription::OnClickChestButton() {
  messageObject->SetActive(true);
  _disbleRoutine.Start(*this, hide());
}

Routine UiResultChestDummyDescription::hide() {
  co_await Seconds(ReadingTime);
  messageObject->SetActive(false);
}

void UiResultKeyBoard::OnWake() {
  Listen(TheUser().KeyCount, [this](std::int32_t keys) {
    // Three keys with a limit of five read "3/5".
    keyText->SetText(FormatText("{0}/{1}", keys, TheTables().Balance()->TOUR_BOX_KEY_MAX));
  });
}

// --- Stars

void UiResultMissionStars::ActiveStar(std::int32_t count) {
  // A count above the number of stars is capped, and 0 or less does nothing. Stars are never
  // switched off here; the caller does that first.
  for (std::int32_t i = 0; i < std::min(count, std::int32_t(stars.size())); ++i) stars[std::size_t(i)]->SetActive(true);
}

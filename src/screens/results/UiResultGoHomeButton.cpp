/*
 * Gathers the news for the bubble and tells it piece by piece. Two kinds of server answer can
 * bring it, and both lead to whenKnown, which fills _directionList from the first usable one and
 * starts the routine that shows its entries in turn. CheckAlarm has to run before those answers
 * arrive, since whenKnown drops them while _bReward is false. The routine, OnFrame and the click
 * share _isTold, which decides whether the bubble may be visible at all.
 */
#include "screens/results/UiResultGoHomeButton.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/host/Log.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/text/Text.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "foundation/ResultEnumExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/game/UserData.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/NewsPlace.hpp"

COMPONENT(UiResultGoHomeButton)

static constexpr Vector3 Gone{0.001f, 0.001f, 0.001f};

static std::int32_t pinsOfChest() { return TheTables().Balance()->PIN_CHEST_OPEN_CONDITION_CNT; }

void UiResultGoHomeButton::OnWake() {
  bubbleObject->SetActive(false);
  // The same number stands on both sides, as in "10/10" for a condition of 10, because this alarm
  // is queued only for a full chest.
  pinChestAlarmText->SetText(FormatText("{0}/{1}", pinsOfChest(), pinsOfChest()));
  Listen(bubbleObject->Clicked, &UiResultGoHomeButton::OnClickPinAlarmButton);
  const ClientNetworkManager& network = TheNetwork();
  Listen(network.WhenUpdateUserData, [this](const auto& answer) {
    whenKnown("userDataLoadRes.PinSlot", IsOk(answer->Result), answer->PinSlot, answer->TrophyMax);
  });
  Listen(network.WhenReceiveBattleResultLoadRes, [this](const auto& answer) {
    whenKnown("res.PinChest", IsOk(answer->Result), answer->PinChest, answer->TrophyMax);
  });
  Listen(network.WhenGetItemPinChest, [this](const auto&) { _receivePinChest = true; });
}

void UiResultGoHomeButton::CheckAlarm(bool reward, std::int32_t prefTrophyMaxNum) {
  _bReward = reward;
  _trophyMaxBefore = prefTrophyMaxNum;
}

void UiResultGoHomeButton::whenKnown(const char* source, bool isOk, const Maybe<PinewickCommon::PinChest>& pins,
                                     std::int32_t trophyMax) {
  // The exchange stands last on purpose: a failed answer, or one without pins, leaves the flag
  // alone, and the other signal can still deliver the news. Once one answer has passed, later ones
  // end here.
  if (!_bReward || !isOk || !pins || std::exchange(_receiveUserdata, true)) return;
  Log::Info(FormatText("{0}.SlotCount {1}", source, pins->PinCount));
  if (pins->PinCount >= pinsOfChest()) _directionList.push_back(AlarmType::PinChestFullAlarm);
  const std::int32_t before = PersonalUserData::GetMaxTourIdx(_trophyMaxBefore);
  const std::int32_t after = PersonalUserData::GetMaxTourIdx(trophyMax);
  Log::Info(FormatText("prefTrophyNum {0} currentTrophyNum {1}", _trophyMaxBefore, trophyMax));
  Log::Info(FormatText("prefUnlockTour {0} currentUnlockTour {1}", before, after));
  // The tour is news if the trophies now reach a higher index than before the match, or if the key
  // is already stored. The test is for the key's presence, not for its value.
  if (before < after || PlayerPrefEx::HasPersonalKey(TourOpenAlarmKey)) {
    PlayerPrefEx::SetPersonalInt(TourOpenAlarmKey, 0);
    _directionList.push_back(AlarmType::TourOpenAlarm);
  }
  if (!_directionList.empty()) StartRoutine(tell());
}

// Shows what waits at home. Two pieces of news take turns until the player opens the chest.
Routine UiResultGoHomeButton::tell() {
  co_await Seconds(1.5f);
  // With a chest and a tour queued, index runs 0, 1, 0, 1. If the chest is opened before the
  // tour's turn at 1, the erase and the step back give 0, where the tour now stands. If it is
  // opened just after that turn, index becomes -1 and the loop ends. The modulo never meets an
  // empty list, as fewer than two entries leave the loop first.
  for (std::int32_t index = 0;; index = (index + 1) % std::int32_t(_directionList.size())) {
    if (std::exchange(_receivePinChest, false)) {
      std::erase(_directionList, AlarmType::PinChestFullAlarm);
      --index;
    }
    if (index < 0 || _directionList.empty()) break;
    co_await tell(_directionList[std::size_t(index)]);
    if (_directionList.size() < 2) break;
    co_await NextFrame();
  }
}

Routine UiResultGoHomeButton::tell(AlarmType alarm) {
  co_await While(&NewsPlace::IsTaken);
  _isTold = true;
  bubbleObject->SetActive(true);
  for (std::size_t i = 0; i < alarmObjects.size(); ++i) alarmObjects[i]->SetActive(i == std::size_t(alarm));
  bubbleObject->Object().SetLocalScale(Gone);
  ScaleTo(bubbleObject->Object(), Vector3::One(), 1);
  co_await Seconds(1.1f);
  co_await Seconds(2);
}

// Hides the bubble while other news passes by where it stands.
void UiResultGoHomeButton::OnFrame() {
  // Without the test of _isTold this would bring back, in the next frame, a bubble that OnWake or
  // a click has hidden.
  if (_isTold) bubbleObject->SetActive(!NewsPlace::IsTaken());
}

void UiResultGoHomeButton::OnClickPinAlarmButton() {
  // The bubble tells of a tour, not of a chest.
  if (!alarmObjects[std::size_t(AlarmType::PinChestFullAlarm)]->IsActiveSelf()) return;
  const auto& chest = TheUser().PinChest;
  if (!chest) return Log::Error("PersonalUserData.Instance.PinChest is null");
  // Cleared along with the bubble, or OnFrame would show it again. The routine sets it once more
  // if a tour is still to be told.
  _isTold = false;
  bubbleObject->SetActive(false);
  ClientNetworkManager::OpenPinChest(chest->SlotId);
}

/*
 * Shows the player's name, shots and result, and runs the clock of his turn. SetTurnMode begins
 * and ends a turn and clears what the last one left; in between, UpdateTimeFrame moves the clock
 * and switches the alarm on by itself. One label serves for the shot count, the distance to the
 * pin and the score, so whichever was written last is seen.
 */
#include "hud/UiLeaderBoardUserProfile.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "hud/ObservingPlayerInfoView.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PinDistance.hpp"
#include "ui/UiGolfUserProfile.hpp"

COMPONENT(UiLeaderBoardUserProfile, "InGame/MyProfile")

static constexpr Color MyTurn{1, 0.92156863f, 0.015686275f, 1}, White{1, 1, 1, 1};

void UiLeaderBoardUserProfile::OnWake() {
  shotResultFrameImage->SetActive(false);
  // Both colours take over the frame's own alpha, so switching between them later leaves its
  // transparency as it was.
  normalFrameColor.a = alaramFrameColor.a = timeFrame->Alpha();
  SetTurnMode(false);
  Listen(Object().GetOrAdd<Button>().Clicked, [this] {
    // The id is 0 until Initialize has had a player with details; a click before that asks for
    // nothing.
    if (_userUid != 0) ClientNetworkManager::RequestProfileOtherPlayer(_userUid);
  });
}

void UiLeaderBoardUserProfile::Initialize(const Player& player) {
  if (!player.UserDetail) return;
  _userUid = player.UserUID;
  SetUserName(player.Name());
  uiGolfUserProfile->SetUserSocialDetail(*player.UserDetail);
  uiGolfUserProfile->SetTrophy(player.TotalTrophy);
  SetAcitveShotCount(true);
}

void UiLeaderBoardUserProfile::SetUserName(const std::string& name) { userName->SetText(Verbatim(name)); }

// --- Shots

void UiLeaderBoardUserProfile::UpdateShotCount(std::int32_t count) {
  shotCount->SetText(FormatText(GameText("INGAME_MY_SHOT"), count));
}

void UiLeaderBoardUserProfile::SetAcitveShotCount(bool show) {
  shotCount->SetActive(show && !TheMatch().isNearPinMode());
}

void UiLeaderBoardUserProfile::UpdateDistanceToHole(float distance, bool isFinal) {
  // A final distance closes this method for good, as nothing in the class resets the flag. Later
  // distances are ignored.
  if (_fixPosition) return;
  _fixPosition = isFinal;
  // SetAcitveShotCount hides this label where the nearest to the pin wins, so it has to be shown
  // again for the distance.
  shotCount->SetActive(true);
  shotCount->SetText(FormatText(GameText("INGAME_RESULT_NEAR_PIN_SCORE"), PinDistance(distance)));
}

void UiLeaderBoardUserProfile::SetHoleOutIcon(std::int32_t shots) {
  ObservingPlayerInfoView::ShowScore(*shotResultFrameImage, *shotCount, shots);
}

// --- The clock

void UiLeaderBoardUserProfile::SetTurnMode(bool isMyTurn) {
  // The old tween is stopped first, or two of them would pull at the same scale when turns change
  // within 0.2 s.
  _growing.Kill();
  _growing = ScaleTo(Object(), Vector3::One() * (isMyTurn ? 1.06f : 1), 0.2f);
  setTextColor(isMyTurn ? MyTurn : White);
  EndAlarm();
  ShowTimeFrame(isMyTurn);
  timeFrame->SetFill(0);  // until the server tells the time
}

void UiLeaderBoardUserProfile::setTextColor(Color color) { userName->Color = shotCount->Color = color; }

void UiLeaderBoardUserProfile::UpdateTimeFrame(float share, float remaining) {
  if (timeFrame->Object().IsActiveSelf()) timeFrame->SetFill(share);
  if (!_isTimerAlarmMode && remaining < alarmStartTime) {
    _isTimerAlarmMode = true;
    // No second equals -1, so the first one of the alarm makes the number jump as well.
    _prefIntValue = -1;
    ShowTimeEffect(true);
  }
  // Once on, the alarm lasts until EndAlarm, even if more time is reported later.
  if (!_isTimerAlarmMode) return;
  const std::int32_t seconds = Math::ToInt(remaining);
  timeText->SetText(std::to_string(seconds));
  // Many frames fall into the same second; only the first of them goes on and makes the number
  // jump.
  if (std::exchange(_prefIntValue, seconds) == seconds) return;
  _settling.Kill();
  timeText->Object().SetLocalScale(Vector3::One() * 1.6f);
  _settling = ScaleTo(timeText->Object(), Vector3::One(), 0.8f);
}

void UiLeaderBoardUserProfile::EndAlarm() {
  ShowTimeEffect(false);
  _isTimerAlarmMode = false;
  timeFrame->Color = normalFrameColor;
}

void UiLeaderBoardUserProfile::ShowTimeEffect(bool show) {
  _fading.Kill();
  timeText->SetActive(show);
  redFadeImage->SetActive(show);
  if (!show) {
    _settling.Kill();
    // A tween stopped halfway leaves the number enlarged, so its size is put back by hand.
    timeText->Object().SetLocalScale(Vector3::One());
    return;
  }
  // An earlier fade may have stopped at any alpha, so the image starts again from full. The new
  // fade loops without end and lasts until the next call kills it.
  redFadeImage->Color = White;
  timeFrame->Color = alaramFrameColor;
  _fading = FadeTo(*redFadeImage, 0, 0.4f).SetEase(Ease::InOutQuart).SetLoops(-1, LoopType::Yoyo);
}

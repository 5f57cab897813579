/*
 * Counts the playing time up from zero in seconds and warns the player as the end comes near.
 * OnFrame adds the frame time and server packets can push the count ahead; on a running clock both
 * go through update, which decides on the red frame and hands the figures to the HUD.
 * WhenTimerStop begins as true, so no frame counts until StartTimer or Clear sets it to false. At
 * the full time the clock stops itself.
 */
#include "shot/UIIngameTimer.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Gestures.hpp"
#include "engine/ui/Image.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/LogRecords.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/HudHost.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/SoundPlayers.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(UIIngameTimer, "InGame/Timer")

using namespace PinewickRTNetClass;

static constexpr float WarningTime = 15;  // seconds before the end
static constexpr float BoardTime = 30;    // from when on the leaderboard counts down, where all play at once

static float seconds(std::int32_t milliseconds) { return float(milliseconds) * 0.001f; }

void UIIngameTimer::OnWake() { redFrame->SetActive(false); }

void UIIngameTimer::StartTimer(float length) {
  Clear();
  _fullTime = length;
}

// Sets the count back to zero and lets it run, but keeps _fullTime, so a call on its own runs the
// previous length again.
void UIIngameTimer::Clear() {
  _isRetireLimitCountdownStarted = isTimeRemainUnder5 = IsTimeOver = false;
  ShowRedFrame(false);
  nowTick = 0;
  WhenTimerStop = false;
}

void UIIngameTimer::ShowRedFrame(bool show) {
  // update can ask for the frame on each tick of the last 15 seconds. Returning early while it is
  // visible keeps the sound from being requested again each time.
  if (show && redFrame->Object().IsActiveSelf()) return;
  redFrame->SetActive(show);
  timeSoundPlayer->PlaySound(show);
}

bool UIIngameTimer::CanShowTimeEffect(CAMERA_STATE state) {
  using enum CAMERA_STATE;
  return state == IMPACT_TEE || state == IMPACT || state == PUTTING || state == AIM || state == AIM_SECOND ||
         state == TOP_VIEW;
}

// --- The time passes

void UIIngameTimer::OnFrame() {
  if (WhenTimerStop) return;
  // The sum may pass _fullTime by part of a frame. The next frame then goes on below, which sets
  // the tick to exactly _fullTime.
  if (nowTick < _fullTime) return update(nowTick + Time::Delta());
  update(_fullTime);
  ShowRedFrame(false);
  const auto& views = SimulatorManager::Instance();
  if (views && views->IsMyPlayerFocusing()) GestureRecognizer::TakesTouches = false;
  // Without this stop the steps for the end of time would run again on the next frame.
  StopTimer();
  const Ptr<Player> me = TheMatch().MyPlayerData();
  if (me && !me->HoleOut()) Host<HudHost>().ShowTimeover();
}

void UIIngameTimer::update(float tick) {
  nowTick = tick;
  const float remaining = _fullTime - tick;
  if (remaining <= WarningTime) {
    isTimeRemainUnder5 = true;
    const auto view = TheView();
    if (view) ShowRedFrame(CanShowTimeEffect(view->mCameraManager->CurState()));
  }
  showOnBoard(remaining);
}

void UIIngameTimer::showOnBoard(float remaining) {
  const bool isFreeForAll = IsFreeForAll(TheMatch().GetGameMode());
  if (!isFreeForAll || _isRetireLimitCountdownStarted) {
    // The mask is the share of time used, so 45 of 60 seconds gives 0.75.
    Host<HudHost>().UpdateTimeMask(nowTick / _fullTime, remaining);
  } else if (remaining <= BoardTime) {
    // Spreads the last 30 seconds over 0 to 1: 30 remaining gives 0, 15 gives 0.5 and 0 gives 1.
    Host<HudHost>().UpdateTimeMask(1 - remaining / BoardTime, remaining);
  }
  if (isFreeForAll && remaining <= 0) IsTimeOver = true;
}

// --- The server's word

static void report(const std::string& source, const std::string& message) {
  PacketProccessError error;
  error.Source = source;
  error.Message = message;
  PinewickLog::GolfClientLogger::WebLog(error);
}

void UIIngameTimer::OnRetireLimitCountdown(const NtRetireLimitCountdown& packet) {
  const auto mode = TheMatch().GetGameMode();
  if (!IsAllAtOnce(mode)) return;
  if (!packet.LimitTimeInfo) {
    Log::Error("NtRetireLimitCountdown.LimitTimeInfo == NULL");
    return report("OnRetireLimitCountdown NtRetireLimitCountdown.LimitTimeInfo is NULL", "Mode:" + EnumName(mode));
  }
  const RetireLimitTimeInfo& time = *packet.LimitTimeInfo;
  if (IsMaxTime(mode)) {
    const std::string message = FormatText("OnRetireLimitCountdown가 왜 남지? Total[{0}] past[{1}] [{2}]",
                                           time.TotalLimitTime, time.IngamePlayingPastTime, EnumName(mode));
    Log::Error(message);
    return report("OnRetireLimitCountdown", message);
  }
  if (!_isRetireLimitCountdownStarted) {
    StartTimer(seconds(time.TotalLimitTime));
    // Has to follow StartTimer, whose Clear resets this flag. While it is set, the ping packets no
    // longer change the length or the count.
    _isRetireLimitCountdownStarted = true;
  }
  // The clock never goes back, and never starts again.
  const float passed = seconds(time.LimitPastTime);
  if (!WhenTimerStop && passed >= nowTick) update(passed);
}

void UIIngameTimer::OnPingStateAndPlayTimeCountdown(const NtPingState& packet) {
  const auto mode = TheMatch().GetGameMode();
  if (!IsAllAtOnce(mode) || IsNearPinChallenge(mode) || _isRetireLimitCountdownStarted) return;
  const auto balance = TheTables().TbBalance();
  for (const auto& player : packet.PingStateAndIngameTimeInfo.OrEmpty()) {
    if (!balance || !player || !LocalPlayer::Instance().Is(player->UID)) continue;
    // The table value is used as seconds, while the packet's time is in milliseconds.
    const float limit = float(balance->FREE_FOR_ALL_ROUND_LIMIT_TIME);
    const float passed = seconds(player->IngamePlayingPastTime);
    // In a match against the clock no other packet tells of the hole's time. The first of these starts the clock.
    if (IsMaxTime(mode) && !std::exchange(_isRoundStarted, true)) StartTimer(limit);
    _fullTime = limit;
    // With nowTick at 20, a report of 19500 ms is skipped and one of 21000 ms moves the clock to
    // 21.
    if (passed < nowTick) continue;
    // A stopped clock just stores the time, without touching the red frame or the HUD.
    WhenTimerStop ? void(nowTick = passed) : update(passed);
  }
}

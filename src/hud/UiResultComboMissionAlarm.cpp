/*
 * Announces cleared combo missions in a banner, one after another. Missions come from the
 * manager's signal or from a server reply, are turned into text and wait in a queue; ShowAlarm
 * starts the one routine that empties it. A stored key for each mission's order stops a second
 * announcement, and _turn makes the banner wait until the place for news is free.
 */
#include "hud/UiResultComboMissionAlarm.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/shows/Tween.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "gameclient/Replies.hpp"
#include "match/ComboMissionManager.hpp"
#include "match/ShotNews.hpp"
#include "protocol/game/Missions.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SceneControler.hpp"

COMPONENT(UiResultComboMissionAlarm, "Match/ComboMission")

void UiResultComboMissionAlarm::OnStart() {
  rootObject->SetActive(false);
  ComboMissionManager& missions = ComboMissionManager::Instance();
  Listen(missions.WhenMissionCleared, [this](const PinewickGame::ComboMission& mission, bool whenBallStops) {
    // A mission that is to wait for the ball is only queued here; the flight signal below brings
    // it on show.
    whenBallStops ? AddDirectionOnly(mission.MissionOrder) : AddDirection(mission.MissionOrder);
  });
  Listen(golf::ShotNews::Instance().WhenFlightSeen, [this](const BallTrajectoryData&) { ShowAlarm(); });
  // Some missions are counted by the server alone, and asked for after the match.
  Listen(Replies<PinewickGame::MissionComboInfoRes>(), [this, &missions](const auto& reply) {
    const auto& scenes = SceneControler::Instance();
    if (!reply.IsOk() || !scenes || scenes->curScene() != SCENE_TYPE::RESULT) return;
    if (missions.IsCurrentMissionCleared()) AddDirection(missions.CurrentMissionServer()->MissionOrder);
  });
}

// Each mission is announced once. Taking the reward deletes the note of that.
void UiResultComboMissionAlarm::AddDirectionOnly(std::int32_t order) {
  const std::string told = "LastDirectionKey" + std::to_string(order);
  // Only the presence of the key counts, not its value of 0. It is written when the text is
  // queued, not when the banner has been seen.
  if (PlayerPrefEx::HasPersonalKey(told)) return;
  PlayerPrefEx::SetPersonalInt(told, 0);
  _comboMissionPopupQueue.push(
      FormatText(GameText("COMBO_MISSION_CLEAR_NOTICE"), order, ComboMissionManager::Instance().CurrentMissionText()));
}

void UiResultComboMissionAlarm::AddDirection(std::int32_t order) {
  AddDirectionOnly(order);
  ShowAlarm();
}

void UiResultComboMissionAlarm::ShowAlarm() {
  // While the routine runs, nothing needs starting: its loop also takes texts that are pushed
  // meanwhile. A second routine would work on the same banner and queue.
  if (!_comboMissionPopupQueue.empty() && !_directionRoutine.IsRunning()) _directionRoutine = StartRoutine(showAll());
}

Routine UiResultComboMissionAlarm::showAll() {
  constexpr float in = 3, stay = 2, out = 2, pause = 0.1f;
  while (!_comboMissionPopupQueue.empty()) {
    co_await Until([this] { return _turn.Take(); });
    description->SetText(_comboMissionPopupQueue.front());
    rootObject->SetActive(true);
    // The screen may be turned on the way.
    const auto place = [this](float way) {
      rootObject->SetPosition(Lerp(topObject->Position(), bottomObject->Position(), way));
    };
    place(0);
    Tween::Value(*this, 0, 1, in, place);
    // Counted from the start of the descent, arrival is at 3 + 0.1 = 3.1 s and the end at 3.1 + 2
    // + 0.1 = 5.2 s.
    const double arrival = Time::SinceStart() + in + pause, end = arrival + stay + pause;
    // The wait breaks off early when the place is no longer quiet. After arrival the banner is put
    // at the bottom anew each time, so it follows bottomObject if that moves.
    co_await While([place, arrival, end] {
      if (Time::SinceStart() > arrival) place(1);
      return Time::SinceStart() < end && NewsPlace::IsQuiet();
    });
    // Broken off after 2 s, the text stays at the front and the loop shows it again; after 4 s it
    // counts as read.
    if (Time::SinceStart() > arrival) _comboMissionPopupQueue.pop();  // or it comes again: nobody has read it yet
    Tween::Value(*this, 1, 0, out, place);
    // The banner must be back up before it is hidden and the turn is given away.
    co_await Seconds(out + pause);
    rootObject->SetActive(false);
    _turn.Leave();
  }
}

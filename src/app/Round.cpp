/*
 * Plays one hole without a player's hands, by searching for a good shot, striking it in the view
 * and printing how it ended. The constructor loads the scene and sets up the terrain before it
 * makes the view, and then enters the player. Play goes on from the player's current position,
 * which decides between putt and full swing, until a ball drops or the strokes run out.
 */
#include "app/Round.hpp"

#include <cstdio>
#include <limits>

#include "engine/Runtime.hpp"
#include "engine/Scenes.hpp"
#include "engine/Template.hpp"
#include "engine/text/Text.hpp"
#include "foundation/LocalPlayer.hpp"
#include "match/MatchManager.hpp"
#include "peers/SampleBag.hpp"
#include "sim/BallFactors.hpp"
#include "sim/Terrain.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"

using PinewickRTNetClass::CLUB_TYPE;
using PinewickRTNetClass::SHOT_TYPE;
using PinewickRTNetClass::TERRAIN_TYPE;

namespace {

// Penalty strokes count towards this too.
constexpr int MostStrokes = 20;
const TimeSpan FrameLength = TimeSpan::FromMilliseconds(20);

Terrain& terrain() { return Terrain::Instance(); }

golf::Simulator& buildView() {
  // Loading goes on only while frames run, and the terrain is set up when the scene is there.
  const Ptr<SceneLoad> loading = Scenes::Load("C01H01", SceneMode::Alone);
  while (!loading->IsDone) Runtime::Current().Frame(FrameLength);
  terrain().Init(MatchManager::Instance().TeeIdx);
  return Make<golf::Simulator>();
}

Ptr<Player> enter() {
  PinewickRTNetClass::ZRPlayerInfo player;
  // The local player gets the same number as the one who enters, and the constructor has the view
  // watch that number.
  player.UserUID = LocalPlayer::Instance().UID = 1;
  GiveClubs(player, 1, 1);
  MatchManager::Instance().OnReceivedEnterPlayer(player);
  return MatchManager::Instance().MyPlayerData();
}

// The names stand in the order of the enum's numbers, from 0 for the tee to 9 for water; a number
// beyond these gets the last words.
const char* placeName(TERRAIN_TYPE type) {
  static constexpr const char* names[] = {"tee",         "fairway", "green", "fringe", "heavy rough",
                                          "light rough", "bunker",  "road",  "cup",    "water"};
  const auto index = static_cast<std::size_t>(Number(type));
  return index < std::size(names) ? names[index] : "rough beyond the course";
}

}  // namespace

Round::Round(Show& show) : _show(show), _view(buildView()), _player(enter()) {
  _view.SetWatchPlayer(1);
  _view.SetWindInfo(60, 2);
}

bool Round::Play() {
  while (_strokes < MostStrokes) {
    const bool onGreen = terrain().GetTerrainType(_player->CurPos()) == TERRAIN_TYPE::GREEN;
    const Swing swing = onGreen ? putt() : fullSwing();
    strike(swing);
    tell(*swing);
    if (swing->holeIn) return true;
    // If stroke 3 is lost, the count goes to 4 and the next stroke is the fifth.
    if (swing->shotType == SHOT_TYPE::OB) ++_strokes;  // and again from the same place
  }
  return false;
}

// Tries shorter and shorter aims and takes the one whose guide ends nearest to the cup.
Round::Swing Round::fullSwing() {
  const Vector3 from = _player->CurPos(), way = _view.FindWayPoint(from) - from;
  const auto aim = [&](float part) {
    _view.RefreshBall(from, from + way * part, nullptr, golf::REFRESH_TYPE::SYNC, false);
  };
  // Stays at the full way when every aim ends out of bounds.
  float best = 1, nearest = std::numeric_limits<float>::max();
  // Goes from the full way down to about 0.3 of it. Of two equally good aims the longer one is
  // kept, as it comes first.
  for (float part = 1; part > 0.3f; part -= 0.05f) {
    aim(part);
    const float left = terrain().GetHoleDistance(_view.mTrajectoryData->ResultPos());
    if (_view.mTrajectoryData->IsOB() || left >= nearest) continue;
    nearest = left;
    best = part;
  }
  // Each aim overwrites the view's trajectory, and the last one tried needn't be the best, so that
  // is aimed again before the shot is made.
  aim(best);
  return _view.MakeShotInfo(1, 0, _hand.Range(-10.0f, 10.0f), 8, 0);
}

// Tries lines and speeds until one drops.
Round::Swing Round::putt() {
  const Vector3 from = _player->CurPos(), way = terrain().GetHolePos() - from;
  const auto trial = BallPhysics::Trajectory::Make();
  Swing best;
  float nearest = std::numeric_limits<float>::max();
  // Three speeds with 49 lines each. With the cup 4 m away, the speeds are those for 4.3, 4.8 and
  // 5.5 m.
  for (const float beyond : {0.3f, 0.8f, 1.5f}) {
    for (float turn = -12; turn <= 12; turn += 0.5f) {
      const auto swing = Swing::Make();
      swing->SetClub(CLUB_TYPE::TYPE_LP);
      swing->srcPos = from;
      swing->destPos = from + Quaternion::AngleAxis(turn, Vector3::Up()) * way;
      swing->swingspeed = BallFactors::Instance().CalPuttingSwingSpeed(way.Magnitude() + beyond);
      BallPhysics::Instance()->SyncShot(*swing, *trial);
      // Nothing is nearer than 0, so the first putt that drops is kept, at the lowest speed that
      // does it.
      const float left = trial->IsHoleIn() ? 0 : terrain().GetHoleDistance(trial->ResultPos());
      if (left >= nearest) continue;
      nearest = left;
      best = swing;
    }
  }
  // Comes after the search, so even a putt that dropped in the trial can miss.
  best->swingspeed *= _hand.Range(0.98f, 1.02f);
  return best;
}

// From behind the ball.
void Round::look(Vector3 from, Vector3 to) {
  SceneObject& camera = _view.mCameraManager->mRealCamera->Object();
  Vector3 way = to - from;
  way.y = 0;
  // For 20 m to go the camera stands 4.4 m back and 1.98 m up; from about 42 m on it stays at 7 m
  // back.
  const float back = std::min(way.Magnitude() * 0.12f + 2.0f, 7.0f);
  camera.SetPosition(from - way.Normalized() * back + Vector3{0, back * 0.45f, 0});
  camera.SetRotation(Quaternion::LookRotation(way.Normalized() + Vector3{0, -0.02f, 0}));
}

void Round::strike(const Swing& swing) {
  look(swing->srcPos, terrain().GetHolePos());
  // Save only asks for a picture of the next frame, so the camera is placed before it and a frame
  // follows.
  _show.Save("before stroke " + std::to_string(_strokes + 1));
  _show.NextFrame();
  ++_strokes;
  const auto packet = Ptr<PinewickRTNetClass::NtTakeShotComplete>::Make();
  packet->UID = _player->UserUID;
  packet->Data = swing;
  _view.Shot(swing, packet);
  while (_view.mBallRenderer->IsRender()) _show.NextFrame();
  _player->RefreshShotInfo(_player->ShotCount());
  look(_view.mBallRenderer->BallPos(), terrain().GetHolePos());
  _show.Save("after stroke " + std::to_string(_strokes));
  _show.NextFrame();
}

void Round::tell(const SwingInfoEx& swing) const {
  // Cuts off the "TYPE_" of the enum's name: TYPE_LP is told as LP.
  const std::string club = EnumName(swing.club).substr(5);
  const Vector3 end = swing.resultPos;
  std::string line = FormatText("{0,3}  {1}  {2,6:F1} m", _strokes, club, Distance(swing.srcPos, end));
  if (swing.holeIn) {
    line += "  into the cup";
  } else if (swing.shotType == SHOT_TYPE::OB) {
    line += FormatText("  lost: {0}. One more stroke", placeName(swing.resultTerrain));
  } else {
    line += FormatText("  to the {0}, {1:F1} m left", placeName(swing.resultTerrain), terrain().GetHoleDistance(end));
  }
  std::puts(line.c_str());
}

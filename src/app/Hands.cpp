/*
 * Plays the game by touch: finds buttons and taps them, and makes strokes by pressing, drawing and
 * lifting one finger. Waiting and drawing run the game's frames inside the call, so what a
 * reference points to can vanish between two lines; hence the repeated tests after a wait.
 * PlayUntil is the main loop: it runs frames until a condition holds, and meanwhile closes popups
 * and passes a due shot to shoot, which leads to swing or putt. These draw until the gauge shows
 * what they want, let go by its arrow and print the outcome. GoHome alternates between PlayUntil
 * and GoOn.
 */
#include "app/Hands.hpp"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <limits>
#include <vector>

#include "app/Show.hpp"
#include "engine/Time.hpp"
#include "engine/host/Keys.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Gestures.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/Touches.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "screens/results/SceneResult.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallPhysics.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/SwingInfoEx.hpp"
#include "sim/Terrain.hpp"
#include "swing/GaugeImpact.hpp"
#include "swing/GaugePutting.hpp"
#include "swing/ShotPower.hpp"
#include "swing/UIBallSpin.hpp"
#include "tables/rows/ShotBalance.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UiExtensions.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"

using PinewickRTNetClass::CAMERA_STATE;
using PinewickRTNetClass::CLUB_TYPE;
using PinewickRTNetClass::SHOT_TYPE;
using PinewickRTNetClass::TERRAIN_TYPE;

// --- Buttons

// Taps a button once it stands still: whoever taps what still moves misses it. What opens under the finger meanwhile,
// such as a popup, takes the tap.
bool Hands::Tap(const Ref<Control>& button) {
  if (!Touches::CanReach(*button)) return false;
  const Vector2 place = Touches::MiddleOf(*button);
  // The button can disappear during the wait, so it is tested again before its middle is measured.
  // A shift of more than one pixel counts as moving.
  if (!Wait(0.1f) || !button || Distance(Touches::MiddleOf(*button), place) > 1) return false;
  Touches::Press(place);
  Wait(0.1f);
  // Asked while the finger is still down, because the release may be what takes the button away.
  const bool isHit = button && Touches::CanReach(*button);
  Touches::Release();
  return Wait(0.1f) && isHit;
}

// The finger stays down for a tenth of a second, so that frames pass between press and release.
// The result tells only whether the show goes on, not whether anything was hit.
bool Hands::TapAt(Vector2 place) {
  Touches::Press(place);
  Wait(0.1f);
  Touches::Release();
  return Wait(0.1f);
}

static bool isCalled(const Control& control, std::string_view word) {
  const SceneObject& object = control.Object();
  // The slash keeps okButton from matching a name that merely ends in these letters. It also lets
  // the word be a piece of a path, such as uiBettingBoard/okButton.
  if (SceneObjectExtension::GetFullName(object).ends_with("/" + std::string(word))) return true;
  if (object.Name() == word || (object.Parent() != nullptr && object.Parent()->Name() == word)) return true;
  const auto labels = object.All<Label>();
  const auto images = object.All<Image>();
  return std::ranges::any_of(labels, [word](const auto& label) { return label->Text() == word; }) ||
         std::ranges::any_of(
             images, [word](const auto& image) { return image->Name() == word || image->Shown().Name == word; });
}

// Goes from the last button to the first and stops at the first hit. One that is covered or moving
// makes the other Tap return false, and the search goes on. Such a try can run frames, so a button
// in the list may be gone when its turn comes.
bool Hands::Tap(std::string_view word) {
  const std::vector<Ref<Control>> buttons = SceneObject::FindAll<Control>();
  return std::any_of(buttons.rbegin(), buttons.rend(),
                     [&](const Ref<Control>& button) { return button && isCalled(*button, word) && Tap(button); });
}

// --- Time

bool Hands::Wait(float seconds) {
  // A wait of zero seconds runs no frame and returns true.
  const double end = Time::SinceStart() + seconds;
  while (Time::SinceStart() < end) {
    if (!_show.NextFrame()) return false;
  }
  return true;
}

bool Hands::PlayUntil(const std::function<bool()>& happened, float seconds) {
  // The condition is asked before the first frame, so what holds already costs no time. The limit
  // is looked at only between steps: a stroke runs frames of its own, and the call can last longer
  // than the given seconds.
  const double end = Time::SinceStart() + seconds;
  while (!happened()) {
    if (!_show.NextFrame() || Time::SinceStart() > end) return false;
    if (SceneControler::IsIn(SCENE_TYPE::GAME) && Layout::IsPopupOpen()) {  // the time for the shot runs on behind it
      CloseWindow();
    } else if (const View view = viewOfMyShot()) {
      shoot(view);
    }
  }
  return true;
}

void Hands::CloseWindow() {
  constexpr float glance = 1;
  // Asks again after the wait, since the popup may have closed meanwhile and Back would then go to
  // what lies behind it.
  if (Wait(glance) && Layout::IsPopupOpen()) Keys::Press(Key::Back);
}

bool Hands::IsAtHome() {
  const auto& scenes = SceneControler::Instance();
  // While the scene is still changing this is false, even if the current scene is HOME already.
  return scenes && scenes->curScene() == SCENE_TYPE::HOME && !scenes->IsChangeProcess();
}

void Hands::GoOn() {
  const auto& scenes = SceneControler::Instance();
  if (!scenes) return;
  // Stops at the first word that gets its tap through, so the order of the words is their rank.
  const auto tapOneOf = [this](std::initializer_list<const char*> words) {
    return std::ranges::any_of(words, [this](const char* word) { return Tap(word); });
  };
  if (Tap("yesButton")) return;  // agrees to the download of a course
  // On the course these buttons close the rules, which are told once, over the shot.
  if (scenes->curScene() != SCENE_TYPE::RESULT) return void(tapOneOf({"confirmButton", "okButton"}));
  const SceneResult::Packet& end = SceneResult::lastEndGame;
  constexpr float thought = 2.5f;
  // After a tie the match goes on, maybe for a double stake.
  if (end && !end->bReward) return void(Wait(thought) && Tap("uiBettingBoard/okButton"));
  const bool isPressed = tapOneOf({"targetImage", "okButton", "confirmButton", "getButton", "receiveButton",
                                   "laterButton", "closeButton", "goHomeButton"});
  if (!isPressed) TapAt(Canvas::ScreenSize() * 0.5f);  // opens a chest, or closes something that wants to be read
}

bool Hands::GoHome(float seconds) {
  constexpr float glance = 1;
  // Counts one second a round, whatever GoOn spends on top. GoHome(10) makes at most ten rounds,
  // but can take longer than ten seconds.
  for (float waited = 0; waited < seconds; waited += glance) {
    if (PlayUntil(&Hands::IsAtHome, glance)) return true;
    GoOn();
  }
  return false;
}

// --- Shots

Hands::View Hands::viewOfMyShot() {
  // Gives null unless a stroke can begin now: in a match or the tutorial, with no change of scene,
  // on this player's turn, with the ball renderer idle and the camera at rest. PlayUntil takes
  // null as nothing to do and runs the next frame.
  const auto& scenes = SceneControler::Instance();
  const View view = TheView();
  if (!scenes || scenes->IsChangeProcess() || !view) return nullptr;
  if (scenes->curScene() != SCENE_TYPE::GAME && scenes->curScene() != SCENE_TYPE::TUTORIAL_SINGLE) return nullptr;
  const bool isMine = GestureRecognizer::TakesTouches && !view->NowWatchingOtherPlayer();
  const bool isQuiet = !view->mBallRenderer->IsRender() && !view->mCameraManager->IsTransition();
  return isMine && isQuiet ? view : nullptr;
}

void Hands::shoot(const View& view) {
  // Closes the board for another ball. It opens by itself, and lies over the shot until it is closed.
  const Ref<UIBallSpin>& board = UIBallSpin::Instance();
  if (board && board->IsBallSpinBoardOn()) return void(Tap("closeButton") || Tap("uiBallSpin"));
  // Each call takes one step of the shot. While aiming it only asks for the next view; the stroke
  // follows when PlayUntil comes here again and the camera has settled.
  const Ref<golf::CameraManager> cameras = view->mCameraManager;
  if (cameras->CurState() == CAMERA_STATE::PUTTING) return putt(view);
  if (cameras->IsImpactCamera()) return swing(view);
  const bool isAiming = cameras->CurState() == CAMERA_STATE::AIM || cameras->CurState() == CAMERA_STATE::AIM_SECOND;
  // Tap runs frames in which the cameras can go, so they are tested again before the click that
  // stands in for a missed button.
  if (isAiming && !Tap("uiViewButton") && cameras) cameras->OnPointerClick();
}

static Vector2 ballOnScreen(const golf::Simulator& view) {
  const Vector3 seen = view.mCameraManager->mRealCamera->WorldToScreenPoint(view.mBallRenderer->BallPos());
  return {seen.x, seen.y};
}

void Hands::swing(const View& view) {
  // Holds the gauge by a reference of its own, which drawBack and letGoInTime test after each
  // frame, as the match may end during the stroke.
  const Ref<GaugeImpact> gauge = view->mGaugeImpact;
  drawBack(gauge, ballOnScreen(*view), Strength, 0);
  letGoInTime(gauge, 4);
  tell(view);
}

namespace {

struct Line {
  float Power = 0;
  float Curl = 0;  // degrees
};

// Finds out how to putt: the middle of the lines that drop, or the one that ends nearest to the cup.
Line readGreen(const golf::Simulator& view) {
  // Tries lines on a trajectory of its own with the game's ball physics. The lengths go from soft
  // to hard, and the first at which a line drops is taken.
  const Vector3 ball = view.mBallRenderer->BallPos(), cup = TheTerrain().GetHolePos();
  const float most = view.GetPlayerTotalClubMaxDistance(CLUB_TYPE::TYPE_LP);
  const auto trial = BallPhysics::Trajectory::Make();
  Line best;
  float nearest = std::numeric_limits<float>::max();
  for (const float beyond : {0.3f, 0.8f, 1.5f}) {
    // With 9.7 to the cup and a longest putt of 20, the first try is (9.7 + 0.3) / 20 = 0.5. The
    // clamp holds very short putts at the least power and far ones at the full draw.
    const float power =
        std::clamp((Distance(ball, cup) + beyond) / most, ShotPower::Balance().PUTTING_DRAG_POWER_MIN, 1.0f);
    std::vector<float> drop;
    // Halves are exact in a float, so the loop reaches 12 itself and tries 49 curls.
    for (float curl = -12; curl <= 12; curl += 0.5f) {
      BallPhysics::Instance()->SyncShot(*view.mGaugePutting->MakeSwing(power, curl, 0), *trial);
      if (trial->IsHoleIn()) drop.push_back(curl);
      // Keeps the closest result over all lengths, in case none drops. On a tie the earlier one
      // stays.
      const float left = TheTerrain().GetHoleDistance(trial->ResultPos());
      if (left >= nearest) continue;
      nearest = left;
      best = {power, curl};
    }
    // The curls were added in rising order, so the middle one leaves room for error on both sides:
    // of 1, 1.5 and 2 it is 1.5, and of two it is the second.
    if (!drop.empty()) return {power, drop[drop.size() / 2]};
  }
  return best;
}

}  // namespace

void Hands::putt(const View& view) {
  const Line line = readGreen(*view);
  const Ref<GaugePutting> gauge = view->mGaugePutting;
  // Off by up to 3 percent for a Clumsiness of 1: a wanted 0.5 becomes 0.485 to 0.515.
  const float power = line.Power * Strength * (1 + _skill.Range(-0.03f, 0.03f) * Clumsiness);
  // With a Clumsiness of 1 the factor is 0 and the curl is exact; with 3 it is off by up to one
  // degree.
  const float misread = _skill.Range(-0.5f, 0.5f) * (Clumsiness - 1);
  drawBack(gauge, ballOnScreen(*view), power, line.Curl + misread);
  letGoInTime(gauge, 1);
  tell(view);
}

// Draws the finger down from the ball, and aside, until the gauge shows the wanted power and curl. The nearer it comes
// to them, the slower it moves.
template <class Gauge>
void Hands::drawBack(const Ref<Gauge>& gauge, Vector2 ball, float power, float curl) {
  _show.Save("before a stroke");
  Touches::Press(ball);
  constexpr int patience = 600;  // frames
  float below = 0, aside = 0;
  // Gives up after 600 frames if the gauge doesn't get there. The finger stays down however this
  // ends; letGoInTime lifts it.
  for (int i = 0; i < patience && _show.NextFrame() && gauge; ++i) {
    // While WhenCastChanged is set, the shown power and angle are ignored, and the finger goes
    // straight on down.
    const float more = gauge->WhenCastChanged ? power : power - gauge->WhenPowerChanged;
    const float turn = gauge->WhenCastChanged ? 0 : curl - gauge->WhenAngleChanged;
    if (std::abs(more) < 0.003f && std::abs(turn) < 0.1f) return;
    // A fifth of what is missing, but at most a hundredth of the ball's height per frame: with the
    // ball at 300 pixels and 0.5 missing, 0.1 is cut to 0.01, or 3 pixels. A negative value moves
    // the finger back up. The outer clamp keeps it between the ball and the lower edge.
    below = std::clamp(below + ball.y * std::clamp(more * 0.2f, -0.01f, 0.01f), 0.0f, ball.y);
    aside = std::clamp(aside + turn * 0.2f, -60.0f, 60.0f);
    // The angle is measured from straight down, so 100 pixels below at 45 degrees means 100 aside.
    // The limit of 60 keeps the tangent small.
    Touches::Move({ball.x + below * std::tan(aside * Math::ToRadians), ball.y - below});
  }
}

// Lifts the finger when the arrow passes the middle, or shortly before or after that.
template <class Gauge>
void Hands::letGoInTime(Ref<Gauge> gauge, float most) {
  constexpr float patience = 4;  // seconds
  const float missed = _skill.Range(-most, most) * Clumsiness;
  const double end = Time::SinceStart() + patience;
  for (float before = 0, now = 0; gauge && Time::SinceStart() < end; before = now) {
    // A change of sign between two frames means that the arrow has passed the chosen point. With a
    // miss of 2, the arrows 1.5 and 2.5 give -0.5 and 0.5, and the finger lifts. The first round
    // can't end this way, as before is still 0.
    now = gauge->ShownArrow() - missed;
    if (before * now < 0 || !_show.NextFrame()) break;
  }
  // Reached by each way out of the loop, so the finger doesn't stay down. The frame after it lets
  // the game take in the release before tell asks for the ball.
  Touches::Release();
  _show.NextFrame();
}

// For a ball that is drawn already: false when there is no shot in view or no finger is down. The
// camera's state tells which gauge has the arrow to watch.
bool Hands::LetGoInTime(float most) {
  const View view = TheView();
  if (!view || !Touches::IsPressed()) return false;
  const bool isPutt = view->mCameraManager->CurState() == CAMERA_STATE::PUTTING;
  isPutt ? letGoInTime(view->mGaugePutting, most) : letGoInTime(view->mGaugeImpact, most);
  tell(view);
  return true;
}

static const char* placeName(TERRAIN_TYPE type) {
  // The order must follow the numbers of TERRAIN_TYPE. A negative number would become a huge index
  // and get the last answer too.
  static constexpr const char* names[] = {"tee",         "fairway", "green", "fringe", "heavy rough",
                                          "light rough", "bunker",  "road",  "cup",    "water"};
  const auto index = static_cast<std::size_t>(Number(type));
  return index < std::size(names) ? names[index] : "rough beyond the course";
}

void Hands::tell(const View& view) {
  if (!view || !view->mBallRenderer->IsRender()) return;  // the shot was cancelled
  const SwingInfoEx& swing = view->CurrentSwing();
  // The computed end of the flight, which is known while the ball is still on its way.
  const Vector3 end = view->mTrajectoryData->ResultPos();
  // Five letters are cut off, the length of TYPE_, so TYPE_LP is printed as LP.
  std::string line = FormatText("{0,3}  {1}  {2,6:F1} m", TheMatch().MyPlayerData()->ShotCount(),
                                EnumName(swing.club).substr(5), Distance(swing.srcPos, end));
  if (view->mTrajectoryData->IsHoleIn()) {
    line += "  into the cup";
  } else if (view->mTrajectoryData->IsOB()) {
    line += FormatText("  lost: {0}", placeName(view->mTrajectoryData->ResultTerrainType()));
  } else {
    line += FormatText("  to the {0}, {1:F1} m left", placeName(view->mTrajectoryData->ResultTerrainType()),
                       TheTerrain().GetHoleDistance(end));
  }
  std::puts(line.c_str());
}

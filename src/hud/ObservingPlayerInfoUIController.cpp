/*
 * Puts name tags over the balls of the players and keeps them from covering each other, the aim or
 * the rest of the display. OnStart makes a tag for each player with a ball, and SetPlayer lets the
 * tag listen to the camera, the shots and the connection. These events only decide whether a tag
 * may be seen. The final word falls in OnLateFrame, where Place goes through the tags from the
 * latest shot to the oldest and each shown one takes its room from those after it. Drags of the
 * aim, the putt and the spin fade all tags through AimTouch.
 */
#include "hud/ObservingPlayerInfoUIController.hpp"

#include <algorithm>
#include <cmath>
#include <functional>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Canvas.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "hud/ObservingPlayerInfoView.hpp"
#include "hud/TakenRoom.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "pictures/DummyResourceContainer.hpp"
#include "shot/Simulator.hpp"
#include "sim/Terrain.hpp"
#include "swing/AimControler.hpp"
#include "swing/UIBallSpin.hpp"
#include "swing/aim/AimArrowController.hpp"
#include "ui/UIManager.hpp"
#include "ui/UiGolfUserProfile.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/BallRendererNPC.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/UiBallMarkController.hpp"
#include "view3d/UiFollowingTarget.hpp"
#include "view3d/states/AimStates.hpp"

COMPONENT(ObservingPlayerInfoUIView, "InGame/NameTag")
COMPONENT(ObservingPlayerInfoUIController, "InGame/NameTags")

using namespace PinewickRTNetClass;

// --- One tag

void ObservingPlayerInfoUIView::OnWake() {
  tag->SetActive(false);
  circle->SetActive(false);
  terrainInfoText->SetActive(false);
}

void ObservingPlayerInfoUIView::SetPlayer(const Ptr<Player>& player, Ref<SceneObject> ball, Color color, Color played) {
  _player = player;
  _played = {played.r, played.g, played.b, baseAlpha};
  place->Initialize(ball);
  playerName->SetText(Verbatim(player->Name()));
  if (player->UserDetail) uiGolfUserProfile->SetUserSocialDetail(*player->UserDetail);
  colour(color);

  const golf::Simulator& view = *TheView();
  Listen(view.mCameraManager->WhenCameraStateChanged, &ObservingPlayerInfoUIView::follow);
  Listen(view.WhenResultCalled, [this] { Acitve(false); });
  Listen(view.WhenWatchPlayerUidChanged, [this](std::int64_t watched) {
    // The label may be gone while the simulator still raises the signal.
    if (!playerName) return;
    playerName->Color = watched == _player->UserUID ? Color{1, 0.92f, 0.016f, 1} : Color{1, 1, 1, 1};
  });
  Listen(player->ShotList().Added, [this](const Ptr<SwingInfoEx>& shot) { whenShot(*shot); });
  Listen(player->WhenSetCameraState, [this](CAMERA_STATE state) {
    if (state == CAMERA_STATE::FLY) Acitve(true);
  });
  Listen(player->mConnected, [this](bool isHere) {
    // The controller keeps its entry for the player, which is why its loops check each view before
    // use.
    if (!isHere) Object().Destroy();
  });
}

void ObservingPlayerInfoUIView::colour(Color color) {
  nameLine->Color = nameBg->Color = circle->Color = color;
  // The colour just assigned brought its own alpha, so the background gets its base alpha back
  // afterwards.
  nameBg->SetAlpha(baseAlpha);
}

bool ObservingPlayerInfoUIView::IsVisibleByCameraState(CAMERA_STATE state) {
  using enum CAMERA_STATE;
  return state != WAIT_INIT && state != WAIT_INIT_FINISH && state != AIM && state != DUMMY && state != COUNT;
}

void ObservingPlayerInfoUIView::follow(CAMERA_STATE state) {
  // Near the pin a player who has holed out doesn't lose the tag for it; in other modes that hides
  // it.
  const bool isDone = !TheMatch().isNearPinMode() && _player->HoleOut();
  const bool hasShot = _player->IsAnyValidShot();
  bool isVisible = IsVisibleByCameraState(state) && !isDone;
  // All names on the tee would be one heap.
  if (state == CAMERA_STATE::IMPACT_TEE) isVisible &= hasShot;
  const Ptr<Player> me = TheMatch().MyPlayerData();
  // While all are still on the tee the tag stays away. It takes a valid shot by this player or the
  // own one, or a swing under way, to bring it back.
  if (state == CAMERA_STATE::AIM_SECOND && me) isVisible &= hasShot || me->IsAnyValidShot() || isShooting();
  Acitve(isVisible);
}

bool ObservingPlayerInfoUIView::isShooting() const {
  // A swing that only records that the time ran out isn't a shot.
  return _player->mCurrentSwing && _player->mCurrentSwing->shotType != SHOT_TYPE::TIME_OVER;
}

void ObservingPlayerInfoUIView::whenShot(const SwingInfoEx& shot) {
  if (!tag) return;  // a player who comes back gets all shots at once, also those after which the tag goes
  // The tag has no more use once the ball is in the cup. It returns right away, since nothing
  // below may touch the destroyed object.
  if (shot.resultTerrain == TERRAIN_TYPE::HOLE) return Object().Destroy();
  const auto mode = TheMatch().GetGameMode();
  // Where players take turns, the colour tells who has played already; where all play at once it
  // would say nothing.
  if (!IsAllAtOnce(mode)) colour(_played);
  // OnLateFrame sorts by this time, so a new shot moves the tag to the front when room is given
  // out.
  _lastShot = Time::SinceStart();
  const auto words = DummyResourceContainer::Instance();
  const Sprite word =
      words ? words->GetImageFont(ObservingPlayerInfoView::GetImgFontFromTerrain(shot.resultTerrain)) : Sprite();
  if (!word) return;
  terrainInfoText->Sprite = word;
  terrainInfoText->SetActive(true);
  // A second shot soon after the first must not have two tweens set the size of the same word.
  _grows.Kill();
  _grows = Tween::Value(*this, 0, terrainInfoTextScale, terrainInfoTweenTime,
                        [this, word](float scale) { terrainInfoText->Rect().SetSize(word.Size * scale); });
  _word = After(1, [word = terrainInfoText] {
    if (word) word->SetActive(false);  // the player may have left meanwhile
  });
}

void ObservingPlayerInfoUIView::AimTouch(bool down) {
  constexpr bool withHidden = true;  // a tag that is hidden just then would come back without its name
  for (const Ref<Graphic>& part : tag->All<Graphic>(withHidden)) part->SetAlpha(down ? aimTouchedAlpha : 1);
  circle->SetAlpha(down ? aimTouchedAlpha : 1);
  // The loop above gave full alpha to the graphics of the tag, but the background is meant to show
  // through.
  if (!down) nameBg->SetAlpha(baseAlpha);
  // The word for the terrain vanishes altogether while aiming; the other parts only fade.
  terrainInfoText->SetAlpha(down ? 0 : 1);
}

// On the tee the name of somebody who had to come back would stand over the own ball.
static bool liesAtOwnBall(Vector3 ball) {
  constexpr float near = 0.5f;
  const golf::Simulator& view = *TheView();
  // Only the impact camera matters here; with it, another ball less than 0.5 from the own one
  // loses its tag.
  return view.mCameraManager->IsImpactCamera() && Distance(ball, view.mBallRenderer->BallPos()) < near;
}

void ObservingPlayerInfoUIView::Place(std::vector<Vector3>& taken, TakenRoom& display) {
  // The order counts: the target is checked before its position is read, and FollowingUpdate runs
  // last, only for a tag that passed the rest. The position below is read after it.
  const bool isSeen = _isActive && _isShown && place->Target() && !liesAtOwnBall(place->Target()->Position()) &&
                      place->FollowingUpdate();
  const Vector3 here = place->Object().Position();
  const Vector2 size = RectTransform::Of(*tag).Size() * place->Object().Scale().x;
  const bool isFree =
      isSeen && !display.Touches(RectTransform::Of(*tag)) && std::ranges::none_of(taken, [&](Vector3 other) {
        // Two tags overlap when they are closer than one width and one height. With a size of 200
        // by 40, an offset of 150 and 30 hides this tag, one of 150 and 50 doesn't.
        return std::abs(other.x - here.x) < size.x && std::abs(other.y - here.y) < size.y;
      });
  // Only a tag that shows takes room, so a hidden one doesn't push out the next.
  if (isFree) taken.push_back(here);
  tag->SetActive(isFree);
  // The circle ignores the crowding: it still marks the ball when the name has to give way.
  circle->SetActive(isSeen);
  const bool isWordFree = !display.Touches(terrainInfoText->Rect()) && !TakenRoom::HidesBall(terrainInfoText->Object());
  // The word goes with its name, or alone when it would cover the display or a ball.
  if (!isFree || !isWordFree) terrainInfoText->SetActive(false);
  if (isFree) display.Take(nameBg->Object());
  display.Take(terrainInfoText->Object());
}

// --- All of them

void ObservingPlayerInfoUIController::OnStart() {
  const auto view = TheView();
  const auto marks = UiBallMarkController::Instance();
  // Without all of these no tags are made; _uiViews stays empty and OnLateFrame has nothing to
  // place.
  if (!view || !marks || !IsUseObservingUi(TheMatch().GetGameMode()) || !view->useFourBattlePacketHandler) return;
  // Comes before the loop, which asks the controller for the renderers.
  marks->Initialize();
  for (const Ptr<Player>& player : TheMatch().Players()) {
    const auto ball = marks->RendererOf(player->UserUID);
    if (!ball) continue;
    ObservingPlayerInfoUIView& one = baseObject.Make(&Object());
    // The last entry of lineColors is the colour of a tag whose player has shot; with an empty
    // list both colours are white.
    one.SetPlayer(player, ball->mBallRoot, ColorOf(*player),
                  lineColors.empty() ? Color{1, 1, 1, 1} : lineColors.back());
    _uiViews[player->UserUID] = one;
  }

  const auto aims = view->mCameraManager->GetCameraState<golf::CameraStateAimSecond>(CAMERA_STATE::AIM_SECOND);
  if (aims) Listen(aims->WhenDragStateChanged, &ObservingPlayerInfoUIController::aim);
  for (const Ref<AimArrowController>& arrow : view->Object().All<AimArrowController>()) {
    Listen(arrow->WhenTabTarget, &ObservingPlayerInfoUIController::aim);
  }
  const auto config = GlobalConfig::Instance();
  const auto putts = view->mCameraManager->GetCameraState(CAMERA_STATE::PUTTING);
  // Putting fades the tags only if the config asks for translucent balls.
  if (putts && config && config->Contents.npcBallTranslucentWhenPutt) {
    Listen(putts->WhenBeginDrag, [this] { AimTouch(true); });
    Listen(putts->WhenEndDrag, [this] { AimTouch(false); });
  }
  if (const auto spin = UIBallSpin::Instance())
    Listen(spin->NowSpinDraging, &ObservingPlayerInfoUIController::AimTouch);
}

std::vector<Vector3> ObservingPlayerInfoUIController::AimedPlaces() {
  const golf::Simulator& view = *TheView();
  const golf::CameraManager& cameras = *view.mCameraManager;
  const bool aims = cameras.CurState() == CAMERA_STATE::AIM_SECOND || cameras.IsShotUIState();
  const bool flies = view.mBallRenderer->IsRender();
  // While somebody else is watched, or when the own player neither aims nor has a ball in flight,
  // no place is kept free.
  if ((!aims && !flies) || view.NowWatchingOtherPlayer()) return {};
  constexpr float aboveBall = 30;  // units from a ball to its name
  const auto ui = UIManager::Instance();
  const float scale = ui && ui->UiMainCanvas() ? ui->UiMainCanvas()->ScaleFactor() : 1;
  const Vector2 screen = Canvas::ScreenSize();
  const Camera& eye = *cameras.mRealCamera;
  const Vector3 cup = TheTerrain().GetHolePos();
  // The flag looks as large as from so far away.
  constexpr float height = 1.8f, largest = 45;
  // At a distance of 90 the factor is 2 and the upper point lies 3.6 above the cup. Up to 45 it
  // stays at 1, which gives 1.8.
  const float grows = std::max(Distance(eye.Object().Position(), cup) / largest, 1.0f);
  std::vector<Vector3> places;
  const auto add = [&](Vector3 point) {
    const Vector3 seen = eye.WorldToScreenPoint(point);
    // Counts from the middle of the screen and goes down by the offset of a name: on a screen of
    // 1920 by 1080 with scale 1, the point 960, 540 becomes 0, -30.
    places.push_back({seen.x - screen.x / 2, seen.y - screen.y / 2 - aboveBall * scale, 0});
  };
  // In flight only the ball matters; the aim points are left out.
  if (flies) return add(view.mBallRenderer->BallPos()), places;
  for (const Vector3 point : {view.mAimControler->CarryPosiotion(), cup, cup + Vector3::Up() * (height * grows)})
    add(point);
  // front() is the carry point, since it was added first. Adding the offset again undoes the
  // shift, so 0, -30 becomes 0, 0.
  places.push_back(places.front() + Vector3{0, aboveBall * scale, 0});  // the arrow that stands in the circle
  return places;
}

// Around the cup the names of eight players would be one heap: who has played last is the one to read of.
void ObservingPlayerInfoUIController::OnLateFrame() {
  std::vector<Ref<ObservingPlayerInfoUIView>> views;
  for (const auto& [player, view] : _uiViews) {
    if (view) views.push_back(view);
  }
  // Latest shot first. Tags with the same time keep their order, so they don't swap from frame to
  // frame.
  std::ranges::stable_sort(views, std::greater(), [](const auto& view) { return view->LastShot(); });
  if (views.empty()) return;
  // The places of the aim are in the list before the first tag, so a name can't win against them.
  std::vector<Vector3> taken = AimedPlaces();
  TakenRoom display;
  for (const Ref<ObservingPlayerInfoUIView>& view : views) view->Place(taken, display);
}

void ObservingPlayerInfoUIController::aim(DRAG_STATE state) {
  const DRAG_STATE before = std::exchange(_lastDrag, state);
  if (state == DRAG_STATE::DRAG_TARGET) {
    // A new drag cancels the pending return, or the tags would come back in the middle of aiming.
    _return.End();
    AimTouch(true);
  } else if (state == DRAG_STATE::COUNT && before == DRAG_STATE::DRAG_TARGET) {
    // The delay bridges short pauses between two drags, so that the tags don't flicker.
    _return = After(nameTagShowDelaySec, [this] { AimTouch(false); });
  }
}

Color ObservingPlayerInfoUIController::ColorOf(const Player& player) const {
  const Ptr<Player> me = TheMatch().MyPlayerData();
  const bool isMe = LocalPlayer::Instance().Is(player.UserUID);
  // The own slot is skipped, so the others use the colours without a gap: with the own slot at 2,
  // slots 1 and 3 get the colours 1 and 2.
  const std::size_t seat = player.slotId - std::size_t(me && me->slotId < player.slotId ? 1 : 0);
  // The own colour is the last but one, before the colour for played tags. With fewer than two
  // colours the unsigned subtraction wraps to a huge index, and the check below gives white.
  const std::size_t index = isMe ? lineColors.size() - 2 : seat;
  return index < lineColors.size() ? lineColors[index] : Color{1, 1, 1, 1};
}

void ObservingPlayerInfoUIController::AllShow(bool show) {
  for (const auto& [player, view] : _uiViews) {
    if (view) view->Show(show);
  }
}

void ObservingPlayerInfoUIController::AllInactive() {
  for (const auto& [player, view] : _uiViews) {
    // This isn't lasting: follow calls Acitve as well, at the next change of the camera.
    if (view) view->Acitve(false);
  }
}

void ObservingPlayerInfoUIController::Show(std::int64_t player, bool show) {
  const auto view = _uiViews.find(player);
  // A player without a ball at the start has no entry, and a destroyed tag leaves an empty one;
  // both are passed over.
  if (view != _uiViews.end() && view->second) view->second->Acitve(show);
}

void ObservingPlayerInfoUIController::AimTouch(bool down) {
  for (const auto& [player, view] : _uiViews) {
    if (view) view->AimTouch(down);
  }
}

// The balls come and go with their names.
void ObservingPlayerInfoUIController::changeEnabled(bool enabled) {
  WhenEnableChanged.Raise(enabled);
  if (const auto marks = UiBallMarkController::Instance()) marks->ShowCourse(enabled);
}

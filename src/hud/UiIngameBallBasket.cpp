/*
 * Shows a basket of balls crossing the screen at a player's first shot, while one ball flies out
 * of it to the ball button. PlayAnim decides whether there is anything to show and starts the
 * routine that moves the basket; that routine starts the flight once the basket has arrived. The
 * slots and the flying ball share one texture, into which a single camera films one model, so
 * changing the ball changes them all. ResetDirection stops both routines and brings the button's
 * own ball back.
 */
#include "hud/UiIngameBallBasket.hpp"

#include <algorithm>
#include <utility>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Texture.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "shot/Simulator.hpp"
#include "swing/UIBallSpin.hpp"
#include "tables/lookups/TbBallEx.hpp"
#include "ui/BezierPath.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"
#include "view3d/BallMaterials.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/helpers/Facing.hpp"

COMPONENT(UiIngameBallBasket, "InGame/BallBasket")

using PinewickRTNetClass::CAMERA_STATE;

static Ptr<Player> watched() {
  const auto view = TheView();
  return view ? view->CurrentWatchPlayer() : nullptr;
}

void UiIngameBallBasket::OnWake() {
  basketObject->SetActive(false);
  movedBall->SetActive(false);
}

void UiIngameBallBasket::Initialize(std::int32_t ball) {
  if (std::exchange(_ballid, ball) == ball) return;
  if (const Ref<SceneObject> model = BallMaterials::Instance().GetBallTemplate(ball)) film(*model);
}

// The balls are filmed far below the course, where no other camera sees them.
void UiIngameBallBasket::film(SceneObject& ball) {
  // Camera and texture are made once, with the first ball. Later balls only replace the model, so
  // the slots keep the texture they were given here.
  if (!_basketCam) {
    constexpr int pixels = 128;
    _basketCam = SceneObject::Create("basketCam").Add<Camera>();
    _basketCam->Object().SetPosition({0, -5000, -2});
    _basketCam->IsOrthographic = true;
    _basketCam->OrthographicSize = 0.52f;
    _basketCam->Target = Ptr<Texture>::Make(Texture{"basket", pixels, pixels});
    _basketCam->SetEnabled(false);
    basketObject->GetOrAdd<Canvas>();
    basketObject->Add<CanvasRendererMonitor>().target = _basketCam;
    movedBall->Texture = _basketCam->Target;
    for (const Ref<RawImage>& slot : balls) slot->Texture = _basketCam->Target;
  }
  // The model filmed before is destroyed first, or the old balls would pile up in front of the
  // camera.
  if (_basketCam->Only) _basketCam->Only->Destroy();
  ball.SetParent(&_basketCam->Object(), false);
  // The camera stands at z -2 and the ball 2 in front of it, so the ball ends up at z 0 of the
  // world.
  ball.SetLocalPosition({0, 0, 2});
  if (const Ref<BallObject> look = ball.Get<BallObject>()) look->SetPresets(BallObject::Preset::INGAME_BASKET);
  _basketCam->Only = ball;
}

// The camera is an object of its own and not a child of the basket, so it has to be destroyed by
// hand. The model is its child.
void UiIngameBallBasket::OnDestroyed() {
  if (_basketCam) _basketCam->Object().Destroy();
}

// Three balls give 9 - 3 = 6, so slots 6, 7 and 8 are filled and the one in 6 flies. Twenty balls
// give 0, a full basket; none, or a negative count, gives 9.
int UiIngameBallBasket::FirstShownSlot(std::int32_t quantity) { return Slots - std::clamp(quantity, 0, Slots); }

std::int32_t UiIngameBallBasket::quantity() const {
  // The default ball and practice fill the basket whatever the player owns. Beyond this line a
  // watched player must exist, which PlayAnim has checked before it calls.
  if (_ballid == TbBallEx::defaultBallIdx || IsPractice(TheMatch().GetGameMode())) return Slots;
  const auto* const owned = watched()->invenModel.balls.Find(_ballid);
  return owned != nullptr && *owned ? (*owned)->quantity : 0;
}

void UiIngameBallBasket::PlayAnim() {
  const MatchManager& match = TheMatch();
  const Ptr<Player> player = watched();
  // Comes before the checks, so that a call that shows nothing still ends a show that is under
  // way.
  ResetDirection();
  const bool isReplay = SceneControler::IsIn(SCENE_TYPE::REPLAY);
  if (match.processReconnect || match.isNearPinMode() || isReplay || !player || player->ShotCount() != 1) return;
  // Must come before quantity(), which counts the balls of the id that is stored here.
  Initialize(player->currentSelectedBallId());
  const int first = FirstShownSlot(quantity());
  for (int i = 0; i < Slots; ++i) balls[std::size_t(i)]->SetActive(i >= first);
  _show.Start(*this, show(first));
}

// The basket makes way for the gauge of a player who steps up to the ball.
static bool isAtTheBall() {
  const auto view = TheView();
  const auto state = view ? view->mCameraManager->CurState() : CAMERA_STATE::WAIT_INIT;
  return state == CAMERA_STATE::IMPACT_TEE || state == CAMERA_STATE::IMPACT || state == CAMERA_STATE::PUTTING;
}

// Shows or hides the ball on the button, where the flying one comes from. While the button's board is open, the board
// has it.
void UiIngameBallBasket::showPivot(bool isShown) const {
  const auto ball = target ? target->FindChild("sign") : nullptr;
  const auto board = UIBallSpin::Instance();
  if (ball) ball->SetActive(isShown && !(board && board->IsBallSpinBoardOn()));
}

Routine UiIngameBallBasket::show(int first) {
  // The button's ball is hidden until the flying one lands there. With an empty basket nothing
  // flies, so it stays.
  showPivot(first == Slots);
  SoundManager::Play("BALL_BOX_APPEAR");
  basketObject->SetActive(true);
  const float leave = appearTime + stopTime, end = leave + disappearTime;
  const auto share = [](float time, float length) {
    return Eased(Ease::OutExpo, std::clamp(time / length, 0.0f, 1.0f));
  };
  // An empty basket counts as having flown, which keeps the loop from starting a flight out of a
  // slot that doesn't exist.
  bool hasFlown = first >= Slots;
  for (float time = 0; time < end && !isAtTheBall(); time += Time::Delta()) {
    // The places are asked anew each time: the screen may be turned on the way.
    const Vector3 middle = basketCenterPos->Position();
    // With the default times the basket arrives at 0.5 s, rests because its share is clamped to 1,
    // leaves at 1.0 s and is gone at 1.5 s.
    basketObject->SetPosition(time < leave
                                  ? Lerp(basketRightPos->Position(), middle, share(time, appearTime))
                                  : Lerp(middle, basketLeftPos->Position(), share(time - leave, disappearTime)));
    if (time >= appearTime && !std::exchange(hasFlown, true)) _flight.Start(*this, fly(first));
    co_await NextFrame();
  }
  basketObject->SetActive(false);
  // When the player steps up to the ball before the flight has begun, no flight will bring the
  // button's ball back, so it is done here.
  if (!hasFlown) showPivot(true);
}

Routine UiIngameBallBasket::fly(int slot) {
  if (!target || !target->IsActive()) co_return;  // the button isn't there while others play
  RawImage& from = *balls[std::size_t(slot)];
  const Vector3 start = from.Object().Position(), end = target->Position(), up{0, 260, 0};
  BezierPath way;
  way.CreateCurve({start, start + up, end + up, end});
  from.SetActive(false);
  movedBall->SetActive(true);
  // The loop stops at 0.45 of 0.5 s, so the share stays below 0.9. That keeps the index under
  // pointCount, and the ball shrinks to little more than half its size.
  for (float time = 0; time < ballMoveTime - earlyEndOffset; time += Time::UnscaledDelta()) {
    const float share = time / ballMoveTime;
    movedBall->Object().SetPosition(way.pathPoints[std::size_t(share * float(way.pointCount))]);
    movedBall->Object().SetLocalScale(Vector3::One() * (1 - share / 2));
    co_await NextFrame();
  }
  movedBall->SetActive(false);
  showPivot(true);
}

void UiIngameBallBasket::ResetDirection() {
  // A flight that is stopped never reaches its own last step, so the button's ball is brought back
  // here.
  showPivot(true);
  _show.Stop();
  _flight.Stop();
  if (basketObject) basketObject->SetActive(false);
  if (movedBall) movedBall->SetActive(false);
}

#include "hud/UiIngameBallBasket.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/shows/Tween.hpp"
#include "match/MatchManager.hpp"
#include "match/SimulatorManager.hpp"
#include "shot/Simulator.hpp"
#include "tables/lookups/TbBallEx.hpp"
#include "ui/BezierPath.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"
#include "view3d/BallMaterials.hpp"
#include "view3d/helpers/Facing.hpp"

COMPONENT(UiIngameBallBasket, "InGame/BallBasket")

static Ptr<Player> watched() {
  const auto views = SimulatorManager::Instance();
  return views ? views->mFocusing->CurrentWatchPlayer() : nullptr;
}

void UiIngameBallBasket::OnWake() {
  basketObject->SetActive(false);
  movedBall->SetActive(false);
}

void UiIngameBallBasket::Initialize(std::int32_t ball) {
  if (std::exchange(ballid, ball) == ball) return;
  if (const Ref<SceneObject> model = BallMaterials::Instance().GetBallTemplate(ball)) film(*model);
}

// Far below the course, where nobody else sees it.
void UiIngameBallBasket::film(SceneObject& ball) {
  if (!basketCam) {
    constexpr int pixels = 128;
    basketCam = SceneObject::Create("basketCam").Add<Camera>();
    basketCam->Object().SetPosition({0, -5000, -2});
    basketCam->IsOrthographic = true;
    basketCam->OrthographicSize = 0.52f;
    basketCam->Target = Ptr<Texture>::Make(Texture{"basket", pixels, pixels});
    basketCam->SetEnabled(false);
    basketObject->GetOrAdd<Canvas>();
    basketObject->Add<CanvasRendererMonitor>().target = basketCam;
    movedBall->Texture = basketCam->Target;
    for (const Ref<RawImage>& slot : balls) slot->Texture = basketCam->Target;
  }
  if (basketCam->Only) basketCam->Only->Destroy();
  ball.SetParent(&basketCam->Object(), false);
  ball.SetLocalPosition({0, 0, 2});
  if (const Ref<BallObject> look = ball.Get<BallObject>()) look->SetPresets(BallObject::Preset::INGAME_BASKET);
  basketCam->Only = ball;
}

void UiIngameBallBasket::OnDestroyed() {
  if (basketCam) basketCam->Object().Destroy();
}

int UiIngameBallBasket::FirstShownSlot(std::int32_t quantity) { return Slots - std::clamp(quantity, 0, Slots); }

std::int32_t UiIngameBallBasket::quantity() const {
  if (ballid == TbBallEx::defaultBallIdx || IsPractice(MatchManager::Instance().GetGameMode())) return Slots;
  const auto* const owned = watched()->invenModel.balls.Find(ballid);
  return owned != nullptr && *owned ? (*owned)->quantity : 0;
}

void UiIngameBallBasket::PlayAnim() {
  const MatchManager& match = MatchManager::Instance();
  const auto scenes = SceneControler::Instance();
  const Ptr<Player> player = watched();
  ResetDirection();
  const bool isReplay = scenes && scenes->curScene() == SCENE_TYPE::REPLAY;
  if (match.processReconnect || match.isNearPinMode() || isReplay || !player || player->ShotCount() != 1) return;
  Initialize(player->currentSelectedBallId());
  const int first = FirstShownSlot(quantity());
  for (int i = 0; i < Slots; ++i) balls[std::size_t(i)]->SetActive(i >= first);
  _show.Start(*this, show(first));
}

// The ball on the button comes from here.
void UiIngameBallBasket::showPivot(bool isShown) const {
  const auto ball = target ? target->FindChild("ball") : nullptr;
  if (ball) ball->SetActive(isShown);
}

Routine UiIngameBallBasket::show(int first) {
  showPivot(first == Slots);
  SoundManager::Play("BALL_BOX_APPEAR");
  basketObject->SetActive(true);
  // The screen may be turned on the way.
  const auto move = [this](const Ref<SceneObject>& from, const Ref<SceneObject>& to) {
    return [this, from, to](float way) { basketObject->SetPosition(Lerp(from->Position(), to->Position(), way)); };
  };
  Tween::Value(*this, 0, 1, appearTime, move(basketRightPos, basketCenterPos)).SetEase(Ease::OutExpo);
  co_await Seconds(appearTime);
  if (first < Slots) _flight.Start(*this, fly(first));
  co_await Seconds(stopTime);
  Tween::Value(*this, 0, 1, disappearTime, move(basketCenterPos, basketLeftPos)).SetEase(Ease::OutExpo);
  co_await Seconds(disappearTime);
  basketObject->SetActive(false);
}

Routine UiIngameBallBasket::fly(int slot) {
  if (!target) co_return;
  RawImage& from = *balls[std::size_t(slot)];
  const Vector3 start = from.Object().Position(), end = target->Position(), up{0, 260, 0};
  from.SetActive(false);
  movedBall->SetActive(true);
  for (float time = 0; time < ballMoveTime; time += Time::UnscaledDelta()) {
    const float share = time / ballMoveTime;
    movedBall->Object().SetPosition(BezierPath::BezierPathCalculation(start, start + up, end + up, end, share));
    movedBall->Object().SetLocalScale(Vector3::One() * (1 - share / 2));
    co_await NextFrame();
  }
  movedBall->SetActive(false);
  showPivot(true);
}

void UiIngameBallBasket::ResetDirection() {
  showPivot(true);
  _show.Stop();
  _flight.Stop();
  if (basketObject) basketObject->SetActive(false);
  if (movedBall) movedBall->SetActive(false);
}

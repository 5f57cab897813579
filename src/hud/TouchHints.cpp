/*
 * Decides frame by frame whether a hint for a hesitating player shows. The two alarms add up frame
 * time while their conditions hold, fall back to zero when one fails, and show their object once
 * the sum passes activeTime. The sensor instead answers a touch and takes its notice away after
 * noticeTime. All three read the camera state and the ball from the shown Simulator. Only the aim
 * alarm remembers something for a whole turn, a flag that EnterNextTurn clears.
 */
#include "hud/TouchHints.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Gestures.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/Touches.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "hud/TakenRoom.hpp"
#include "hud/UIInGameBase.hpp"
#include "match/MatchManager.hpp"
#include "protocol/CommonEnums.hpp"
#include "shot/Simulator.hpp"
#include "ui/SceneControler.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/UiFollowingTarget.hpp"

COMPONENT(UiAimAlarm, "InGame/AimAlarm")
COMPONENT(UiDragAlarm, "InGame/DragAlarm")
COMPONENT(UiDragSensor, "InGame/NotYourTurn")

using PinewickRTNetClass::CAMERA_STATE;

// --- The aim

void UiAimAlarm::OnStart() {
  arrows->SetActive(false);
  if (TheView()) place->Initialize(TheView()->mTargetTr);
  ScaleTo(imageFont->Object(), Vector3::One() * 0.9f, 0.5f).SetEase(Ease::InOutQuad).SetLoops(-1, LoopType::Yoyo);
}

void UiAimAlarm::OnLateFrame() {
  // Once set it stays set until EnterNextTurn, so one touch ends the hint for the rest of the
  // turn.
  _touchThisTurn |= Touches::IsPressed();
  const Ref<golf::Simulator> shown = TheView();
  const bool isSeen = shown && shown->mCameraManager->mRealCamera->Object().IsActive();  // no cut scene is
  const bool waits = isSeen && !_touchThisTurn && GestureRecognizer::TakesTouches &&
                     shown->mCameraManager->CurState() == CAMERA_STATE::AIM_SECOND && !shown->NowWatchingOtherPlayer();
  _idle = waits ? _idle + Time::Delta() : 0;
  // With activeTime at 5 the hint waits until more than five seconds have added up.
  // FollowingUpdate isn't called before that, since && stops at the first false.
  const bool isDue = _idle > activeTime && place->FollowingUpdate();
  arrows->SetActive(isDue && !TakenRoom(&Object()).Touches(imageFont->Rect()));
}

// --- The ball

void UiDragAlarm::OnStart() {
  ShowDragAlarm(false);
  if (TheView()) followTarget->Initialize(TheView()->mBallRenderer->BallMeshTransform());
}

void UiDragAlarm::OnLateFrame() {
  const Ref<golf::Simulator> shown = TheView();
  const bool isReplay = SceneControler::IsIn(SCENE_TYPE::REPLAY);
  if (!shown || isReplay) return ShowDragAlarm(false);
  const auto display = UIInGameBase::Instance();
  const bool isPutt = shown->mCameraManager->IsPuttingCamera();
  // A finger on the screen, a rendered ball or an open board sets the wait back to zero, and the
  // full activeTime has to pass again.
  const bool waits = (isPutt || shown->mCameraManager->IsImpactCamera()) && !Touches::IsPressed() &&
                     GestureRecognizer::TakesTouches && !shown->NowWatchingOtherPlayer() &&
                     !shown->mBallRenderer->IsRender() && !(display && display->IsBoardOpen());
  _idle = waits ? _idle + Time::Delta() : 0;
  // Chosen anew each frame, since the camera can change between putting and impact while the hint
  // is waiting.
  followTarget->SetOffset({0, isPutt ? puttingOffset : impactOffset});
  ShowDragAlarm(_idle > activeTime && followTarget->FollowingUpdate());
}

// --- Somebody else's turn

// Turns aren't what matters among four, and alone there is nobody else.
void UiDragSensor::OnStart() {
  alarmObject->SetActive(false);
  const auto mode = TheMatch().GetGameMode();
  if (IsFourBalls(mode) || mode == PinewickCommon::ZRGameMode::CHALLENGE) SetActive(false);
}

void UiDragSensor::OnLateFrame() {
  const Ref<golf::Simulator> shown = TheView();
  if (!shown) return;
  if (shown->mBallRenderer->IsRender()) return alarmObject->SetActive(false);  // how good the stroke was stands there
  // Counts a touch in the frame it begins, so a finger held down doesn't repeat the notice.
  if (!shown->NowWatchingOtherPlayer() || !Touches::WentDown() || Touches::IsOverUi(Touches::Position())) return;
  const CAMERA_STATE state = shown->mCameraManager->CurState();
  const bool couldPlay = state == CAMERA_STATE::AIM_SECOND || state == CAMERA_STATE::IMPACT ||
                         state == CAMERA_STATE::IMPACT_TEE || state == CAMERA_STATE::PUTTING;
  if (couldPlay) ShowCantTouchAlarm();
}

void UiDragSensor::ShowCantTouchAlarm() {
  const auto mode = TheMatch().GetGameMode();
  if (IsAllAtOnce(mode)) return;
  alarmObject->SetActive(true);
  // Kept in _notice so that OnDisable can end it; the action uses this object.
  _notice = After(noticeTime, [this] { alarmObject->SetActive(false); });
}

void UiDragSensor::OnDisable() {
  _notice.End();
  if (alarmObject) alarmObject->SetActive(false);
}

/*
 * Puts a profile mark over each ball of a one-on-one match and tells how far the ball is from a
 * stored point. The marks hang on one timer, _tick: camera and drag events reset it, OnLateFrame
 * advances it, and once it reaches waitTime both marks are placed anew in each late frame. The
 * distance is measured from the point that SetEndPosition stores, so that call has to come before
 * the ball leaves it.
 */
#include "hud/UiBallMarks.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/RectTransform.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "hud/ObservingPlayerInfoUIController.hpp"
#include "hud/TakenRoom.hpp"
#include "hud/UICarryInfo.hpp"
#include "hud/UIInGameBase.hpp"
#include "hud/UiTurnSelectBoard.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "shot/Simulator.hpp"
#include "ui/UiGolfUserProfile.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/UiFollowingTarget.hpp"
#include "view3d/states/AimStates.hpp"

COMPONENT(UiBallMarks, "InGame/BallMarks")
COMPONENT(UiBallDistIndicator, "InGame/BallDistance")

using PinewickRTNetClass::CAMERA_STATE;

// --- Whose ball is whose

void UiBallMarks::OnStart() {
  const MatchManager& match = TheMatch();
  const Ptr<Player> me = match.MyPlayerData(), rival = match.FirstOtherPlayer();
  // Destroys itself before any listener is registered, so the code below can count on a view and
  // two players.
  if (!IsOneVsOne(match.GetGameMode()) || !TheView() || !me || !rival) return Object().Destroy();
  if (me->UserDetail) myProfile->SetUserSocialDetail(*me->UserDetail);
  if (rival->UserDetail) otherUserProfile->SetUserSocialDetail(*rival->UserDetail);
  place->Initialize(nullptr);
  show(false);
  const golf::CameraManager& cameras = *TheView()->mCameraManager;
  // The event also catches a state that changes and changes back between two late frames, which
  // the check in OnLateFrame would miss.
  Listen(cameras.WhenCameraStateChanged, [this](CAMERA_STATE) { _tick = 0; });
  const auto aim = cameras.GetCameraState<golf::CameraStateAimSecond>(CAMERA_STATE::AIM_SECOND);
  if (aim) Listen(aim->WhenDragStateChanged, [this](auto) { _tick = 0; });
}

void UiBallMarks::show(bool show) {
  myBallMark->SetActive(show);
  otherUserBallMark->SetActive(show);
}

void UiBallMarks::OnLateFrame() {
  const MatchManager& match = TheMatch();
  const Ptr<Player> me = match.MyPlayerData(), rival = match.FirstOtherPlayer();
  const Ref<golf::Simulator> shown = TheView();
  const auto display = UIInGameBase::Instance();
  const bool areCardsDrawn = display && display->turnSelect->Object().IsActive();
  const bool looks = shown && !areCardsDrawn && shown->mCameraManager->CurState() == CAMERA_STATE::AIM_SECOND &&
                     !shown->mCameraManager->IsDrag();
  // Rest has to be unbroken: with a waitTime of 2, a drag after 1.9 seconds starts the count from
  // 0 again.
  _tick = looks ? _tick + Time::Delta() : 0;
  if (_tick < waitTime || !me || !rival) return show(false);
  std::vector<Vector3> taken = ObservingPlayerInfoUIController::AimedPlaces();
  const float size = RectTransform::Of(myProfile->Object()).Size().x * Object().Scale().x;
  const auto isFree = [&](Vector3 at) {
    // Two places collide when they are closer than size on both axes. With a size of 60, offsets
    // of 50 and 70 are free, 50 and 50 are not.
    return std::ranges::none_of(
        taken, [&](Vector3 other) { return std::abs(other.x - at.x) < size && std::abs(other.y - at.y) < size; });
  };
  const TakenRoom boards(&Object());
  // Puts a mark above its ball, or below where it would cover what the player aims at.
  const auto put = [&](SceneObject& mark, const Component& picture, Vector3 ball) {
    Maybe<Vector3> at = place->PlaceOf(ball);
    if (at && !isFree(*at)) at->y -= 1.5f * size;
    // Checked again after the step down, so a mark with both places taken is hidden.
    mark.SetActive(at && isFree(*at));
    if (!at) return;
    mark.SetPosition(*at);
    // Kept even for a hidden mark. The player's own mark is put first, so the rival's gives way to
    // it.
    taken.push_back(*at);
    // Needs the position set above, since it tests the picture where it now stands.
    if (boards.Touches(RectTransform::Of(picture))) mark.SetActive(false);
  };
  put(*myBallMark, *myProfile, me->CurPos());
  put(*otherUserBallMark, *otherUserProfile, rival->CurPos());
}

// --- How far the ball has flown

void UiBallDistIndicator::SetEndPosition() {
  // Without a ball to read, the last stored point stays.
  if (TheView() && TheView()->mBallRenderer) _stopPosition = TheView()->mBallRenderer->BallPos();
  tell();  // not the flight before, for a frame
}

void UiBallDistIndicator::OnFrame() {
  const auto hud = UIInGameBase::Instance();
  if (hud && hud->uiCarryInfo && hud->uiCarryInfo->IsActive()) return SetActive(false);  // the next shot stands there
  tell();
}

void UiBallDistIndicator::tell() {
  if (!TheView() || !TheView()->mBallRenderer) return;
  distText->SetText(FormatText("{0:N2}", Distance(_stopPosition, TheView()->mBallRenderer->BallPos())));
}

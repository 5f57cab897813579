/*
 * Gives the boards what they share: sending packets, growing into view, marking the opener, the
 * back key and noticing a tap beside the board. Send writes the local player's UID itself, so
 * callers fill in only the content. It drops the packet without a proxy or while the view follows
 * another player.
 */
#include "swing/boards/BoardRelay.hpp"

#include "battle/PacketProxy.hpp"
#include "engine/SceneObject.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Touches.hpp"
#include "foundation/LocalPlayer.hpp"
#include "shot/Simulator.hpp"
#include "ui/BackButton.hpp"
#include "view3d/CameraManager.hpp"

Ref<golf::Simulator> BoardRelay::View() { return TheView(); }
bool BoardRelay::IsMine() { return View() && !View()->NowWatchingOtherPlayer(); }

void BoardRelay::Send(const Ptr<PinewickRTNetClass::GolfData>& packet) {
  const auto hub = golf::PacketProxy::Instance();
  if (!hub || !IsMine()) return;
  packet->UID = LocalPlayer::Instance().UID;
  hub->SendPacket(packet);
}

void BoardRelay::Grow(SceneObject& board) {
  constexpr float start = 0.9f, seconds = 0.2f;
  board.SetLocalScale(Vector3::One() * start);
  ScaleTo(board, Vector3::One(), seconds).SetEase(Ease::OutQuad);
}

void BoardRelay::Mark(const Button& opener, bool isOpen) {
  opener.Image().Override = isOpen ? Sprite{"today"} : Sprite();
  if (const auto sign = opener.Object().FindChild("sign")) sign->SetActive(!isOpen);
  if (const auto cross = opener.Object().FindChild("cross")) cross->SetActive(isOpen);
}

void BoardRelay::TakeBackKey(SceneObject& board) {
  // Each call adds another handler to the board, so one call per board is enough.
  BackButtonHandler& key = board.Add<BackButtonHandler>();
  key.checkOtherUserTurn = true;
  key.RegisterBackButtonEvent([&board] { board.SetActive(false); });
}

bool TapBeside::ClosesBoard(bool letsSwing) {
  const Vector2 finger = Touches::Position();
  // Only a touch that starts outside the UI is remembered, so one that begins on the board never
  // closes it.
  if (Touches::WentDown() && !Touches::IsOverUi(finger)) _pressed = finger;
  const Ref<golf::Simulator> view = BoardRelay::View();
  const bool isAtBall = view && view->mCameraManager->IsImpactCamera();
  if (!_pressed || !(Touches::WentUp() || (isAtBall && letsSwing))) return false;
  constexpr float tap = 10;  // pixels
  // Away from the ball, a finger that went from (100, 100) to (106, 108) has moved exactly 10
  // pixels and counts as a drag.
  const bool isTap = isAtBall || Distance(*_pressed, finger) < tap;
  _pressed.Reset();
  return isTap;
}

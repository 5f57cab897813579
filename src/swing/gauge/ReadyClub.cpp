/*
 * Turns a club with the curl and shows a club model at the ball before the drag. Both components
 * are set up by Follow, which ties them to the events of a GaugeImpact; after that they act only
 * when called. MakeModel builds the model that ReadyClubMeshView places, hides and replaces when
 * the club type changes.
 */
#include "swing/gauge/ReadyClub.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "engine/Template.hpp"
#include "shot/Simulator.hpp"
#include "shot/UIIngameTimer.hpp"
#include "sim/BallFactors.hpp"
#include "swing/GaugeImpact.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/BallShapes.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(ClubController)
COMPONENT(ReadyClubMeshView)

using PinewickRTNetClass::CLUB_TYPE;

// --- ClubController

void ClubController::Follow(const GaugeImpact& gauge) {
  // The rotation at this moment becomes the zero of the curl, so the object must already stand in
  // its rest pose.
  _initRotate = Object().LocalRotation().EulerAngles();
  Listen(gauge.WhenAngleChanged, &ClubController::OnAngleChanged);
}

void ClubController::OnAngleChanged(float angle) {
  // Worked out from the rest pose and not from the last rotation, so repeated events don't add up:
  // with the default rate, 10 and then 12 degrees give 12.
  Object().SetLocalRotation(Quaternion::Euler(_initRotate + rotateByAngle1 * angle));
}

// A drawn one, or a shaft that leans to the player, with a head that is thick for a wood and thin for an iron.
SceneObject& ClubController::MakeModel(SceneObject* parent, CLUB_TYPE type) {
  if (const auto drawn = Templates::Find("BaseDriver")) return Copy(*drawn, parent);
  SceneObject& club = SceneObject::Create("Club", parent);
  // Relies on the order of CLUB_TYPE: what comes before TYPE_3I gets the thick head.
  const bool isWood = type < CLUB_TYPE::TYPE_3I;
  SceneObject& head = BallShapes::Show(&club, "ClubHead", BallShapes::Ball());
  head.SetLocalScale(isWood ? Vector3{0.12f, 0.055f, 0.09f} : Vector3{0.085f, 0.055f, 0.022f});
  SceneObject& shaft =
      BallShapes::Show(&club, "ClubShaft", BallShapes::Turned("ClubShaft", {{0.008f, 1}, {0.005f, 0}}));
  shaft.SetLocalPosition({-0.045f, 0.01f, 0});
  shaft.SetLocalRotation(Quaternion::Euler(-12, 0, 28));
  return club;
}

// --- ReadyClubMeshView

void ReadyClubMeshView::Follow(const Ref<GaugeImpact>& gauge) {
  const Ref<golf::Simulator> view = gauge->mSimulator;
  loadClub(view->currentSimulatorClubType());
  Own(view->WhenCurrentSimulatorClubTypeChanged([this](CLUB_TYPE type) { loadClub(type); }));
  Listen(gauge->WhenForwardChanged, &ReadyClubMeshView::SetForward);
  // A change of camera or of power can alter the answer, so both are followed. Power 0.2 hides the
  // club; back at 0 it shows again under the impact camera.
  Listen(Latest(view->mCameraManager->WhenCameraStateChanged, gauge->WhenPowerChanged),
         [this, view](auto, float power) { Visible(view->mCameraManager->IsImpactCamera() && power <= 0); });
  if (const auto timer = UIIngameTimer::Instance()) {
    Own(timer->WhenTimerStop.SubscribeToChanges([this, view](bool stopped) {
      // This only hides. A later camera or power event may show the club again.
      if (stopped && !view->NowWatchingOtherPlayer()) Visible(false);
    }));
  }
}

void ReadyClubMeshView::loadClub(CLUB_TYPE type) {
  if (BallFactors::IsPutter(type)) return;
  // Read before the old model is destroyed, so that a change of club keeps the visibility. The
  // first model starts hidden until Visible(true) is called.
  const bool isSeen = _clubObject && _clubObject->IsActiveSelf();
  if (_clubObject) _clubObject->Destroy();
  _clubObject = ClubController::MakeModel(&Object(), type);
  _clubObject->SetLocalPosition({0, 0.005f, -0.1f});  // behind the ball
  _clubObject->SetActive(isSeen);
}

void ReadyClubMeshView::SetForward(Vector3 forward) { Object().SetRotation(Quaternion::LookRotation(forward)); }

void ReadyClubMeshView::Visible(bool value) {
  if (_clubObject) _clubObject->SetActive(value);
}

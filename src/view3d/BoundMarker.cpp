/*
 * Switches between a cube and a line at the place of a bounce. OnWake makes the cube and ties the
 * line's width to the camera, so it must run before the marker is shown or hidden.
 */
#include "view3d/BoundMarker.hpp"

#include "engine/ComponentKind.hpp"
#include "view3d/BallShapes.hpp"
#include "view3d/helpers/ScreenSize.hpp"

COMPONENT(BoundMarker)

void BoundMarker::OnWake() {
  _cube = BallShapes::Show(&Object(), "BoundMarker", BallShapes::Cube());
  _cube->SetLocalScale(Vector3::One() * size);
  mNormal->Emits = false;
  mNormal->Object().GetOrAdd<LineWidthRelativeToCamera>().line = mNormal;
  Hide();
}

void BoundMarker::Show(Vector3 position, bool rotated) {
  Object().SetPosition(position);
  _cube->SetLocalRotation(rotated ? Quaternion::Euler(45, 0, 45) : Quaternion());
  _cube->SetActive(true);
  mNormal->SetEnabled(false);
}

void BoundMarker::Show(Vector3 position, BOUND_RESULT result, Vector3 normal) {
  // Has to come first: it moves the marker, from where SetNormal starts the line, and its choice
  // of cube or line is overridden below.
  Show(position, result != BOUND_RESULT::DOWN);
  const bool isHit = result != BOUND_RESULT::NOTHING;
  mNormal->SetEnabled(isHit);
  _cube->SetActive(!isHit);
  SetNormal(normal);
}

void BoundMarker::SetNormal(Vector3 normal) {
  const Vector3 from = Object().Position();
  mNormal->Clear();
  for (const Vector3 end : {from, from + normal * mLineScale}) {
    // With a scale of 5 and a unit normal the line is 5 m long; a size of 0.5 makes it 0.15 thick.
    mNormal->Points.push_back({.Position = end, .Thickness = size * 0.3f});
  }
}

void BoundMarker::Hide() {
  _cube->SetActive(false);
  mNormal->SetEnabled(false);
}

/*
 * Marks the latest flight in the scene and sets the camera on it. Look is the way in, both from
 * the dropdown and from OnEnable: it takes away the old marks, puts up new ones for a side above 0
 * and then picks the camera. The marks are scene objects of their own, so clear has to destroy
 * them.
 */
#include "devtools/FlightViews.hpp"

#include "engine/Template.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "view3d/BoundMarker.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/TrajectoryRenderer.hpp"

COMPONENT(FlightViews)

void FlightViews::OnWake() {
  from->SetOptions({"As it is", "From the right", "From the left", "From above"});
  Listen(from->Changed, &FlightViews::Look);
}

// The game has moved on while the board was closed, and the ball may have flown again.
void FlightViews::OnEnable() {
  if (from->Value() > 0) Look(from->Value());
}

void FlightViews::Look(int side) {
  const Ref<golf::Simulator> simulator = TheView();
  if (!simulator) return;
  golf::CameraManager& cameras = *simulator->mCameraManager;
  clear();
  if (side > 0) mark();
  switch (side) {
    case 1:
      return cameras.BallTrejectoryCamRight();
    case 2:
      return cameras.BallTrejectoryCamLeft();
    case 3:
      return cameras.BallTrejectoryCamTop();
    default:
      return cameras.Play(EnumName(cameras.CurState()));
  }
}

void FlightViews::mark() {
  const Ref<golf::Simulator> simulator = TheView();
  // Fewer than two positions make no line; then only the camera changes.
  if (!simulator || simulator->mTrajectoryData->BallPosCount() < 2) return;
  const BallTrajectoryData& flight = *simulator->mTrajectoryData;
  _way = SceneObject::Create("Flight").Add<TrajectoryRenderer>();
  _way->MakeTrajectory(flight);
  for (std::size_t i = 0; i < flight.mBallBoundIndex.size(); ++i) {
    const int sample = flight.mBallBoundIndex[i];
    _bounces.emplace_back(Make<BoundMarker>());
    // Bounce types are asked for from 1 on, so the entry at 0 asks for type 1.
    _bounces.back()->Show(flight.GetBallPos(sample), flight.GetBoundType(int(i) + 1),
                          flight.mTerrainNormal[std::size_t(sample)]);
  }
}

void FlightViews::clear() {
  if (_way) _way->Object().Destroy();
  for (const Ref<BoundMarker>& bounce : _bounces) {
    if (bounce) bounce->Object().Destroy();
  }
  _bounces.clear();
}

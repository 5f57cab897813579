/*
 * Answers with raycasts and terrain heights whether a place is a good one to look from.
 * ShowsTheEnd applies IsOpen to the last points of a flight, while HasRoom samples the ground
 * close before the eye.
 */
#include "view3d/Sight.hpp"

#include "engine/physics/Physics.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Layers.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"

bool Sight::IsOpen(Vector3 eye, Vector3 place) {
  constexpr float near = 1, flagstick = 0.3f;  // what is nearer to the eye, or to the flagstick, hides no ball
  const Vector3 way = place + Vector3::Up() * 0.2f - eye;
  RaycastHit hit;
  return way.Magnitude() <= near ||
         !Physics::Raycast({eye, way.Normalized()}, way.Magnitude() - near, Layers::MASK_TERRAIN_ALL, hit) ||
         TheTerrain().GetHoleDistance(hit.Point) < flagstick;
}

bool Sight::ShowsTheEnd(Vector3 eye, const BallTrajectoryData& data) {
  const Vector3 end = data.IsHoleIn() ? TheTerrain().GetHolePos() : data.ResultPos();
  const int bound = data.GetIndex(golf::CAMERA_TIME_OFFSET_TYPE::BOUND_RATE, 1, 0);
  // For a putter the end alone decides, and the bounce is not looked at.
  return IsOpen(eye, end) && (BallFactors::IsPutter(data.swingInfo.club) || IsOpen(eye, data.GetBallPos(bound)));
}

bool Sight::HasRoom(Vector3 eye, Vector3 target) {
  const auto heightOver = [&](Vector3 place) { return eye.y - TheTerrain().GetSnappedPos(place, true).y; };
  const Vector3 ahead = Util::GetXZVector(target - eye).Normalized(), right = Cross(Vector3::Up(), ahead);
  // With the eye 2 above the ground, least is 1. Nine places are sampled 1, 2 and 3 ahead, up to
  // 0.4 times as far to each side, and ground less than 1 below the eye at one of them is enough
  // to refuse.
  const float least = heightOver(eye) / 2;
  for (const float away : {1.0f, 2.0f, 3.0f}) {
    for (const float side : {-0.4f, 0.0f, 0.4f}) {
      if (heightOver(eye + (ahead + right * side) * away) < least) return false;
    }
  }
  return true;
}

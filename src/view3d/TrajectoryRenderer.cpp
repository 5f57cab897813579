/*
 * Builds a tube around a flight from rings of corners, one ring for each sampled point, with
 * triangles between neighbouring rings. OnWake creates the object that carries the mesh, so it has
 * to run before Show and MakeTrajectory.
 */
#include "view3d/TrajectoryRenderer.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/maths/Math.hpp"
#include "engine/physics/MeshRenderer.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "view3d/BallShapes.hpp"

COMPONENT(TrajectoryRenderer)

void TrajectoryRenderer::OnWake() { _tube = BallShapes::Show(&Object(), "Trajectory", nullptr); }

void TrajectoryRenderer::Show(bool show) { _tube->SetActive(show); }

void TrajectoryRenderer::MakeTrajectory(const BallTrajectoryData& data) {
  const int last = data.BallPosCount() - 1, count = std::min(std::max(mExtractCount, 2), last + 1);
  const int around = std::max(mMeshDensity, 3);
  const auto mesh = Ptr<Mesh>::Make();
  mesh->Name = "Trajectory";
  mesh->SubMeshes.resize(1);
  // Spreads the samples evenly over the flight: with 201 positions and a count of 101, sample 50
  // is position 100.
  const auto at = [&](int i) { return data.GetBallPos(std::clamp(i * last / std::max(count - 1, 1), 0, last)); };
  for (int i = 0; i < count; ++i) {
    // The direction runs from the sample before to the one after; at both ends the point itself
    // stands in for the missing neighbour.
    const Vector3 way = (at(std::min(i + 1, count - 1)) - at(std::max(i - 1, 0))).Normalized();
    const Vector3 right = Cross(Vector3::Up(), way).Normalized(), up = Cross(way, right);
    for (int side = 0; side < around; ++side) {
      const float angle = 2 * Math::Pi * static_cast<float>(side) / static_cast<float>(around);
      const Vector3 out = right * Math::Sin(angle) + up * Math::Cos(angle);
      mesh->Vertices.push_back(at(i) + out * mMeshRadius);
      mesh->Normals.push_back(out);
      if (i == 0) continue;
      const int here = i * around + side, next = i * around + (side + 1) % around;
      // Two triangles close each side. With 6 corners around, side 5 of ring 1 has here 11 and
      // next 6, and joins them to 5 and 0 of ring 0.
      for (const int corner : {here - around, here, next - around, next - around, here, next}) {
        mesh->SubMeshes[0].push_back(corner);
      }
    }
  }
  // The vertices are already positions on the course, so the object itself has to sit at the
  // origin.
  _tube->SetPosition({});
  _tube->Get<MeshFilter>()->Mesh = mesh;
}

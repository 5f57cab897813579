#pragma once

#include "engine/Ptr.hpp"
#include "foundation/JobLoop.hpp"
#include "foundation/SingletonMono.hpp"
#include "sim/BallPhysicModelParabola.hpp"

// The way in to every flight: a real shot at once or spread over frames, a guide as a job in the background. All fly
// with one model, so a new flight ends the one before.
class BallPhysics : public SingletonMono<BallPhysics> {
 public:
  using Swing = Ptr<SwingInfoEx>;
  using Trajectory = Ptr<BallTrajectoryData>;
  using Job = golf::CoroutineLoop3<Swing, Trajectory, golf::JobUpdater>;
  using JobFinish = Job::JobFinish;

  // None while there is no usable physics table.
  BallPhysicModelParabola* CurModel();

  // The whole flight in one call.
  void SyncShot(SwingInfoEx& info, BallTrajectoryData& data);

  // The same in pieces: InitShot, and then StepShot in each frame until it answers true. A piece has so many steps.
  bool InitShot(SwingInfoEx& info, BallTrajectoryData& data);
  bool StepShot(SwingInfoEx& info, BallTrajectoryData& data, int steps);

  // In the coming frames. Of the jobs that wait only the newest is flown. One whose flight another one has ended never
  // finishes.
  void AsyncShot(Swing info, Trajectory data, JobFinish finish);
  void StopAsyncShot(bool runFinish) { mAsyncShot.Stop(runFinish); }

  void OnWake() override;

 private:
  void flyToEnd(SwingInfoEx& info, BallTrajectoryData& data);

  BallPhysicModelParabola _model;
  int _steppedFlight = 0;
  int _jobFlight = 0;
  bool _jobWasEnded = false;  // by another flight
  Job mAsyncShot;
};

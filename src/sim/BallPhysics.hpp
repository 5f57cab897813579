#pragma once

#include <map>

#include "engine/Ptr.hpp"
#include "foundation/JobLoop.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/SimEnums.hpp"

class BallPhysicModelBase;
class BallTrajectoryData;
class SwingInfoEx;

// The way in to every flight: a real shot at once or spread over frames, a guide as a job in the background. All fly
// with one model, so a new flight ends the one before.
class BallPhysics : public SingletonMono<BallPhysics> {
 public:
  using Swing = Ptr<SwingInfoEx>;
  using Trajectory = Ptr<BallTrajectoryData>;
  using Job = golf::CoroutineLoop3<Swing, Trajectory, golf::JobUpdater>;
  using JobFinish = Job::JobFinish;

  BallPhysics();

  // --- Models. Balls fly by the parabola unless another one is chosen.
  // None while there is no usable physics table, or no model of the chosen type.
  BallPhysicModelBase* CurModel() const;
  void SetType(PHYSICS_TYPE type);
  void RegisterModel(Ptr<BallPhysicModelBase> model);  // takes the place of an earlier model of its type
  void UnRegisterModel(PHYSICS_TYPE type);

  // The whole flight in one call.
  void SyncShot(SwingInfoEx& info, BallTrajectoryData& data);

  // SyncShot in pieces: InitShot, and then StepShot in each frame until it answers true. A piece has so many steps.
  bool InitShot(SwingInfoEx& info, BallTrajectoryData& data);
  bool StepShot(SwingInfoEx& info, BallTrajectoryData& data, int steps);

  // In the coming frames. Of the jobs that wait only the newest is flown. One whose flight another one has ended never
  // finishes.
  void AsyncShot(Swing info, Trajectory data, JobFinish finish) { fly(_asyncShot, info, data, finish, true); }
  void StopAsyncShot(bool runFinish) { _asyncShot.Loop.Stop(runFinish); }
  // Beside that, and without a word on the display.
  void AsyncPutting(Swing info, Trajectory data, JobFinish finish) { fly(_asyncPutting, info, data, finish, false); }
  void StopAsyncPutting(bool runFinish) { _asyncPutting.Loop.Stop(runFinish); }

  // Near enough to the middle of the cup to count as in it.
  static bool IsHoleIn(Vector3 position);

  // Both could bend slopes and gravity. They are the same on every device, so they change nothing.
  static constexpr float GetGradientValue(float normalY) { return normalY; }
  static constexpr float GetGravityValue(float gravity) { return gravity; }

  void OnWake() override { SetType(PHYSICS_TYPE::PARABOLA); }

 private:
  // Guides that are flown one after the other.
  struct Guides {
    Job Loop;
    int Flight = 0;
    bool WasEnded = false;  // by another flight
  };
  void start(Guides& guides);
  void fly(Guides& guides, const Swing& info, const Trajectory& data, const JobFinish& finish, bool showsCarry);
  void flyToEnd(SwingInfoEx& info, BallTrajectoryData& data);

  std::map<PHYSICS_TYPE, Ptr<BallPhysicModelBase>> _models;
  PHYSICS_TYPE _curType = PHYSICS_TYPE::COUNT;
  int _steppedFlight = -1;
  Guides _asyncShot;
  Guides _asyncPutting;
};

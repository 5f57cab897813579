#include "sim/BallPhysics.hpp"

#include "engine/Guard.hpp"
#include "engine/Template.hpp"
#include "sim/BallFactors.hpp"
#include "sim/FlightHost.hpp"

COMPONENT(BallPhysics)

namespace {

constexpr std::string_view Guide = "the flight of a guide";

void showCarry(const SwingInfoEx& info) {
  if (info.isLocalPlayer) Host<FlightHost>().ShowCarry(info);
}

}  // namespace

void BallPhysics::OnWake() {
  _model.InitFactor();
  // An error, such as a hole that is gone, ends its job but not the loop that flies the next ones.
  mAsyncShot.Init(
      [this](const Swing& info, const Trajectory& data, golf::JobUpdater&) {
        return CurModel() != nullptr && Guarded(Guide, [&] { _jobFlight = _model.FireInit(*info, *data); });
      },
      [this](const Swing& info, const Trajectory& data, golf::JobUpdater&) {
        bool goesOn = false;
        _jobWasEnded =
            !_model.IsCurrent(_jobFlight) || !Guarded(Guide, [&] { goesOn = _model.FireProcess(*info, *data); });
        return goesOn;
      },
      *this);
}

BallPhysicModelParabola* BallPhysics::CurModel() {
  return BallFactors::Instance().mCurModel != nullptr ? &_model : nullptr;
}

void BallPhysics::flyToEnd(SwingInfoEx& info, BallTrajectoryData& data) {
  while (_model.FireProcess(info, data)) {
  }
}

void BallPhysics::SyncShot(SwingInfoEx& info, BallTrajectoryData& data) {
  if (CurModel() == nullptr) return;
  _model.FireInit(info, data);
  flyToEnd(info, data);
  showCarry(info);
}

bool BallPhysics::InitShot(SwingInfoEx& info, BallTrajectoryData& data) {
  if (CurModel() == nullptr) return false;
  _steppedFlight = _model.FireInit(info, data);
  return true;
}

bool BallPhysics::StepShot(SwingInfoEx& info, BallTrajectoryData& data, int steps) {
  if (!_model.IsCurrent(_steppedFlight)) {
    // Another flight came between two frames: this one starts again, and runs through.
    InitShot(info, data);
    flyToEnd(info, data);
    return true;
  }
  for (int i = 0; i < steps; ++i) {
    if (!_model.FireProcess(info, data)) return true;
  }
  return false;
}

void BallPhysics::AsyncShot(Swing info, Trajectory data, JobFinish finish) {
  mAsyncShot.Start(std::move(info), std::move(data),
                   [this, finish = std::move(finish)](const Swing& info, const Trajectory& data) {
                     if (std::exchange(_jobWasEnded, false)) return;
                     Guarded(Guide, [&] {
                       if (finish) finish(info, data);
                       showCarry(*info);
                     });
                   });
}

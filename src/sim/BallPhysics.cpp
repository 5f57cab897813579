/*
 * Chooses the flight model and runs shots through it: to the end in one call, in pieces, or in two
 * background loops for guides. A flight starts with FireInit and repeats FireProcess until that
 * answers false. Since the model is shared, the number that FireInit returns is kept and checked
 * before later steps, which shows whether another flight has taken over. SetType sets up the
 * loops, so it must run before a guide is started.
 */
#include "sim/BallPhysics.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Guard.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallPhysicModelParabola.hpp"
#include "sim/FlightHost.hpp"
#include "sim/Terrain.hpp"

COMPONENT(BallPhysics)

namespace {

constexpr std::string_view Guide = "the flight of a guide";

void showCarry(const SwingInfoEx& info) {
  if (info.isLocalPlayer) Host<FlightHost>().ShowCarry(info);
}

}  // namespace

BallPhysics::BallPhysics() : _models{{PHYSICS_TYPE::PARABOLA, Ptr<BallPhysicModelParabola>::Make()}} {}

BallPhysicModelBase* BallPhysics::CurModel() const {
  const auto model = _models.find(_curType);
  return model != _models.end() && TheBall().mCurModel != nullptr ? model->second.Get() : nullptr;
}

void BallPhysics::SetType(PHYSICS_TYPE type) {
  _curType = type;
  if (const auto model = _models.find(type); model != _models.end()) model->second->InitFactor();
  // The kept number may come from another model and says nothing about a flight of this one.
  _steppedFlight = -1;
  start(_asyncShot);
  start(_asyncPutting);
}

void BallPhysics::RegisterModel(Ptr<BallPhysicModelBase> model) {
  // Read before the move, after which model must not be used.
  const PHYSICS_TYPE type = model->GetModelType();
  _models[type] = std::move(model);
  _steppedFlight = -1;
}

void BallPhysics::UnRegisterModel(PHYSICS_TYPE type) { _models.erase(type); }

// An error, such as a hole that is gone, ends its job but not the loop that flies the next ones.
void BallPhysics::start(Guides& guides) {
  guides.Loop.Init(
      [this, &guides](const Swing& info, const Trajectory& data, golf::JobUpdater&) {
        BallPhysicModelBase* model = CurModel();
        return model != nullptr && Guarded(Guide, [&] { guides.Flight = model->FireInit(*info, *data); });
      },
      [this, &guides](const Swing& info, const Trajectory& data, golf::JobUpdater&) {
        BallPhysicModelBase* model = CurModel();
        bool goesOn = false;
        // Also set when a step fails, so that fly drops the result. A flight that ends by itself
        // leaves it false, and the finish runs.
        guides.WasEnded = model == nullptr || !model->IsCurrent(guides.Flight) ||
                          !Guarded(Guide, [&] { goesOn = model->FireProcess(*info, *data); });
        return goesOn;
      },
      *this);
}

// Needs a current model; the callers check that first.
void BallPhysics::flyToEnd(SwingInfoEx& info, BallTrajectoryData& data) {
  BallPhysicModelBase& model = *CurModel();
  while (model.FireProcess(info, data)) {
  }
}

void BallPhysics::SyncShot(SwingInfoEx& info, BallTrajectoryData& data) {
  if (CurModel() == nullptr) return;
  CurModel()->FireInit(info, data);
  flyToEnd(info, data);
  showCarry(info);
}

bool BallPhysics::InitShot(SwingInfoEx& info, BallTrajectoryData& data) {
  if (CurModel() == nullptr) return false;
  _steppedFlight = CurModel()->FireInit(info, data);
  return true;
}

bool BallPhysics::StepShot(SwingInfoEx& info, BallTrajectoryData& data, int steps) {
  BallPhysicModelBase* model = CurModel();
  if (model == nullptr) return true;
  if (!model->IsCurrent(_steppedFlight)) {
    // Another flight has used the model between two frames: this one starts again, and runs to its end at once.
    InitShot(info, data);
    flyToEnd(info, data);
    return true;
  }
  for (int i = 0; i < steps; ++i) {
    // With 5 steps and a flight that ends in the third, the answer is true at once and the other
    // two are not run.
    if (!model->FireProcess(info, data)) return true;
  }
  return false;
}

void BallPhysics::fly(Guides& guides, const Swing& info, const Trajectory& data, const JobFinish& finish,
                      bool showsCarry) {
  guides.Loop.Start(info, data, [&guides, finish, showsCarry](const Swing& info, const Trajectory& data) {
    // Reads and clears the mark in one go, so that it does not carry over to the next job.
    if (std::exchange(guides.WasEnded, false)) return;
    Guarded(Guide, [&] {
      if (finish) finish(info, data);
      if (showsCarry) showCarry(*info);
    });
  });
}

bool BallPhysics::IsHoleIn(Vector3 position) {
  return TheTerrain().GetHoleDistance(position) <= 2 * TheBall().BALL_DIAMETER;
}

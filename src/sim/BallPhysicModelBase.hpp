#pragma once

#include <functional>

#include "protocol/BattleEnums.hpp"
#include "protocol/SimEnums.hpp"

class BallTrajectoryData;
class SwingInfoEx;

// A way in which balls fly. A model holds the state of one flight and writes its samples into the caller's record.
class BallPhysicModelBase {
 public:
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;
  // A distance of the player's club of that type, in metres.
  using GetPower = std::function<float(CLUB_TYPE)>;

  virtual ~BallPhysicModelBase() = default;

  virtual PHYSICS_TYPE GetModelType() const = 0;
  // Takes over the physics table of now.
  virtual void InitFactor();

  // Starts a flight and records its first sample. Whatever flew before is over. The answer names the flight.
  virtual int FireInit(SwingInfoEx& info, BallTrajectoryData& data) = 0;
  // One step; false when the flight has ended.
  virtual bool FireProcess(SwingInfoEx& info, BallTrajectoryData& data) = 0;
  bool IsCurrent(int flight) const { return flight == _flight; }

  // --- The search for club, angles and speed that carry a ball to the aimed point. It flies nothing.
  // While the player aims: chooses the club too.
  virtual void FindSwingSpeedSync(SwingInfoEx&, const GetPower& /*minPower*/, const GetPower& /*maxPower*/) {}
  // For a swing made on the gauge, up to what the drag gives the club.
  virtual void MakeShotSwingSpeedSync(SwingInfoEx&, const GetPower& /*maxPower*/, bool /*critical*/) {}
  // The speed that carries the ball exactly there with the record's angles.
  virtual void CalSwingSpeed(SwingInfoEx&) {}

 protected:
  int _flight = 0;
};

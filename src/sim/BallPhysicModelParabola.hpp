#pragma once

#include <array>
#include <vector>

#include "sim/BallPhysicModelBase.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/TerrainModelBase.hpp"

// The flight of a ball: a parabola under gravity, bent by wind and curl up to the first bounce; then bounces, rolling
// and rest. Every player's device flies every shot again and must get the same bits: each formula is evaluated in the
// order in which it is written.
class BallPhysicModelParabola : public BallPhysicModelBase {
 public:
  using TERRAIN_TYPE = PinewickRTNetClass::TERRAIN_TYPE;
  using TERRAIN_GROUP = PinewickRTNetClass::TERRAIN_GROUP;
  using OBJECT_TYPE = PinewickRTNetClass::OBJECT_TYPE;

  PHYSICS_TYPE GetModelType() const override { return PHYSICS_TYPE::PARABOLA; }
  int FireInit(SwingInfoEx& info, BallTrajectoryData& data) override;
  bool FireProcess(SwingInfoEx& info, BallTrajectoryData& data) override;
  void FindSwingSpeedSync(SwingInfoEx& info, const GetPower& minPower, const GetPower& maxPower) override;
  void MakeShotSwingSpeedSync(SwingInfoEx& info, const GetPower& maxPower, bool critical) override;
  void CalSwingSpeed(SwingInfoEx& info) override;

  // --- Why the flight that was last recorded in `data` would end now
  bool StopTooMuchLong(const BallTrajectoryData& data) const;  // the ball bounces without end, or crawls
  bool StopAtCarry(const BallTrajectoryData& data) const;      // the ball has met something
  bool StopAtMaxBound(const BallTrajectoryData& data) const;   // the ball rests, or the record is full
  bool StopAfterHoleBottomCollission(const BallTrajectoryData& data) const;
  bool StopAtRun(const BallTrajectoryData& data) const;  // either of the last two
  // The ball rolls without moving. This also reports it: the flight's own rules should have ended it before.
  bool StopAtSamePosition(BallTrajectoryData& data) const;

 private:
  // What a step meets on its way.
  struct Contact {
    BOUND_RESULT Bound = BOUND_RESULT::NOTHING;
    SurfaceInfo Surface;
    HOLE_TERRAIN_TYPE Hole = HOLE_TERRAIN_TYPE::NONE;
    const ColliderObject* Object = nullptr;  // also one that doesn't count
    bool HoleUpperEscape = false;
  };
  // The way that a step plans to go.
  struct Way {
    explicit Way(Vector3 move) : Move(move), Length(move.Magnitude()), Direction(move.Normalized()) {}
    Vector3 Move;
    float Length;
    Vector3 Direction;
  };
  using Hits = std::array<RaycastHit, 3>;

  // Launch and flight
  void launch(BallTrajectoryData& data);
  float stepLength(const SwingInfoEx& info) const;
  void fly(BallTrajectoryData& data, float& time);
  void stayAboveGround();
  Vector3 planFlight(const BallTrajectoryData& data, float time);
  Contact findCollisionFly(const BallTrajectoryData& data, Vector3& move, float& time);
  bool isHoleUpperEscape(const BallTrajectoryData& data, Vector3 pos, TERRAIN_TYPE type) const;
  void record(BallTrajectoryData& data, float time);
  bool goesOn(const SwingInfoEx& info, BallTrajectoryData& data) const;

  // Shared by flying and rolling
  void meet(const Contact& contact);
  void fadeSpin(float leftAfterSecond, float time);
  void findObject(const BallTrajectoryData& data, const Way& way, float& distance, Contact& contact);
  void shorten(const Way& way, float distance, Vector3& move, float& time) const;

  // Bounces
  BALL_STATE boundTerrain(const BallTrajectoryData& data, TERRAIN_TYPE type, bool holeUpperEscape);
  BALL_STATE boundObject(const BallTrajectoryData& data, const ColliderObject& object);
  Vector2 topSpinBoundFactor(const BallTrajectoryData& data, Vector2 factor, Vector2 change) const;
  Vector3 topSpinBound(Vector3 normal, float effect, Vector3 velocity, Vector3& push) const;
  BALL_STATE rebound(Vector3 normal, Vector3 spinChange);

  // Rolling
  void roll(BallTrajectoryData& data, float& time);
  Vector3 planRoll(float time, Vector3& velocity);
  void addFriction(Vector3 velocity, float time);
  void addSlope();
  void addSpin();
  void addCupLip(Vector3 velocity);
  Contact findCollisionRoll(const BallTrajectoryData& data, Vector3& move, float& time);
  bool takesOff(Vector3 normalBefore) const;
  void followGround();
  bool comesToRest(const BallTrajectoryData& data) const;
  void touchWhileRolling(const BallTrajectoryData& data, const Contact& contact);

  // Search
  const std::vector<CLUB_TYPE>* findClub(SwingInfoEx& info, const GetPower& minPower, const GetPower& maxPower);
  void preferNearerClub(SwingInfoEx& info, const std::vector<CLUB_TYPE>& clubs, float target, const GetPower& minPower,
                        const GetPower& maxPower);

  BALL_STATE _curBallState = BALL_STATE::STOP;
  Vector3 _curPos;
  Vector3 _curVel;
  Vector3 _curAccBall;
  Vector3 _curSpin;
  Vector3 _initWind;
  Vector3 _initSideAcc;
  float _tSpin = 0;
  float _sSpin = 0;

  // The latest contact, or what lies under the ball
  BOUND_RESULT _curBound = BOUND_RESULT::NOTHING;
  Vector3 _curNormal;
  float _curTerrainHeight = 0;
  TERRAIN_TYPE _curTerrainType{};
  TERRAIN_GROUP _curTerrainGroup{};
  OBJECT_TYPE _curObjectType{};
  HOLE_TERRAIN_TYPE _curHoleTerrain = HOLE_TERRAIN_TYPE::NONE;

  // What has happened in this flight
  bool _nearCup = false;  // at the start of the step
  int _lastTreeBoundIndex = 0;
  bool _holeBottomBound = false;
  bool _holeUpperBoundEscape = false;
  bool _waterBound = false;

  // The last answer of a costly sum that most steps ask in the same way.
  struct Fading {
    float LeftAfterSecond = 0, Time = 0, Left = 0;
  } _fading;
  Hits _groundHits;
  Hits _objectHits;
};

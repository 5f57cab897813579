#pragma once

#include <array>
#include <cstdint>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "engine/Signal.hpp"
#include "engine/maths/Geometry.hpp"
#include "protocol/SimEnums.hpp"
#include "sim/SwingInfoEx.hpp"

enum class FlightError : std::uint8_t;

// One flight: a sample of the ball for every slice of time (`BallFactors::TIME_DELTA_MIN`), the list of its bounces,
// and the swing that it was made from. Made once and used again for every flight of its owner. Metres, milliseconds,
// revolutions per millisecond.
class BallTrajectoryData {
 public:
  using TERRAIN_TYPE = PinewickRTNetClass::TERRAIN_TYPE;
  using OBJECT_TYPE = PinewickRTNetClass::OBJECT_TYPE;
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;

  static constexpr int MAX_POS = 1000;
  static constexpr int MAX_POS_INDEX = MAX_POS - 1;
  static constexpr int REPORT_MAX_POS = 700;  // a flight this long is worth a report

  struct Sample {
    BALL_STATE State = BALL_STATE::ROLL;
    TERRAIN_TYPE Terrain = TERRAIN_TYPE::TEE;
    OBJECT_TYPE Object = OBJECT_TYPE::TREE;
    BOUND_RESULT Bound = BOUND_RESULT::NOTHING;
    Vector3 Pos;  // of the ball's centre
    Vector3 Spin;
    Vector3 Velocity;
    Vector3 Normal;
    float TerrainHeight = 0;
  };

  // --- Recording
  void Clear();
  // Records one step of the model. A step longer than a slice becomes several samples on the straight way to its end.
  void AddTrajectory(const Sample& end, float deltaTime);
  // Says of a flight that was cut off in the air that the ball is lost.
  void OnOverflow();

  SwingInfoEx swingInfo;
  void CopySwingInfoEx(const SwingInfoEx& info);
  void CopySwingInfo(const PinewickRTNetClass::SwingInfo& info);
  void SetClubType(CLUB_TYPE type);
  [[nodiscard]] Subscription WhenSetClubType(std::function<void(const CLUB_TYPE&)> handler) {
    return _whenChangeClubType.Subscribe(std::move(handler));
  }

  // --- Errors of the flight, each told to the log server once
  bool AleadySendError(FlightError error) const { return mErrorReport.contains(error); }
  void SendError(FlightError error, const std::string& comment);
  std::set<FlightError> mErrorReport;

  // --- Samples; those from BallPosCount on are left from earlier flights
  int BallPosCount() const { return mBallPosCount; }
  std::array<Vector3, MAX_POS> mBallPos{};
  std::array<Vector3, MAX_POS> mBallRotation{};
  std::array<Vector3, MAX_POS> mBallVel{};
  std::array<Vector3, MAX_POS> mTerrainNormal{};
  std::array<float, MAX_POS> mTerrainHeight{};
  std::array<float, MAX_POS> mMoveLength{};  // path length since the start
  std::array<BALL_STATE, MAX_POS> mBallState{};
  std::array<TERRAIN_TYPE, MAX_POS> mBallTerrainType{};
  int mBallPosCount = 0;

  // --- Bounces, in order of time
  std::vector<int> mBallBoundIndex;       // the sample of each bounce
  std::vector<float> mBallBoundTimeRate;  // when in the slice of that sample
  std::vector<BOUND_RESULT> mBallBoundState;
  std::vector<OBJECT_TYPE> mBallBoundObject;
  std::vector<int> mGuideBoundIndex;  // samples of the bounces that count for a guide
  int mFirstRollIndex = -1;

  int mTopIndex = -1;
  Vector3 mTopPos = -Everywhere;
  Vector3 minValue = Everywhere;
  Vector3 maxValue = -Everywhere;
  int mMinHoleDistanceIndex = 0;
  float mMinHoleDistance = 0;

  // --- Counters of the stop rules
  int mRollTooSlowCount = 0;
  int mRollTooSlowBreakCount = 0;
  int mBoundObjectTooSlowCount = 0;
  int mSamePositionCount = 0;

  // --- Where a putting guide crosses the plane behind the cup
  Plane mHolecupPlane;
  bool mHolecupIntersection = false;
  int mHolecupIntersectionIndex = 0;
  Vector3 mHoleCupPlaneIntersectionPos;

  // --- Places and distances
  Vector3 StartPos() const { return mBallPosCount > 0 ? mBallPos[0] : Vector3{}; }
  Vector3 ResultPos() const { return mBallPosCount > 0 ? mBallPos[mBallPosCount - 1] : Vector3{}; }
  Vector3 CarryPos() const { return HaveBound() ? mBallPos[mBallBoundIndex[0]] : StartPos(); }
  float Distance() const { return ::Distance(StartPos(), ResultPos()); }
  float CarryDistance() const { return ::Distance(StartPos(), CarryPos()); }
  float DistanceToHole() const;
  float MoveTime() const;  // seconds
  bool HitHolecup() const;
  // The last sample when the index is outside the flight.
  Vector3 GetBallPos(int index) const;
  // Between two samples.
  Vector3 GetBallPos(float index) const;
  Vector3 GetBallPosFromFrame(float realFrame, float& height, Vector3& normal) const;
  Vector3 GetVelocity(int index) const;
  // `offset` as seen by somebody who looks along the flight.
  Vector3 GetOffsetPos(int index, Vector3 offset) const;
  // How far the ball turns between two points of the playback, in revolutions.
  Vector3 CalRotate(float preFrame, float frame) const;
  int BeforeLastMoveIndex() const { return mBallPosCount - 2; }
  int GetIndex(golf::CAMERA_TIME_OFFSET_TYPE type, float offset, int curIndex) const;

  // --- Surfaces and the end
  TERRAIN_TYPE GetTerrainType(float index) const;
  TERRAIN_TYPE ResultTerrainType() const;
  TERRAIN_TYPE CarryType() const;
  bool IsHoleIn() const;
  bool IsOverflow() const { return mBallPosCount > MAX_POS_INDEX; }
  bool IsOverflowHoleInPos() const;
  bool IsObjectOB() const;
  bool IsOB() const;
  bool IsHazardStop() const;
  bool IsTooSlowRoll() const;
  bool IsTooSlowObjectBound() const;
  bool IsTooSlow() const;
  bool OverMaxTerrainBound() const;

  // --- Bounces and rolling. Without one, the index is the sample count.
  bool HaveBound() const { return !mBallBoundIndex.empty(); }
  int GetFirstBoundIndex() const { return HaveBound() ? mBallBoundIndex.front() : mBallPosCount; }
  int GetLastBoundIndex() const { return HaveBound() ? mBallBoundIndex.back() : mBallPosCount; }
  int GetFirstObjectBoundIndex() const;
  // Bounces counted from 1.
  BOUND_RESULT GetBoundType(int boundCount) const;
  OBJECT_TYPE GetBoundObject(int boundCount) const;
  Vector3 GetBoundPos(int boundCount) const;
  // Counted from 0.
  float BoundDeltaRate(int boundCount) const;
  // The sample of the latest bounce in (preFrame, curFrame], with its number from 1; -1 and 0 when there is none.
  int FindBoundIndex(int preFrame, int curFrame, int& boundCount) const;
  int IsBoundIndex(int frame) const;  // place of a bounce in the list, or -1
  bool HasRoll() const { return mFirstRollIndex >= 0; }
  int GetFirstRollIndex() const { return HasRoll() ? mFirstRollIndex : mBallPosCount; }
  bool IsStartRoll(int index) const { return HasRoll() && index >= mFirstRollIndex; }

  // --- Guides. A rate counts bounces: 2.5 is half-way between the second and the third.
  float GuideRate() const;
  float mGuideRate = 2.5f;
  float GetMoveRate(int index) const;
  int GetRateIndex(float rate, const std::vector<int>& boundIndex, bool forceFullRollGuide) const;
  int GetCeilBoundIndex(float rate, const std::vector<int>& boundIndex) const;
  void ExtractGuideBound();
  // The line of a guide: a point every `interval` seconds and at every bounce, at most limitCount intervals when that
  // is above 0. Returns the interval that was used.
  float ExtractTrajectory(std::vector<Vector3>& points, float interval, float maxRate, int limitCount);
  // Spreads up to `count` places over the flight, with their surfaces; on request each bounce is among them. Returns
  // how many there are, or -1 when they don't fit.
  int ExtractTrajectory(int count, bool forceIncludeBound, std::span<Vector3> pos, std::span<TERRAIN_TYPE> types) const;
  // For logs: how far the ball went through the air, from bounce to bounce and rolling.
  std::string PhysicLog() const;

 private:
  static constexpr Vector3 Everywhere{3.4028235e38f, 3.4028235e38f, 3.4028235e38f};

  void record(const Sample& sample);
  void recordExtent(Vector3 pos);
  void recordCupPlane(Vector3 pos, float length);
  void countSlow(const Sample& sample);

  Signal<CLUB_TYPE> _whenChangeClubType;
};

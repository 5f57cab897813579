#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/maths/Vector.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/battle/GolfData.hpp"
#include "protocol/battle/SwingInfo.hpp"

namespace PinewickRTNetClass {

// Where a camera state's camera stands.
struct CameraSync : PacketOf<GOLF_DATA_ID::CAMERA_SYNC, GolfData> {
  Vector3 mPos;
  Vector3 mRotate;  // Euler angles
  float mFov = 0;
  float mNear = 0;
  float mFar = 0;
  CAMERA_STATE mCamera{};

  FIELDS_OF(GolfData, mPos, mRotate, mFov, mNear, mFar, mCamera)
};

struct CameraStateAimEnter : PacketOf<GOLF_DATA_ID::CAMERA_AIM_ENTER, GolfData> {
  Vector3 mSrc;  // the ball
  Vector3 mDst;  // the aim
  CLUB_TYPE mClub{};

  FIELDS_OF(GolfData, mSrc, mDst, mClub)
};

struct CameraStateAimSecondEnter : PacketOf<GOLF_DATA_ID::CAMERA_AIM_SECOND_ENTER, CameraStateAimEnter> {
  Maybe<CameraSync> mSync;

  FIELDS_OF(CameraStateAimEnter, mSync)
};

struct CameraStateAimBeginDrag : PacketOf<GOLF_DATA_ID::CAMERA_AIM_SECOND_BEGIN_DRAG, GolfData> {
  DRAG_STATE state{};

  FIELDS_OF(GolfData, state)
};

// This one and the next have each other's id as their key.
struct CameraStateAimDrag : PacketOf<GOLF_DATA_ID::CAMERA_AIM_SECOND_DRAG, GolfData> {
  static constexpr int UnionKey = 6;

  DRAG_STATE state{};
  Vector3 srcPos;  // the ball; the camera when the drag pans
  Vector3 destPos;
  CLUB_TYPE clubType{};

  FIELDS_OF(GolfData, state, srcPos, destPos, clubType)
};

struct CameraStateAimEndDrag : PacketOf<GOLF_DATA_ID::CAMERA_AIM_SECOND_END_DRAG, GolfData> {
  static constexpr int UnionKey = 5;
};

struct CameraStateAimPinch : PacketOf<GOLF_DATA_ID::CAMERA_AIM_SECOND_PINCH, GolfData> {
  Vector3 move;  // new position of the camera

  FIELDS_OF(GolfData, move)
};

struct CameraStateAimRotate : PacketOf<GOLF_DATA_ID::CAMERA_AIM_SECOND_ROTATE, GolfData> {
  Vector3 euler;
  Vector3 touch;    // the point to turn about
  float angle = 0;  // degrees, about the upright axis

  FIELDS_OF(GolfData, euler, touch, angle)
};

struct CameraStateImpactEnter : PacketOf<GOLF_DATA_ID::CAMERA_IMPACT_ENTER, GolfData> {
  CAMERA_STATE mCamreaState{};
  Ptr<SwingInfo> Data;
  Maybe<std::vector<Vector3>> Points;  // the guide, a point every 1/30 s

  FIELDS_OF(GolfData, mCamreaState, Data, Points)
};

struct CameraStateImpactExit : PacketOf<GOLF_DATA_ID::CAMERA_IMPACT_EXIT, GolfData> {
  Vector3 mSrc;
  Vector3 mDst;
  CLUB_TYPE mClub{};
  CAMERA_STATE mCamreaState{};

  FIELDS_OF(GolfData, mSrc, mDst, mClub, mCamreaState)
};

struct CameraStateImpactBeginDrag : PacketOf<GOLF_DATA_ID::CAMERA_IMPACT_BEGIN_DRAG, GolfData> {
  DRAG_STATE mDragState{};
  CAMERA_STATE mCamreaState{};
  float mArrowAngle = 0;
  std::uint8_t ShotCount = 0;  // 255: the sender knows no player
  std::int32_t HoleNo = 0;     // 0: no room

  FIELDS_OF(GolfData, mDragState, mCamreaState, mArrowAngle, ShotCount, HoleNo)
};

struct CameraStateImpactDrag : PacketOf<GOLF_DATA_ID::CAMERA_IMPACT_DRAG, GolfData> {
  DRAG_STATE mDragState{};
  bool mCast = false;    // letting go now cancels the shot
  bool mDraged = false;  // the dragged ball was visible on release
  float mPower = 0;
  float mCurlAngle = 0;
  float mArrowAngle = 0;
  float mArrowAngleClamped = 0;
  Vector3 mDragBall;
  CAMERA_STATE mCamreaState{};
  float mDragRate = 0;

  FIELDS_OF(GolfData, mDragState, mCast, mDraged, mPower, mCurlAngle, mArrowAngle, mArrowAngleClamped, mDragBall,
            mCamreaState, mDragRate)
};

// Receivers see from mCast and mPower whether the shot was cancelled, not from mIsCancel.
struct CameraStateImpactEndDrag : PacketOf<GOLF_DATA_ID::CAMERA_IMPACT_END_DRAG, CameraStateImpactDrag> {
  bool mIsCancel = false;
  std::uint8_t ShotCount = 0;
  std::int32_t HoleNo = 0;

  FIELDS_OF(CameraStateImpactDrag, mIsCancel, ShotCount, HoleNo)
};

struct CameraStatePuttingEnter : PacketOf<GOLF_DATA_ID::CAMERA_PUTTING_ENTER, GolfData> {
  Vector3 mSrc;
  CLUB_TYPE mClub{};

  FIELDS_OF(GolfData, mSrc, mClub)
};

struct CameraStatePuttingExit : PacketOf<GOLF_DATA_ID::CAMERA_PUTTING_EXIT, GolfData> {
  Vector3 mSrc;
  Vector3 mDst;
  CLUB_TYPE mClub{};
  CAMERA_STATE mCamreaState{};

  FIELDS_OF(GolfData, mSrc, mDst, mClub, mCamreaState)
};

struct CameraStatePuttingBeginDrag : PacketOf<GOLF_DATA_ID::CAMERA_PUTTING_BEGIN_DRAG, GolfData> {
  DRAG_STATE mDragState{};
  float mArrowAngle = 0;
  std::uint8_t ShotCount = 0;  // 255: the sender knows no player
  std::int32_t HoleNo = 0;     // 0: no room

  FIELDS_OF(GolfData, mDragState, mArrowAngle, ShotCount, HoleNo)
};

struct CameraStatePuttingDrag : PacketOf<GOLF_DATA_ID::CAMERA_PUTTING_DRAG, GolfData> {
  DRAG_STATE mDragState{};
  bool mCast = false;
  bool mDraged = false;
  float mPower = 0;
  float mCurlAngle = 0;
  float mArrowAngle = 0;
  Vector3 mDragBall;
  CAMERA_STATE mCamreaState{};
  Maybe<std::vector<Vector3>> Points;  // ball and predicted stop, in updates of the guide

  FIELDS_OF(GolfData, mDragState, mCast, mDraged, mPower, mCurlAngle, mArrowAngle, mDragBall, mCamreaState, Points)
};

// Has the members of the impact drag, not of the putting drag. Here mIsCancel counts.
struct CameraStatePuttingEndDrag : PacketOf<GOLF_DATA_ID::CAMERA_PUTTING_END_DRAG, CameraStateImpactDrag> {
  bool mIsCancel = false;
  std::uint8_t ShotCount = 0;
  std::int32_t HoleNo = 0;

  FIELDS_OF(CameraStateImpactDrag, mIsCancel, ShotCount, HoleNo)
};

// The carry was computed anew.
struct CameraStateAimDragUpdate : PacketOf<GOLF_DATA_ID::CAMERA_AIM_DRAG_UPDATE, GolfData> {
  Ptr<SwingInfo> Data;
  Maybe<std::vector<Vector3>> Points;  // as in CameraStateImpactEnter

  FIELDS_OF(GolfData, Data, Points)
};

struct SpinControl : PacketOf<GOLF_DATA_ID::SPIN_CONTROL, GolfData> {
  bool mOpenDialog = false;
  Vector3 mBallAngle;  // the spin point

  FIELDS_OF(GolfData, mOpenDialog, mBallAngle)
};

struct ChangeBall : PacketOf<GOLF_DATA_ID::SELECT_BALL, GolfData> {
  bool mOpenDialog = false;
  std::int64_t mSelectBallID = 0;

  FIELDS_OF(GolfData, mOpenDialog, mSelectBallID)
};

struct EquipBall : PacketOf<GOLF_DATA_ID::EQUIP_BALL, GolfData> {
  std::int64_t mBallID = 0;

  FIELDS_OF(GolfData, mBallID)
};

struct ChangeBag : PacketOf<GOLF_DATA_ID::SELECT_BAG, GolfData> {
  bool mOpenDialog = false;
  std::int32_t mSelectBagID = 0;

  FIELDS_OF(GolfData, mOpenDialog, mSelectBagID)
};

struct EquipBag : PacketOf<GOLF_DATA_ID::EQUIP_BAG, GolfData> {
  std::int32_t mBagID = 0;

  FIELDS_OF(GolfData, mBagID)
};

// A long shot's guide can be too much for one frame. This is a copy whose guide ends earlier, by at least so many
// bytes; nothing for a packet without a guide of that length.
Ptr<GolfDataBase> WithShorterGuide(const Ptr<GolfDataBase>& packet, std::size_t bytes);

}  // namespace PinewickRTNetClass

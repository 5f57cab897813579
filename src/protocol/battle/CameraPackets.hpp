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
struct CameraSync : PacketOf<1, GolfData> {
  Vector3 mPos;
  Vector3 mRotate;  // Euler angles
  float mFov = 0;
  float mNear = 0;
  float mFar = 0;
  CAMERA_STATE mCamera{};

  FIELDS_OF(GolfData, mPos, mRotate, mFov, mNear, mFar, mCamera)
};

struct CameraStateAimEnter : PacketOf<2, GolfData> {
  Vector3 mSrc;  // the ball
  Vector3 mDst;  // the aim
  CLUB_TYPE mClub{};

  FIELDS_OF(GolfData, mSrc, mDst, mClub)
};

struct CameraStateAimSecondEnter : PacketOf<3, CameraStateAimEnter> {
  Maybe<CameraSync> mSync;

  FIELDS_OF(CameraStateAimEnter, mSync)
};

struct CameraStateAimBeginDrag : PacketOf<4, GolfData> {
  DRAG_STATE state{};

  FIELDS_OF(GolfData, state)
};

// This one and the next have each other's id as their key.
struct CameraStateAimDrag : PacketOf<5, GolfData> {
  static constexpr int UnionKey = 6;

  DRAG_STATE state{};
  Vector3 srcPos;  // the ball; the camera when the drag pans
  Vector3 destPos;
  CLUB_TYPE clubType{};

  FIELDS_OF(GolfData, state, srcPos, destPos, clubType)
};

struct CameraStateAimEndDrag : PacketOf<6, GolfData> {
  static constexpr int UnionKey = 5;
};

struct CameraStateAimPinch : PacketOf<7, GolfData> {
  Vector3 move;  // new position of the camera

  FIELDS_OF(GolfData, move)
};

struct CameraStateAimRotate : PacketOf<8, GolfData> {
  Vector3 euler;
  Vector3 touch;    // the point to turn about
  float angle = 0;  // degrees, about the upright axis

  FIELDS_OF(GolfData, euler, touch, angle)
};

struct CameraStateImpactEnter : PacketOf<9, GolfData> {
  CAMERA_STATE mCamreaState{};
  Ptr<SwingInfo> Data;
  Maybe<std::vector<Vector3>> Points;  // the guide, a point every 1/30 s

  FIELDS_OF(GolfData, mCamreaState, Data, Points)
};

struct CameraStateImpactExit : PacketOf<10, GolfData> {
  Vector3 mSrc;
  Vector3 mDst;
  CLUB_TYPE mClub{};
  CAMERA_STATE mCamreaState{};

  FIELDS_OF(GolfData, mSrc, mDst, mClub, mCamreaState)
};

struct CameraStateImpactBeginDrag : PacketOf<11, GolfData> {
  DRAG_STATE mDragState{};
  CAMERA_STATE mCamreaState{};
  float mArrowAngle = 0;
  std::uint8_t ShotCount = 0;  // 255: the sender knows no player
  std::int32_t HoleNo = 0;     // 0: no room

  FIELDS_OF(GolfData, mDragState, mCamreaState, mArrowAngle, ShotCount, HoleNo)
};

struct CameraStateImpactDrag : PacketOf<12, GolfData> {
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
struct CameraStateImpactEndDrag : PacketOf<13, CameraStateImpactDrag> {
  bool mIsCancel = false;
  std::uint8_t ShotCount = 0;
  std::int32_t HoleNo = 0;

  FIELDS_OF(CameraStateImpactDrag, mIsCancel, ShotCount, HoleNo)
};

struct CameraStatePuttingEnter : PacketOf<14, GolfData> {
  Vector3 mSrc;
  CLUB_TYPE mClub{};

  FIELDS_OF(GolfData, mSrc, mClub)
};

struct CameraStatePuttingExit : PacketOf<15, GolfData> {
  Vector3 mSrc;
  Vector3 mDst;
  CLUB_TYPE mClub{};
  CAMERA_STATE mCamreaState{};

  FIELDS_OF(GolfData, mSrc, mDst, mClub, mCamreaState)
};

struct CameraStatePuttingBeginDrag : PacketOf<16, GolfData> {
  DRAG_STATE mDragState{};
  float mArrowAngle = 0;
  std::uint8_t ShotCount = 0;  // 255: the sender knows no player
  std::int32_t HoleNo = 0;     // 0: no room

  FIELDS_OF(GolfData, mDragState, mArrowAngle, ShotCount, HoleNo)
};

struct CameraStatePuttingDrag : PacketOf<17, GolfData> {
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
struct CameraStatePuttingEndDrag : PacketOf<18, CameraStateImpactDrag> {
  bool mIsCancel = false;
  std::uint8_t ShotCount = 0;
  std::int32_t HoleNo = 0;

  FIELDS_OF(CameraStateImpactDrag, mIsCancel, ShotCount, HoleNo)
};

// The carry was computed anew.
struct CameraStateAimDragUpdate : PacketOf<19, GolfData> {
  Ptr<SwingInfo> Data;
  Maybe<std::vector<Vector3>> Points;  // as in CameraStateImpactEnter

  FIELDS_OF(GolfData, Data, Points)
};

struct SpinControl : PacketOf<20, GolfData> {
  bool mOpenDialog = false;
  Vector3 mBallAngle;  // the spin point

  FIELDS_OF(GolfData, mOpenDialog, mBallAngle)
};

struct ChangeBall : PacketOf<21, GolfData> {
  bool mOpenDialog = false;
  std::int64_t mSelectBallID = 0;

  FIELDS_OF(GolfData, mOpenDialog, mSelectBallID)
};

struct EquipBall : PacketOf<22, GolfData> {
  std::int64_t mBallID = 0;

  FIELDS_OF(GolfData, mBallID)
};

struct ChangeBag : PacketOf<23, GolfData> {
  bool mOpenDialog = false;
  std::int32_t mSelectBagID = 0;

  FIELDS_OF(GolfData, mOpenDialog, mSelectBagID)
};

struct EquipBag : PacketOf<24, GolfData> {
  std::int32_t mBagID = 0;

  FIELDS_OF(GolfData, mBagID)
};

// A long shot's guide can be too much for one frame. This is a copy whose guide ends earlier, by at least so many
// bytes; nothing for a packet without a guide of that length.
Ptr<GolfDataBase> WithShorterGuide(const Ptr<GolfDataBase>& packet, std::size_t bytes);

}  // namespace PinewickRTNetClass

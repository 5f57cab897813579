#pragma once

#include <cstdint>
#include <map>

#include "engine/Signal.hpp"
#include "engine/maths/Vector.hpp"
#include "match/CurrentCameraSync.hpp"
#include "protocol/ClubAbility.hpp"
#include "tables/rows/Clubs.hpp"

// One participant of the match.
class Player {
 public:
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;
  using CAMERA_STATE = PinewickRTNetClass::CAMERA_STATE;

  std::int64_t UserUID = 0;
  std::int32_t ShotCount = 0;  // on this hole
  bool HoleOut = false;
  bool mConnected = true;
  Vector3 CurPos;  // of the ball
  CAMERA_STATE mCameraState = CAMERA_STATE::WAIT_INIT;
  std::int32_t currentSelectedBallId = 0;
  Property<std::int32_t> WhenChangedEquipIndex;  // the bag in use; 0 for none

  bool IsAim() const { return mCameraState == CAMERA_STATE::AIM || mCameraState == CAMERA_STATE::AIM_SECOND; }
  bool IsDragCamera() const;

  // --- Packets of this player that wait for the view that shows them
  CurrentCameraSync mCurrentCameraSync;
  void PushBackPacket(const golf::PacketQueue::Packet& packet) { _packets.Enqueue(packet); }
  golf::PacketQueue::Packet PeekFrontPacket() const { return _packets.Peek(); }
  golf::PacketQueue::Packet PopFrontPacket() { return _packets.Dequeue(); }
  void ProcessPacket(const golf::PacketQueue::Packet& packet);

  // --- Clubs
  std::map<CLUB_TYPE, golf::TbClubStatus> mClubs;  // in the bag
  // None when there is no club of that type.
  const golf::TbClubStatus* GetClubStatus(CLUB_TYPE type) const;
  std::int32_t GetInvenClubIdx(CLUB_TYPE type) const;
  float GetClubTotalAbility(CLUB_TYPE type, CLUB_ABIL_TYPE ability) const;
  float GetClubFittingOption(CLUB_TYPE, CLUB_ABIL_TYPE) const { return 0; }
  float GetClubTotalMaxDistance(CLUB_TYPE type) const;
  float GetClubTotalMinDistance(CLUB_TYPE type) const;
  Color GetClubGradeColor(CLUB_TYPE) const { return {0, 0, 0, 1}; }

 private:
  golf::PacketQueue _packets;
};

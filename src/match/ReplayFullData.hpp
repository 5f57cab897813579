#pragma once

#include <cstdint>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "protocol/battle/GolfData.hpp"
#include "tables/Table.hpp"

namespace PinewickRTNetClass {
struct CameraStateAimEnter;
struct NtEnterRoomPlayer;
struct NtPlayComplete;
struct NtSetupShot;
struct NtTakeShotComplete;
struct RsGameRoomInfo;
}  // namespace PinewickRTNetClass

namespace golf {

// A shot of this device's player, with every packet that he sent or received for it.
struct ReplayFullShotData {
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;

  Maybe<std::vector<Packet>> mPackets;
  std::int32_t mStartBallID = 0;  // in play when the shot was set up, like the bag
  std::int32_t mStartBagID = 0;
  Ptr<PinewickRTNetClass::NtTakeShotComplete> mTakeShotComplete;
  Ptr<PinewickRTNetClass::NtSetupShot> mNtSetupShot;
  Ptr<PinewickRTNetClass::CameraStateAimEnter> mAimEnter;
  FIELDS(mPackets, mStartBallID, mStartBagID, mTakeShotComplete, mNtSetupShot, mAimEnter)

  void Record(const Packet& packet);
  std::int32_t Number() const;  // from 1
  bool IsHoleIn() const;
  // Whether the shot can be shown. One that went in also needs the referee's word, or its flight has no end.
  bool CanPlay() const;
};

// The hole of a round.
struct ReplayFullRoundData {
  using Packet = ReplayFullShotData::Packet;

  // The player's ball and bag for a shot.
  struct Equipment {
    std::int32_t Ball = 0;
    std::int32_t Bag = 0;
  };

  Maybe<OrderedMap<std::int32_t, Ptr<ReplayFullShotData>>> mShotRecords;  // the finished ones, from 1
  Ptr<PinewickRTNetClass::RsGameRoomInfo> mRoomInfo;
  Ptr<PinewickRTNetClass::NtEnterRoomPlayer> mPlayerInfo;
  Ptr<ReplayFullShotData> mCurShotRecord;
  Ptr<PinewickRTNetClass::NtPlayComplete> mPlayComplete;
  FIELDS(mShotRecords, mRoomInfo, mPlayerInfo, mCurShotRecord, mPlayComplete)

  // Records a packet that the match has dealt with. False for a shot that is recorded already; it is left out.
  bool RecvPacket(const Packet& packet, std::int64_t player, Equipment equipment, bool isRestored);
  void SendPacket(const Packet& packet);

  Ptr<ReplayFullShotData> Shot(std::int32_t number) const { return FindRow(mShotRecords.OrEmpty(), number); }
  std::int32_t Par() const;
  bool CanPlay() const { return mRoomInfo && mPlayComplete && mPlayerInfo; }

 private:
  void takeRoom(const PinewickRTNetClass::RsGameRoomInfo& room, std::int64_t player);
  bool beginShot(const PinewickRTNetClass::NtSetupShot& setup, Equipment equipment, bool isRestored);
  void finishShot();
};

}  // namespace golf

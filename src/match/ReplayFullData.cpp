/*
 * Sorts the packets of one player into shots, and the shots into the record of a hole. RecvPacket
 * takes what the match received and SendPacket what the player sent; both add to mCurShotRecord.
 * An NtSetupShot opens a new shot and files the one before it, and NtPlayComplete files the last.
 * Between those two points there is a shot in hand; outside them only the room and the player's
 * own entry are kept.
 */
#include "match/ReplayFullData.hpp"

#include <algorithm>

#include "battle/PacketHandlers.hpp"
#include "battle/PacketProxy.hpp"
#include "match/ReplayFullDataManager.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "serialization/RecordFormat.hpp"
#include "serialization/Union.hpp"

using namespace PinewickRTNetClass;

// The format is instantiated here, where the includes give the packet types in full; the header
// only declares them.
template struct Format<ReplayFullDataManager::SaveData>;

namespace golf {

// --- A shot

void ReplayFullShotData::Record(const Packet& packet) {
  // The three members are shortcuts to packets that are in the list as well. A later packet of the
  // same kind replaces the earlier one there, while the list keeps both.
  if (const auto aim = PacketAs<CameraStateAimEnter>(packet)) mAimEnter = aim;
  if (const auto shot = PacketAs<NtTakeShotComplete>(packet)) mTakeShotComplete = shot;
  if (const auto setup = PacketAs<NtSetupShot>(packet)) mNtSetupShot = setup;
  (mPackets ? *mPackets : mPackets.Emplace()).push_back(packet);
}

// CurrentCount starts below the shot's number: a setup with a count of 0 is shot 1, a count of 2
// is shot 3. A record without a setup counts as shot 1.
std::int32_t ReplayFullShotData::Number() const { return mNtSetupShot ? mNtSetupShot->CurrentCount + 1 : 1; }

bool ReplayFullShotData::IsHoleIn() const {
  const Ptr<SwingInfo> swing = mTakeShotComplete ? mTakeShotComplete->Data : nullptr;
  return swing && swing->holeIn && swing->shotType != SHOT_TYPE::TIME_OVER;
}

bool ReplayFullShotData::CanPlay() const {
  const Ptr<SwingInfo> swing = mTakeShotComplete ? mTakeShotComplete->Data : nullptr;
  if (!mNtSetupShot || !swing || swing->shotType == SHOT_TYPE::TIME_OVER) return false;
  if (!IsHoleIn()) return true;
  const std::vector<Packet>& packets = mPackets.OrEmpty();
  // Searches from the end for the later of the two packets. A shot that completes and is then
  // followed by NtPlayComplete can be shown; if the shot's completion is the last of them, it
  // can't.
  const auto last = std::find_if(packets.rbegin(), packets.rend(), [](const Packet& packet) {
    return packet && (packet->mID == NtPlayComplete::Id || packet->mID == NtTakeShotComplete::Id);
  });
  return last != packets.rend() && (*last)->mID == NtPlayComplete::Id;
}

// --- A round

std::int32_t ReplayFullRoundData::Par() const {
  if (!mRoomInfo) return 0;
  const std::vector<std::int32_t>& pars = mRoomInfo->RoundHolePar.OrEmpty();
  const auto round = std::size_t(mRoomInfo->Round);  // near the pin there may be no such round
  return round < pars.size() ? pars[round] : 0;
}

// Keeps a copy, since the match goes on changing its room.
void ReplayFullRoundData::takeRoom(const RsGameRoomInfo& room, std::int64_t player) {
  mRoomInfo = GolfDataBase::Members().Copy(room).As<RsGameRoomInfo>();
  for (const auto& one : room.arrPlayerInfo.OrEmpty()) {
    if (!one || one->UserUID != player) continue;
    // Wrapped in the packet that tells of a player entering, so that mPlayerInfo has one type
    // whether the news came with the room or with that packet.
    mPlayerInfo = Ptr<NtEnterRoomPlayer>::Make();
    mPlayerInfo->playerInfo = one;
  }
}

// Files the shot but leaves mCurShotRecord as it is; the callers replace or clear it right after.
void ReplayFullRoundData::finishShot() {
  if (!mCurShotRecord) return;
  auto& shots = mShotRecords ? *mShotRecords : mShotRecords.Emplace();
  shots.Add(mCurShotRecord->Number(), mCurShotRecord);
}

// Decides what a setup means for the shot in hand. With shot 1 in hand, a count of 1 sets up shot
// 2, so shot 1 is filed. A count of 0 sets up shot 1 again, and its unfinished record is dropped
// for a fresh one. Once the hole is done there is no shot in hand, so the number falls back to 1;
// as shot 1 is filed by then, the setup is refused unless the match is being restored.
bool ReplayFullRoundData::beginShot(const NtSetupShot& setup, Equipment equipment, bool isRestored) {
  const std::int32_t before = mCurShotRecord ? mCurShotRecord->Number() : 1;
  if (Shot(before)) {
    if (!isRestored) return false;
  } else if (setup.CurrentCount >= before) {
    finishShot();
  }
  mCurShotRecord = Ptr<ReplayFullShotData>::Make();
  mCurShotRecord->mStartBallID = equipment.Ball;
  mCurShotRecord->mStartBagID = equipment.Bag;
  return true;
}

// Room and entry packets are read before the check for the player, since they needn't carry his
// uid. Packets of others return true as well: false means only a repeated setup.
bool ReplayFullRoundData::RecvPacket(const Packet& packet, std::int64_t player, Equipment equipment, bool isRestored) {
  if (const auto room = PacketAs<RsGameRoomInfo>(packet)) takeRoom(*room, player);
  const auto entered = PacketAs<NtEnterRoomPlayer>(packet);
  if (entered && entered->playerInfo && entered->playerInfo->UserUID == player) mPlayerInfo = entered;

  // Clock packets may come with a uid of 0 instead of a player's, and are kept because a replay
  // shows the clock too.
  const bool isClock = packet->mID == NtShotLimitCountdown::Id || packet->mID == NtRetireLimitCountdown::Id ||
                       packet->mID == NtPingState::Id;
  if (packet->PlayerUID() != player && !(isClock && packet->PlayerUID() == 0)) return true;
  // Stamped by the clock that sent packets are stamped by, so that a replay plays both at their times.
  if (const auto& hub = PacketProxy::Instance()) packet->mSendTime = float(hub->HolePastTime());
  // Must come before Record, so that the setup becomes the first packet of the new shot and gives
  // it its number.
  if (const auto setup = PacketAs<NtSetupShot>(packet); setup && !beginShot(*setup, equipment, isRestored)) {
    return false;
  }
  if (mCurShotRecord) mCurShotRecord->Record(packet);
  if (const auto over = PacketAs<NtPlayComplete>(packet)) {
    // The end of the hole counts only with a shot in hand. It has been recorded by then, so
    // CanPlay finds it in the last shot's packets.
    if (mCurShotRecord) mPlayComplete = over;
    finishShot();
    mCurShotRecord = nullptr;
  }
  return true;
}

// The end of the flight comes back from the server.
void ReplayFullRoundData::SendPacket(const Packet& packet) {
  if (mCurShotRecord && packet->mID != NtBallFlightSync::Id) mCurShotRecord->Record(packet);
}

}  // namespace golf

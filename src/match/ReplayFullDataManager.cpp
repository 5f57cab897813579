/*
 * Records a match as it runs and later hands out its shots for replay. Register listens to both
 * directions of the match's packets; recvPacket opens and closes rounds and passes each packet on
 * to the round in hand. Finished rounds move from mCurRoundData to mRoundDatas, the only place
 * where SelectShot looks. SelectShot has to succeed before Replay can change to the replay scene.
 */
#include "match/ReplayFullDataManager.hpp"

#include <algorithm>

#include "battle/BattleClient.hpp"
#include "battle/PacketHandlers.hpp"
#include "battle/PacketProxy.hpp"
#include "engine/Time.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Files.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "foundation/config/GolfServiceOptionManager.hpp"
#include "match/CriticalError.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/VideoRecordManager.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "serialization/Union.hpp"
#include "sim/PacketFile.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbBallEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"

using namespace PinewickRTNetClass;
using ErrorType = CriticalError::ErrorType;

// The ball and bag to note at the start of a shot. Without a player it is the default ball and bag
// 1, and a bag index below 1 is raised to 1.
static golf::ReplayFullRoundData::Equipment equipment() {
  const Ptr<Player> me = TheMatch().MyPlayerData();
  if (!me) return {TbBallEx::defaultBallIdx, 1};
  return {me->SelectedBallIdx, std::max(me->equipModel.EquipIndex(), 1)};
}

Ptr<RsGameRoomInfo> ReplayFullDataManager::SaveData::RoomInfo() const {
  for (const auto& [number, round] : mRoundDatas.OrEmpty()) {
    if (round && round->mRoomInfo) return round->mRoomInfo;
  }
  // Needed during the first round, when no round is filed yet.
  return mCurRoundData ? mCurRoundData->mRoomInfo : nullptr;
}

// --- Recording

void ReplayFullDataManager::Register(const Room& room) {
  // Also keeps a second call from recording each packet twice.
  UnRegister();  // a match that the player gave up had no end that did it
  if (!BattleClient::Instance().IsEnabled()) return;
  // These matches aren't recorded, and the records of the match before go as well.
  if (IsFriends(room.byGameMode) || IsSingleMode(room.byGameMode)) return ClearAllReplay();
  _recording += TheMatch().WhenRecivecPacket.Subscribe([this](const Packet& p) { recvPacket(p); });
  if (const auto& hub = golf::PacketProxy::Instance()) {
    _recording += hub->RegisterSendFilter([this](const Packet& packet) {
      if (mData.mCurRoundData) mData.mCurRoundData->SendPacket(packet);
      // The filter only looks on: it answers true for each packet, recorded or not.
      return true;
    });
  }
  const Ptr<Room> known = mData.RoomInfo();
  // Records survive only a return to the same match, told by an equal ContextId. An empty id never
  // counts as equal, since two different matches could both lack one.
  const bool goesOn = known && !known->ContextId.OrEmpty().empty() && known->ContextId == room.ContextId;
  if (!goesOn) ClearAllReplay();
}

void ReplayFullDataManager::WhenReconnected() {
  if (PinewickOption::GolfServiceOptionManager::FindInt(REMOVE_DATA_ON_RECONNECT) != 0) ClearAllReplay();
}

// Recording itself goes on: the subscriptions stay, and packets are passed over until the next
// room packet begins a round. The selection is cleared too, or it would still hold a round that is
// gone from the records.
void ReplayFullDataManager::ClearAllReplay() {
  mData = {};
  SelectedRound = nullptr;
  SelectedShot = nullptr;
}

void ReplayFullDataManager::recvPacket(const Packet& packet) {
  // The round must be there before the packet is passed on below, because the round takes its room
  // from this same packet.
  if (const auto room = PacketAs<Room>(packet)) beginRound(*room);
  if (const auto end = PacketAs<NtEndGame>(packet)) {
    // This empties mCurRoundData, so the end packet itself goes into no round. Listening stops
    // only at an end with bReward.
    finishRound(ErrorType::DUPLICATE_REPLAY_END_GAME);
    if (end->bReward) return UnRegister();
  }
  if (!mData.mCurRoundData) return;
  // While the match is restored after a lost line, shots are told again; processReconnect lets
  // such a setup through instead of reporting it as a duplicate.
  const bool isNew =
      mData.mCurRoundData->RecvPacket(packet, LocalPlayer::Instance().UID, equipment(), TheMatch().processReconnect);
  if (!isNew) CriticalError::SendErrorStackTrace(ErrorType::DUPLICATE_REPLAY_NTSETUP_SHOT, packet, "");
}

static std::int32_t numberOf(const RsGameRoomInfo& room) {
  return room.byCreateMode == ZRCreateMode::NEAR_PIN ? ReplayFullDataManager::NearPinRound : room.Round;
}

// The same room is told again when somebody comes back into the round, or when the round is over and the next one
// hasn't begun.
void ReplayFullDataManager::beginRound(const Room& room) {
  // No round in hand, but this one is filed: the room was told again after the round's end.
  // Beginning it anew would lead to a second record under the same number.
  if (!mData.mCurRoundData && GetRound(numberOf(room))) return;
  const Ptr<Room> before = mData.mCurRoundData ? mData.mCurRoundData->mRoomInfo : nullptr;
  if (before && before->ContextId == room.ContextId) {
    // With round 1 in hand, round 1 again changes nothing and round 2 files round 1 first. A lower
    // round is reported, and the one in hand is then replaced without being filed, as it is when
    // the ContextId differs.
    if (before->Round == room.Round) return;
    if (before->Round < room.Round) {
      finishRound(ErrorType::DUPLICATE_REPLAY_ROUND_LOWER_NOT_NULL);
    } else {
      CriticalError::SendErrorStackTrace(ErrorType::DUPLICATE_REPLAY_ROUND_GREATER_ROUND, nullptr, "");
    }
  }
  mData.mCurRoundData = Round::Make();
}

void ReplayFullDataManager::finishRound(ErrorType ifKnown) {
  // Taken out of mCurRoundData first, so that a second call finds nothing to file. A round without
  // a room is dropped, since its number comes from the room.
  const Round finished = std::exchange(mData.mCurRoundData, nullptr);
  if (!finished || !finished->mRoomInfo) return;
  auto& rounds = mData.mRoundDatas ? *mData.mRoundDatas : mData.mRoundDatas.Emplace();
  // Add fails when the number is taken; ifKnown lets each caller report that under its own error.
  if (rounds.Add(numberOf(*finished->mRoomInfo), finished)) return;
  CriticalError::SendErrorStackTrace(ifKnown, nullptr, "");
}

// --- Choosing a shot

bool ReplayFullDataManager::CanReplay() const {
  const Ptr<Room> room = mData.RoomInfo();
  return room && Number(room->byTourType) != 0;
}

// Sets both selections even when it fails: an unknown round clears both, an unknown shot leaves
// the round selected without a shot.
bool ReplayFullDataManager::SelectShot(std::int32_t round, std::int32_t shot) {
  SelectedRound = GetRound(round);
  SelectedShot = SelectedRound ? SelectedRound->Shot(shot) : nullptr;
  return bool(SelectedShot);
}

// Looks at filed rounds only, so a play-off still under way doesn't count.
bool ReplayFullDataManager::IsNearPinMode() const {
  return std::ranges::any_of(mData.mRoundDatas.OrEmpty(), [](const auto& entry) {
    return entry.Value && entry.Value->mRoomInfo && entry.Value->mRoomInfo->byCreateMode == ZRCreateMode::NEAR_PIN;
  });
}

bool ReplayFullDataManager::Replay(bool withRecord) {
  // Stored before the checks, so it holds the last wish even when the replay doesn't start.
  PlayWithRecord = withRecord;
  const Ptr<Room> room = SelectedRound ? SelectedRound->mRoomInfo : nullptr;
  const auto hole = room ? TheTables().HoleDatas.Find(room->HoleNo) : nullptr;
  if (!SelectedShot || !hole) return false;
  if (withRecord && !golf::VideoRecordManager::Instance().CanRecord()) {
    PopupManager::Instance()->ShowConfirmPopUp(GameText("CHALLENGE_RESULT_TITLE"),
                                               GameText("REPLAY_RECORDING_NOT_POSSIBLE"));
    return false;
  }
  SceneControler::Instance()->SetNextScene(SCENE_TYPE::REPLAY, hole->HoleSceneFileName.OrEmpty(), SCENE_TYPE::EMPTY);
  return true;
}

// --- The file

void ReplayFullDataManager::Save() const {
  const DateTime now = Time::LocalNow();
  Util::SavePacket(
      FormatText("REPLAY/REPLAY_{0}_{1}_{2}_{3}_{4}", now.Month(), now.Day(), now.Hour(), now.Minute(), now.Second()),
      mData);
}

void ReplayFullDataManager::Load() {
  try {
    // Reads one fixed name, without the time that Save puts into its names. The records are
    // replaced only after the whole file was read, and a failure is logged rather than passed to
    // the caller.
    if (Maybe<SaveData> saved = Util::LoadPacket<SaveData>("REPLAY/REPLAY")) mData = std::move(*saved);
  } catch (const std::exception& error) {
    Log::Error(std::string("the replay can't be read: ") + error.what());
  }
}

#pragma once

#include <cstdint>
#include <vector>

#include "engine/DateTime.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/maths/Vector.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/ClientErrorMessage.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/battle/GolfData.hpp"
#include "protocol/battle/SwingInfo.hpp"
#include "protocol/common/Social.hpp"

namespace PinewickRTNetClass {

struct NtLoadDone : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtLoadDone> {};

struct NtLoadDonePlayer : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtLoadDonePlayer> {
  std::int64_t UID = 0;

  FIELDS_OF(GolfDataBase, UID)
};

struct NtAllLoadDone : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtAllLoadDone> {};

// A club option that works at random, as rolled for one shot.
struct CastClubRandomOption {
  std::int32_t ClubIdx = 0;
  std::int32_t OptionType = 0;  // 201 lucky shot, 202 full guide
  bool On = false;

  FIELDS(ClubIdx, OptionType, On)
};

// The next shot is this player's.
struct NtSetupShot : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtSetupShot> {
  std::int64_t PlayerUID() const override { return UID; }

  std::int64_t UID = 0;
  bool IsPenalty = false;
  std::int32_t CurrentCount = 0;  // shots taken on this hole
  float WindSpeed = 0;
  float WindDirection = 0;  // degrees
  bool bChangeBall = false;
  Maybe<std::vector<Maybe<CastClubRandomOption>>> CastClubRandomOptions;  // absent: every client rolls them itself

  FIELDS_OF(GolfDataBase, UID, IsPenalty, CurrentCount, WindSpeed, WindDirection, bChangeBall, CastClubRandomOptions)
};

// The shooter's answer to NtSetupShot; its options override those that others rolled.
struct AckSetupShot : PacketOf<GOLF_DATA_ID::CMD_PacketCSAckSetupShot> {
  std::int64_t PlayerUID() const override { return UID; }

  std::int64_t UID = 0;
  bool IsPenalty = false;
  std::int32_t CurrentCount = 0;
  float WindSpeed = 0;
  float WindDirection = 0;  // degrees
  bool bChangeBall = false;
  std::uint8_t ShotCount = 0;  // 255: the sender knows no player
  std::int32_t HoleNo = 0;     // 0: no room
  Maybe<std::vector<Maybe<CastClubRandomOption>>> CastClubRandomOptions;

  FIELDS_OF(GolfDataBase, UID, IsPenalty, CurrentCount, WindSpeed, WindDirection, bChangeBall, ShotCount, HoleNo,
            CastClubRandomOptions)
};

// The whole shot; every client flies it again.
struct NtTakeShotComplete : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtTakeShotComplete> {
  std::int64_t PlayerUID() const override { return UID; }

  std::int64_t UID = 0;
  Ptr<SwingInfo> Data;
  float MaxMoveTime = 0;                   // ms
  std::int32_t HoleOutIngamePastTime = 0;  // ms
  std::uint8_t ShotCount = 0;              // 255: the sender knows no player
  std::int32_t HoleNo = 0;                 // 0: no room

  FIELDS_OF(GolfDataBase, UID, Data, MaxMoveTime, HoleOutIngamePastTime, ShotCount, HoleNo)
};

// The ball has come to rest.
struct NtBallFlightSync : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtBallFlightSync> {
  std::int64_t PlayerUID() const override { return UID; }

  std::int64_t UID = 0;
  Vector3 BallPosition;
  bool IsCompletion = false;
  bool IsHoleCupCompletion = false;
  std::uint8_t ShotCount = 0;  // 255: the sender knows no player
  std::int32_t HoleNo = 0;     // 0: no room

  FIELDS_OF(GolfDataBase, UID, BallPosition, IsCompletion, IsHoleCupCompletion, ShotCount, HoleNo)
};

// The player has finished the hole.
struct NtPlayComplete : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtPlayComplete> {
  std::int64_t PlayerUID() const override { return UID; }

  std::int64_t UID = 0;
  std::int16_t ShotCount = 0;
  std::int16_t PenaltyCount = 0;
  bool IsHoleInSuccess = false;
  PlayCompleteType FinishType{};
  std::int32_t HoleOutIngamePastTime = 0;  // ms

  FIELDS_OF(GolfDataBase, UID, ShotCount, PenaltyCount, IsHoleInSuccess, FinishType, HoleOutIngamePastTime)
};

struct NtEndTurn : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtEndTurn> {
  std::int32_t ShotNo = 0;

  FIELDS_OF(GolfDataBase, ShotNo)
};

struct ShotCompleteLimitTimeInfo {
  std::int64_t UID = 0;
  std::int32_t TotalLimitTime = 0;         // ms
  std::int32_t LimitPastTime = 0;          // ms
  std::int32_t IngamePlayingPastTime = 0;  // ms

  FIELDS(UID, TotalLimitTime, LimitPastTime, IngamePlayingPastTime)
};

// The state of one player's shot clock.
struct NtShotLimitCountdown : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtShotLimitCountdown> {
  std::int64_t PlayerUID() const override { return LimitTimeInfo ? LimitTimeInfo->UID : 0; }

  Maybe<ShotCompleteLimitTimeInfo> LimitTimeInfo;

  FIELDS_OF(GolfDataBase, LimitTimeInfo)
};

struct RetireLimitTimeInfo {
  std::int32_t TotalLimitTime = 0;         // ms
  std::int32_t LimitPastTime = 0;          // ms
  std::int32_t IngamePlayingPastTime = 0;  // ms

  FIELDS(TotalLimitTime, LimitPastTime, IngamePlayingPastTime)
};

// How long the players who have not finished still have.
struct NtRetireLimitCountdown : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtRetireLimitCountdown> {
  Maybe<RetireLimitTimeInfo> LimitTimeInfo;

  FIELDS_OF(GolfDataBase, LimitTimeInfo)
};

struct PlayerPingStateAndIngameTime {
  std::int64_t UID = 0;
  std::int32_t LastPingDiffTime = 0;
  std::int32_t TotalPingRecvCount = 0;
  std::int32_t IngamePlayingPastTime = 0;  // ms

  FIELDS(UID, LastPingDiffTime, TotalPingRecvCount, IngamePlayingPastTime)
};

struct NtPingState : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtPingStateAndPlayTimeCountdown> {
  Maybe<std::vector<Maybe<PlayerPingStateAndIngameTime>>> PingStateAndIngameTimeInfo;

  FIELDS_OF(GolfDataBase, PingStateAndIngameTimeInfo)
};

struct NtLeaveRoomPlayerInGame : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtLeaveRoomPlayerInGame> {
  std::uint8_t slotId = 0;
  std::int64_t UID = 0;

  FIELDS_OF(GolfDataBase, slotId, UID)
};

struct RqWatchingTarget : PacketOf<GOLF_DATA_ID::CMD_PacketCSRqWatchingTarget> {
  std::int64_t UID = 0;
  std::int64_t WatchingPlayerUID = 0;

  FIELDS_OF(GolfDataBase, UID, WatchingPlayerUID)
};

struct RsWatchingTarget : PacketOf<GOLF_DATA_ID::CMD_PacketCSRsWatchingTarget> {
  ClientErrorMessage retCode{};
  std::int64_t UID = 0;
  std::int64_t WatchingPlayerUID = 0;
  std::int64_t WatchingPlayerObservedUID = 0;

  FIELDS_OF(GolfDataBase, retCode, UID, WatchingPlayerUID, WatchingPlayerObservedUID)
};

// The answer to the double-up offer.
struct RqUserBetting : PacketOf<GOLF_DATA_ID::CMD_PacketCSRqUserBetting> {
  bool bBetting = false;

  FIELDS_OF(GolfDataBase, bBetting)
};

struct RsUserBetting : PacketOf<GOLF_DATA_ID::CMD_PacketCSRsUserBetting> {
  std::int16_t retCode = 0;  // 0: accepted
  std::int64_t UID = 0;

  FIELDS_OF(GolfDataBase, retCode, UID)
};

// Gold passed between two players.
struct NtScratchGiveInfo : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtScratchGiveInfo> {
  std::int64_t GetUserUID = 0;
  std::int64_t GiveUserUID = 0;
  std::int32_t Gold = 0;

  FIELDS_OF(GolfDataBase, GetUserUID, GiveUserUID, Gold)
};

// Gold for the strokes of a turn.
struct NtStrokeMoneyInfo : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtStrokeMoneyInfo> {
  std::int32_t StrokeFee = 0;
  std::int32_t ShotNo = 0;
  Maybe<std::vector<std::int64_t>> StrokePlusUsers;
  Maybe<std::vector<std::int64_t>> StrokeMinusUsers;

  FIELDS_OF(GolfDataBase, StrokeFee, ShotNo, StrokePlusUsers, StrokeMinusUsers)
};

struct NtGolfBagSlotChoice : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtGolfBagSlotChoice> {
  std::int32_t Slot = 0;

  FIELDS_OF(GolfDataBase, Slot)
};

struct HoleBestPlayer {
  std::int64_t Suid = 0;
  Maybe<PinewickCommon::UserSocialDetail> UserDetail;
  float NearpinDistance = 0;  // m
  std::int32_t Score = 0;
  std::int64_t RenewUtcTicks = 0;  // of a universal DateTime; -1 marks the own result, added here

  FIELDS(Suid, UserDetail, NearpinDistance, Score, RenewUtcTicks)
};

// Finished plays of the hole in five classes of score.
struct HoleStatistics {
  std::int64_t ScoreLevel1Count = 0;
  std::int64_t ScoreLevel2Count = 0;
  std::int64_t ScoreLevel3Count = 0;
  std::int64_t ScoreLevel4Count = 0;
  std::int64_t ScoreLevel5Count = 0;

  FIELDS(ScoreLevel1Count, ScoreLevel2Count, ScoreLevel3Count, ScoreLevel4Count, ScoreLevel5Count)
};

struct NtHoleInfo : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtHoleInfo> {
  PinewickCommon::ZRGameMode GameMode{};
  PinewickCommon::ZRTourType Tour{};
  std::int32_t Hole = 0;
  bool IsNearpin = false;
  Maybe<std::vector<Maybe<HoleBestPlayer>>> BestPlayers;
  Maybe<HoleStatistics> Statistics;

  FIELDS_OF(GolfDataBase, GameMode, Tour, Hole, IsNearpin, BestPlayers, Statistics)
};

// How far a player is on the hole, with the last packet of each kind: for a client that comes back.
// Any packet can stand in a member, whatever the member's name says.
struct NtInGamePlayerShotProcess : PacketOf<GOLF_DATA_ID::CMD_PacketCSNtInGamePlayerSnapShot> {
  std::int64_t UID = 0;
  std::int32_t CurrentShotCount = 0;
  GolfPlayState PlayState{};
  Ptr<GolfDataBase> camera_sync;
  Ptr<GolfDataBase> camera_enter;
  Ptr<GolfDataBase> drag_begin_sync;
  Ptr<GolfDataBase> drag_sync;
  Ptr<GolfDataBase> aim_update_sync;
  Ptr<GolfDataBase> takeshot_complete;
  Ptr<GolfDataBase> spin_control;
  Ptr<GolfDataBase> equip_ball;
  Ptr<GolfDataBase> equip_bag;
  Ptr<GolfDataBase> setup_shot;
  Ptr<GolfDataBase> ack_setup_shot;
  Ptr<GolfDataBase> end_turn;
  Ptr<GolfDataBase> play_complete;
  Ptr<SwingInfo> last_position;            // its resultPos is where the ball lies
  std::int32_t ball_flight_past_time = 0;  // ms

  FIELDS_OF(GolfDataBase, UID, CurrentShotCount, PlayState, camera_sync, camera_enter, drag_begin_sync, drag_sync,
            aim_update_sync, takeshot_complete, spin_control, equip_ball, equip_bag, setup_shot, ack_setup_shot,
            end_turn, play_complete, last_position, ball_flight_past_time)
};

}  // namespace PinewickRTNetClass

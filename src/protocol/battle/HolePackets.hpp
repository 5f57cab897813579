#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/ClientErrorMessage.hpp"
#include "protocol/battle/GolfData.hpp"
#include "protocol/battle/SwingInfo.hpp"

// What else is said while a hole is played: who is there, clocks, gold, and how far everybody is.
namespace PinewickRTNetClass {

struct NtLoadDone : PacketOf<100> {};

struct NtLoadDonePlayer : PacketOf<130> {
  std::int64_t UID = 0;

  FIELDS_OF(GolfDataBase, UID)
};

struct NtAllLoadDone : PacketOf<109> {};

struct NtEndTurn : PacketOf<128> {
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
struct NtShotLimitCountdown : PacketOf<117> {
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
struct NtRetireLimitCountdown : PacketOf<118> {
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

struct NtPingState : PacketOf<119> {
  Maybe<std::vector<Maybe<PlayerPingStateAndIngameTime>>> PingStateAndIngameTimeInfo;

  FIELDS_OF(GolfDataBase, PingStateAndIngameTimeInfo)
};

struct NtLeaveRoomPlayerInGame : PacketOf<113> {
  std::uint8_t slotId = 0;
  std::int64_t UID = 0;

  FIELDS_OF(GolfDataBase, slotId, UID)
};

struct RqWatchingTarget : PacketOf<104> {
  std::int64_t UID = 0;
  std::int64_t WatchingPlayerUID = 0;

  FIELDS_OF(GolfDataBase, UID, WatchingPlayerUID)
};

struct RsWatchingTarget : PacketOf<114> {
  ClientErrorMessage retCode{};
  std::int64_t UID = 0;
  std::int64_t WatchingPlayerUID = 0;
  std::int64_t WatchingPlayerObservedUID = 0;

  FIELDS_OF(GolfDataBase, retCode, UID, WatchingPlayerUID, WatchingPlayerObservedUID)
};

// The answer to the double-up offer.
struct RqUserBetting : PacketOf<105> {
  bool bBetting = false;

  FIELDS_OF(GolfDataBase, bBetting)
};

struct RsUserBetting : PacketOf<122> {
  std::int16_t retCode = 0;  // 0: accepted
  std::int64_t UID = 0;

  FIELDS_OF(GolfDataBase, retCode, UID)
};

// Gold passed between two players.
struct NtScratchGiveInfo : PacketOf<123> {
  std::int64_t GetUserUID = 0;
  std::int64_t GiveUserUID = 0;
  std::int32_t Gold = 0;

  FIELDS_OF(GolfDataBase, GetUserUID, GiveUserUID, Gold)
};

// Gold for the strokes of a turn.
struct NtStrokeMoneyInfo : PacketOf<129> {
  std::int32_t StrokeFee = 0;
  std::int32_t ShotNo = 0;
  Maybe<std::vector<std::int64_t>> StrokePlusUsers;
  Maybe<std::vector<std::int64_t>> StrokeMinusUsers;

  FIELDS_OF(GolfDataBase, StrokeFee, ShotNo, StrokePlusUsers, StrokeMinusUsers)
};

struct NtGolfBagSlotChoice : PacketOf<145> {
  std::int32_t Slot = 0;

  FIELDS_OF(GolfDataBase, Slot)
};

// How far a player is on the hole, with the last packet of each kind: for a client that comes back.
// Any packet can stand in a member, whatever the member's name says.
struct NtInGamePlayerShotProcess : PacketOf<131> {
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
  Ptr<SwingInfo> last_position;            // the ball lies at resultPos
  std::int32_t ball_flight_past_time = 0;  // ms

  FIELDS_OF(GolfDataBase, UID, CurrentShotCount, PlayState, camera_sync, camera_enter, drag_begin_sync, drag_sync,
            aim_update_sync, takeshot_complete, spin_control, equip_ball, equip_bag, setup_shot, ack_setup_shot,
            end_turn, play_complete, last_position, ball_flight_past_time)
};

}  // namespace PinewickRTNetClass

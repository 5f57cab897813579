/*
 * Gives the packet numbers of GOLF_DATA_ID their names. GolfData.hpp only declares the enum, and
 * PacketOf takes the number as a literal, so packet headers do without this one. The price is that
 * a number stands in two places, here by position and there as a literal, and the two have to be
 * kept equal by hand.
 */
#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

namespace PinewickRTNetClass {

// Names without a value count on from the one before: BASE is 0 and EQUIP_BAG 24, then 98 starts
// afresh, which makes CMD_PacketCSNtLoadDone 100, the number NtLoadDone gives to PacketOf. The
// explicit values leave gaps, so 106, 126 and 127 have no name. A name inserted in the middle
// shifts those after it, up to the next explicit value, away from their packets; add new ones at
// the end, after 161.
ENUM(GOLF_DATA_ID, std::int32_t, BASE, CAMERA_SYNC, CAMERA_AIM_ENTER, CAMERA_AIM_SECOND_ENTER,
     CAMERA_AIM_SECOND_BEGIN_DRAG, CAMERA_AIM_SECOND_DRAG, CAMERA_AIM_SECOND_END_DRAG, CAMERA_AIM_SECOND_PINCH,
     CAMERA_AIM_SECOND_ROTATE, CAMERA_IMPACT_ENTER, CAMERA_IMPACT_EXIT, CAMERA_IMPACT_BEGIN_DRAG, CAMERA_IMPACT_DRAG,
     CAMERA_IMPACT_END_DRAG, CAMERA_PUTTING_ENTER, CAMERA_PUTTING_EXIT, CAMERA_PUTTING_BEGIN_DRAG, CAMERA_PUTTING_DRAG,
     CAMERA_PUTTING_END_DRAG, CAMERA_AIM_DRAG_UPDATE, SPIN_CONTROL, SELECT_BALL, EQUIP_BALL, SELECT_BAG, EQUIP_BAG,
     RECONNECT_TRY_BATTLE_SERVER = 98, DISCONNECT_BATTLE_SERVER, CMD_PacketCSNtLoadDone, CMD_PacketCSAckSetupShot,
     CMD_PacketCSNtTakeShotComplete, CMD_PacketCSNtBallFlightSync, CMD_PacketCSRqWatchingTarget,
     CMD_PacketCSRqUserBetting, CMD_PacketCSRsGameRoomInfo = 107, CMD_PacketCSNtStartGame, CMD_PacketCSNtAllLoadDone,
     CMD_PacketCSRqStartCountdown, CMD_PacketCSNtEnterRoomPlayer, CMD_PacketCSNtLeaveRoomPlayer,
     CMD_PacketCSNtLeaveRoomPlayerInGame, CMD_PacketCSRsWatchingTarget, CMD_PacketCSNtSetupShot,
     CMD_PacketCSNtPlayComplete, CMD_PacketCSNtShotLimitCountdown, CMD_PacketCSNtRetireLimitCountdown,
     CMD_PacketCSNtPingStateAndPlayTimeCountdown, CMD_PacketCSNtEndGame, CMD_PacketCSNtMoveWaitRoom,
     CMD_PacketCSRsUserBetting, CMD_PacketCSNtScratchGiveInfo, CMD_PacketCSRqRoomChat, CMD_PacketCSRsRoomChat,
     CMD_PacketCSNtEndTurn = 128, CMD_PacketCSNtStrokeMoneyInfo, CMD_PacketCSNtLoadDonePlayer,
     CMD_PacketCSNtInGamePlayerSnapShot, CMD_PacketCSRqLeaveGameRoom, CMD_PacketCSRsLeaveGameRoom,
     CMD_PacketCSNtEnterInGamePlayer, CMD_PacketCSNtReLoginGameServerDone, CMD_PacketCSRqStartGame,
     CMD_PacketCSRsStartGame, CMD_PacketCSNtChangeMaster, CMD_PacketCSSnEnableGameStart, CMD_PacketCSNtHoleInfo,
     CMD_PacketCSRqCancelMatch, CMD_PacketCSRsCancelMatch, CMD_PacketCSReplyMatchingAcknowledge,
     CMD_PacketCSNtPopupMessage, CMD_PacketCSNtGolfBagSlotChoice, CMD_PacketCSRqPing, CMD_PacketCSRsPing,
     CMD_PacketCSRqLoginGameServer, CMD_PacketCSRsLoginGameServer, CMD_PacketCSRqReLoginGameServer,
     CMD_PacketCSRsReLoginGameServer, CMD_PacketCSRsEnterGameServer, CMD_PacketCSRqUserInfo,
     CMD_PacketCSRqQuickJoinGameRoom, CMD_PacketCSRqCreateGameRoom, CMD_PacketCSRqJoinGameRoom,
     CMD_PacketCSRsJoinGameRoom, CMD_PacketCSRqReadyGameRoom, CMD_PacketCSRsReadyGameRoom, CMD_PacketCSNtWaitCountdown,
     CMD_PacketCSSnChangeReadyState)

}  // namespace PinewickRTNetClass

#pragma once

#include <cstdint>
#include <string>

#include "engine/Enum.hpp"
#include "engine/Ptr.hpp"
#include "protocol/battle/GolfData.hpp"

// What a match reports when something in it has failed, and its way out when it can't go on.
class CriticalError {
 public:
  ENUM_MEMBER(ErrorType, std::int32_t, SIMULATOR_PROCESS_PACKET_CRASH, MATCHMANAGER_PROCESS_PACKET_CRASH,
              SIMULATOR_MANAGER_PROCESS_PACKET, PACKET_PROXY_BROADCAST, SIMULATOR_ONEVSONE_PROCESS_PACKET_CRASH,
              SIMULATOR_NPC_PROCESS_PACKET_CRASH, SIMULATOR_MANAGER_NPC_CAN_PROCCESS_PACKET_CRASH,
              ARROW_ROTATE_SET_POWER, SET_NATION_ICON, CHECK_PLAY, UIBALLSPIN_ONDISABLE, WEBCLIENT_REQUEST, MAX_POS,
              BOUND_TERRAIN_NOWHERER, BOUND_OBJECT_NOWHERER, BATTLE_CLIENT_MAINUPDATE_TIMEOUT,
              SAME_POS_LIMIT_STOP_SUCCESS, SAME_POS_LIMIT_STOP_FAIL, DUPLICATE_REPLAY_PLAYCOMPLETE,
              DUPLICATE_REPLAY_NTSETUP_SHOT, DUPLICATE_REPLAY_END_GAME, DUPLICATE_REPLAY_ROUND_LOWER_NOT_NULL,
              DUPLICATE_REPLAY_ROUND_GREATER_ROUND, REPLAY_ROUND_NULL, REPLAY_SHOT_NULL, VIDEO_RECORD_INIT_EXCEPTION,
              REPLAY_INVALID_DRAG_END, REPLAY_INVALID_DRAG_FIRST, REPLAY_PLAY_FAIL, REPLAY_DATA,
              MAX_WAIT_STOP_FADE_OUT_CAMERA, DEAD_LOCK_RECONNECT)

  static void SendErrorStackTrace(ErrorType type, const Ptr<PinewickRTNetClass::GolfDataBase>& packet,
                                  const std::string& comment);

  // Ends connection and match; only a restart of the app leads on.
  static void ClearPacketAndRestartApp();
};

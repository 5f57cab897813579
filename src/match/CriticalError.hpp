#pragma once

#include <cstdint>
#include <exception>
#include <string>
#include <vector>

#include "engine/Enum.hpp"
#include "engine/Ptr.hpp"
#include "foundation/LogRecords.hpp"
#include "protocol/battle/GolfData.hpp"

// What a match reports when something in it has failed, and its way out when it can't go on.
class CriticalError : public RoomLog {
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
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;

  // The packet may be missing. Without an error the report tells what is being run.
  CriticalError(ErrorType type, const Packet& packet, std::string comment, const std::exception* error = nullptr);

  static void SendErrorStackTrace(ErrorType type, const Packet& packet, const std::string& comment,
                                  const std::exception* error = nullptr);

  // Ends connection and match; only a restart of the app leads on.
  static void ClearPacketAndRestartApp();

  std::string market = "ANDROID";
  std::string errorType;
  std::string KEY_WORD;  // the kind of packet
  std::string comment;
  std::vector<std::string> commentList;  // what waits in the match's queues
  std::string callStack;
  std::string rawData;  // the packet in Base64
  std::string timeSinceLevelLoad;
  std::string realScene;

  FIELDS_OF(RoomLog, market, errorType, KEY_WORD, comment, commentList, callStack, rawData, timeSinceLevelLoad,
            realScene)
};

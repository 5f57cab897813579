/*
 * Lists the packets about rooms, from joining to chat, for the union in GolfData.cpp.
 * RsGameRoomInfo comes from RoomInfo.hpp, the others from RoomPackets.hpp.
 */
#include "protocol/battle/RoomPackets.hpp"

#include "protocol/battle/PacketUnion.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickRTNetClass {

PacketList RoomPackets() {
  return MembersOf<GolfDataBase, RqQuickJoinGameRoom, RqCreateGameRoom, RqJoinGameRoom, RsJoinGameRoom,
                   RsReplyMatchingAcknowledge, RsGameRoomInfo, RqReadyGameRoom, RsReadyGameRoom, SnChangeReadyState,
                   SnEnableGameStart, NtEnterRoomPlayer, NtEnterInGamePlayer, NtLeaveRoomPlayer, NtChangeMaster,
                   NtMoveWaitRoom, RqStartGame, RsStartGame, NtWaitCountdown, RqStartCountdown, NtStartGame,
                   RqCancelMatch, RsCancelMatch, RqLeaveGameRoom, RsLeaveGameRoom, RqRoomChat, RsRoomChat,
                   NtPopupMessage>();
}

}  // namespace PinewickRTNetClass

// This record and the next are not members of the packets above, so listing those does not bring
// in their formats; they are instantiated by name.
template struct Format<PinewickRTNetClass::TournamentRoundInfo>;
template struct Format<PinewickRTNetClass::UserComboMissionResult>;

/*
 * Builds the family of shot messages from requests listed under Protocol and answers under
 * ProtocolRes, with saved shots and the shots of past matches together in one family.
 */
#include "protocol/game/Shots.hpp"

#include "protocol/game/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace PinewickGame {

MessageFamily ShotsMessages() {
  return {MembersOf<Protocol, HistoryShotListReq, MyShotListReq, MyShotAdditionReq, MyShotRenameReq, MyShotDeletionReq,
                    MyShotReplayDataReq, HistoryShotReplayDataReq>(),
          MembersOf<ProtocolRes, HistoryShotListRes, MyShotListRes, MyShotAdditionRes, MyShotRenameRes,
                    MyShotDeletionRes, MyShotReplayDataRes, HistoryShotReplayDataRes>()};
}

}  // namespace PinewickGame

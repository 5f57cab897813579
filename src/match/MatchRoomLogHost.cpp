/*
 * Fills in the match details of a log report: physics version, sender, mode, scene, player name,
 * hole and context id. Each source that may be absent is tested, so a report made outside a match
 * still gets the rest.
 */
#include "battle/BattleClient.hpp"
#include "engine/host/Host.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/LogRecords.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "ui/SceneControler.hpp"

// Adds to a report in which match it was made.

namespace {

class MatchRoomLogHost : public RoomLogHost {
 public:
  void Describe(RoomLog& log) override {
    const MatchManager& match = TheMatch();
    log.revision = BattleClient::Instance().PhysicsVersionInfo;
    log.senderUID = LocalPlayer::Instance().UID;
    log.gameMode = Number(match.GetGameMode());
    if (const auto scenes = SceneControler::Instance()) log.scene = EnumName(scenes->curScene());
    if (const Ptr<Player> me = match.MyPlayerData()) log.nickName = me->Name();
    if (!match.roomInfo) return;
    log.hole = match.roomInfo->HoleNo;
    log.contextId = match.roomInfo->ContextId.OrEmpty();
  }
};

// The host is defined before its registration, because objects in one source file are initialised
// from top to bottom.
MatchRoomLogHost host;
const UseHost<RoomLogHost> inPlace(host);

}  // namespace

/*
 * Compares where a shot ended for its player with where this device computed it, and gathers both
 * results, both physics versions and the state of the match when they differ too much.
 */
#include "match/InvalidPhysicsInfo.hpp"

#include "battle/BattleClient.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Base64.hpp"
#include "foundation/LocalPlayer.hpp"
#include "match/MatchManager.hpp"
#include "match/PhysicsVersionInfo.hpp"
#include "match/Player.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "serialization/Codec.hpp"
#include "sim/BallTrajectoryData.hpp"

Maybe<InvalidPhysicsInfo> InvalidPhysicsInfo::Check(const PinewickRTNetClass::NtTakeShotComplete& shot,
                                                    const BallTrajectoryData& flight) {
  const MatchManager& match = TheMatch();
  const Ptr<Player> sender = match.GetPlayerByUID(shot.UID);
  const float away = Distance(shot.Data->resultPos, flight.ResultPos());
  // A distance of exactly the limit still counts as agreement, and so does one that is not a
  // number, because the comparison is negated. Without the sender in the match there is no shot
  // count or version to report, so nothing is returned.
  if (!(away > PhysicsVersionInfo::MAX_RESULT_DIFF) || !sender) return {};

  InvalidPhysicsInfo report;
  report.swingInfo = *shot.Data;
  report.raw = ToBase64(Encode(*shot.Data));
  report.shotCount = sender->ShotCount();
  report.senderVersionInfo = sender->physicsInfo.OrEmpty();
  report.receiverVersionInfo.originalPlayerID = LocalPlayer::Instance().UID;
  report.receiverVersionInfo.revision = BattleClient::Instance().PhysicsVersionInfo;
  report.calculateResult = flight.ResultPos();
  report.diffDistance = away;
  report.positionCount = flight.BallPosCount();
  report.gameMode = Number(match.GetGameMode());
  report.nearPin = match.isNearPinMode();
  report.device = Host<DeviceFacts>().Model;
  // Without a room the hole stays 0 and the context keeps its default.
  if (match.roomInfo) {
    report.hole = match.roomInfo->HoleNo;
    report.ContextId = match.roomInfo->ContextId.OrEmpty();
  }
  return report;
}

/*
 * Passes packets to handlers that the constructor registers once, with those for turns set up by
 * SceneGame first. A flight sync ends its player's turn.
 */
#include "hud/UiBallMarkController.hpp"

#include "engine/Template.hpp"
#include "match/MatchManager.hpp"
#include "match/SceneGame.hpp"
#include "protocol/battle/ShotPackets.hpp"

COMPONENT(UiBallMarkController)

using namespace PinewickRTNetClass;

UiBallMarkController::UiBallMarkController() {
  SceneGame::HearTurns(_handlers);
  _handlers.On<NtBallFlightSync>([](const NtBallFlightSync& rest) { MatchManager::Instance().TurnFinish(rest.UID); });
  _handlers.On<NtTakeShotComplete>([](const NtTakeShotComplete& shot) {
    // A completed shot ends the turn only when time ran out.
    if (shot.Data && shot.Data->shotType == SHOT_TYPE::TIME_OVER) MatchManager::Instance().TurnFinish(shot.UID);
  });
}

void UiBallMarkController::ProcessPacket(const Ptr<GolfDataBase>& packet, bool) { _handlers.Handle(packet); }

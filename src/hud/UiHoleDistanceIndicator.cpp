#include "hud/UiHoleDistanceIndicator.hpp"

#include "battle/PacketHandlers.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "foundation/LocalPlayer.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "sim/Terrain.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PinDistance.hpp"
#include "ui/SoundManager.hpp"
#include "view3d/BallRenderer.hpp"

COMPONENT(UiHoleDistanceIndicator, "InGame/HoleDistance")
COMPONENT(UiHoleOutCanvas)

using namespace PinewickRTNetClass;

void UiHoleDistanceIndicator::OnWake() {
  const Ptr<Player> me = TheMatch().MyPlayerData();
  UpdateDistanceText(me && me->HoleIn());
  Listen(TheMatch().WhenRecivecPacket, [this](const Ptr<GolfDataBase>& packet) {
    if (const auto over = PacketAs<NtPlayComplete>(packet)) WhenReceivePlayComplete(*over);
    // Who practises can begin the hole anew: then the distance shows again in place of the result.
    const auto setup = PacketAs<NtSetupShot>(packet);
    if (!setup || setup->CurrentCount != 0 || !LocalPlayer::Instance().Is(setup->UID)) return;
    _result.Stop();
    _isDone = false;
  });
}

// The match hears of the player's end only after what the others did before it, and that waits for their balls.
void UiHoleDistanceIndicator::OnFrame() {
  const Ptr<Player> me = TheMatch().MyPlayerData();
  UpdateDistanceText(me && me->HoleIn());
}

void UiHoleDistanceIndicator::UpdateDistanceText(bool isHoleIn) {
  if (_isDone) return;
  // The ball still has to drop.
  if (isHoleIn && !_result.IsRunning()) _result.Start(*this, showResult());
  const auto view = TheView();
  if (!view || !view->mBallRenderer || !TheTerrain().AleadyInitModel()) return;
  // Near the pin nobody plays on from where a ball was lost: it counts as far away as it was struck.
  const Ptr<Player> player = TheMatch().isNearPinMode() ? view->CurrentWatchPlayer() : nullptr;
  const Vector3 ball = player && player->HoleOut() ? player->CurPos() : view->mBallRenderer->BallPos();
  const float distance = Distance(ball, TheTerrain().GetHolePos());
  distanceText->SetText(FormatText(GameText("CARRY_DISTANCE"), PinDistance(distance)));
}

Routine UiHoleDistanceIndicator::showResult() {
  const bool hasSeenIt = TheMatch().processReconnect;  // before the line broke
  // When the line breaks, the word that the hole is over can come without the shot that has ended it.
  co_await While([] {
    const Ptr<Player> me = TheMatch().MyPlayerData();
    return TheMatch().processReconnect || (me && !me->HoleIn());
  });
  const Ptr<Player> me = TheMatch().MyPlayerData();
  if (!me) co_return;
  const ParResult result = me->ParResult();  // soon the next hole may begin
  if (!hasSeenIt) co_await Seconds(1.5f);
  SetDistanceText(result);
}

void UiHoleDistanceIndicator::SetDistanceText(ParResult result) {
  _isDone = true;
  distanceText->SetText(tblStringEx::GetParResutString(Number(result)).OrEmpty());
}

void UiHoleDistanceIndicator::WhenReceivePlayComplete(const NtPlayComplete& over) {
  using enum PlayCompleteType;
  if (!LocalPlayer::Instance().Is(over.UID)) return;
  if (over.IsHoleInSuccess) return UpdateDistanceText(true);
  if (TheMatch().isNearPinMode() || _result.IsRunning()) return;
  const bool isGivenUp = over.FinishType == MAX_PAR_OF_SHOT_TIMEOVER || over.FinishType == MAX_PAR_OF_SHOT_COMPLETE ||
                         over.FinishType == TIME_ATTACK_TIMEOVER ||
                         over.FinishType == FORCE_PLAYEND_OF_TIMEOVER_SHOTCOUNT;
  if (isGivenUp) SetDistanceText(ParResult::DOUBLE_BOGEY);
}

void UiHoleOutCanvas::OnStart() { SoundManager::Play("BRISANE_MODE_NEXT_HOLE_PROCESS"); }

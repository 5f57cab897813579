/*
 * Keeps the button and its bubble hidden until a shot is set up, then shows them by where the
 * player's ball lies and how many shots he has. Whether the bubble may appear at all is read once
 * on waking, and a drag on either gauge puts it away.
 */
#include "hud/PracticeResetButtonView.hpp"

#include "engine/ComponentKind.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "shot/Simulator.hpp"
#include "sim/Terrain.hpp"
#include "swing/GaugeImpact.hpp"
#include "swing/GaugePutting.hpp"

COMPONENT(PracticeResetButtonView, "InGame/ResetButton")

void PracticeResetButtonView::OnWake() {
  _showBubble = PlayerPrefEx::GetPersonalInt("practice", 0) == 0;
  button->SetActive(false);
  bubble->SetActive(false);
}

// The gauge needs the room of the bubble.
void PracticeResetButtonView::OnStart() {
  const auto view = TheView();
  if (!view) return;
  Listen(view->mGaugeImpact->WhenBeginDrag, [this] { bubble->SetActive(false); });
  Listen(view->mGaugePutting->WhenBeginDrag, [this] { bubble->SetActive(false); });
}

void PracticeResetButtonView::InitButtonAction(Callback<> action) {
  Listen(button->Clicked, [action] { action(); });
}

void PracticeResetButtonView::OnNtSetupShot() {
  const Ptr<Player> me = TheMatch().MyPlayerData();
  if (!me) return;
  const bool isOnTee = TheTerrain().IsTeeShot(me->CurPos(), PinewickRTNetClass::TERRAIN_TYPE::NOWHERE);
  // With fewer than two shots the ball must lie off the tee. From two on, the button is offered
  // even if the ball is still on it.
  const bool canReturn = me->ShotCount() >= 2 || !isOnTee;
  button->SetActive(canReturn);
  bubble->SetActive(canReturn && _showBubble);
}

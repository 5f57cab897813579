/*
 * Keeps the chosen ball's power and the latest aim, and passes the metres gained to the carry
 * panel. Either value may arrive first: each update stores its part and works the result out again
 * for the current club.
 */
#include "hud/UiIngameBallPowerIndicator.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "hud/UICarryInfo.hpp"
#include "hud/UIInGameBase.hpp"
#include "shot/Simulator.hpp"

COMPONENT(UiIngameBallPowerIndicator)

bool UiIngameBallPowerIndicator::IsVisibleClubType(CLUB_TYPE club) {
  return club == CLUB_TYPE::TYPE_1W || club == CLUB_TYPE::TYPE_6I || club == CLUB_TYPE::TYPE_SW;
}

// The distance already contains the ball's power, so dividing takes it out again. Aiming at 210 m
// with a reach of 220 m and 5 percent gives 210 - 210 / 1.05 = 10 m. An aim beyond the reach
// counts as the reach.
float UiIngameBallPowerIndicator::Bonus(float aimedDistance, float reach, std::int32_t powerPercent) {
  const float distance = std::min(aimedDistance, reach);
  return distance - distance / (1 + float(powerPercent) * 0.01f);
}

void UiIngameBallPowerIndicator::OnEnable() { StartRoutine(askForAim()); }

// Asks for the first aim, which is there before the player has moved it.
Routine UiIngameBallPowerIndicator::askForAim() {
  co_await Seconds(1);
  if (const auto view = TheView()) view->UpdateDrag();
}

void UiIngameBallPowerIndicator::UpdateBallPower(std::int32_t powerPercent, std::int32_t) {
  _power = powerPercent;
  refresh();
}

void UiIngameBallPowerIndicator::UpdateBallPowerText(float aimedDistance, float reach) {
  _curDistance = aimedDistance;
  _maxDistance = reach;
  refresh();
}

void UiIngameBallPowerIndicator::refresh() {
  const auto view = TheView();
  if (view) UpdateBallPowerText(view->currentSimulatorClubType());
}

void UiIngameBallPowerIndicator::UpdateBallPowerText(CLUB_TYPE club) {
  const auto hud = UIInGameBase::Instance();
  if (!hud || !hud->uiCarryInfo) return;
  const bool counts = IsVisibleClubType(club) && _power != 0;
  // Zero is passed on too, so the bonus of an earlier club or ball doesn't stay on the panel.
  hud->uiCarryInfo->SetBallPower(counts ? Bonus(_curDistance, _maxDistance, _power) : 0);
}

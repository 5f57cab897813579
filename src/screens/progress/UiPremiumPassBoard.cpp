#include "screens/progress/UiPremiumPassBoard.hpp"

#include "protocol/game/PremiumPass.hpp"

// After the end of a season its players can still take their rewards.
PremiumPassState UiPremiumPassBoard::GetPremiumPassState(const PinewickGame::PremiumPassSeasonRes& answer) {
  if (!answer.Current) return PremiumPassState::CommingSoon;
  if (answer.Current->ClosedSec >= 1) return PremiumPassState::Open;
  const bool tookPart = answer.PlayerLastSeason == answer.Current->Season;
  return tookPart ? PremiumPassState::OpenButSeasonCloesed : PremiumPassState::CommingSoon;
}

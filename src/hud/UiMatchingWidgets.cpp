/*
 * Small display pieces for matching and for the prize: each takes its values from the caller or
 * from the match, and shows or hides its elements by them without keeping any state between calls.
 */
#include "hud/UiMatchingWidgets.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "hud/UiSlotMachine.hpp"
#include "match/MatchManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "tables/rows/Tours.hpp"

COMPONENT(UiMatchingWinningStreak, "Matching/Streak")
COMPONENT(UiMatchingCancelButton)
COMPONENT(UiMatchingEightModeGoldEfect)
COMPONENT(UIPrizeView)

void UiMatchingWinningStreak::Initialize(std::int32_t winningStreak) {
  SetActive(winningStreak >= minWinCount);
  winningStreakCount->SetText(std::to_string(winningStreak));
}

void UiMatchingCancelButton::CheckActive() {
  if (TheMatch().isNearPinMode()) SetActive(false);
}

void UiMatchingEightModeGoldEfect::Initialize(std::int32_t userNum,
                                              const std::vector<Ref<UiSlotMachineController>>& slotMachines) {
  for (std::size_t i = 0; i < effects.size(); ++i) {
    // An effect stands for an opponent, so the player himself is left out: with a userNum of 3,
    // effects 0 and 1 are shown and 2 to 6 are off.
    effects[i]->SetActive(std::int32_t(i) < userNum - 1);
    if (i < slotMachines.size()) effects[i]->SetPosition(slotMachines[i]->Object().Position());
  }
}

void UIPrizeView::Initialize(std::int32_t amount) { prize->SetText(amount == 0 ? "" : FormatText("{0:N0}", amount)); }

void UIPrizeView::SetRibbonFrame() {
  const MatchManager& match = TheMatch();
  const auto& pictures = CommonResourceContainer::Instance();
  const auto tour = match.TourInfo();
  const bool isTournament = match.GetGameMode() == PinewickCommon::ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME;
  // The tournament background needs no tour row, so a missing tour only matters in the other
  // modes.
  if (!pictures || (!isTournament && !tour)) return;
  ribbonFrame->Sprite = pictures->GetSpriteFromAtlas(CommonAtlasType::Tour,
                                                     isTournament ? "tournament_rewardbg" : tour->RibbonName.OrEmpty());
}

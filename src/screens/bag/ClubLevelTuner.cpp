/*
 * Steps a look at a club between its own level and its highest one. Each step clamps the level,
 * sets the two buttons and raises WhenTuned with a newly made club, so the player's own club stays
 * as it is. SetInfo has to come before any step, since SetLevel reads _club.
 */
#include "screens/bag/ClubLevelTuner.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"

COMPONENT(ClubLevelTuner, "Bag/ClubLevelTuner")

void ClubLevelTuner::OnWake() {
  Listen(downButton->Clicked, [this] { SetLevel(_level - 1); });
  Listen(upButton->Clicked, [this] { SetLevel(_level + 1); });
}

void ClubLevelTuner::SetInfo(const Ptr<ItemClub>& club) {
  _club = club;
  _level = club->Level();
  SetActive(!club->IsBasicItem());
  switchButtons();
}

void ClubLevelTuner::SetLevel(std::int32_t level) {
  // The inner max keeps the range valid for std::clamp even if the club's level is above MaxLevel.
  _level = std::clamp(level, _club->Level().Get(), std::max(_club->Level().Get(), _club->ClubEx().MaxLevel));
  switchButtons();
  const auto tuned = Ptr<ItemClub>::Make(_club->Row(), _club->UID, _club->clubFittingOptions);
  tuned->AvailableFitting = _club->AvailableFitting;
  tuned->Update(_level, cardsLeftAt(_level));
  WhenTuned.Raise(tuned);
}

// The cards that would be left at a level, after all levels up to there were paid.
std::int32_t ClubLevelTuner::cardsLeftAt(std::int32_t level) const {
  std::int32_t cards = _club->Count();
  // With 10 cards at level 2 and prices of 4 and 8, level 4 would leave -2, which is returned as
  // 0.
  for (std::int32_t paid = _club->Level(); paid < level; ++paid) {
    if (const auto status = _club->StatusAt(paid)) cards -= status->UpgradeCardCnt;
  }
  return std::max(cards, 0);
}

void ClubLevelTuner::switchButtons() {
  downButton->SetInteractable(_level > _club->Level());
  upButton->SetInteractable(_level < _club->ClubEx().MaxLevel);
}

/*
 * Fills the tournament page of a profile with one view for each grade, a row for each tournament
 * played and a grid of medals. Views are made when there are too few and kept for the next player,
 * so each Initialize must also hide those that it doesn't need.
 */
#include "screens/social/UiUserProfileTournament.hpp"

#include "engine/ComponentKind.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/common/PlayerProfile.hpp"
#include "screens/competition/UiProfileTournamentView.hpp"
#include "screens/competition/UiTournamentMedalDescription.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(UiUserProfileMedal, "Popup/ProfileMedal")
COMPONENT(UiProfileTournamentTextView, "Popup/ProfileTournamentText")
COMPONENT(UiUserProfileTournament, "Popup/ProfileTournament")

void UiProfileTournamentTextView::Initialize(const PinewickCommon::TournamentHistory& history) {
  UiProfileTextView::Initialize(tblStringEx::GetTournamentName(history.SeasonNo),
                                UiProfileTournamentView::RecordText(history));
  gradeIcon->Sprite = CommonResourceContainer::Instance()->GetTournamentLeagueIcon(history.Grade);
}

void UiUserProfileTournament::Initialize(const PinewickCommon::PlayerProfile& profile) {
  constexpr std::size_t grades = 4;
  while (_grades.size() < grades) _grades.emplace_back(gradeTemplate.Make(histories.Get()));
  // The grades count from 1, so view 0 shows grade 1 and view 3 shows grade 4.
  for (std::size_t i = 0; i < grades; ++i) _grades[i]->Initialize(profile, std::int32_t(i) + 1);
  const auto played = Present(profile.TournamentHistories);
  emptyText->SetActive(played.empty());
  while (_rows.size() < played.size()) _rows.emplace_back(historyTemplate.Make(histories.Get()));
  for (std::size_t i = 0; i < _rows.size(); ++i) {
    _rows[i]->SetActive(i < played.size());
    // A row left from a longer history has been hidden just above, and has no entry in played to
    // read.
    if (i >= played.size()) continue;
    _rows[i]->Initialize(played[i]);
    _rows[i]->SetFrame(int(i));
  }
  showMedals(profile);
}

void UiUserProfileTournament::showMedals(const PinewickCommon::PlayerProfile& profile) {
  const auto& pictures = CommonResourceContainer::Instance();
  const auto won =
      pictures ? pictures->GetTournamentMedalIcons(profile.TournamentHistories) : std::vector<MedalModel>();
  constexpr std::size_t rowLength = 4;
  // Rounds up to whole rows of four: 5 medals give (5 + 3) / 4 * 4 = 8, and with the default
  // reserve of 20 there are 28 places.
  const std::size_t inRows = (won.size() + rowLength - 1) / rowLength * rowLength;
  const std::size_t places = inRows + std::size_t(reserveIconNum);
  while (_medals.size() < places) {
    UiUserProfileMedal& medal = medalTemplate.Make(medals.Get());
    // Set once, when the place is made. It reads History at the tap, so a place that is used again
    // explains its new medal.
    Listen(medal.button->Clicked, [this, &medal] { medalDescription->Initialize(medal.History, medal.Object()); });
    _medals.emplace_back(medal);
  }
  for (std::size_t i = 0; i < _medals.size(); ++i) {
    const bool isWon = i < won.size();
    // A place without a medal stays active, but its icon and button are off.
    _medals[i]->SetActive(i < places);
    _medals[i]->medalIcon->SetActive(isWon);
    _medals[i]->button->SetActive(isWon);
    if (!isWon) continue;
    _medals[i]->medalIcon->Sprite = won[i].medalIcon;
    _medals[i]->History = won[i].history;
  }
  medalDescription->SetActive(false);
}

void UiUserProfileTournament::OnDisable() {
  if (medalDescription) medalDescription->SetActive(false);
}

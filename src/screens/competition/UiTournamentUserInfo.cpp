/*
 * Sorts a player's round results into one list of scores per tab, and shows the list of the chosen
 * tab in a grid. Initialize must set _scores and _last before it opens a tab through
 * OnClickButton, which reads both; clicks on the tabs use that method, too.
 */
#include "screens/competition/UiTournamentUserInfo.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/ButtonRole.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "screens/competition/TournamentRanking.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Tournaments.hpp"
#include "ui/UiClanIcon.hpp"
#include "ui/UiGolfUserProfile.hpp"

COMPONENT(UiTournamentUserInfo, "Tournament/PlayerPopup")

UiTournamentUserInfo::Scores UiTournamentUserInfo::ScoresOf(const Results& results) {
  constexpr std::uint8_t preliminary = Number(PinewickCommon::TournamentStepType::Preliminary);
  Scores scores;
  std::int32_t round = -1;
  for (const auto& result : Present(results)) {
    if (result.Step >= scores.size()) continue;
    if (result.Step == preliminary) {
      // A preliminary round below the highest so far is skipped, and a higher one clears what was
      // gathered: rounds 1, 2, 1, 2 leave just the two scores of round 2.
      if (result.Round < round) continue;
      if (std::exchange(round, result.Round) != result.Round) scores[preliminary].clear();
    }
    scores[result.Step].push_back(result.ParResult);
  }
  return scores;
}

void UiTournamentUserInfo::OnWake() {
  for (std::size_t i = 0; i < tabs.size(); ++i) Listen(tabs[i]->Clicked, [this, i] { OnClickButton(i); });
  Listen(closeButton->Clicked, [this] { SetActive(false); });
}

void UiTournamentUserInfo::Initialize(const Results& results, const PinewickCommon::UserSocialDetail& player,
                                      std::uint8_t step, bool isPreSeason) {
  SetActive(true);
  Object().SetIndex(-1);
  uiGolfUserProfile->SetUserSocialDetail(player);
  nameText->SetText(Verbatim(player.Nickname.OrEmpty()));
  uiClanIconView->Initiailze(player.ClanInfo);
  _scores = ScoresOf(results);
  // At step 2 of a regular season tabs 1 to 3 show, tab 3 is off and tab 2 opens. A pre-season
  // shows tabs 0 to 2, none of them off, and opens tab 0.
  _last = isPreSeason ? tabs.size() - 1 : step;
  for (std::size_t i = 0; i < tabs.size(); ++i) {
    tabs[i]->SetActive(isPreSeason ? i + 1 < tabs.size() : i > 0);
    tabs[i]->Object().GetOrAdd<ButtonRole>().IsOff = i > _last;
  }
  OnClickButton(isPreSeason ? 0 : std::min<std::size_t>(step, tabs.size() - 1));
}

void UiTournamentUserInfo::OnClickButton(std::size_t step) {
  for (std::size_t i = 0; i < tabs.size(); ++i) tabs[i]->SetInteractable(i <= _last && i != step);
  const auto table = TheTables().TbTournamentEx();
  grid->InitShotList(_scores[step], table ? table->GetTournamentHoleCountByStep(std::int32_t(step)) : 0);
}

/*
 * Fills the page that sums up a player's matches: fixed labels take the counts and rates, and a
 * list of titled rows takes the records. Initialize writes the labels, then sets the row counter
 * to zero and hands each record to setProfileText, which takes the next row. The rows stay with
 * the page between calls, so another player's records are written over the old ones.
 */
#include "screens/social/UiUserProfileTotal.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"
#include "engine/text/Text.hpp"
#include "screens/social/PlayerProfileEx.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Leagues.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"

COMPONENT(UiProfileTextView, "Popup/ProfileText")
COMPONENT(UiUserProfileTotal, "Popup/ProfileTotal")
COMPONENT(UiUserProfileTour)

void UiProfileTextView::Initialize(const std::string& title, const std::string& text) {
  titleText->SetText(title);
  description->SetText(text);
}

void UiUserProfileTotal::setProfileText(const char* titleKey, const std::string& text) {
  // The first Initialize makes eight rows here. Later calls find _next below _rows.size() and make
  // none.
  if (_next == _rows.size()) _rows.emplace_back(textViewTemplate.Make(textViews.Get()));
  _rows[_next]->Initialize(GameText(titleKey), text);
  _rows[_next]->SetFrame(int(_next));
  ++_next;
}

void UiUserProfileTotal::Initialize(const PinewickCommon::PlayerProfile& profile) {
  using namespace PlayerProfileEx;
  const PinewickCommon::TotalResult& all = profile.TotalResult.OrEmpty();
  const auto show = [](Label& label, std::int64_t number) { label.SetParameter("0", number); };
  show(*oneVsOneTotalGame, all.TwoSkinsMode);
  show(*oneVsOneWin, all.Win);
  // What was neither won nor drawn counts as lost: 10 games with 6 wins and 1 draw give 3.
  show(*oneVsOneLose, all.TwoSkinsMode - all.Win - all.Draw);
  show(*oneVsOneWinRate, GetOneVsOneModeWinningRate(profile));
  show(*brisaneTotalPlayNum, all.BrisaneMode);
  show(*brisaneWin, all.FirstRank);
  show(*brisaneLose, all.BrisaneMode - all.FirstRank);
  show(*brisaneWinRate, GetBrisaneModeWinningRate(profile));
  show(*holeInOneNum, GetShotResultNum(profile, -10));
  show(*albatrossNum, GetShotResultNum(profile, -3));
  show(*eagleNum, GetShotResultNum(profile, -2));
  show(*birdieNum, GetShotResultNum(profile, -1));

  _next = 0;
  setProfileText("USERPROFILE_TOTAL_ACQUISITION_COIN", FormatText("{0:#,##0}", all.TotalReward));
  setProfileText("USERPROFILE_MAXIMUM_TROPHY", std::to_string(profile.TrophyMax));
  const auto league = TheTables().LeagueEx.Find(profile.LeagueMaxGrade);
  setProfileText("USERPROFILE_MAXIMUM_ATTAINMENT_LEAGUE", league ? GameText(league->LeagueName.OrEmpty()) : "");
  const auto tours = TheTables().TourDatas();
  const std::int32_t top = tours ? GetTopTour(profile) : 0;
  const auto tour = tours ? FindRow(*tours, top) : nullptr;
  // Without the tour table, or without a row for the top tour, the name stays empty. The row is
  // written all the same, with 0 as its number when the table is missing.
  const std::string tourName = tour ? tour->TourNameEn.OrEmpty() : "";
  setProfileText("USERPROFILE_TOP_TOUR", FormatText("{0} ({1})", FormatText(GameText("TOUR"), top),
                                                    Host<Localization>().Translation(tourName).ValueOr(tourName)));
  setProfileText("USERPROFILE_PERFECT_PROBABILITY", FormatText(GameText("PERCENT"), GetPerfectRatio(profile)));
  const PinewickCommon::ShotResult& shots = profile.ShotResult.OrEmpty();
  // The number gets its two decimals first, so 12.5 goes into the localized text as "12.50".
  const auto metres = [](float distance) { return FormatText(GameText("YARD_ABIL"), FormatText("{0:N2}", distance)); };
  setProfileText("USERPROFILE_LONGEST_DRIVE", metres(shots.MaxDriverShot));
  setProfileText("USERPROFILE_LONGEST_CHANGED", metres(shots.MaxChipShot));
  setProfileText("USERPROFILE_LONGEST_PUTT", metres(shots.MaxPuttingShot));
}

/*
 * Turns ranking answers, a player's distances and the season's rewards into the rows and texts of
 * the popups. ListOf works out gaps, gems and ties beforehand, and the row views only show the
 * finished cells. The rows hear each other through WhenUpdateEqual of the shared model, so opening
 * one tie balloon closes the others. The level of a ranking is read from the user's data and not
 * from the answer, so it must still be the one that was asked for when the answer arrives. Days
 * count from Sunday as 0 but are walked and shown from Monday on.
 */
#include "screens/competition/NearpinRanking.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "ui/PinDistance.hpp"
#include "ui/UiClanIcon.hpp"
#include "ui/UiGolfUserProfile.hpp"

COMPONENT(UiNearpinChallengeRankView, "Nearpin/Player")
COMPONENT(NearpinChallengeRankingPopup, "Nearpin/RankingPopup")
COMPONENT(NearpinChallengeUserInfoPopup, "Nearpin/PlayerPopup")
COMPONENT(NearpinChallengeSeasonRewardPopup, "Nearpin/PrizesPopup")
COMPONENT(NearpinChallengeSeasonRewardBox, "Nearpin/SeasonPopup")

using Model = NearpinChallengePopupViewModel;
using Cell = UiNearpinChallengeCellData;
using Tie = Cell::RankEqualState;

static Ptr<Model> model() { return TheModels().SafeResolve<Model>(); }
// --- The ranking

// The gems for a place in the ranking. For the first 100 the rank counts, for the others how many percent are before
// them.
static Maybe<std::int32_t> rewardOf(std::int32_t place, NearpinChallengeRankingType type, std::int32_t level) {
  for (const auto& row : Model::RewardsOf(NearpinChallengeRewardType::Ranking, level)) {
    // Both ends belong to the range, and the first fitting row of the table wins. A row from 11 to
    // 20 covers places 11 and 20 alike.
    const bool fits = place >= row->NearpinRewardStart && place <= row->NearpinRewardEnd;
    if (row->NearpinRankingType == Number(type) && fits) return row->ItemValue;
  }
  return std::nullopt;
}

// Names what parts two neighbours with the same total: first the holes-in-one, then the subtotal,
// and the play time when both are equal. Totals are compared exactly, so 12.341 and 12.342 are no
// tie although both are shown as 12.34.
static Tie tieOf(const PinewickCommon::NearpinChallengeRankSummary& a,
                 const PinewickCommon::NearpinChallengeRankSummary& b) {
  if (a.TotalScore != b.TotalScore) return Tie::Normal;
  if (a.HoleInOne != b.HoleInOne) return Tie::Equal_HoleInOne_Count;
  return a.SubTotalScore != b.SubTotalScore ? Tie::Equal_Score_Sum : Tie::Equal_HoleInOne_Count_Play_Time;
}

static std::string tieText(Tie tie, const Cell& before, const Cell& now) {
  // The number of the state is the index here, so the texts must keep the order of RankEqualState,
  // and a new state needs an entry.
  static constexpr const char* reasons[] = {"", "NEARPIN_MODE_TIERANK_POPUP_03", "NEARPIN_MODE_TIERANK_POPUP_02",
                                            "NEARPIN_MODE_TIERANK_POPUP_04"};
  const std::string reason = FormatText(GameText(reasons[Number(tie)]), now.Record.HoleInOne);
  // Each of the two players gets a line with the figure that decided: holes-in-one, subtotal or
  // seconds.
  const auto line = [&](const Cell& cell) {
    const std::string name = Verbatim(cell.userSocialDetail.Nickname.OrEmpty());
    if (tie == Tie::Equal_HoleInOne_Count) return FormatText("{0} {1}", name, cell.Record.HoleInOne);
    return FormatText("{0} : {1}", name,
                      tie == Tie::Equal_Score_Sum ? cell.Record.SubTotalScore : cell.Record.TotalShotSeconds);
  };
  return FormatText(GameText("TOURNAMENT_TIERANK_POPUP_DIFFERENT_RANK_DESC"), reason) + "\n" + line(before) + "\n" +
         line(now);
}

// Expects the answer in rising order of rank, since each player is compared only with the one
// before.
Cell::List Cell::ListOf(const PinewickGame::NearpinChallengeRanksRes& answer, std::int32_t level) {
  List list;
  Ptr<Cell> before;
  for (const auto& one : Present(answer.Ranks)) {
    const Ptr<Cell> cell = Ptr<Cell>::Make();
    cell->userSocialDetail = one.UserSocialDetail.OrEmpty();
    cell->Record = one.Record.OrEmpty();
    const std::int32_t rank = cell->Record.Rank;
    // Ranks that the answer leaves out become one row with their number: rank 10 after rank 4
    // gives a gap of 5. Forgetting the player before it keeps the next one from being checked for
    // a tie across the gap.
    if (before && rank - before->Record.Rank > 1) {
      const Ptr<Cell> gap = Ptr<Cell>::Make();
      gap->gap = rank - before->Record.Rank - 1;
      list.push_back(gap);
      before = nullptr;
    }
    const std::int32_t total = std::max(answer.TotalPlayerCount, 1);
    // The share is rounded up, so rank 7 of 300 is 2.33 and counts as 3 percent. The total is at
    // least 1, which avoids a division by zero, and the result stops at 100 when the rank exceeds
    // the total.
    const std::int32_t share = Math::ToInt(std::min(std::ceil(double(rank) / total * 100), 100.0));
    const auto byRank = rewardOf(rank, NearpinChallengeRankingType::Rank, level);
    // A reward for the rank goes before one for the percentage. A player who fits neither gets 0
    // gems.
    cell->gemCount = byRank ? *byRank : rewardOf(share, NearpinChallengeRankingType::Percent, level).ValueOr(0);
    cell->isMyView = TheUser().IsMyID(cell->userSocialDetail.Suid);
    // Only the player's own row tells the percentage, and only when the rank itself brings no
    // reward.
    if (cell->isMyView && !byRank) cell->percent = "(" + FormatText(GameText("PERCENT"), share) + ")";
    if (before) cell->state = tieOf(before->Record, cell->Record);
    if (cell->state != Tie::Normal) {
      // The cell before is in the list already, but the list shares it, so the mark reaches its
      // row too. State and text go to the later cell alone, which is why the lower of two tied
      // rows has the button.
      cell->isTied = before->isTied = true;
      cell->tieText = ::tieText(cell->state, *before, *cell);
    }
    list.push_back(cell);
    before = cell;
  }
  return list;
}

void UiNearpinChallengeRankView::OnWake() {
  Listen(button->Clicked, [this] {
    if (!_cell || _cell->gap > 0) return;
    // No player has the number -1, so this closes an open balloon before the record is asked for.
    model()->WhenUpdateEqual.Raise(-1);
    model()->SendNearpinChallengePlayerRecord(TheUser().NearpinChallengeClientCurrentLevel,
                                              Model::Record().CurrentSeason, _cell->userSocialDetail.Suid);
  });
  Listen(objectEqualButton->Clicked, [this] { model()->WhenUpdateEqual.Raise(_cell->userSocialDetail.Suid); });
  Listen(objectEqualBallon->Clicked, [] { model()->WhenUpdateEqual.Raise(-1); });
  // All rows hear this. The one whose player is named swaps its button for the balloon, and the
  // others close theirs and get the button back if they are tied. The test for a gap keeps out
  // rows that have no player.
  Listen(model()->WhenUpdateEqual, [this](std::int64_t player) {
    if (!_cell) return;
    const bool isOpen = _cell->gap == 0 && _cell->userSocialDetail.Suid == player;
    objectEqualBallon->SetActive(isOpen);
    objectEqualButton->SetActive(!isOpen && _cell->state != Tie::Normal);
  });
}

// Sets both the player part and the gap part each time, so a view that showed one can take the
// other next. A gap returns early because its cell has no player to show.
void UiNearpinChallengeRankView::UpdateItemData(const Ptr<UiNearpinChallengeCellData>& cell) {
  _cell = cell;
  const bool isGap = cell->gap > 0;
  objectRankGroup->SetActive(!isGap);
  rankPlaceText->SetActive(isGap);
  rankPlaceText->SetText(FormatText(GameText("LEAGUEPOPUP_GLOBAL_POSITION"), cell->gap));
  backGround->Sprite = cell->isMyView ? myProfileFrame : otherUserFrame;
  if (isGap) return;
  uiGolfUserProfile->SetUserSocialDetail(cell->userSocialDetail);
  uiClanIconView->Initiailze(cell->userSocialDetail.ClanInfo);
  rankText->SetText(std::to_string(cell->Record.Rank));
  percentText->SetText(cell->percent);
  userNameText->SetText(Verbatim(cell->userSocialDetail.Nickname.OrEmpty()));
  // Tied totals get a third decimal: 12.3456 is shown as 12.346 and not as 12.35.
  scoreText->SetText(FormatText(cell->isTied ? "{0:0.000}" : "{0:0.00}", cell->Record.TotalScore));
  gemText->SetText(FormatText("x{0}", cell->gemCount));
  objectEqualButton->SetActive(cell->state != Tie::Normal);
  // Without this a view would keep the balloon open for the player that it showed before.
  objectEqualBallon->SetActive(false);
  ballonText->SetText(cell->tieText);
}

static std::string levelName(std::int32_t level) { return GameText("NEARPIN_MODE_LEVEL_0" + std::to_string(level)); }

void NearpinChallengeRankingPopup::OnWake() {
  Listen(closeButton->Clicked, [this] { SetActive(false); });
}

void NearpinChallengeRankingPopup::OnEnable() {
  // In the first season there are no best players of an earlier one to look at.
  buttonBestPlayer->SetInteractable(Model::Record().CurrentSeason > 1);
  title->SetText(levelName(TheUser().NearpinChallengeClientCurrentLevel));
}

// Shows the ranking. The player's own rank is news for the other screens, too.
void NearpinChallengeRankingPopup::SetDataScrollView(const PinewickGame::NearpinChallengeRanksRes& answer) {
  const std::int32_t level = TheUser().NearpinChallengeClientCurrentLevel;
  const auto rows = Cell::ListOf(answer, level);
  list->Show(itemBase, rows);
  const auto own = std::ranges::find_if(rows, [](const auto& row) { return row->isMyView; });
  if (own == rows.end()) return list->JumpTo(0);
  // The index counts gap rows too, as it refers to the same list.
  const int count = int(rows.size()), index = int(own - rows.begin());
  // Up to 10 rows the index is passed as it is. In longer lists it is counted from a start row
  // three above, kept between 0 and count - 5: of 40 rows, index 20 gives 3, index 1 gives 1 and
  // index 39 gives 4.
  _ownRow.Show(list, index, count <= 10 ? index : index - std::clamp(index - 3, 0, count - 5));
  auto& levels = Model::Record().LevelInfos;
  if (!levels) return;
  PinewickCommon::NearpinChallengeLevelInfo* const info = levels->Contains(level) ? &*(*levels)[level] : nullptr;
  // Ends here when the rank is the same, so the signal comes only for a real change.
  if (!info || info->Rank == (*own)->Record.Rank) return;
  info->Rank = (*own)->Record.Rank;
  model()->WhenUpdateNearpinChallengeInfo.Raise();
}

// --- A player's week

std::array<NearpinChallengeUserInfoPopup::Day, NearpinChallengeUserInfoPopup::Days>
NearpinChallengeUserInfoPopup::WeekOf(const PinewickGame::NearpinChallengePlayerRecordRes& answer) {
  constexpr float notShotDistance = 30;
  std::array<Day, Days> week;
  const auto course = Model::CourseOf(answer.Season, answer.ChallengeLevel);
  if (!course) return week;
  const std::int32_t groups[Days] = {course->NearpinSunGroup, course->NearpinMonGroup, course->NearpinTueGroup,
                                     course->NearpinWedGroup, course->NearpinThuGroup, course->NearpinFriGroup,
                                     course->NearpinSatGroup};
  // A past season has its whole week behind it; only the running one stops at today.
  const bool isRunning = answer.Season >= Model::Record().CurrentSeason;
  const std::size_t today = Model::Record().CurrentDay;
  // The remainder leads through 1 to 6 and then 0. If today is Wednesday, days 1 to 3 are there
  // and Thursday to Sunday are not; on a Sunday all seven are.
  for (std::size_t i = 1; i <= Days; ++i) {  // from Monday to Sunday
    const std::size_t day = i % Days;
    // Each day that has come starts without a shot. Only today can still wait for one, until a
    // distance below 30 arrives.
    week[day] = {notShotDistance, true, false, isRunning && day == today};
    if (isRunning && day == today) break;
  }
  for (const auto& [group, records] : answer.Records.OrEmpty()) {
    for (const auto& record : Present(records)) {
      // The day is checked first because it is the index for the tests that follow. A record also
      // has to match the group that the course gives that day, and the day must have come.
      if (record.Day >= Days || groups[record.Day] != group || !week[record.Day].IsThere) continue;
      week[record.Day].Distance = record.Distance;
      if (record.Distance < notShotDistance) week[record.Day].IsWaiting = false;
    }
  }
  for (std::size_t i = 1; i <= Days; ++i) {
    Day& day = week[i % Days];
    // Only days of the same group compete. The shorter distance wins, and of equal ones the
    // earlier day counted from Monday, where Monday is 0 and Sunday 6. With 4.2 on both Monday and
    // Wednesday, Monday is the best. A day never beats itself, being neither closer nor earlier.
    const auto isBetter = [&](std::size_t other) {
      const bool isEarlier = (other + Days - 1) % Days < (i % Days + Days - 1) % Days;
      return week[other].IsThere && groups[other] == groups[i % Days] &&
             (week[other].Distance < day.Distance || (isEarlier && week[other].Distance == day.Distance));
    };
    day.IsBest = day.IsThere;
    for (std::size_t other = 0; other < Days; ++other) day.IsBest = day.IsBest && !isBetter(other);
  }
  return week;
}

static std::string inMetres(const std::string& distance) { return FormatText(GameText("NEARPIN_MODE_YD"), distance); }

void NearpinChallengeUserInfoPopup::OnWake() {
  Listen(closeButton->Clicked, [this] { SetActive(false); });
}

void NearpinChallengeUserInfoPopup::SetData(const PinewickGame::NearpinChallengePlayerRecordRes& answer) {
  constexpr float notShotDistance = 30;
  constexpr const char* notShotViewDistance = "25";
  static constexpr const char* names[] = {"SUN", "MON", "TUE", "WED", "THU", "FRI", "SAT"};
  SetActive(true);
  Object().SetIndex(-1);
  const PinewickCommon::UserSocialDetail& card = answer.UserSocialDetail.OrEmpty();
  uiGolfUserProfile->SetUserSocialDetail(card);
  uiClanIconView->Initiailze(card.ClanInfo);
  userNameText->SetText(Verbatim(card.Nickname.OrEmpty()));
  texttotalScore->SetText(inMetres(FormatText("{0:0.00}", answer.TotalScore)));
  const auto week = WeekOf(answer);
  for (std::size_t i = 0; i < Days; ++i) {
    // The first label is Monday and the last one Sunday, while week and names begin with Sunday.
    const std::size_t day = (i + 1) % Days;
    // A distance of 30 means no shot. Such a day shows the fixed 25 instead, and a day that hasn't
    // come shows a dash.
    const bool isShot = week[day].IsThere && week[day].Distance < notShotDistance;
    const std::string distance = isShot ? PinDistance(week[day].Distance) : notShotViewDistance;
    textDays[i]->SetText(GameText(names[day]) + "\n" + (week[day].IsThere ? inMetres(distance) : "-") +
                         (week[day].IsBest ? " <sprite name=star>" : ""));
    constexpr Color played{1, 1, 1, 1}, missed{0.88f, 0.27f, 0.23f, 1}, waiting{0.45f, 0.48f, 0.5f, 1};
    const bool isOpen = week[day].IsThere && !isShot;
    // A day that hasn't come has the same colour as a played one. The other two mark days without
    // a shot: grey while today can still be played, red once the day is past.
    textDays[i]->Color = !isOpen ? played : week[day].IsWaiting ? waiting : missed;
  }
}

// --- Prizes

std::string NearpinChallengeSeasonRewardPopup::TextOf(std::int32_t level) {
  std::string lines;
  for (const auto& row : Model::RewardsOf(NearpinChallengeRewardType::Ranking, level)) {
    const bool isShare = row->NearpinRankingType == Number(NearpinChallengeRankingType::Percent);
    // A row for a single place shows only its end. A percent row from 2 to 10 begins with "2~" and
    // goes on with the percent text for 10.
    const bool isOne = row->NearpinRewardStart == row->NearpinRewardEnd;
    const std::string from = isOne ? "" : FormatText("{0}~", row->NearpinRewardStart);
    const std::string to = isShare ? FormatText(GameText("PERCENT"), row->NearpinRewardEnd)
                                   : tblStringEx::GetRankText(row->NearpinRewardEnd);
    lines += (lines.empty() ? "" : "\n") + from + to + FormatText("   <sprite name=gem> {0}", row->ItemValue);
  }
  return lines;
}

void NearpinChallengeSeasonRewardPopup::OnWake() {
  Listen(closeButton->Clicked, [this] { SetActive(false); });
}

void NearpinChallengeSeasonRewardPopup::OnEnable() {
  for (std::size_t i = 0; i < levels.size(); ++i) {
    // Levels begin at 1 and the labels at 0. The texts are made anew at each opening, so they
    // follow the reward group of the record.
    const auto level = std::int32_t(i) + 1;
    levels[i]->SetText(levelName(level) + "\n" + TextOf(level));
  }
}

void NearpinChallengeSeasonRewardBox::SetData(const PinewickGame::NearpinChallengeRankRewardRes& answer) {
  _rewards = Present(answer.Rewards);
  // Entries without a real level have no name to show, so they are dropped. The stable sort then
  // keeps the server's order within a level.
  std::erase_if(_rewards, [](const auto& reward) { return reward.ChallengeLevel <= 0; });
  std::ranges::stable_sort(_rewards, {}, [](const auto& reward) { return reward.ChallengeLevel; });
  // Shows the first reward by the same way as the button, so this call also passes through the tap
  // guard.
  OnNextButton();
}

void NearpinChallengeSeasonRewardBox::OnNextButton() {
  if (!_taps.Accept()) return;
  // Also reached from SetData when there is nothing to show, so what waits for WhenClosed still
  // goes on.
  if (_rewards.empty()) {
    SetActive(false);
    // The copy keeps the callback alive while it runs, even if it sets another WhenClosed.
    const Callback<> then = WhenClosed;
    return then();
  }
  // Has to be a copy, because erasing the first entry would leave a reference pointing at the
  // wrong reward or at none.
  const PinewickGame::NearpinRankReward reward = _rewards.front();
  _rewards.erase(_rewards.begin());
  title->SetText(levelName(reward.ChallengeLevel));
  // A percentage of 0 means that the reward was for the rank itself.
  rank->SetText(reward.RankPercent != 0 ? FormatText(GameText("PERCENT"), reward.RankPercent)
                                        : tblStringEx::GetRankText(reward.Rank));
  constexpr std::int32_t gem = Number(REWARD_TYPE::GEM);
  // The amount is told only for gems. A reward of another type shows the text for no gems.
  gems->SetText(reward.ItemType == gem ? FormatText(GameText("NEARPIN_GEMS"), reward.ItemValue)
                                       : GameText("NEARPIN_NO_GEMS"));
}

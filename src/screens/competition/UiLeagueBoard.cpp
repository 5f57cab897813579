/*
 * Runs the league window with its three parts: the player's division, the world ranking and the
 * list of all leagues. UiLeagueBoard has one part active at a time, and each part gets its content
 * in OnEnable: the division from TheUser().leagueModel, the list from the league table, the world
 * ranking through a request whose answer arrives in a listener. Each part turns its data into a
 * list of cells, which the scroll view shows with row views filled by UpdateItemData, and then
 * passes the index of the player's own row to _ownRow.
 */
#include "screens/competition/UiLeagueBoard.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/DateTime.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/LeagueModel.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/League.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/Leagues.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/UiClanIcon.hpp"
#include "ui/UiGolfUserProfile.hpp"

COMPONENT(UiLeagueRankView, "League/Player")
COMPONENT(UiLeagueBonusView, "League/Bonus")
COMPONENT(UiMyLeagueInfoBoard, "League/MyLeague")
COMPONENT(UiLeagueGlobalRankView, "League/WorldPlayer")
COMPONENT(UiWorldLeagueInfoBoard, "League/World")
COMPONENT(UiLeagueIconMaker, "League/Emblem")
COMPONENT(UiAllLeagueView, "League/League")
COMPONENT(UiAllLeagueInfoBoard, "League/All")
COMPONENT(UiLeagueBoard, "League/Board")

using PinewickCommon::GlobalPlayerRank;

static CommonResourceContainer& pictures() { return *CommonResourceContainer::Instance(); }

// Callers test the result, since a grade may have no row, such as the one after the highest
// league.
static Ptr<golf::TbLeague> leagueOf(std::int32_t grade) { return TheTables().LeagueEx.Find(grade); }

static bool isOpen(const golf::TbLeague& league) {
  const auto& season = TheUser().leagueModel.LSeason;
  // As long as no season is known, LeagueOpen alone decides. Otherwise a league with
  // LeagueOpenSeason 5 is closed in season 4 and open from season 5 on.
  return league.LeagueOpen && (!season || season->Season >= league.LeagueOpenSeason);
}

// --- A player

void UiLeagueRankView::OnWake() {
  // Reads _chest at the time of the click, so it shows the chest of the cell the row was last
  // filled with.
  Listen(chestButton->Clicked, [this] { RewardDetails::Show({REWARD_TYPE::BOX, _chest, 1}); });
}

void UiLeagueRankView::SetState(RankViewState state) {
  // A row is either a player or a dividing line, so contents and divider are never on together.
  contents->SetActive(state == RankViewState::RankView);
  const bool isLine = state == RankViewState::Promotion || state == RankViewState::Demotion;
  dividerText->SetActive(isLine);
  if (!isLine) return;
  const bool rises = state == RankViewState::Promotion;
  dividerText->SetTerm(rises ? "HOME_LEAGUE_TAB_MYLEAGUE_PROMOTION" : "HOME_LEAGUE_TAB_MYLEAGUE_DEMOTION");
  dividerText->Color = rises ? Color{0.12f, 0.54f, 0.24f, 1} : Color{0.88f, 0.27f, 0.23f, 1};
}

void UiLeagueRankView::UpdateItemData(const Ptr<UiLeagueCellData>& cell) {
  SetState(cell->state);
  frame->Sprite = cell->isMyView ? myProfileFrame : otherUserFrame;
  // A dividing line has no player, and SetState has already hidden everything set below.
  if (cell->state != RankViewState::RankView) return;
  const PinewickCommon::UserSocialDetail& card = cell->Player.UserDetail.OrEmpty();
  rankText->SetText(std::to_string(cell->Player.rank));
  userNameText->SetText(Verbatim(card.Nickname.OrEmpty()));
  // Gold has 64 bits but is formatted from 32. Larger sums stop at the highest value instead of
  // wrapping round: 3000000000 becomes 2147483647.
  const auto gold = std::int32_t(std::min<std::int64_t>(cell->Player.gold, INT32_MAX));
  goldText->SetText(tblStringEx::ToKMB(gold));
  uiGolfUserProfile->SetUserSocialDetail(card);
  uiClanIconView->Initiailze(card.ClanInfo);
  const auto prizes = TheTables().TbLeagueChestRewardEx();
  // Without the table of prizes the number is -1. The button is shown just when the number has a
  // row in ChestDatas, so a click has a known chest to describe.
  _chest = prizes ? prizes->GetChestGrade(cell->LeagueGrade, cell->Player.rank) : -1;
  const auto chest = TheTables().ChestDatas.Find(_chest);
  chestButton->SetActive(bool(chest));
  if (chest) chestButton->Image().Sprite = pictures().GetChestIcon(chest->ChestGrade);
}

// --- The player's division

void UiLeagueBonusView::Initialize(std::int32_t grade) {
  icon->Sprite = pictures().GetLeagueGradeIcon(grade);
  const auto league = leagueOf(grade);
  // A grade without a league hides the whole view.
  SetActive(bool(league));
  if (!league) return;
  leagueName->SetText(tblStringEx::GetLaegueName(league->LeagueName.OrEmpty()));
  // The plus sign is joined to the translated format first, and the number is put in afterwards.
  bonusText->SetText(FormatText("+" + GameText("PERCENT"), league->BuffChestCard));
}

std::string UiMyLeagueInfoBoard::TimeText(std::int64_t seconds) {
  // A season that is already over counts as zero seconds left, not as a negative time. 93780
  // seconds give 1 day, 2 hours and 3 minutes.
  const TimeSpan left = TimeSpan::FromSeconds(double(std::max<std::int64_t>(seconds, 0)));
  return FormatText(GameText("HOME_LEAGUE_ENDTIME"), left.Days(), left.Hours(), left.Minutes());
}

void UiMyLeagueInfoBoard::OnEnable() {
  static constexpr std::int32_t shownLeagues[] = {4, 7, 10, 13};
  const LeagueModel& mine = TheUser().leagueModel;
  remainTime->SetText(TimeText(mine.GetLeagueRemainSecond()));
  // There is one grade for each bonus view, so bonusViews may have four entries at most.
  for (std::size_t i = 0; i < bonusViews.size(); ++i) bonusViews[i]->Initialize(shownLeagues[i]);
  const auto league = leagueOf(mine.GetLeagueGrade());
  // Set before the early return, so that an old ranking doesn't stay visible when the league or
  // the rank data is missing.
  leagueInfoScrollView->SetActive(league && mine.rankData);
  if (!league) return;
  leagueIcon->Sprite = pictures().GetLeagueGradeIcon(league->LeagueIdX);
  leagueName->SetText(tblStringEx::GetLaegueName(league->LeagueName.OrEmpty()));
  bonusText->SetText(
      FormatText(GameText("LEAGUEPOPUP_CARDBONUS_DESCRIPTION"), FormatText("+{0}", league->BuffChestCard)));
  if (mine.rankData) makeLeaderBoard(*league);
}

void UiMyLeagueInfoBoard::makeLeaderBoard(const golf::TbLeague& league) {
  const LeagueModel& mine = TheUser().leagueModel;
  const auto next = leagueOf(league.LeagueIdX + 1);
  // Stays false for the highest league, which has no next one, and as long as the season isn't
  // known.
  const bool isNextOpen = next && mine.LSeason && mine.LSeason->Season >= next->LeagueOpenSeason;
  const auto list = UiLeagueCellData::ListOf(mine.rankData, league, isNextOpen, league.LeagueIdX);
  leagueInfoScrollView->Show(itemBase, list);
  const int count = int(list.size()), seen = UiLeagueCellData::FirstSeen(list);
  // The last number is the place of the own row below the topmost visible one, for a view of six
  // rows. Usually three rows stand above it: index 10 of 20 gives 10 - 7 = 3. Near the ends the
  // list can't scroll on, so index 1 gives 1 and index 18 gives 18 - 14 = 4. The max keeps the
  // upper bound at 0 for short lists, as std::clamp needs bounds in order.
  _ownRow.Show(leagueInfoScrollView, seen, seen - std::clamp(seen - 3, 0, std::max(count - 6, 0)));
}

// --- The world

UiLeagueGlobalCellData::List UiLeagueGlobalCellData::ListOf(const PinewickGame::GetGlobalRankRes& answer) {
  const std::vector<GlobalPlayerRank> top = Present(answer.TopRanks), around = Present(answer.AroundRanks);
  List list;
  const auto add = [&](const GlobalPlayerRank& player) {
    // Players without a card must stay out, because a cell without a card is drawn as a gap.
    if (!player.UserDetail) return;
    list.push_back(Ptr<UiLeagueGlobalCellData>::Make(player, 0, TheUser().IsMyID(player.Suid)));
  };
  std::ranges::for_each(top, add);
  // With either list empty there is nothing to join, and the calls to front and back below need
  // both filled.
  if (top.empty() || around.empty()) return list;
  std::int32_t own = -1;
  // The top list comes last, so its rank counts if the player is in both. He may be in neither,
  // and the rank stays -1, which adds no gap.
  for (const auto* players : {&around, &top}) {
    const auto mine = std::ranges::find_if(*players, [](const auto& one) { return TheUser().IsMyID(one.Suid); });
    if (mine != players->end()) own = mine->Rank;
  }
  const auto balance = TheTables().Balance();
  const std::int32_t near = balance->GLOBAL_RANKING_PERSONNEL + balance->RANKING_RANGE;
  const std::int32_t last = top.back().Rank;
  if (own > near) {
    // The gap tells how many players lie between the two lists: with a top list ending at 100 and
    // neighbours starting at 341 it is 341 - 100 - 1 = 240.
    list.push_back(Ptr<UiLeagueGlobalCellData>::Make(GlobalPlayerRank(), around.front().Rank - last - 1));
  }
  for (const GlobalPlayerRank& player : around) {
    // The lists can overlap, and those already in the top list are skipped: after rank 100,
    // neighbours from 97 to 103 add 101 to 103.
    if (player.Rank > last) add(player);
  }
  return list;
}

void UiLeagueGlobalRankView::UpdateItemData(const Ptr<UiLeagueGlobalCellData>& cell) {
  // ListOf makes the gap from an empty GlobalPlayerRank, so the missing card marks it.
  const bool isGap = !cell->Player.UserDetail;
  contents->SetActive(!isGap);
  distanceText->SetActive(isGap);
  frame->Sprite = cell->isMyView ? myProfileFrame : otherUserFrame;
  if (isGap) {
    const std::string text = GameText("LEAGUEPOPUP_GLOBAL_POSITION");
    return distanceText->SetText(FormatText(text, cell->positionDistance));
  }
  const PinewickCommon::UserSocialDetail& card = cell->Player.UserDetail.OrEmpty();
  rankText->SetText(std::to_string(cell->Player.Rank));
  userNameText->SetText(Verbatim(card.Nickname.OrEmpty()));
  trophyText->SetText(std::to_string(cell->Player.Trophy));
  uiGolfUserProfile->SetUserSocialDetail(card);
  uiClanIconView->Initiailze(card.ClanInfo);
}

void UiWorldLeagueInfoBoard::OnWake() {
  Listen(TheNetwork().WhenGetGlobalRank, [this](const auto& answer) {
    // An answer without players leaves the last ranking on show.
    if (answer->TopRanks.OrEmpty().empty()) return;
    const auto list = UiLeagueGlobalCellData::ListOf(*answer);
    const auto own = std::ranges::find_if(list, [](const auto& cell) { return cell->isMyView; });
    leagueGlobalInfoScrollView->Show(itemBase, list);
    // A player who isn't in the list gets index 0, the start of the ranking.
    const int count = int(list.size()), index = own == list.end() ? 0 : int(own - list.begin());
    // Works as for the division, but with eight visible rows: index 50 of 60 gives 50 - 47 = 3,
    // index 58 gives 58 - 52 = 6.
    _ownRow.Show(leagueGlobalInfoScrollView, index, index - std::clamp(index - 3, 0, std::max(count - 8, 0)));
  });
}

// Asks anew each time this part is shown; the listener set up in OnWake fills the list.
void UiWorldLeagueInfoBoard::OnEnable() { ClientNetworkManager::RequestGlobalRank(); }

// --- All leagues

std::size_t UiLeagueIconMaker::GetClubNum(std::int32_t grade) {
  static constexpr std::size_t clubs[] = {2, 3, 1};
  // From grade 2 on the clubs go round in threes: grades 2, 3 and 4 have one, two and three clubs,
  // and grade 5 has one again. Grade 1 and below have none.
  return grade <= 1 ? 0 : clubs[grade % 3];
}

void UiLeagueIconMaker::Initialize(std::int32_t grade) {
  background->Sprite = pictures().GetLeagueGradeBack(grade);
  for (std::size_t i = 0; i < clubs.size(); ++i) clubs[i]->SetActive(i < GetClubNum(grade));
}

void UiAllLeagueView::UpdateItemData(const Ptr<golf::TbLeague>& league) {
  const bool isMine = league->LeagueIdX == TheUser().leagueModel.GetLeagueGrade();
  emblem->Initialize(league->LeagueIdX);
  leagueName->SetText(tblStringEx::GetLaegueName(league->LeagueName.OrEmpty()));
  bonusText->SetText(FormatText("+" + GameText("PERCENT"), league->BuffChestCard));
  // Has the colours of a tournament's grade.
  const std::int32_t kind = std::clamp((league->LeagueIdX + 1) / 3, 1, 4);
  // The three leagues with one to three clubs share a frame: grades up to 4 give 1, 5 to 7 give 2,
  // 8 to 10 give 3, and from 11 on it is 4. The clamp lifts grade 1 from 0 and holds grade 14 and
  // higher at 4.
  frame->Sprite = pictures().GetUserProfileLeagueBackSprite(kind);
  lockObject->SetActive(!isOpen(*league));
  uiGolfUserProfile->SetActive(isMine);
  if (!isMine) return;
  uiGolfUserProfile->SetProfile(TheUser().UID(), TheUser().ProfileUrl.OrEmpty());
  uiGolfUserProfile->SetNationIcon(TheUser().CountryCode.OrEmpty());
  uiGolfUserProfile->SetProfileFrame(TheUser().ProfileFrameIdx);
}

void UiAllLeagueInfoBoard::OnEnable() {
  const auto table = TheTables().LeagueDatas();
  if (!table) return;
  Rows<golf::TbLeague> rows;
  for (const auto& [grade, league] : *table) rows.push_back(league);
  // Puts the highest league on top, which relies on the table running from low grades to high
  // ones.
  std::ranges::reverse(rows);
  leagues->Show(itemBase, rows);
  const auto own = std::ranges::find_if(
      rows, [](const auto& league) { return league->LeagueIdX == TheUser().leagueModel.GetLeagueGrade(); });
  constexpr int before = 4;
  _ownRow.Show(leagues, own == rows.end() ? 0 : int(own - rows.begin()), before);
}

// --- The window

void UiLeagueBoard::OnWake() {
  for (std::size_t i = 0; i < buttons.size(); ++i) {
    // The index of a button is taken as its LeagueBoardState, so the order of the buttons must
    // match the values of that enum.
    Listen(buttons[i]->Clicked, [this, i] { OnClickBoardTypeButton(LeagueBoardState(i)); });
  }
  Listen(allLeaguesButton->Clicked, [this] { OnClickBoardTypeButton(LeagueBoardState::AllLeagueInfo); });
  Listen(backButton->Clicked, [this] { OnClickBoardTypeButton(LeagueBoardState::MyLeague); });
  Listen(closeButton->Clicked, [this] { ShowLeagueBoard(false); });
}

// Once the season is over, its ranking is history: home tells how the player did, as soon as it knows.
void UiLeagueBoard::OnEnable() {
  OnClickBoardTypeButton(LeagueBoardState::MyLeague);
  const LeagueModel& mine = TheUser().leagueModel;
  // Without a season there is no end to wait for.
  if (!mine.LSeason) return;
  _season.Start(std::int32_t(mine.GetLeagueRemainSecond()), [this] {
    ShowLeagueBoard(false);
    ClientNetworkManager::RequestUserDataLoad();
  });
}

// Shows a part of the window. The list of all leagues belongs to the tab of the player's own.
void UiLeagueBoard::OnClickBoardTypeButton(LeagueBoardState state) {
  const auto tab = state == LeagueBoardState::AllLeagueInfo ? LeagueBoardState::MyLeague : state;
  // The button of the current tab can't be tapped. It stays locked while all leagues are listed,
  // so backButton is the way from there to the player's own league.
  for (std::size_t i = 0; i < buttons.size(); ++i) buttons[i]->SetInteractable(LeagueBoardState(i) != tab);
  myLeague->SetActive(state == LeagueBoardState::MyLeague);
  worldLeague->SetActive(state == LeagueBoardState::WorldLeague);
  allLeagueInfo->SetActive(state == LeagueBoardState::AllLeagueInfo);
}

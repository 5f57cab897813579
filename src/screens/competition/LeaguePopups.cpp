/*
 * Shows the changes in a player's league: the end of a season, a rise after a match, and an arrow
 * for movement in the division. The season popup first lists the final ranking, and its button
 * hands the stored callback on to the promotion board, which plays the change of league and calls
 * it on a tap. The rise popup stays hidden until its reply comes, then either shows the new
 * ranking or goes straight on. Callbacks are moved out of their members before they are called,
 * since the call may destroy the popup that held them.
 */
#include "screens/competition/LeaguePopups.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/LeagueModel.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/League.hpp"
#include "screens/home/HomeDirections.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Leagues.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SoundManager.hpp"
#include "ui/UiSceneChangeMask.hpp"

COMPONENT(UiPromotionBoard, "League/Promotion")
COMPONENT(UiLeagueUpDownPopup, "League/SeasonPopup")
COMPONENT(UiLeagueUpPopup, "League/RisePopup")
COMPONENT(UiLeagueArrow, "League/Arrow")

using PinewickGame::LeagueSeasonChange;

// Gives null for a grade that the table doesn't have, such as the one above the highest league.
// Callers test for it.
static Ptr<golf::TbLeague> leagueOf(std::int32_t grade) { return TheTables().LeagueEx.Find(grade); }

static void showLeague(std::int32_t grade, Image& icon, Label& name) {
  icon.Sprite = CommonResourceContainer::Instance()->GetLeagueGradeIcon(grade);
  // For an unknown grade the label keeps the text it had, though the icon has been set.
  if (const auto league = leagueOf(grade)) name.SetText(tblStringEx::GetLaegueName(league->LeagueName.OrEmpty()));
}

// --- From one league to the next

UiPromotionBoard::State UiPromotionBoard::GetState(std::int32_t previous, std::int32_t current) {
  // A higher grade is a higher league: from 3 to 4 is a promotion, from 4 to 3 a demotion.
  return previous == current ? State::Remaining : previous < current ? State::Promotion : State::Demotion;
}

void UiPromotionBoard::OnWake() {
  Listen(touchButton->Clicked, [this] {
    // Taps are ignored until change() has finished. The callback is taken out first, so the stored
    // one runs just once and stays alive during its call even if that destroys this board.
    if (_isComplete) std::exchange(_touched, {})();
  });
}

void UiPromotionBoard::Initialize(std::int32_t previous, std::int32_t current, Callback<> touchCallBack) {
  struct Word {
    const char* Term;
    SoundKeys Sound;
    const char* Ground;
  };
  // Indexed by State, so the rows must keep the order Remaining, Promotion, Demotion. State::End
  // has no row, and GetState() never returns it.
  static constexpr Word words[] = {{"LEAGUEUP_TAB_MAINTAIN", SoundKeys::END, "league_same"},
                                   {"LEAGUEUP_TAB_PROMOTION", SoundKeys::LEAGUE_PROMOTION_01, "league_up"},
                                   {"LEAGUEUP_TAB_DEMITION", SoundKeys::LEAGUE_DEMOTION_01, "league_down"}};
  const State state = GetState(previous, current);
  _touched = std::move(touchCallBack);
  _isComplete = false;
  SetActive(true);
  touchText->SetActive(false);
  afterIcon->SetActive(false);
  promotionParticle->SetActive(false);
  beforeIcon->SetActive(true);
  // An earlier change() leaves this icon shrunk to almost nothing, so its size is restored before
  // the board is used again.
  beforeIcon->Object().SetLocalScale(Vector3::One());
  // A previous grade of 0 is shown with the icon of grade 1, while setLeague() below gets the
  // grade as it is.
  beforeIcon->Initialize(std::max(previous, 1));
  setLeague(previous);
  const Word& word = words[std::size_t(Number(state))];
  background->Sprite = {word.Ground};
  promotionText->SetTerm(word.Term);
  SoundManager::Play(word.Sound);
  // Passing 0 for an unchanged league makes change() skip the swap of icons.
  _change.Start(*this, change(state == State::Remaining ? 0 : current, state == State::Promotion));
}

// Sets the name and bonus together, or neither: for an unknown grade both keep what they showed
// before.
void UiPromotionBoard::setLeague(std::int32_t grade) {
  const auto league = leagueOf(grade);
  if (!league) return;
  leagueName->SetText(tblStringEx::GetLaegueName(league->LeagueName.OrEmpty()));
  bonusText->SetText(FormatText("+" + GameText("PERCENT"), league->BuffChestCard));
}

// Shows the change to another league; `next` is 0 when there is none.
Routine UiPromotionBoard::change(std::int32_t next, bool isHigher) {
  constexpr float lookAtOld = 2, turn = 0.4f;
  // With a new league the player waits 2 seconds, then 0.4 for the old icon to shrink and 0.4 for
  // the new one to grow, 2.8 in all. Without one only the last 0.4 remain.
  if (next > 0) {
    co_await Seconds(lookAtOld);
    ScaleTo(beforeIcon->Object(), Vector3::One() * 0.001f, turn).SetEase(Ease::InBack);
    co_await Seconds(turn);
    beforeIcon->SetActive(false);
    afterIcon->Initialize(next);
    afterIcon->SetActive(true);
    // Starts the new icon at the tiny size at which the old one vanished, so that the two look
    // like one turning icon.
    afterIcon->Object().SetLocalScale(Vector3::One() * 0.001f);
    ScaleTo(afterIcon->Object(), Vector3::One(), turn).SetEase(Ease::OutBack);
    setLeague(next);
    promotionParticle->SetActive(isHigher);
  }
  // Shared by both ways through: after a swap it lets the new icon finish growing before taps are
  // accepted.
  co_await Seconds(turn);
  _isComplete = true;
  touchText->SetActive(true);
}

// --- The end of a season

static const bool isBoardOfSeasons = HomeDirections::Boards()
                                         .emplace(HomeDirections::DirectionType::LeagueUpDown,
                                                  [](SceneObject& parent, const Callback<>& then) {
                                                    // This maker is entered in the table of boards while
                                                    // the program's static objects are set up, so
                                                    // nothing has to call it by name. The flag exists
                                                    // only to make that happen.
                                                    UiLeagueUpDownPopup& popup =
                                                        Template<UiLeagueUpDownPopup>().Make(&parent);
                                                    // The popup may be gone by the time the callback
                                                    // runs, so its reference is tested. It is destroyed
                                                    // before `then` goes on.
                                                    popup.Initialize([then, popup = Ref(popup)] {
                                                      if (popup) popup->Object().Destroy();
                                                      then();
                                                    });
                                                  })
                                         .second;

void UiLeagueUpDownPopup::Initialize(Callback<> onClickOkCallBack) {
  // Has to be stored before the checks below, because the early way out already uses it.
  _ok = std::move(onClickOkCallBack);
  uiLeaderBoard->SetActive(true);
  uiPromotionBoard->SetActive(false);
  const auto& shows = HomeDirectionController::Instance();
  const LeagueSeasonChange& change = shows.leagueSeasonChange.OrEmpty();
  // Without a rank or a ranking there is nothing to list, so the popup acts as if the button had
  // been pressed. The promotion board still follows if a season change is there.
  if (change.Rank == 0 || !change.Ranks) return OnClickOkButtonClick();
  makeScrollData(change, shows.PrefLeagueSeason);
}

void UiLeagueUpDownPopup::makeScrollData(const LeagueSeasonChange& change, std::int32_t season) {
  showLeague(change.PrevGrade, *prefLeagueIcon, *prefLeagueText);
  // `next` is null when no league lies above this one, and then no line of promotion is drawn.
  const auto league = leagueOf(change.PrevGrade), next = leagueOf(change.PrevGrade + 1);
  if (!league) return;
  // Whether players could rise when the season before this one ended.
  const bool isNextOpen = next && season >= league->LeagueOpenSeason && season > next->LeagueOpenSeason;
  const auto list = UiLeagueCellData::ListOf(change.Ranks, *league, isNextOpen, change.PrevGrade);
  for (const auto& cell : list) {
    // The lines between the zones are cells too, but have no player and so no card to strip of
    // nation, frame and clan.
    if (!cell->Player.UserDetail) continue;
    PinewickCommon::UserSocialDetail& card = *cell->Player.UserDetail;
    card.Nation.Reset();
    card.PhotoFrameId = 0;
    card.ClanInfo.Reset();
  }
  leaderboardScrollView->Show(itemBase, list);
  constexpr int before = 3;
  _ownRow.Show(leaderboardScrollView, UiLeagueCellData::FirstSeen(list), before);
}

// Ends the ranking part. With no season change the callback runs at once; otherwise the promotion
// board receives it and this popup no longer holds it.
void UiLeagueUpDownPopup::OnClickOkButtonClick() {
  uiLeaderBoard->SetActive(false);
  const auto& shows = HomeDirectionController::Instance();
  if (!shows.leagueSeasonChange) return std::exchange(_ok, {})();
  const std::int32_t previous = shows.leagueSeasonChange->PrevGrade;
  const auto& answer = shows.LeagueUpdateGradeRes;
  // Without an answer or a latest grade the old grade stands in, and the board then tells that the
  // league stays the same.
  const std::int32_t current = answer && answer->LastestGrade ? answer->LastestGrade->Grade : previous;
  uiPromotionBoard->Initialize(previous, current, std::exchange(_ok, {}));
}

// --- After a match

void UiLeagueUpPopup::Initialize(Callback<> goOnCallBack) {
  _goOn = std::move(goOnCallBack);
  SetActive(false);
  // Subscribed before the request is sent, so that the reply can't be missed.
  _answer = Replies<PinewickGame::GetLeagueRankResultRes>().Subscribe([this](const auto& reply) {
    // Ended on the first reply, so that a later one of the same type doesn't start the popup again
    // or go on twice.
    _answer.End();
    reply.IsOk() ? whenLeagueRankResultReceived(*reply.Message) : goOn();
  });
  ClientNetworkManager::SendGetLeagueRankResultReq();
}

// Reached from the button as well as from every case with nothing to show, so the popup may
// already be hidden here.
void UiLeagueUpPopup::goOn() {
  SetActive(false);
  std::exchange(_goOn, {})();
}

void UiLeagueUpPopup::setBasicInfo(std::int32_t grade, std::int64_t remainSeconds) {
  showLeague(grade, *leagueIcon, *leagueName);
  remainTime->SetText(UiMyLeagueInfoBoard::TimeText(remainSeconds));
}

void UiLeagueUpPopup::whenLeagueRankResultReceived(const PinewickGame::GetLeagueRankResultRes& answer) {
  const PinewickGame::LeagueResultRank& change = answer.RankDiff.OrEmpty();
  // Smaller ranks are better and 0 means none: 8 to 5 is a rise, 5 to 5 isn't, and 0 to 9 is one
  // because there was no rank before.
  const bool hasRisen = change.AfterRank != 0 && (change.BeforeRank == 0 || change.AfterRank < change.BeforeRank);
  const auto league = leagueOf(answer.LeagueGrade);
  if (!hasRisen || !answer.PlayerRank || !league) return goOn();
  SetActive(true);
  setBasicInfo(answer.LeagueGrade, answer.LeagueSeason.OrEmpty().ClosedSec);
  title->SetText(FormatText(GameText("LEAGUE_YOU_ROSE"), change.AfterRank));
  auto list = UiLeagueCellData::ListOf(answer.PlayerRank, *league, false, answer.LeagueGrade);
  // Removes the line cells so that neighbours in the list are players. The own index below must be
  // taken after this, or it would point at the wrong row.
  std::erase_if(list, [](const auto& cell) { return cell->state != UiLeagueCellData::RankViewState::RankView; });
  ranks->Show(rankView, list);
  const int own = UiLeagueCellData::OwnIndex(list);
  // The player flies in between the one whom he has passed and the one who comes next.
  ranks->JumpTo(std::max(own - 1, 0));
  // Needs the list filled and scrolled, since it looks for the player's row among those now on
  // display.
  startDirection(own);
  if (const auto& mask = UiSceneChangeMask::Instance()) mask->OffSceneChangeMask();
}

// Plays the show: the player's row comes in large, in front of the others, and lands among them.
void UiLeagueUpPopup::startDirection(int own) {
  // Turns the index in the list into one among the displayed rows: with `own` 7 and First() 6 it
  // is row 1. A row that isn't displayed gets no show.
  const int row = own - ranks->First();
  if (row < 0 || row >= int(ranks->Rows().size())) return;
  SceneObject& mine = ranks->Rows()[std::size_t(row)]->Object();
  mine.SetIndex(-1);
  mine.SetLocalScale(Vector3::One() * 2);
  ScaleTo(mine, Vector3::One(), 0.5f);
}

// --- At home

void UiLeagueArrow::OnWake() {
  Listen(TheUser().WhenUpdateUserData, &UiLeagueArrow::setState);
  Listen(TheNetwork().WhenLeagueRankDivisionReceived, [this] { icon->SetActive(false); });
  // Shows the state known already, without waiting for the next update of the user's data.
  setState();
}

void UiLeagueArrow::setState() {
  using Change = LeagueModel::LeagueChangeType;
  const Change change = TheUser().leagueModel.GetLeagueChangeType();
  const bool hasRisen = change == Change::UP;
  // With neither a rise nor a fall the label is hidden, so the falling arrow set below isn't seen.
  icon->SetActive(hasRisen || change == Change::DOWN);
  icon->SetText(hasRisen ? "▲" : "▼");
  icon->Color = hasRisen ? Color{0.17f, 0.62f, 0.29f, 1} : Color{0.88f, 0.27f, 0.23f, 1};
}

/*
 * Turns a step's ranking into rows for a list, shows scores hole by hole and lists the prizes of a
 * grade. ListOf puts the players into groups and gives each row the player above it in the same
 * group. When a row view is filled, it compares the two to tell a real tie from an order that a
 * finer figure has decided. The view keeps the row it was given last, and its click handlers read
 * that one. The score grid and the prize list are filled by their own calls and share no state
 * with the ranking.
 */
#include "screens/competition/TournamentRanking.hpp"

#include <algorithm>
#include <numeric>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/PacketClassExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Tournaments.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Clubs.hpp"
#include "ui/UiClanIcon.hpp"
#include "ui/UiGolfUserProfile.hpp"

COMPONENT(UiTournamentRoundUserView, "Tournament/Player")
COMPONENT(UiGridColumn, "Tournament/Hole")
COMPONENT(UiTournamentGrid, "Tournament/Grid")
COMPONENT(UiTournamentRewardView, "Tournament/Prize")
COMPONENT(UiTournamentRewardScrollView, "Tournament/Prizes")

using PinewickCommon::GetStepHole;
using PinewickCommon::GetStepShotCount;
using PinewickCommon::TournamentGradeType;
using PinewickCommon::TournamentStepType;
using PlayerRank = TournamentRankRow::PlayerRank;

static bool isMine(const PlayerRank& rank) { return LocalPlayer::Instance().Is(rank.Suid); }

// --- The ranking

TournamentRankRow::List TournamentRankRow::ListOf(const Maybe<std::vector<Maybe<PlayerRank>>>& ranks,
                                                  std::int32_t season, bool isPreSeason) {
  const std::vector<PlayerRank> all = Present(ranks);
  const auto table = TheTables().TbTournamentEx();
  if (all.empty() || !table) return {};
  // The first player's step stands for the whole list, so the limits below fit only if the ranks
  // all come from one step.
  const std::int32_t step = all.front().Step;
  const bool isFinal = step == Number(TournamentStepType::Final);
  const std::int32_t promoted = table->GetTournamentPromotionUserNum(step);
  const std::int32_t needed = table->GetTournamentMinPlayRoundNum(step);
  enum Group { Promoted, Qualified, Short };
  const auto groupOf = [&](const PlayerRank& rank) {
    if (isFinal) return Promoted;
    // Holes are checked before the rank. If 18 holes are needed and 50 players advance, rank 3
    // with 12 holes is Short, rank 50 with 18 holes is Promoted and rank 51 with 18 holes is
    // Qualified.
    if (GetStepHole(rank, isPreSeason) < needed) return Short;
    return rank.Rank <= promoted ? Promoted : Qualified;
  };
  const bool isOwnShort =
      std::ranges::any_of(all, [&](const PlayerRank& rank) { return isMine(rank) && groupOf(rank) == Short; });

  List list;
  // Each call walks the whole list and keeps the given order within its group. It starts with
  // nobody above, so the first row of a group is not compared with the last player of the group
  // before.
  const auto addGroup = [&](Group group) {
    Maybe<PlayerRank> above;
    for (const PlayerRank& rank : all) {
      if (groupOf(rank) != group) continue;
      list.push_back(Ptr<TournamentRankRow>::Make(rank, above, "", season, isPreSeason));
      above = rank;
    }
  };
  const auto addLine = [&](const char* key) {
    list.push_back(Ptr<TournamentRankRow>::Make(std::nullopt, std::nullopt, GameText(key)));
  };
  addGroup(Promoted);
  if (isFinal) return list;
  // This line is left out in the pre-season, and when the own player has played too few holes.
  if (!isOwnShort && !isPreSeason) addLine("TOURNAMENT_TOP50");
  addGroup(Qualified);
  // This line is added even when no player follows it.
  addLine("TOURNAMENT_MINUMUM");
  addGroup(Short);
  return list;
}

// The index counts the text rows too, so it fits the list and not the rank: after 50 promoted
// players and one line, the first qualified player has index 51.
int TournamentRankRow::OwnIndex(const List& list) {
  const auto own = std::ranges::find_if(list, [](const auto& row) { return row->Rank && isMine(*row->Rank); });
  return own == list.end() ? 0 : int(own - list.begin());
}

// Says what has decided between two equal players: the first figure that differs, from the last step back to the first.
std::string TournamentRankRow::TieText() const {
  struct Figure {
    std::int32_t PlayerRank::*Value;
    const char* Name;
    const char* Step;
  };
  static constexpr const char *final = "TOURNAMENT_ROUND_FINAL", *opening = "TOURNAMENT_ROUND_OPENING",
                              *qualifying = "TOURNAMENT_ROUND_QUALIFYTING";
  static constexpr const char *score = "TOURNAMENT_TIERANK_POPUP_SCORE", *holes = "TOURNAMENT_TIERANK_POPUP_PLAYCOUNT",
                              *albatrosses = "TOURNAMENT_TIERANK_POPUP_ALBATROSS_COUNT",
                              *eagles = "TOURNAMENT_TIERANK_POPUP_EAGEL_COUNT";
  // The order decides which reason is told, as the search stops at the first difference. If two
  // players have the same final figures but 70 and 71 in OpeningShotCount, the opening score is
  // named, even if their eagles differ too.
  static constexpr Figure figures[] = {{&PlayerRank::FinalHole, holes, final},
                                       {&PlayerRank::FinalAlbatross, albatrosses, final},
                                       {&PlayerRank::FinalEagle, eagles, final},
                                       {&PlayerRank::OpeningShotCount, score, opening},
                                       {&PlayerRank::OpeningHole, holes, opening},
                                       {&PlayerRank::OpeningAlbatross, albatrosses, opening},
                                       {&PlayerRank::OpeningEagle, eagles, opening},
                                       {&PlayerRank::QualifyingShotCount, score, qualifying},
                                       {&PlayerRank::QualifyingHole, holes, qualifying},
                                       {&PlayerRank::QualifyingAlbatross, albatrosses, qualifying},
                                       {&PlayerRank::QualifyingEagle, eagles, qualifying}};
  // Only players who share a RoundRank but not a Rank get an explanation. Ranks 4 and 5 with
  // RoundRank 4 for both go on; with RoundRanks 4 and 5 they were never equal, and the text stays
  // empty.
  if (!Rank || !Above || IsRealTie() || Rank->RoundRank != Above->RoundRank) return "";
  const auto differs = [this](const Figure& one) { return (*Rank).*one.Value != (*Above).*one.Value; };
  const auto* figure = std::ranges::find_if(figures, differs);
  // Here the pointer stands behind the table's end, and the code below would read through it.
  if (figure == std::end(figures)) return "";
  const auto line = [&](const PlayerRank& rank) {
    return FormatText("{0} : {1}", Verbatim(rank.UserDetail.OrEmpty().Nickname.OrEmpty()), rank.*figure->Value);
  };
  return FormatText(GameText("TOURNAMENT_TIERANK_POPUP_DIFFERENT_RANK_DESC"),
                    GameText(figure->Step) + " " + GameText(figure->Name)) +
         "\n" + line(*Above) + " \n" + line(*Rank);
}

void UiTournamentRoundUserView::OnWake() {
  Listen(button->Clicked, [this] {
    // The handler is bound once but reads the row at the time of the click, so it follows whatever
    // player the view shows by then.
    if (!_row || !_row->Rank) return;
    ClientNetworkManager::RequestTournamentOtherPlayerInfo(_row->Rank->Suid, _row->Season, _row->IsPreSeason);
  });
  const auto explain = [this](bool isOpen) {
    tieBubble->SetActive(isOpen);
    tieButton->SetActive(!isOpen);
  };
  // The helper is captured by value, because the handlers outlive this call and a reference to the
  // local would dangle.
  Listen(tieButton->Clicked, [explain] { explain(true); });
  Listen(tieBubble->Clicked, [explain] { explain(false); });
}

void UiTournamentRoundUserView::UpdateItemData(const Ptr<TournamentRankRow>& row) {
  _row = row;
  // These states are set both ways for every row, since the same view may have shown the other
  // kind of row before.
  root->SetActive(bool(row->Rank));
  description->SetActive(!row->Rank);
  description->SetText(row->Text);
  frame->Sprite = row->Rank && isMine(*row->Rank) ? myFrame : otherFrame;
  button->SetInteractable(bool(row->Rank));
  if (!row->Rank) return;
  const PinewickCommon::UserSocialDetail& card = row->Rank->UserDetail.OrEmpty();
  uiGolfUserProfile->SetUserSocialDetail(card);
  uiClanIconView->Initiailze(card.ClanInfo);
  rankText->SetText(std::to_string(row->Rank->Rank));
  nameText->SetText(Verbatim(card.Nickname.OrEmpty()));
  holesText->SetParameter("0", GetStepHole(*row->Rank, row->IsPreSeason));
  shotsText->SetText(std::to_string(GetStepShotCount(*row->Rank, row->IsPreSeason)));
  // An empty reason means that there is nothing to explain, and it hides the button below. A real
  // tie has a fixed text, as no figure separates the two.
  const std::string reason = row->IsRealTie() ? GameText("TOURNAMENT_TIERANK_POPUP_REAL") : row->TieText();
  tieButton->SetActive(!reason.empty());
  tieSign->SetText(row->IsRealTie() ? "🤝" : "⚖️");
  // Closes a bubble that was left open for the row shown before; otherwise it would stay open over
  // this player.
  tieBubble->SetActive(false);
  tieText->SetText(reason);
}

// --- Scores

void UiGridColumn::Show(const std::string& top, const std::string& bottom, bool selected) {
  hole->SetText(top);
  result->SetText(bottom);
  frame->Sprite = selected ? selectedSprite : normalSprite;
}

// Places the columns. When there are few holes, each gets more room.
void UiTournamentGrid::place(std::int32_t holes) {
  constexpr std::size_t half = Holes / 2;
  // The count is raised to 1 before the cast, as a negative number would become a huge unsigned
  // one.
  const std::size_t inRow = std::clamp<std::size_t>(std::size_t(std::max(holes, 1)), 1, half);
  const float room = RectTransform::Of(*this).Size().y / (holes > std::int32_t(half) ? 2 : 1);
  // With a height of 160 and 18 holes, each of the two rows has 80, which gives columns of 72.
  const int height = int(std::clamp(room - 8, 58.0f, 90.0f));
  const auto stand = [=](Component& column, std::size_t cell) {
    Layout::Place(column.Object(), FormatText("cell {0} {1} {2}", cell + 1, inRow + 1, height));
  };
  // Skips one cell after nine holes, which is where the front sum stands: index 8 stays in cell 8,
  // while index 9 goes to cell 10.
  for (std::size_t i = 0; i < Holes; ++i) stand(*columns[i], i + i / half);
  // The sum follows the last hole of the first row. With three holes it takes cell 3, which it
  // shares with a column that InitShotList hides.
  stand(*frontSum, inRow);
  // Cell 19 is the last of the second row, as each full row has nine holes and a sum.
  stand(*backSum, Holes + 1);
}

void UiTournamentGrid::InitShotList(const std::vector<std::int32_t>& scores, std::int32_t maxHoleCount,
                                    std::ptrdiff_t firstOfMatch) {
  constexpr std::size_t half = Holes / 2;
  // After a match that was given up, the next one has more holes than the step: the last ones count nowhere.
  const std::size_t played = std::min(scores.size(), std::size_t(std::max(maxHoleCount, 0)));
  place(maxHoleCount);
  for (std::size_t i = 0; i < Holes; ++i) {
    columns[i]->SetActive(std::int32_t(i) < maxHoleCount);
    const std::ptrdiff_t hole = std::ptrdiff_t(i) - firstOfMatch;
    // An index of 3 marks holes 4 to 6. The check of firstOfMatch itself is needed: with -1 the
    // difference is 1 and 2 for the first two holes, and they would be marked.
    const bool isMarked = firstOfMatch >= 0 && hole >= 0 && hole < HolesOfMatch;
    columns[i]->Show(std::to_string(i + 1), i < played ? std::to_string(scores[i]) : "-", isMarked);
  }
  const auto sum = [&](std::size_t from, std::size_t to) {
    // Both ends are capped at the number of scores that count. With 12 scores the back sum adds
    // the last three; with 5 its range is empty and gives 0.
    const auto at = [&](std::size_t i) { return scores.begin() + std::ptrdiff_t(std::min(i, played)); };
    return std::to_string(std::accumulate(at(from), at(to), 0));
  };
  frontSum->Show("Σ", sum(0, half), false);
  backSum->SetActive(maxHoleCount > std::int32_t(half));
  backSum->Show("Σ", sum(half, Holes), false);
}

// --- Prizes

struct TournamentRewardData {
  std::int32_t Rank = 0;
  Ptr<golf::TbTournamentChest> Row;
};

void UiTournamentRewardView::UpdateItemData(const Ptr<TournamentRewardData>& reward) {
  // The table row must be set, as it is read without a check.
  const golf::TbTournamentChest& row = *reward->Row;
  CommonResourceContainer& pictures = *CommonResourceContainer::Instance();
  const auto count = [](Label& label, std::int32_t number) { label.SetText(std::to_string(number)); };
  const auto showBall = [&](Image& icon, Label& label, std::int32_t ball, std::int32_t amount) {
    // An amount of 0 hides only the picture; the label still gets its number.
    icon.SetActive(amount > 0);
    icon.Sprite = pictures.GetBallSprite(ball);
    count(label, amount);
  };
  count(*rankText, reward->Rank);
  count(*totalCards, row.TotalCardCnt);
  count(*rareCards, row.GuaranteedClub1Value);
  count(*epicCards, row.GuaranteedClub2Value);
  goldText->SetText(tblStringEx::ToKMB(row.GoldMax));
  count(*clanPoint, row.ClanPoint);
  chestIcon->Sprite = pictures.GetChestIcon(row.ChestGrade);
  showBall(*ball1, *ball1Count, row.BallIdX1, row.BallCntMin1);
  showBall(*ball2, *ball2Count, row.BallIdX2, row.BallCntMin2);
}

// Lists the prizes. The rank of each is its place in the table.
void UiTournamentRewardScrollView::Initialize(std::uint8_t grade, bool isPreSeason) {
  const auto table = TheTables().TbTournamentChestEx();
  // Without a table or rows for the grade, the list is still shown, but empty, so that no prizes
  // of another grade remain.
  const auto* rows = table ? table->GetRewardDataByGrade(TournamentGradeType(grade), isPreSeason) : nullptr;
  std::vector<Ptr<TournamentRewardData>> rewards;
  if (rows) {
    for (const auto& row : *rows) {
      // The size is read before the row is added, so the first prize gets rank 1.
      rewards.push_back(Ptr<TournamentRewardData>::Make(std::int32_t(rewards.size()) + 1, row));
    }
  }
  list->Show(itemBase, rewards);
  list->JumpTo(0);
}

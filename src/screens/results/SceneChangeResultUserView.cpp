/*
 * Fills the standings between rounds: the rows of the players and the heads above them. A row
 * gathers the player's result of each round, writes strokes into the columns and puts the sum with
 * the score against par at the end. The head shows the pars for the same columns, taken either
 * from a list of pars or from the results so far. Rows may be used again for somebody else, so
 * each setter also resets what an earlier player may have left.
 */
#include "screens/results/SceneChangeResultUserView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/ZRGameResultEx.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Tours.hpp"

COMPONENT(SceneChangeResultUserView, "Result/RoundUser")
COMPONENT(SceneChangeResultParCountView)
COMPONENT(ResultClassicGrid1stLineView)
COMPONENT(ResultClassicRewardLayout)

std::int32_t SceneChangeResultUserView::GetShotCount(const ZRGameResult& round) {
  return ZRGameResultEx::GetShotCount(round);
}

void SceneChangeResultUserView::SetBottomText1ShotCount(const ZRGameResult& result) {
  const MatchManager& match = TheMatch();
  maskObject->SetActive(false);  // the row may have shown somebody else before
  parTotal->SetActive(true);
  std::vector<ZRGameResult> rounds;
  // In this mode the given result is the only round. Otherwise the rounds come from the room's
  // score book, where the player is found by _uid; a round without him adds nothing.
  if (IsClassicOneHolePlay(match.GetGameMode())) {
    rounds.push_back(result);
  } else if (match.roomInfo) {
    for (const auto& round : match.roomInfo->ScoreBook.OrEmpty()) {
      auto players = UiResultBoardBase::Present(round);
      const auto mine = std::ranges::find(players, _uid, &ZRGameResult::UID);
      if (mine != players.end()) rounds.push_back(*mine);
    }
  }
  SetParCount(rounds, result.AllRoundShotCount);
}

void SceneChangeResultUserView::clearParCounts() {
  for (const Ref<Label>& count : parCounts) count->SetText("");
}

void SceneChangeResultUserView::SetParCount(const std::vector<ZRGameResult>& scoreBook,
                                            std::int32_t allRoundShotCount) {
  const auto& room = TheMatch().roomInfo;
  clearParCounts();
  std::int32_t par = 0;
  // A template without columns still needs the par for the sum. It comes from the room's list,
  // whose entry 0 belongs to no round: 0, 4, 3 gives 7.
  if (parCounts.empty()) {
    const auto& pars = room->RoundHolePar.OrEmpty();
    for (std::size_t round = 1; round < pars.size(); ++round) par += pars[round];
  } else {
    // The round under way isn't counted. The maximum keeps Round 0 from turning -1 into a huge
    // unsigned number.
    const std::size_t played = std::size_t(std::max(0, room->Round - 1));
    // The least of the three keeps every index below in range. With three columns, Round 3 and two
    // results, two columns are shown.
    const std::size_t shown = std::min({parCounts.size(), played, scoreBook.size()});
    for (std::size_t i = 0; i < parCounts.size(); ++i) {
      parCounts[i]->SetActive(i < shown);
      // The text of a hidden column was already emptied by clearParCounts.
      if (i >= shown) continue;
      parCounts[i]->SetText(std::to_string(GetShotCount(scoreBook[i])));
      // Only the rounds shown add their par.
      par += scoreBook[i].MainHolePar;
    }
  }
  // The second part is signed: 9 strokes on par 8 read "9(+1)", 7 read "7(-1)" and 8 read "8(0)".
  // Without any round the label stays blank.
  parTotal->SetText(scoreBook.empty() ? ""
                                      : FormatText("{0}({1:+#;-#;0})", allRoundShotCount, allRoundShotCount - par));
}

void SceneChangeResultUserView::SetRank(const Rank& rank) {
  ResultFreeForAllUserView::SetRank(rank);
  constexpr std::int32_t badges = 3;
  // Places 1 to 3 have a badge; from 4 on the number is written instead. This follows the base's
  // SetRank, which would otherwise have the last word on the badge.
  const bool hasBadge = rank.RankIndex <= badges;
  rankText->SetActive(hasBadge);
  rankDigit->SetText(hasBadge ? "" : std::to_string(rank.RankIndex));
  const bool showsTime =
      *HoleOutTimeDisplaySetting::ResultType == HoleOutTimeDisplaySetting::DisplayType::AllRoundHoleOutTime;
  // The background goes with what is written on it: the hole-out time if that is the setting and
  // the label is visible with text, or else a time difference other than 0.
  timerTextBg->SetActive(showsTime ? holeOutTime->Object().IsActiveSelf() && !holeOutTime->Text().empty()
                                   : rank.DeltaTime != 0);
}

void SceneChangeResultUserView::SetMaskText(const std::string& text) {
  ResultFreeForAllUserView::SetMaskText(text);
  // SetBottomText1ShotCount brings the sum back and takes the mask away when the row gets a result
  // again.
  parTotal->SetActive(false);
  // The row may have shown somebody else's time before.
  for (SceneObject* time : {&holeOutTime->Object(), timerTextBg.Get()}) time->SetActive(false);
  maskObject->SetActive(true);
  const MatchManager& match = TheMatch();
  std::size_t players = match.LeavedPlayerDatas().size();
  // Counts everybody once, as a leaver may still be among the players. One leaver and four
  // players, of whom he is one, make 1 + 3 = 4, and that number is shown as his place.
  for (const Ptr<Player>& player : match.Players()) players += match.GetLeavedPlayer(player->UserUID) ? 0 : 1;
  rankDigit->SetText(std::to_string(players));
  rankText->SetActive(false);
  clearParCounts();
}

// --- The head

void SceneChangeResultParCountView::SetHoleInfo(const Maybe<std::vector<std::int32_t>>& roundPars) {
  const auto modes = TheTables().ModeDatas();
  // For a mode without a row in the tables, the head is left as it is.
  if (!modes || !FindRow(*modes, Number(TheMatch().GetGameMode()))) return;
  const auto& pars = roundPars.OrEmpty();
  // Drops the entry that belongs to no round: 0, 4, 3 becomes 4, 3. An empty list is passed on as
  // it is, since it has no first entry to skip.
  show(pars.empty() ? pars : std::vector(pars.begin() + 1, pars.end()));
}

void SceneChangeResultParCountView::SetHoleInfo(const ScoreBook& scoreBook) {
  std::vector<std::int32_t> pars;
  for (const auto& round : scoreBook.OrEmpty()) {
    auto players = UiResultBoardBase::Present(round);
    // The first round without results ends the search; later ones aren't looked at.
    if (players.begin() == players.end()) break;
    // The first result present speaks for the whole round.
    pars.push_back(players.front().MainHolePar);
  }
  const auto hole = TheMatch().HoleInfo();
  if (hole) pars.push_back(hole->Par);
  show(pars);
}

void SceneChangeResultParCountView::show(const std::vector<std::int32_t>& pars) {
  std::int32_t total = 0;
  for (std::size_t i = 0; i < parCounts.size(); ++i) {
    parCounts[i]->SetText(i < pars.size() ? std::to_string(pars[i]) : "");
    // Only pars that have a column enter the sum, so it matches what is shown. With three columns
    // a fourth par is left out of both.
    if (i < pars.size()) total += pars[i];
  }
  parTotal->SetText(std::to_string(total));
}

void ResultClassicGrid1stLineView::OnStart() {
  const MatchManager& match = TheMatch();
  // The distance is the heading only in the first round near the pin, and not in the mode with one
  // hole; otherwise it is the total.
  const bool byDistance =
      match.isNearPinMode() && match.roomInfo->Round == 1 && !IsClassicOneHolePlay(match.GetGameMode());
  totalLocal->SetTerm(byDistance ? "GAME_RESULT_DISTANCE" : "TOURNAMENT_RESULT_TOTAL");
}

void ResultClassicRewardLayout::Init() {
  const bool hasNoTrophies = IsNoTrophy(TheMatch().GetGameMode());
  const auto place = [](const Label& text, const SceneObject& where) {
    // An inactive label isn't moved. One that is switched on later needs another Init to get its
    // place.
    if (text.Object().IsActiveSelf()) text.Object().SetPosition(where.Position());
  };
  place(*coinText, hasNoTrophies ? *coinTournamentPos : *coinPos);
  place(*starText, hasNoTrophies ? *starTournamentPos : *starPos);
}

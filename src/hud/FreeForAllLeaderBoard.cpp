/*
 * Keeps the rows of the leader board in order while all players play at once. Shots, finish times
 * and results from packets come together in refreshRank, which enters them in _ranks; showOrder
 * then moves the player's own badge and SortUserElement the rows. The totals of the round before
 * lie in _lastResults and are added to what is counted on this hole. Rows must be made before
 * SetDefaultData runs, since it ranks only players who have one. CompatitionLeaderBoard adds the
 * player's own panel with its shot clock, and ranks by distance instead of time where the nearest
 * to the pin wins.
 */
#include "hud/FreeForAllLeaderBoard.hpp"

#include <limits>

#include "engine/host/Log.hpp"
#include "engine/maths/Math.hpp"
#include "engine/shows/Animator.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/LeaderBoardEightUserView.hpp"
#include "hud/UIInGameBase.hpp"
#include "hud/UiLeaderBoardUserProfile.hpp"
#include "hud/UiObservingInfo.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/ZRGameResultEx.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/UIIngameTimer.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/SceneControler.hpp"

using namespace PinewickRTNetClass;

// The time of a player who ended a hole without the ball in the cup.
static constexpr std::int64_t NotHoledOut = std::numeric_limits<std::int32_t>::max();

// Zero stands for a player who hasn't finished and becomes no value. Sums are capped, so
// NotHoledOut plus 60000 is NotHoledOut again, and the comparisons with it elsewhere still
// recognise a player who missed the cup.
static Maybe<double> timeOf(std::int64_t milliseconds) {
  return milliseconds == 0 ? Maybe<double>() : double(std::min(milliseconds, NotHoledOut));
}

FreeForAllLeaderBoard::FreeForAllLeaderBoard(IngameLeaderBoard& board) : LeaderboardBase(board) {
  _mine->SetActive(false);
  if (IsMaxTime(TheMatch().GetGameMode()) && !TheMatch().isNearPinMode())
    _ranks.Preferred = LocalPlayer::Instance().UID;
  _match += TheMatch().ingameUserLeaved.Subscribe([this](std::int64_t uid) { whenLeft(uid); });
  // Who leaves the room loses rank and row altogether, unlike in whenLeft, where the row stays.
  // The row is looked up before its entry in _rows is erased.
  _handlers.On<NtLeaveRoomPlayer>([this](const NtLeaveRoomPlayer& left) {
    if (left.UID == 0) return;
    _ranks.Remove(left.UID);
    if (const auto row = rowOf(left.UID)) row->Object().Destroy();
    _rows.erase(left.UID);
    showOrder();
  });
  // The totals of the end packet replace those that were counted here.
  _handlers.On<NtEndGame>([this](const NtEndGame& end) {
    for (const auto& result : end.gameResults.OrEmpty()) {
      if (result) refreshRank(result->UID, result->AllRoundShotCount, timeOf(result->AllRoundHoleOutTime));
    }
  });
  _match += TheMatch().WhenRecivecPacket.Subscribe([this](const auto& packet) { _handlers.Handle(packet); });
}

// --- Rows

void FreeForAllLeaderBoard::MakeLeaderBoardLayOut() {
  // Players who have left are passed over in the first loop and get a row marked as retired in the
  // second. Who is met twice still has one row, because CreateLeaderBoardUserView gives back the
  // row that exists.
  for (const Ptr<Player>& player : TheMatch().Players()) {
    if (!TheMatch().TryGetLeavedInMatchPlayer(player->UserUID)) CreateLeaderBoardUserView(player);
  }
  for (const Ptr<Player>& player : TheMatch().LeavedPlayerDatas()) CreateLeaderBoardUserView(player).SetRetired();
  SortUserElement();
}

LeaderBoardUserView& FreeForAllLeaderBoard::CreateLeaderBoardUserView(const Ptr<Player>& player) {
  // The index operator makes an empty entry for a new player, which is filled at once. A later
  // call neither makes nor initializes a second row.
  Ref<LeaderBoardUserView>& row = _rows[player->UserUID];
  if (!row) {
    row = _board.MakeRow();
    row->Initialize(player, IsMyUid(player->UserUID));
  }
  return *row;
}

// Rows of players without a rank stand behind those with one, and rows of players who have left come last.
void FreeForAllLeaderBoard::SortUserElement() {
  // Marked before the loop over the ranks, which reads IsRetired.
  for (const Ptr<Player>& player : TheMatch().LeavedPlayerDatas()) {
    if (_ranks.Find(player->UserUID) != nullptr) _ranks.Retire(player->UserUID);
  }
  // Only players still in the match use up a place: with A, B retired and C in the ranking, A gets
  // 0, B gets -1 and C gets 1.
  int place = 0;
  for (const auto& rank : _ranks.Ranks()) {
    const auto row = rowOf(rank.Uid);
    if (row) row->Object().SetIndex(rank.IsRetired ? -1 : place++);
  }
  // Players who left before they had a rank weren't met in the loop above.
  for (const Ptr<Player>& player : TheMatch().LeavedPlayerDatas()) {
    if (const auto row = rowOf(player->UserUID)) row->Object().SetIndex(-1);
  }
}

Ref<SceneObject> FreeForAllLeaderBoard::GetUserEmoticonSpawnPos(std::int64_t uid) const {
  const auto row = rowOf(uid);
  return row ? row->GetEmoticonPos(_board.emoticonRoot) : nullptr;
}

// --- A round begins

const ZRGameResult* FreeForAllLeaderBoard::lastResult(std::int64_t uid) const { return _lastResults.Find(uid); }

void FreeForAllLeaderBoard::SetDefaultData() {
  const auto& room = TheMatch().roomInfo;
  const auto& book = room->ScoreBook.OrEmpty();
  const bool isNearPin = TheMatch().isNearPinMode();
  // The newest page of the score book counts only if it belongs to the round before: in round 3
  // the book must hold two pages. To the nearest to the pin this doesn't apply, and any last page
  // will do.
  if (!book.empty() && (isNearPin || room->Round == std::int32_t(book.size()) + 1)) {
    for (const auto& result : book.back().OrEmpty()) {
      if (!result) continue;
      // `last` refers to the copy in _lastResults, so that clearing its total leaves the score
      // book as it is.
      ZRGameResult& last = _lastResults[result->UID] = *result;
      if (isNearPin) last.AllRoundShotCount = 0;
    }
  }
  // The order of the last round stands until somebody has finished this one. Who shares a place sees himself first, so
  // that nobody who plays off for the first place begins as the second.
  std::vector<const ZRGameResult*> order;
  // The pointers stay valid because nothing below adds to or removes from _lastResults.
  for (const auto& [uid, result] : _lastResults) order.push_back(&result);
  std::ranges::stable_sort(order, {},
                           [](const auto* result) { return std::pair(result->rank, !IsMyUid(result->UID)); });
  for (const ZRGameResult* result : order) {
    // One more than the total, for the shot that comes next: 4 shots so far are ranked and shown
    // as 5. There is no time yet, since nobody has finished this round.
    if (rowOf(result->UID)) refreshRank(result->UID, result->AllRoundShotCount + 1, {});
  }
  for (const auto& [uid, row] : _rows) {
    const ZRGameResult* last = lastResult(uid);
    row->SetShotCount(last != nullptr ? last->AllRoundShotCount + 1 : 1);
  }
  // In the first round the badge begins at the last place, with eight rows at 8.
  const auto last = std::int32_t(_rows.size());
  if (room->Round == 1) changeMyRankSprite(std::exchange(_myRank, last), last);
}

// --- Somebody has played

void FreeForAllLeaderBoard::ChangeTargetShotCount(std::int64_t uid) {
  const Ptr<Player> player = TheMatch().GetPlayerByUID(uid);
  const auto row = rowOf(uid);
  // The last ball comes to rest after the word that the hole is over, and must not take the time away again.
  if (row && row->State() == LeaderBoardUserView::UserState::HOLEOUT && player && player->HoleOut()) return;
  std::int32_t count = player ? player->ShotCount() : 0;
  // Who ended the hole without holing out gets the count that ZRGameResultEx makes of an
  // unfinished result, plus one, and not the bare number of shots.
  if (player && player->HoleOut() && player->ParResult() == ParResult::NOT_COMPLETE) {
    ZRGameResult unfinished;
    unfinished.ShotCount = count;
    unfinished.ParResult = ParResult::NOT_COMPLETE;
    unfinished.MainHolePar = TheMatch().RoundPar();
    count = ZRGameResultEx::GetShotCount(unfinished) + 1;
  }
  if (const ZRGameResult* last = lastResult(uid)) count += last->AllRoundShotCount;
  if (TheMatch().isNearPinMode()) count = std::min(count, 2);
  if (!row) return;
  row->SetShotCount(count);
  // Passing no time takes away one that was set before, which is why a row that has already holed
  // out returned above.
  refreshRank(uid, count, {});
}

// Gives the total time up to the round before: round 3 reads the second page, at index 1. In the
// first round, without such a page or without the player on it, the answer is 0 and adds nothing.
std::int64_t FreeForAllLeaderBoard::timeBefore(std::int64_t uid) const {
  const auto& book = TheMatch().roomInfo->ScoreBook.OrEmpty();
  const std::int32_t round = TheMatch().isNearPinMode() ? std::int32_t(book.size()) : TheMatch().roomInfo->Round - 1;
  if (round < 1 || round > std::int32_t(book.size())) return 0;
  for (const auto& result : book[std::size_t(round - 1)].OrEmpty()) {
    if (result && result->UID == uid) return std::clamp<std::int64_t>(result->AllRoundHoleOutTime, 0, NotHoledOut);
  }
  return 0;
}

void FreeForAllLeaderBoard::TargetHoleOut(std::int64_t uid, std::int32_t shots, std::int32_t milliseconds) {
  if (IsMyUid(uid)) _mine->ShowTimeFrame(false);  // no shot is waited for
  const auto row = rowOf(uid);
  if (!row) return Log::Info(FormatText("userViewContainer {0}", _rows.size()));
  // A hole that ended without the ball in the cup keeps its count as it came.
  if (IsFreeForAll(TheMatch().GetGameMode()) && milliseconds != NotHoledOut)
    shots = ZRGameResultEx::GetShotCount(shots);
  const ZRGameResult* last = lastResult(uid);
  const std::int32_t total = shots + (last != nullptr ? last->AllRoundShotCount : 0);
  // Without a time the row keeps its state and icon, and only its rank is refreshed.
  if (milliseconds != 0) {
    row->SetState(LeaderBoardUserView::UserState::HOLEOUT);
    const auto eight = row.As<LeaderBoardEightUserView>();
    // A row of another kind has no mark for a missed cup and shows the usual icon in both cases.
    eight&& milliseconds == NotHoledOut ? eight->SetNotHoled(total) : row->SetHoleOutIcon(total);
    if (eight) eight->SetHoleShotcount(shots);
  }
  // The times of all rounds add up: 45000 here and 80000 before give 125000. The sum is made in 64
  // bits, so NotHoledOut can't overflow before timeOf caps it. The rank must be set first, because
  // refreshHoleOutTime compares what _ranks holds.
  refreshRank(uid, total, timeOf(milliseconds + timeBefore(uid)));
  refreshHoleOutTime(uid);
}

Maybe<double> FreeForAllLeaderBoard::valueOf(std::int64_t, const Maybe<double>& milliseconds) const {
  return milliseconds;
}

// Each new count or time passes through here, so that the ranking, the rows and the badge change
// together. Whether the player has left is asked anew, lest a late result make him active again.
void FreeForAllLeaderBoard::refreshRank(std::int64_t uid, std::int32_t shots, const Maybe<double>& milliseconds) {
  if (TheMatch().isNearPinMode()) shots = 1;  // everybody has one, and only its distance counts
  _ranks.Set({uid, shots, valueOf(uid, milliseconds), bool(TheMatch().GetLeavedPlayer(uid))});
  showOrder();
}

void FreeForAllLeaderBoard::showOrder() {
  // Places count from 0 and the badge from 1. A negative place means that the player has no rank
  // yet, and the badge stays as it is.
  const int place = _ranks.PlaceOf(LocalPlayer::Instance().UID);
  if (place >= 0) changeMyRankSprite(std::exchange(_myRank, place + 1), place + 1);
  SortUserElement();
}

// Against the clock equal totals lead to a play-off, otherwise the time decides between them.
Maybe<std::int32_t> FreeForAllLeaderBoard::ShotsBehindBest() const {
  const auto mode = TheTables().ModeDatas.Find(Number(TheMatch().GetGameMode()));
  const auto mine = rowOf(LocalPlayer::Instance().UID);
  const bool isLastRound = mode && TheMatch().roomInfo->Round == mode->RoundCount;
  if (!mine || !isLastRound || !IsMaxTime(TheMatch().GetGameMode()) || TheMatch().isNearPinMode()) return {};
  // The largest number serves as "nobody yet": every real count is smaller, and the check at the
  // end keeps it out of the subtraction.
  constexpr std::int32_t none = std::numeric_limits<std::int32_t>::max();
  std::int32_t best = none, stillPossible = none;
  for (const auto& [uid, row] : _rows) {
    if (uid == mine->UID() || TheMatch().GetLeavedPlayer(uid)) continue;
    const MatchRanking::Rank* const rank = _ranks.Find(uid);
    const bool isDone = rank != nullptr && rank->Value, isIn = isDone && *rank->Value < NotHoledOut;
    if (isIn) best = std::min(best, rank->ShotCount);
    if (!isDone) stillPossible = std::min(stillPossible, row->ShotCount());
  }
  // A player who is still on the hole may yet finish it with fewer shots than this one.
  const bool isOpen = stillPossible < mine->ShotCount() || (stillPossible == mine->ShotCount() && stillPossible < best);
  // With 13 as the best finished total and 12 for this player the answer is -1. If another who is
  // still playing also stands at 12, he could finish before the 13 too, and there is no answer.
  return best == none || isOpen ? Maybe<std::int32_t>() : mine->ShotCount() - best;
}

// Among equals the time decides, and the rows say so.
void FreeForAllLeaderBoard::refreshHoleOutTime(std::int64_t uid) {
  const auto equals = _ranks.Equals(uid);
  // Stops at the first who didn't hole out. The gap is taken from the first of the equals: times
  // of 60000 and 61500 show 0 and 1500.
  for (std::size_t i = 0; i < equals.size() && *equals[i].Value < NotHoledOut; ++i) {
    const auto row = rowOf(equals[i].Uid).As<LeaderBoardEightUserView>();
    const auto gap = Math::ToInt<std::int64_t>(*equals[i].Value - *equals[0].Value);
    if (row) row->SetTotalPlayTime(gap, std::int32_t(i));
  }
}

void FreeForAllLeaderBoard::whenLeft(std::int64_t uid) {
  // The row is kept, and showOrder moves it to the end.
  _ranks.Retire(uid);
  showOrder();
}

void FreeForAllLeaderBoard::changeMyRankSprite(std::int32_t before, std::int32_t now) {
  if (!showsRank() || before == now) return;
  Image& badge = *_board.myRankFreeForAll;
  // The pictures are named by the place, "1" for the first. A place without a picture hides the
  // badge.
  badge.Sprite = _board.resultAtlas.Find(std::to_string(now));
  badge.SetActive(badge.Sprite && !SceneControler::IsIn(SCENE_TYPE::REPLAY));  // nobody else is in one
  if (const auto show = badge.Object().Get<Animator>()) show->Play(now < before ? "Rank" : "Rank_down");
}

void FreeForAllLeaderBoard::UpdateTimeMask(float, float remaining) {
  _board.timer->SetActive(true);
  if (remaining <= 0) _board.timer->StopTimer();
}

// --- Against the clock

void CompatitionLeaderBoard::MakeLeaderBoardLayOut() {
  FreeForAllLeaderBoard::MakeLeaderBoardLayOut();
  _mine->SetActive(true);
  if (const Ptr<Player> me = TheMatch().MyPlayerData()) _mine->Initialize(*me);
  // Comes after Initialize, which is given the whole player.
  _mine->SetUserName("");
  _mine->SetTurnMode(true);
  _mine->SetAcitveShotCount(false);
  // Beside the panel.
  Layout::Place(_board.myRankFreeForAll->Object(), "top left 140 76 58 58 | top left 474 12 54 54");
}

void CompatitionLeaderBoard::SetDefaultData() {
  FreeForAllLeaderBoard::SetDefaultData();
  if (!TheMatch().isNearPinMode()) return;
  for (const auto& [uid, row] : _rows) {
    if (const auto eight = row.As<LeaderBoardEightUserView>()) eight->ClearTimeText();
  }
}

void CompatitionLeaderBoard::InitShotLimitCountDown() {
  // Opens the way for TimeOver to act once more in the new turn.
  _timeOver = false;
  _mine->SetTurnMode(true);
  if (const auto timer = UIIngameTimer::Instance()) timer->ShowRedFrame(false);
}

void CompatitionLeaderBoard::UpdateShotLimitCountDown(const NtShotLimitCountdown& clock) {
  // Once the time is over, further packets of the clock are ignored until the next turn begins.
  if (!_timeOver && !showShotClock(clock)) TimeOver();
}

// No shot can follow once the time of the hole is up.
void CompatitionLeaderBoard::UpdateTimeMask(float share, float remaining) {
  FreeForAllLeaderBoard::UpdateTimeMask(share, remaining);
  if (remaining > 0) return;
  TimeOver();
  endShotClock();
}

// Once in a turn.
void CompatitionLeaderBoard::TimeOver() {
  // Both the shot clock and the time of the hole can lead here, and whichever is second finds the
  // flag set.
  if (std::exchange(_timeOver, true)) return;
  LeaderboardBase::TimeOver();
  _mine->ShowTimeEffect(false);
  const auto hud = UIInGameBase::Instance();
  if (!hud) return;
  if (const auto timer = UIIngameTimer::Instance()) timer->ShowRedFrame(false);
  hud->ShowHidingUi(false);
  _board.ShowLeaderBoard(true);
}

// Where the nearest to the pin wins, the distance counts, and that of a ball in the cup is the best there is.
Maybe<double> CompatitionLeaderBoard::valueOf(std::int64_t uid, const Maybe<double>& milliseconds) const {
  if (!TheMatch().isNearPinMode()) return milliseconds;
  const Ptr<Player> player = TheMatch().GetPlayerByUID(uid);
  // Without a shot there is no distance, and the player counts as not finished.
  if (!player || player->ShotList().Items().empty()) return {};
  return double(LeaderBoardEightUserView::DistanceToHole(uid));
}

/*
 * Keeps the leader boards of turn-based matches in step with the match. Calls that name a player
 * compare the uid with the local player's and write either to his own panel, _mine, or to that
 * player's row. MakeLeaderBoardLayOut has to run before the others, because it sets up the panel
 * and fills _rows. Whose turn it is lives in _isMyTurn, which decides where the shot clock is
 * drawn.
 */
#include "hud/TurnLeaderBoards.hpp"

#include "battle/PacketHandlers.hpp"
#include "engine/maths/Math.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/LeaderBoardUserView.hpp"
#include "hud/SmallWidgets.hpp"
#include "hud/UiLeaderBoardUserProfile.hpp"
#include "hud/UiObservingInfo.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "shot/UIIngameTimer.hpp"
#include "sim/Terrain.hpp"

static std::int32_t shotCountOf(std::int64_t uid) {
  const Ptr<Player> player = TheMatch().GetPlayerByUID(uid);
  // A uid that belongs to nobody in the match counts as 0 shots.
  return player ? player->ShotCount() : 0;
}

// --- Between two players

void OneOnOneLeaderBoard::MakeLeaderBoardLayOut() {
  if (const Ptr<Player> me = TheMatch().MyPlayerData()) _mine->Initialize(*me);
}

void OneOnOneLeaderBoard::SetDefaultData() { _mine->UpdateShotCount(1); }

void OneOnOneLeaderBoard::ChangeTargetShotCount(std::int64_t uid) {
  if (IsMyUid(uid)) _mine->UpdateShotCount(TheMatch().isNearPinMode() ? 0 : shotCountOf(uid));
}

void OneOnOneLeaderBoard::SetTargetUserToPlaying(std::int64_t uid) {
  _isMyTurn = IsMyUid(uid);
  _isRivalsTurn = !_isMyTurn;
  _mine->SetTurnMode(_isMyTurn);
  // When the turn passes to the rival, the red frame of the player's own clock has to go with it.
  if (const auto timer = UIIngameTimer::Instance(); timer && !_isMyTurn) timer->ShowRedFrame(false);
}

void OneOnOneLeaderBoard::UpdateTimeMask(float share, float remaining) {
  if (_isMyTurn) _mine->UpdateTimeFrame(share, remaining);
}

void OneOnOneLeaderBoard::UpdateShotLimitCountDown(const PinewickRTNetClass::NtShotLimitCountdown& clock) {
  // Asks for _isRivalsTurn and not for !_isMyTurn: before the first turn both are false, and the
  // player's clock must still get through then.
  if (_isRivalsTurn && IsMyUid(clock.PlayerUID())) return;  // the last word on a turn that is over
  if (!showShotClock(clock)) TimeOver();
}

void OneOnOneLeaderBoard::TimeOver() {
  // The base part runs in all modes; what follows is for the near-pin challenge alone.
  LeaderboardBase::TimeOver();
  if (!IsNearPinChallenge(TheMatch().GetGameMode())) return;
  if (const auto timer = UIIngameTimer::Instance()) timer->ShowRedFrame(false);
  _mine->ShowTimeEffect(false);
}

// --- Among four

// The clock of the player whose turn it is shows also while somebody else is watched.
OneToFourLeaderBoard::OneToFourLeaderBoard(IngameLeaderBoard& board) : LeaderboardBase(board) {
  _clocks = TheMatch().WhenRecivecPacket.Subscribe([this](const Ptr<PinewickRTNetClass::GolfDataBase>& packet) {
    // The signal brings packets of many kinds. Those that aren't a countdown give null here and
    // are passed over.
    const auto clock = PinewickRTNetClass::PacketAs<PinewickRTNetClass::NtShotLimitCountdown>(packet);
    if (clock) UpdateShotLimitCountDown(*clock);
  });
}

void OneToFourLeaderBoard::MakeLeaderBoardLayOut() {
  for (const Ptr<Player>& player : TheMatch().Players()) {
    // The local player gets the fixed panel and no row, so four players make three rows.
    if (IsMyUid(player->UserUID)) {
      _mine->Initialize(*player);
      continue;
    }
    LeaderBoardUserView& row = _board.MakeRow();
    row.Initialize(player, false);
    _rows[player->UserUID] = row;
  }
}

void OneToFourLeaderBoard::SetDefaultData() {
  const Terrain& terrain = TheTerrain();
  // Nobody has played yet, so all start with the distance from tee to hole, or with shot 1 where
  // distance doesn't decide.
  const float distance = Distance(terrain.GetTeePos(), terrain.GetHolePos());
  const bool isNearPin = TheMatch().isNearPinMode();
  isNearPin ? _mine->UpdateDistanceToHole(distance, false) : _mine->UpdateShotCount(1);
  for (const auto& [uid, row] : _rows) {
    isNearPin ? row->UpdateDistanceToHole(distance, false) : row->SetShotCount(1);
  }
}

void OneToFourLeaderBoard::ChangeTargetShotCount(std::int64_t uid) {
  if (TheMatch().isNearPinMode()) return;
  if (IsMyUid(uid)) return _mine->UpdateShotCount(shotCountOf(uid));
  if (const auto row = rowOf(uid)) row->SetShotCount(shotCountOf(uid));
}

void OneToFourLeaderBoard::UpdateDistanceToHole(std::int64_t uid, float distance, bool isFinal) {
  if (IsMyUid(uid)) return _mine->UpdateDistanceToHole(distance, isFinal);
  if (const auto row = rowOf(uid)) row->UpdateDistanceToHole(distance, isFinal);
}

void OneToFourLeaderBoard::TargetHoleOut(std::int64_t uid, std::int32_t shots, std::int32_t) {
  if (IsMyUid(uid)) {
    _mine->SetHoleOutIcon(shots);
    _mine->ShowTimeFrame(false);
    // From now on SetTargetUserToPlaying no longer gives the turn to the player's panel, even when
    // it is called with his uid.
    _isMyGameOver = true;
  } else if (const auto row = rowOf(uid)) {
    row->SetState(LeaderBoardUserView::UserState::HOLEOUT);
    row->SetHoleOutIcon(shots);
  }
}

void OneToFourLeaderBoard::SetTargetUserToPlaying(std::int64_t uid) { showTurn(IsMyUid(uid) && !_isMyGameOver); }

void OneToFourLeaderBoard::showTurn(bool isMine) {
  _isMyTurn = isMine;
  _mine->SetTurnMode(isMine);
  _board.ShowTimerMask(!isMine);
  // Starts the mask from zero, or the share left by the last clock would stand there until the
  // next countdown arrives.
  _board.uiTimerMask->UpdateMask(0);
}

void OneToFourLeaderBoard::UpdateShotLimitCountDown(const PinewickRTNetClass::NtShotLimitCountdown& clock) {
  if (!clock.LimitTimeInfo) return;
  const bool isMine = IsMyUid(clock.PlayerUID());
  // The clock can name another player than the last turn did. Calling showTurn on a change only
  // keeps it from setting the mask back to zero with each countdown.
  if (isMine != _isMyTurn) showTurn(isMine);
  if (!isMine) {
    const auto& limit = *clock.LimitTimeInfo;
    // The mask takes the share that has passed: 15 of 60 gives 0.25.
    _board.uiTimerMask->UpdateMask(Math::Ratio(float(limit.LimitPastTime), float(limit.TotalLimitTime)));
  } else if (!showShotClock(clock)) {
    TimeOver();
  }
}

Vector3 OneToFourLeaderBoard::GetProfilePos(std::int64_t uid) const {
  if (IsMyUid(uid)) return _mine->goldEffectDestination->Position();
  const auto row = rowOf(uid);
  // A player without a row gets the zero vector, which a caller can't tell from a real position
  // there.
  return row ? row->Object().Position() : Vector3{};
}

// --- In a challenge

ChallengeLeaderBoard::ChallengeLeaderBoard(IngameLeaderBoard& board) : LeaderboardBase(board) {
  SceneObject& panel = _mine->Object();
  if (const Ref<SceneObject> original = Templates::Find("InGame/LeaderBoardChallenge")) {
    _view = Copy(*original, panel.Parent());
    _view->SetActive(true);
  }
  // Destroyed last, because the copy above is hung under the same parent. That parent isn't this
  // board, which is why the destructor has to remove the copy itself.
  panel.Destroy();
}

ChallengeLeaderBoard::~ChallengeLeaderBoard() {
  if (_view) _view->Destroy();
}

// Both numbers are ignored; the call only makes sure that the timer is visible.
void ChallengeLeaderBoard::UpdateTimeMask(float, float) { _board.timer->SetActive(true); }

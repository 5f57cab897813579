/*
 * Holds what the leaderboards of different modes share: finding a player's row and running the
 * shot clock on the own panel. It works on the rows and the panel of the board by reference, so
 * the board has to outlive it. The constructor listens for the own player's completed shot, which
 * puts the clock away through endShotClock.
 */
#include "hud/LeaderboardBase.hpp"

#include <limits>

#include "engine/maths/Math.hpp"
#include "engine/ui/Gestures.hpp"
#include "foundation/LocalPlayer.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/LeaderBoardUserView.hpp"
#include "hud/UiLeaderBoardUserProfile.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "shot/UIIngameTimer.hpp"
#include "view3d/CameraManager.hpp"

static constexpr float WarningTime = 10;  // seconds

LeaderboardBase::LeaderboardBase(IngameLeaderBoard& board)
    : _board(board), _rows(board.userViewContainer), _mine(board.myProfile) {
  const Ptr<Player> me = TheMatch().MyPlayerData();
  if (!me) return;
  _shots = me->mCurrentCameraSync.WhenProcessPacket.Subscribe([this](PinewickRTNetClass::GOLF_DATA_ID id) {
    if (id == PinewickRTNetClass::NtTakeShotComplete::Id) endShotClock();
  });
}

bool LeaderboardBase::IsMyUid(std::int64_t uid) { return LocalPlayer::Instance().Is(uid); }

Ref<LeaderBoardUserView> LeaderboardBase::rowOf(std::int64_t uid) const {
  const auto row = _rows.find(uid);
  return row == _rows.end() ? nullptr : row->second;
}

// Too late for a gesture that is under way.
void LeaderboardBase::TimeOver() {
  const auto views = SimulatorManager::Instance();
  // Touches are cut off only while the own player is in focus; somebody who watches another keeps
  // them.
  if (views && views->IsMyPlayerFocusing()) GestureRecognizer::TakesTouches = false;
}

// The clock runs a second longer than the time, so that it ends with 1.
bool LeaderboardBase::showShotClock(const PinewickRTNetClass::NtShotLimitCountdown& clock) {
  // Without a limit or a panel the answer is true, so that a caller doesn't take it for time that
  // has run out.
  if (!clock.LimitTimeInfo || !_mine) return true;
  const float limit = float(clock.LimitTimeInfo->TotalLimitTime), past = float(clock.LimitTimeInfo->LimitPastTime);
  // With a limit of 30000 ms, 25000 past gives 6 and the red frame, 20000 past gives 11 and none.
  // At 32000 it is -1: the panel gets 0 and the result is false.
  const float remaining = (limit - past) * 0.001f + 1;
  const auto timer = UIIngameTimer::Instance();
  const auto view = TheView();
  if (timer && view && remaining >= 0 && remaining < WarningTime) {
    if (UIIngameTimer::CanShowTimeEffect(view->mCameraManager->CurState())) timer->ShowRedFrame(true);
  }
  if (remaining >= WarningTime) {  // a turn whose end came late, such as to a device that was put away, has left these
    if (timer && !timer->isTimeRemainUnder5) timer->ShowRedFrame(false);
    _mine->EndAlarm();
  }
  _mine->UpdateTimeFrame(Math::Ratio(past, limit), std::max(remaining, 0.0f));
  return remaining >= 0;
}

void LeaderboardBase::endShotClock() {
  if (!_mine) return;
  _mine->ShowTimeEffect(false);
  // The largest float stands for time without end, so the panel is reset before it is hidden.
  _mine->UpdateTimeFrame(0, std::numeric_limits<float>::max());
  _mine->ShowTimeFrame(false);
  const auto timer = UIIngameTimer::Instance();
  // The red frame stays if the timer itself is under its last five.
  if (timer && !timer->isTimeRemainUnder5) timer->ShowRedFrame(false);
}

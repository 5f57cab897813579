/*
 * Sets up the leaderboard that suits the game mode and passes the match's news on to it. OnStart
 * has makeBoard choose one LeaderboardBase, which then lays itself out and fills in its first
 * data. Later calls mostly go straight to that object, and do nothing or give an empty answer
 * while there is none. Rows are kept by player in userViewContainer, which this class reads for
 * leaving, watching and distances.
 */
#include "hud/IngameLeaderBoard.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "hud/FreeForAllLeaderBoard.hpp"
#include "hud/LeaderBoardEightUserView.hpp"
#include "hud/PracticeLeaderBoard.hpp"
#include "hud/SmallWidgets.hpp"
#include "hud/TurnLeaderBoards.hpp"
#include "hud/UIInGameBase.hpp"
#include "hud/UiEmoticonManager.hpp"
#include "hud/UiLeaderBoardUserProfile.hpp"
#include "hud/UiObservingInfo.hpp"
#include "hud/UiStrokeEffectMaker.hpp"
#include "hud/WatchScreenController.hpp"
#include "match/MatchManager.hpp"
#include "match/MatchModes.hpp"
#include "match/Player.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"

COMPONENT(IngameLeaderBoard, "InGame/LeaderBoard")

static bool isAllAtOnce() { return IsAllAtOnce(TheMatch().GetGameMode()); }

// Defined here because the header only declares LeaderboardBase, and the unique_ptr needs the
// complete type to delete it.
IngameLeaderBoard::IngameLeaderBoard() = default;
IngameLeaderBoard::~IngameLeaderBoard() = default;

void IngameLeaderBoard::OnStart() {
  makeBoard();
  // In a mode without a board nothing is laid out and departures aren't listened for.
  if (!_leaderboardData) return;
  _leaderboardData->MakeLeaderBoardLayOut();
  _leaderboardData->SetDefaultData();
  Listen(TheMatch().ingameUserLeaved, [this](std::int64_t player) { TargetToLeaveOut(player); });
}

void IngameLeaderBoard::OnEnable() {
  if (const auto greetings = UiEmoticonManager::Instance()) greetings->DestroyAllActivatedEmoticons();
}

void IngameLeaderBoard::makeBoard() {
  using enum MatchMode::Leaderboard;
  // Both timers start hidden, whatever the mode.
  uiTimerMask->SetActive(false);
  timer->SetActive(false);
  const auto kind = ModeOf(TheMatch().GetGameMode()).Board;
  // The rank badge is only ever hidden here: in the two modes that use it, it stays as the scene
  // has it.
  if (kind != FreeForAll && kind != Competition) myRankFreeForAll->SetActive(false);
  if (kind != Practice) practiceRoot->SetActive(false);
  practiceTotalShotCount->SetActive(kind == Practice);
  switch (kind) {
    case OneOnOne:
      _leaderboardData = std::make_unique<OneOnOneLeaderBoard>(*this);
      break;
    case OneToFour:
      _leaderboardData = std::make_unique<OneToFourLeaderBoard>(*this);
      break;
    case Challenge:
      _leaderboardData = std::make_unique<ChallengeLeaderBoard>(*this);
      break;
    case FreeForAll:
      _leaderboardData = std::make_unique<FreeForAllLeaderBoard>(*this);
      break;
    case Competition:
      _leaderboardData = std::make_unique<CompatitionLeaderBoard>(*this);
      break;
    case Practice:
      _leaderboardData = std::make_unique<PracticeLeaderBoard>(*this);
      break;
    case None:
      // _leaderboardData stays null here, which is why the forwarding methods below check it.
      Log::Error(FormatText("MatchManager.Instance.RoomInfo.byGameMode cannot be {0}", TheMatch().GetGameMode()));
  }
}

// --- Rows

const Ref<SceneObject>& IngameLeaderBoard::UserViewParent() const {
  // Practice is tested before the all-at-once modes, in the same order as in MakeRow, so a row's
  // kind fits its holder. Change both together.
  if (IsPractice(TheMatch().GetGameMode())) return practiceRoot;
  return isAllAtOnce() ? layoutEightGroup : layoutGroup;
}

// Only builds the row under its parent. Entering it in userViewContainer is not done here, and
// until that happens the lookups by player won't find it.
LeaderBoardUserView& IngameLeaderBoard::MakeRow() const {
  SceneObject* const parent = UserViewParent().Get();
  if (IsPractice(TheMatch().GetGameMode())) return practiceUserViewTemplate.Make(parent);
  if (isAllAtOnce()) return eightUserViewTemplate.Make(parent);
  return userViewTemplate.Make(parent);
}

// Null both for an unknown player and for an entry whose row is empty.
Ref<SceneObject> IngameLeaderBoard::GetLeaderBoardPosit(std::int64_t player) const {
  const auto row = userViewContainer.find(player);
  return row != userViewContainer.end() && row->second ? Ref(row->second->Object()) : nullptr;
}

void IngameLeaderBoard::TargetToLeaveOut(std::int64_t player) {
  const auto row = userViewContainer.find(player);
  // The row stays in the map and only changes its state, so later lookups still find the player.
  if (row != userViewContainer.end()) row->second->SetState(LeaderBoardUserView::UserState::LEAVEOUT);
}

void IngameLeaderBoard::ObserveTargetUser(std::int64_t uid) const {
  const MatchManager& match = TheMatch();
  const auto row = userViewContainer.find(uid);
  const Ptr<Player> me = match.MyPlayerData(), target = match.GetPlayerByUID(uid);
  const auto views = SimulatorManager::Instance();
  // Only a row in the PLAING state can be watched; one marked LEAVEOUT fails here.
  const bool plays = row != userViewContainer.end() && row->second->State() == LeaderBoardUserView::UserState::PLAING;
  if (!plays || !views || !me || !target || !target->CanTarget()) return;
  // A player whose own shot is next may not look at somebody else: he would not find back to his ball.
  const bool mayWatch = me->HoleOut() || (me->CanWatch() && !views->IsMyPlayerFocusing());
  if (!mayWatch) return;
  const auto hud = UIInGameBase::Instance();
  // Without an open watch screen the camera's target is set directly. With one, the request goes
  // through the screen, followed by its callback with the same player.
  if (!hud || !hud->watchScreen || !hud->watchScreen->IsActive()) return views->mFocusing->SetWatchPlayer(uid);
  hud->watchScreen->WatchPlayer(uid);
  hud->watchScreen->leaderBoardViewTargetCallBack(uid);
}

void IngameLeaderBoard::ShowMyNearpinDist() {
  const auto row = userViewContainer.find(LocalPlayer::Instance().UID);
  if (row == userViewContainer.end()) return;
  // The cast gives null for the other kinds of row, so only all-at-once boards show the distance,
  // and only after at least one shot.
  const Ref<LeaderBoardEightUserView> mine = row->second.As<LeaderBoardEightUserView>();
  if (mine && mine->ShotCount() > 0) mine->ShowDistance();
}

// --- To the board of the mode

void IngameLeaderBoard::ChangeTargetShotCount(std::int64_t player) {
  if (_leaderboardData) _leaderboardData->ChangeTargetShotCount(player);
}
void IngameLeaderBoard::TargetHoleOut(std::int64_t player, std::int32_t shots, std::int32_t milliseconds) {
  if (_leaderboardData) _leaderboardData->TargetHoleOut(player, shots, milliseconds);
}
void IngameLeaderBoard::ShowHoleOut(const Player& player) {
  // mPlayComplete holds the time of the hole-out, so without it there is nothing to show. The
  // count is updated before the row is marked as done.
  if (!player.mPlayComplete) return;
  ChangeTargetShotCount(player.UserUID);
  TargetHoleOut(player.UserUID, player.ShotCount(), player.mPlayComplete->HoleOutIngamePastTime);
}
void IngameLeaderBoard::SetTargetUserToPlaying(std::int64_t player) {
  if (_leaderboardData) _leaderboardData->SetTargetUserToPlaying(player);
}
void IngameLeaderBoard::UpdateDistanceToHole(std::int64_t player, float distance, bool isFinal) {
  if (_leaderboardData) _leaderboardData->UpdateDistanceToHole(player, distance, isFinal);
}
Maybe<std::int32_t> IngameLeaderBoard::ShotsBehindBest() const {
  // Empty means there is no board to ask, which is not the same as 0 shots behind.
  return _leaderboardData ? _leaderboardData->ShotsBehindBest() : Maybe<std::int32_t>();
}
void IngameLeaderBoard::UpdateTimeMask(float share, float remaining) {
  if (_leaderboardData) _leaderboardData->UpdateTimeMask(share, remaining);
}
void IngameLeaderBoard::InitShotLimitCountDown() {
  if (_leaderboardData) _leaderboardData->InitShotLimitCountDown();
}
void IngameLeaderBoard::UpdateShotLimitCountDown(const PinewickRTNetClass::NtShotLimitCountdown& clock) {
  if (_leaderboardData) _leaderboardData->UpdateShotLimitCountDown(clock);
}
void IngameLeaderBoard::TimeOver() {
  if (_leaderboardData) _leaderboardData->TimeOver();
}
Vector3 IngameLeaderBoard::GetProfilePos(std::int64_t player) const {
  // Without a board this is the zero vector, which a caller can't tell from a real position.
  return _leaderboardData ? _leaderboardData->GetProfilePos(player) : Vector3{};
}
Ref<SceneObject> IngameLeaderBoard::GetPlayerEmoticonSpawnTr(std::int64_t player) const {
  return _leaderboardData ? _leaderboardData->GetUserEmoticonSpawnPos(player) : nullptr;
}

// This and the stroke effect use the widgets directly, so they don't depend on a board having been
// made.
void IngameLeaderBoard::ShowTimerMask(bool show) { uiTimerMask->SetActive(show); }
void IngameLeaderBoard::StartStrokeEffect(const PinewickRTNetClass::NtStrokeMoneyInfo& money) {
  strokeEffect->StartDirection(money, {});
}

/*
 * Fills one leaderboard row in modes where the players shoot at the same time: shots taken, time
 * or place, distance to the pin, the finished hole. Initialize hides what has no value yet and
 * listens for the end of the game and for players who leave. The base class writes the shot count
 * but asks the virtual GetShotCountText for the words, so the overrides here decide what the
 * number means. Once _isRetired is set, the hole-out setters leave count and icon alone, which
 * keeps the X. OnFrame compares the own row's index with the last one and pulses the row when it
 * climbs.
 */
#include "hud/LeaderBoardEightUserView.hpp"

#include <algorithm>

#include "battle/PacketHandlers.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "engine/text/Text.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "foundation/config/TimeDisplaySetting.hpp"
#include "hud/LeaderBoardUserDistanceView.hpp"
#include "hud/LeaderBoardUserStateView.hpp"
#include "match/MatchManager.hpp"
#include "match/MatchModes.hpp"
#include "match/Player.hpp"
#include "match/ResultState.hpp"
#include "match/RoundNews.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "sim/SwingInfoEx.hpp"
#include "sim/Terrain.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PinDistance.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(ScoreCard)
COMPONENT(LeaderBoardEightUserView, "InGame/LeaderBoardEightUser")
COMPONENT(LeaderBoardPracticeUserView, "InGame/LeaderBoardPracticeUser")

using namespace PinewickRTNetClass;

static constexpr const char* RetiredX = "<color=#FF0000>X</color>";
static constexpr std::int64_t LeastGap = 8;  // ms; a smaller one isn't told

void ScoreCard::SetScore(std::int32_t shots) {
  const std::int32_t value = TheMatch().GetShotResultByShotCount(shots);
  score->SetText(std::to_string(value));
  // A result of -2 or lower gets the albatross picture; -1, par and worse get the normal one.
  image->Sprite = value < -1 ? albatross : normal;
}

void LeaderBoardEightUserView::Initialize(const Ptr<Player>& player, bool isMine) {
  LeaderBoardUserView::Initialize(player, isMine);
  scoreCard->SetActive(false);
  myBg->SetActive(isMine);
  otherBg->SetActive(!isMine);
  timeText->SetActive(false);
  timeRankText->SetActive(false);
  if (distanceView) distanceView->Initialize(player, isMine);
  // The filter looks at the icon when the packet comes, so a row that already shows its result
  // ignores the end of the game.
  const auto ends = Stream(RoundNews::Instance().WhenProcessPacket).Filter([this](GOLF_DATA_ID id) {
    return id == NtEndGame::Id && !shotResultFrameImage->Object().IsActiveSelf();
  });
  Listen(ends.First(), [this](GOLF_DATA_ID) { whenGameEnds(); });
  Listen(TheMatch().WhenRecivecPacket, [this](const Ptr<GolfDataBase>& packet) {
    const auto left = PacketAs<NtLeaveRoomPlayerInGame>(packet);
    if (left && left->UID == UID()) SetRetired();
  });
}

void LeaderBoardEightUserView::whenGameEnds() {
  const Ptr<NtEndGame>& end = ResultState::lastEndGame;
  if (!end || _isRetired) return;
  for (const auto& result : end->gameResults.OrEmpty()) {
    // The packet holds results for several players: only this row's own counts, and a hole that
    // wasn't completed gets no icon.
    if (!result || result->UID != UID() || result->ParResult == ParResult::NOT_COMPLETE) continue;
    SetHoleOutIcon(result->AllRoundShotCount);
  }
}

// --- Shots

// A row counts the shots that were taken, not the one that is next.
std::string LeaderBoardEightUserView::GetShotCountText(std::int32_t count) const {
  // The count includes the next shot, so a count of 3 reads "2".
  return _isRetired ? RetiredX : std::to_string(count - 1);
}

void LeaderBoardEightUserView::SetShotCount(std::int32_t count) {
  LeaderBoardUserView::SetShotCount(count);
  // ShowDistance does nothing outside the near pin mode, and there the count is taken as it is: a
  // first shot with count 1 already refreshes the distance.
  const std::int32_t taken = TheMatch().isNearPinMode() || _isRetired ? count : count - 1;
  if (taken >= 1 && !IsMine()) ShowDistance();
}

void LeaderBoardEightUserView::SetNotHoled(std::int32_t shots) {
  // Stops before the check for retirement, so that the distance ends for a retired player too.
  distanceView->Stop();
  if (_isRetired) return;
  shotCountText->Color = holeOutColor;
  shotCountText->SetText(std::to_string(shots));
}

void LeaderBoardEightUserView::SetHoleOutIcon(std::int32_t shots) {
  SetNotHoled(shots);
  if (_isRetired) return;
  // Must be read before the icon is switched on. A second call for the same hole then updates the
  // number but doesn't play the sound again.
  const bool isNews = !shotResultFrameImage->Object().IsActiveSelf();
  shotResultFrameImage->SetActive(true);
  if (isNews && !IsMine()) SoundManager::Play("FREE_FOR_ALL_UI_HOLE_IN");
}

void LeaderBoardEightUserView::SetHoleShotcount(std::int32_t shots) {
  // The score card belongs to the max time modes, and it stays hidden until both the room and the
  // hole are known.
  if (!IsMaxTime(TheMatch().GetGameMode()) || TheMatch().isNearPinMode() || !TheMatch().roomInfo ||
      !TheMatch().HoleInfo())
    return;
  scoreCard->SetScore(shots);
  scoreCard->SetActive(true);
}

void LeaderBoardEightUserView::SetRetired() {
  // Set first, since the flag is what keeps later counts and results from replacing the X. Both
  // SetState and the leave packet can lead here; a second run sets the same values again.
  _isRetired = true;
  userIDText->Color = {1, 1, 1, 0.5f};
  if (stateView) stateView->SetActive(false);
  shotCountText->SetText(RetiredX);
  timeText->SetActive(false);
  timeRankText->SetActive(false);
  shotResultFrameImage->SetActive(false);
  distanceView->Stop();
}

// The shot that is next, if there is one: beside it stands how many there are.
std::string LeaderBoardPracticeUserView::GetShotCountText(std::int32_t count) const {
  // After the last shot the count would run one past the end: with 5 shots in practice, a count of
  // 6 still reads as 5.
  return FormatText(GameText("SHOT_COUNTS"), std::min(count, ShotsInPractice()));
}

// --- Times and distances

void LeaderBoardEightUserView::SetTotalPlayTime(std::int64_t milliseconds, std::int32_t timeRank) {
  if (TheMatch().isNearPinMode() || IsMaxTime(TheMatch().GetGameMode())) return;
  // With the gap at 8 ms the label is hidden, at 9 ms it shows.
  timeText->SetActive(milliseconds > LeastGap);
  using enum HoleOutTimeDisplaySetting::DisplayType;
  const HoleOutTimeDisplaySetting::DisplayType type = HoleOutTimeDisplaySetting::Type;
  if (type == TotalTimeRank) {
    timeRankText->SetActive(true);
    // Ranks come in from 0, so the fastest reads "1".
    timeRankText->SetText(std::to_string(timeRank + 1));
  } else if ((type == MyShotCountGroup || type == TotalShotCountGroup) && timeRank >= 1 && milliseconds > 0) {
    timeText->SetText(TimerDigitDisplaySetting::Write(double(milliseconds), *TimerDigitDisplaySetting::Type));
  }
}

void LeaderBoardEightUserView::ShowDistance() {
  // The null player stands for a wrong mode as well as for an unknown UID; one check ends both.
  const Ptr<Player> player = TheMatch().isNearPinMode() ? TheMatch().GetPlayerByUID(UID()) : nullptr;
  if (!player || player->ShotList().Items().empty()) return;  // from the tee there is nothing to tell yet
  timeText->SetActive(true);
  timeText->SetText(FormatText(GameText("INGAME_RESULT_NEAR_PIN_SCORE"), PinDistance(DistanceToHole(UID()))));
}

float LeaderBoardEightUserView::DistanceToHole(std::int64_t uid) {
  const Ptr<Player> player = TheMatch().isNearPinMode() ? TheMatch().GetPlayerByUID(uid) : nullptr;
  if (!player) return 0;
  const Terrain& terrain = TheTerrain();
  const auto& shots = player->ShotList().Items();
  const auto last = shots.empty() ? nullptr : shots.back();
  if (last && last->holeIn && last->resultTerrain == TERRAIN_TYPE::HOLE) return 0;
  // A ball out of bounds is measured from the tee, not from where it came down.
  const bool isLost = last && Terrain::IsOB(last->resultTerrain);
  return Distance(isLost ? terrain.GetTeePos() : player->CurPos(), terrain.GetHolePos());
}

// --- The row moves up

void LeaderBoardEightUserView::OnFrame() {
  LeaderBoardUserView::OnFrame();
  if (!IsMine()) return;
  // _index starts at -1, which no index is below, so the first frame never pulses. Later a move
  // from 3 to 1 does, and one from 1 to 3 doesn't.
  const int index = Object().Index(), before = std::exchange(_index, index);
  if (index < before) rankUp();
}

void LeaderBoardEightUserView::rankUp() {
  // A second climb during the pulse starts it afresh instead of having two tweens set the same
  // scale.
  _pulse.Kill();
  SceneObject& row = Object();
  _pulse = Tween::Value(*this, 0, 1, 1, [this, &row](float share) {
    // At the end the scale is exactly 1, whatever the curve gives for its last point.
    row.SetLocalScale(Vector3::One() * (share < 1 ? scaleCurve.Evaluate(share) : 1));
  });
}

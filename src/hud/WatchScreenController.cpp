/*
 * Lays the other players out on a drum of panels: the front one shows the watched player, live or
 * by his face, and its neighbours show whom a drag leads to. drag() calls turn(), which picks the
 * new slot first and then moves the angle; place() finds from the angle which panels are front,
 * top and bottom, and refresh() fills them. While a drag or a turn goes on, refresh() puts the
 * face in front instead of the live picture. With fewer than two playing there is one panel and no
 * drum.
 */
#include "hud/WatchScreenController.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/maths/Math.hpp"
#include "foundation/LocalPlayer.hpp"
#include "hud/LeaderBoardUserView.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/PlayerFace.hpp"

COMPONENT(WatchScreenNoiseImage)
COMPONENT(WatchScreenController, "InGame/Watch")

static constexpr float AngleBetween = 360.0f / WatchScreenController::Panels;

void WatchScreenNoiseImage::ShowNoise(bool on, float fadeTime) {
  // The old fades go first, or the end of an earlier one would hide the noise that starts now.
  _noise.Kill();
  _frame.Kill();
  noiseImage->SetActive(on);
  frameImage->SetActive(on);
  if (!on) return;
  noiseImage->Color = frameImage->Color = {1, 1, 1, 1};
  _noise = FadeTo(*noiseImage, 0, fadeTime);
  _frame = FadeTo(*frameImage, 0, fadeTime).OnComplete([this] { ShowNoise(false, 0); });
}

// --- The drum

void WatchScreenController::OnStart() {
  const int panels = TheMatch().PlayingUserNum() < 2 ? 1 : Panels;
  for (int i = 0; i < panels; ++i) _originList.push_back(viewTemplate.Make(&Object()));
  _sortedData = _originList;
  _centerView = _originList.front();
  for (const Ptr<Player>& player : TheMatch().Players()) {
    const std::int32_t slot = player->slotId;
    _highestSlot = std::max(_highestSlot, slot);  // whoever left on an earlier hole has left a gap
    if (LocalPlayer::Instance().Is(player->UserUID)) {
      _mySlotIndex = slot;
    } else if (_nowIndex == -1) {
      _nowIndex = slot;
    }
  }
  if (panels > 1) {
    place();
    refresh();
  }
  showLive();
  Listen(DragBegun, [this](const PointerEvent& event) {
    _isDragged = true;
    _startPoint = event.Position;
  });
  Listen(Dragged, &WatchScreenController::drag);
  Listen(DragEnded, [this](const PointerEvent&) {
    _isDragged = false;
    // If the drum still turns, the refresh() at the end of the turn shows the live picture
    // instead.
    if (!_turning) showLive();
  });
}

std::int32_t WatchScreenController::Neighbour(std::int32_t slot, int step, std::int32_t highest, std::int32_t mine) {
  const std::int32_t count = highest + 1;
  // Adding count keeps the remainder from going negative: with slots 0 to 3, a step of -1 from 0
  // gives 3. If slot 1 is mine, a step of 1 from 0 finds 1 and goes on to 2.
  const auto next = [=](std::int32_t from) { return (from + step + count) % count; };
  const std::int32_t found = next(slot);
  return found == mine ? next(found) : found;
}

// The next player to watch. Those who are done or have left are left out: there is nothing to see of them.
std::int32_t WatchScreenController::next(int step) const {
  const auto isDone = [](std::int32_t slot) {
    const Ptr<Player> player = TheMatch().GetPlayerBySlot(std::uint8_t(slot));
    return !player || !player->mConnected || player->HoleOut();
  };
  std::int32_t slot = Neighbour(_nowIndex, step, _highestSlot, _mySlotIndex);
  // The bound ends the search even when all are done. If only the watched player is still playing,
  // the search comes round to _nowIndex, which the callers take as nobody else to show.
  for (std::int32_t i = 0; i < _highestSlot && isDone(slot); ++i) {
    slot = Neighbour(slot, step, _highestSlot, _mySlotIndex);
  }
  return slot;
}

void WatchScreenController::place() {
  for (std::size_t i = 0; i < _originList.size(); ++i) {
    // The front is at 180 degrees, where the cosine, and with it the depth, is smallest.
    const float angle = (_rotateAngle - float(i) * AngleBetween) * Math::ToRadians;
    _originList[i]->Object().SetPosition(Object().Position() + Vector3{0, Math::Sin(angle), Math::Cos(angle)} * radius);
  }
  const auto height = [](const Ref<SpectatingView>& view) { return view->Object().Position().y; };
  const auto depth = [](const Ref<SpectatingView>& view) { return view->Object().Position().z; };
  std::ranges::stable_sort(_sortedData, {}, depth);
  _centerView = _sortedData[0];
  // The second and third nearest panels are the neighbours of the front one; their heights tell
  // which is above. This needs at least three panels.
  const bool isSecondAbove = height(_sortedData[1]) > height(_sortedData[2]);
  _topView = _sortedData[isSecondAbove ? 1 : 2];
  _bottomView = _sortedData[isSecondAbove ? 2 : 1];
  const bool isBottomEmpty = next(1) == next(-1);
  for (std::size_t i = 0; i < _sortedData.size(); ++i) {
    SceneObject& panel = _sortedData[i]->Object();
    // Going from the nearest to the farthest, each panel pushes the earlier ones back in the
    // order, so the nearest ends last and is drawn over the others.
    panel.SetIndex(0);  // the nearest one is in front
    panel.SetActive(i < 3 && !(isBottomEmpty && _sortedData[i] == _bottomView));
    // The width shrinks with depth, from 1 for the front panel to 0 for one a whole diameter
    // behind it.
    panel.SetLocalScale({1 - (depth(_sortedData[i]) - depth(_centerView)) / (2 * radius), 1, 1});
  }
}

Sprite WatchScreenController::faceAt(std::int32_t slot) const {
  const Ptr<Player> player = TheMatch().GetPlayerBySlot(std::uint8_t(slot));
  return player ? FaceOf(*player) : Sprite();
}

// With two or three players to watch, each stands on one panel only.
void WatchScreenController::showNeighbours() const {
  const std::int32_t above = next(1), below = next(-1);
  _topView->SetActive(above != _nowIndex);
  _topView->SetSprite(faceAt(above));
  _bottomView->SetActive(below != _nowIndex && below != above);
  _bottomView->SetSprite(faceAt(below));
}

// A neighbour may have holed out, and the panels above and below show who is next.
void WatchScreenController::OnFrame() {
  // During a turn place() decides which panels are seen, so this waits until the drum rests.
  if (_topView && !_turning) showNeighbours();
}

void WatchScreenController::refresh() const {
  // With a single panel place() has never run, and there are no neighbours to fill.
  if (!_topView) return;
  showNeighbours();
  !_isDragged && !_turning ? showLive() : _centerView->SetSprite(faceAt(_nowIndex));
}

void WatchScreenController::showLive() const {
  // Without a picture of what he does his face stands for the player.
  if (_centerView) {
    _spectatingTexture ? _centerView->SetTexture(_spectatingTexture) : _centerView->SetSprite(faceAt(_nowIndex));
  }
  noiseObject->ShowNoise(true, 1);
}

// --- Turning the drum

void WatchScreenController::drag(const PointerEvent& event) {
  const float moved = event.Position.y - _startPoint.y;
  // A drag towards smaller y brings the upper panel down to the front, which is why next(1)
  // belongs to the panel above.
  const int step = moved < 0 ? 1 : -1;
  if (_turning || std::abs(moved) <= activeMoveDistance || next(step) == _nowIndex) return;
  // Measuring starts again from here, so one long drag can turn the drum several times.
  _startPoint = event.Position;
  turn(step);
}

void WatchScreenController::turn(int step) {
  // Set before the drum moves, so that the faces filled in on the way already belong to the new
  // player.
  _nowIndex = next(step);
  const Ptr<Player> player = TheMatch().GetPlayerBySlot(std::uint8_t(_nowIndex));
  if (player) leaderBoardViewTargetCallBack(player->UserUID);
  const float end = _rotateAngle + float(step) * AngleBetween;
  _turning = Tween::Value(*this, _rotateAngle, end, moveTime, [this](float angle) {
               _rotateAngle = angle;
               const Ref<SpectatingView> front = _centerView;
               place();
               if (_centerView != front) refresh();  // another panel has come into view, still without its face
             }).OnComplete([this, end] {
    // Cleared before refresh(), which would otherwise show the face instead of the live picture.
    _turning = {};
    // Keeps the angle from growing with every turn; the panels stand in the same places.
    _rotateAngle = Math::Repeat(end, 360);
    refresh();
    if (!_isDragged) selectSlotCallBack(_nowIndex);
  });
}

// --- Who is watched

void WatchScreenController::WatchPlayer(std::int64_t uid) {
  _nowIndex = TheMatch().UidToSlotIdx(uid);
  refresh();
}

void WatchScreenController::SetObservingTexture(const Ptr<Texture>& picture) {
  // Only a picture that comes when there was none is shown at once. A later one is stored and
  // appears with the next showLive().
  const bool isFirst = !std::exchange(_spectatingTexture, picture);
  if (isFirst) showLive();
}

void WatchScreenController::ChangeWatchViewUserInfo(const LeaderBoardUserView& row) {
  userView->SetShotCount(row.ShotCount());
  userView->SetUserIdText(TheMatch().GetPlayerNameByUID(row.UID()));
  // If the player is not found, the previous face stays.
  if (const Ptr<Player> player = TheMatch().GetPlayerByUID(row.UID())) userView->SetProfileSprite(FaceOf(*player));
}

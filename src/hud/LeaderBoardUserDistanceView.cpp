/*
 * Polls a ball's position every 0.05 seconds and writes its distance to the cup into a label.
 * follow remembers the player and starts the timer, update asks ball() for the position, and Stop
 * ends the timer and empties the label. An empty position means that there is nothing to measure.
 */
#include "hud/LeaderBoardUserDistanceView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "shot/Simulator.hpp"
#include "sim/Terrain.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PinDistance.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/BallRendererNPC.hpp"
#include "view3d/UiBallMarkController.hpp"

COMPONENT(LeaderBoardUserDistanceView)
COMPONENT(PracticeUserDistanceView)

static constexpr float Interval = 0.05f;  // seconds

void LeaderBoardUserDistanceView::Initialize(const Ptr<Player>& player, bool isMine) {
  Stop();
  if (!TheMatch().isNearPinMode()) follow(player, isMine);
}

void LeaderBoardUserDistanceView::follow(const Ptr<Player>& player, bool isMine) {
  Stop();
  _player = player;
  _isMine = isMine;
  _shown = 0;
  _update = Every(Interval, [this] { update(); });
}

void LeaderBoardUserDistanceView::Stop() {
  _update.End();
  if (distanceText) distanceText->SetText("");
}

Maybe<Vector3> LeaderBoardUserDistanceView::ball() const {
  if (_isMine) {
    const auto view = TheView();
    if (!view || !view->mBallRenderer) return {};
    const Vector3 pos = view->mBallRenderer->BallPos();
    if (TheTerrain().IsTeeShot(pos, PinewickRTNetClass::TERRAIN_TYPE::NOWHERE)) return {};
    return pos;
  }
  const auto marks = UiBallMarkController::Instance();
  const Ref<BallRendererNPC> other = marks ? marks->RendererOf(_player->UserUID) : nullptr;
  // A ball that isn't drawn still counts if its player has a shot on the list and hasn't holed
  // out: it lies somewhere on the course.
  if (!other || (!other->IsRender() && (_player->ShotList().Items().empty() || _player->HoleOut()))) return {};
  return other->BallPos();
}

void LeaderBoardUserDistanceView::update() {
  const Maybe<Vector3> pos = ball();
  if (!pos && _isMine) distanceText->SetText("");  // without a ball on the course he is back on the tee
  if (!pos) return;
  const float squared = (*pos - TheTerrain().GetHolePos()).SqrMagnitude();
  // Comparing squares saves the root and a new text while the ball lies still.
  if (squared == _shown) return;
  const bool isFirst = std::exchange(_shown, squared) == 0;
  // The first own value is only remembered, so the label stays empty until the ball moves.
  if (isFirst && _isMine) return;
  const float distance = std::sqrt(squared);
  // A squared distance of 144 gives "12"; below 1 PinDistance chooses the wording.
  const std::string number = distance >= 1 ? std::to_string(Math::ToInt(distance)) : PinDistance(distance);
  distanceText->SetText(FormatText(GameText("INGAME_USER_CHANGE_DISTANCE_VALUE"), number));
}

#include "peers/Golfers.hpp"

#include <algorithm>
#include <cmath>
#include <exception>

#include "foundation/ZRGameModeExtension.hpp"
#include "peers/Neighbours.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"

using namespace PinewickRTNetClass;

namespace {

constexpr float PullLength = 0.6f;  // metres that the ball is drawn back for full power
// The same for a putt. There half of the way gives a quarter of the power.
constexpr float PuttLength = 0.9f;
constexpr float AfterRest = 1;  // seconds until a ball outside the cup is known to lie still

std::chrono::steady_clock::duration seconds(float count) {
  return std::chrono::duration_cast<std::chrono::steady_clock::duration>(std::chrono::duration<float>(count));
}

bool isPutt(const SwingInfo& swing) { return swing.club >= CLUB_TYPE::TYPE_LP; }

}  // namespace

static ZRPlayerInfo playerOf(const Neighbour& neighbour) {
  ZRPlayerInfo player;
  player.AIFlag = true;
  player.UserUID = neighbour.Id;
  player.UserDetail = neighbour.Card();
  player.TotalTrophy = neighbour.Trophies();
  return player;
}

ZRPlayerInfo Golfers::Invite(std::uint8_t seat, std::int32_t trophies) const {
  std::vector<Neighbour> all = Neighbour::Rivals();
  std::ranges::stable_sort(all, {}, [=](const Neighbour& one) { return std::abs(one.Trophies() - trophies); });
  constexpr std::size_t nearest = 25;
  Random luck = _luck;
  ZRPlayerInfo player = playerOf(all[(luck.Next() + seat * 37u) % nearest]);
  player.slotId = seat;
  return player;
}

Maybe<ZRPlayerInfo> Golfers::Friend(std::int64_t player) {
  const Neighbour* const neighbour = Neighbour::Find(player);
  if (neighbour == nullptr || neighbour->PlayState != 1) return {};  // the friend isn't there, or plays with others
  return playerOf(*neighbour);
}

void Golfers::BeginHole(const RsGameRoomInfo& room, float mercy) {
  _mercy = mercy;
  // Among four who take turns, everybody waits for three others.
  _calm = IsAllAtOnce(room.byGameMode) ? 2.2f : IsFourBalls(room.byGameMode) ? 0.6f : 1;
  _hole = room.HoleNo;
  _tour = Number(room.byTourType);
  _holeStart = Clock::now();
  _golfers.clear();
}

void Golfers::TakeTurn(const ZRPlayerInfo& player, const NtSetupShot& setup, bool isWaitedFor) {
  if (!_ask) return;
  constexpr float bestTour = 8;
  Golfer& golfer = _golfers[player.UserUID];
  golfer.Shot = std::uint8_t(setup.CurrentCount + 1);
  golfer.Patience = isWaitedFor ? 0.4f : _calm;
  golfer.Start = Clock::now();
  golfer.Moves.clear();
  // On later tours golfers play better. They hold back for a beginner: nobody wants to begin with a last place.
  const float clumsiness =
      0.75f - 0.5f * std::min(float(_tour) / bestTour, 1.0f) + _luck.Range(-0.2f, 0.2f) + 0.5f * _mercy;
  golfer.Thought = _ask({_hole, _tour, player, golfer.IsOnTee, golfer.Ball, std::int32_t(setup.WindDirection),
                         setup.WindSpeed, clumsiness, _luck.Next()});
}

void Golfers::Tick(const Send& send) {
  for (auto& [player, golfer] : _golfers) {
    if (!golfer.Thought.valid() || golfer.Thought.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
      continue;
    try {
      plan(player, golfer, golfer.Thought.get());
    } catch (const std::exception&) {
      // A golfer who has no stroke lets the clock end his turn.
    }
  }
  std::int64_t player = 0;
  Packet packet;
  while (next(player, packet)) send(player, packet);  // a packet may begin another turn, or another hole
}

bool Golfers::next(std::int64_t& player, Packet& packet) {
  const auto now = Clock::now();
  for (auto& [id, golfer] : _golfers) {
    if (golfer.Moves.empty() || golfer.Moves.front().When > now) continue;
    player = id;
    packet = golfer.Moves.front().What;
    golfer.Moves.pop_front();
    return true;
  }
  return false;
}

// Plans the packets from which the others see the shot, each at its time.
void Golfers::plan(std::int64_t player, Golfer& golfer, const GolferStroke& stroke) {
  if (!stroke.Swing || !stroke.Aim) return;
  float time = 0;  // seconds since the turn began
  float patience = golfer.Patience;
  const auto at = [&](float later, const auto& packet) {
    time += later * patience;
    packet->UID = player;
    const auto when = golfer.Start + seconds(time / _pace);
    packet->mSendTime =
        float(std::chrono::duration_cast<std::chrono::milliseconds>(golfer.Start - _holeStart).count()) + time * 1000;
    if constexpr (requires { packet->ShotCount; }) {
      packet->ShotCount = golfer.Shot;
      packet->HoleNo = _hole;
    }
    golfer.Moves.push_back({when, packet});
  };
  const SwingInfo& swing = *stroke.Swing;
  const CAMERA_STATE camera = isPutt(swing)    ? CAMERA_STATE::PUTTING
                              : golfer.IsOnTee ? CAMERA_STATE::IMPACT_TEE
                                               : CAMERA_STATE::IMPACT;
  const Vector3 way = (stroke.Aim->destPos - swing.srcPos).Normalized();
  const auto drag = [&](auto& move, float power) {
    move.mDragState = DRAG_STATE::DRAG_BALL;
    move.mCamreaState = camera;
    move.mPower = power;
    const float pull = isPutt(swing) ? PuttLength * std::sqrt(power) : PullLength * power;
    move.mDragBall = swing.srcPos - way * pull;
    if constexpr (requires { move.mDragRate; }) move.mDragRate = power;
  };

  const auto drawBack = [&]<class Begin, class Drag, class End>() {
    constexpr int moves = 12;
    const auto begin = Ptr<Begin>::Make();
    begin->mDragState = DRAG_STATE::DRAG_BALL;
    if constexpr (requires { begin->mCamreaState; }) begin->mCamreaState = camera;
    at(_luck.Range(0.7f, 1.4f), begin);
    for (int i = 1; i <= moves; ++i) {
      const auto move = Ptr<Drag>::Make();
      drag(*move, stroke.Power * float(i) / moves);
      at(0.08f, move);
    }
    const auto end = Ptr<End>::Make();
    drag(*end, stroke.Power);
    end->mDraged = true;
    end->mArrowAngle = end->mArrowAngleClamped = stroke.Arrow;
    at(_luck.Range(0.4f, 1.3f), end);
  };

  if (isPutt(swing)) {
    const auto enter = Ptr<CameraStatePuttingEnter>::Make();
    enter->mSrc = swing.srcPos;
    enter->mClub = swing.club;
    at(_luck.Range(0.8f, 1.6f), enter);
    at(_luck.Range(0.5f, 2.0f), Ptr<CameraStatePuttingEnter>::Make(*enter));
    drawBack.template operator()<CameraStatePuttingBeginDrag, CameraStatePuttingDrag, CameraStatePuttingEndDrag>();
  } else {
    const auto look = Ptr<CameraStateAimSecondEnter>::Make();
    look->mSrc = swing.srcPos;
    look->mDst = stroke.Aim->destPos;
    look->mClub = swing.club;
    at(_luck.Range(0.8f, 2.0f), look);
    const auto enter = Ptr<CameraStateImpactEnter>::Make();
    enter->mCamreaState = camera;
    enter->Data = stroke.Aim;
    at(_luck.Range(1.5f, 4.0f), enter);
    drawBack.template operator()<CameraStateImpactBeginDrag, CameraStateImpactDrag, CameraStateImpactEndDrag>();
  }

  const auto shot = Ptr<NtTakeShotComplete>::Make();
  shot->Data = stroke.Swing;
  shot->MaxMoveTime = (stroke.Seconds + AfterRest + 0.5f) * 1000;
  patience = 1;  // the flight itself takes its real time
  at(0, shot);
  const auto rest = Ptr<NtBallFlightSync>::Make();
  rest->BallPosition = swing.resultPos;
  rest->IsCompletion = true;
  rest->IsHoleCupCompletion = swing.holeIn;
  at(stroke.Seconds + (swing.holeIn ? 0 : AfterRest), rest);
  if (swing.shotType != SHOT_TYPE::SHOT) return;  // after a lost ball the next shot is played from the same place
  golfer.IsOnTee = false;
  golfer.Ball = swing.resultPos;
}

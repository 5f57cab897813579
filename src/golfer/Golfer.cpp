/*
 * Finds a stroke by trial: candidate swings are flown through the ball physics, the best one is
 * kept, and a random error then spoils it. Play chooses between putt and shot by the terrain under
 * the ball. A shot sets the aim of the shared view and lets Strike turn it into a swing, so Strike
 * depends on the last aim; a putt builds its swing without the view. Fly writes into the same
 * _flight each time, so a result has to be read before the next call.
 */
#include "golfer/Golfer.hpp"

#include <algorithm>
#include <initializer_list>
#include <limits>
#include <vector>

#include "engine/Template.hpp"
#include "match/MatchManager.hpp"
#include "protocol/ClubAbility.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/FlightHost.hpp"
#include "sim/SwingInfoEx.hpp"
#include "sim/Terrain.hpp"
#include "tables/rows/ShotBalance.hpp"

using PinewickRTNetClass::CLUB_TYPE;
using PinewickRTNetClass::TERRAIN_TYPE;

// Beyond 1 the values run on in a straight line: 1.5 gives an arrow error of 4 + 16 * 1.5 = 28
// degrees. The wind would come to -0.5 there, and is held at 0.
GolferSkill GolferSkill::Of(float clumsiness) {
  const float t = std::clamp(clumsiness, 0.0f, 1.5f);
  const auto between = [t](float best, float worst) { return best + (worst - best) * t; };
  return {between(4, 20), std::max(between(1, 0), 0.0f), between(0.08f, 0.35f), between(1, 5)};
}

golf::Simulator& Golfer::MakeView(int tee) {
  TheTerrain().Init(tee);
  TheMatch().TeeIdx = tee;
  return Make<golf::Simulator>();
}

Golfer::Golfer(golf::Simulator& view, const PinewickRTNetClass::ZRPlayerInfo& player, GolferSkill skill,
               std::uint64_t luck)
    : _skill(skill), _view(view), _luck(luck) {
  // The player has to enter the match before he can be looked up in it.
  TheMatch().OnReceivedEnterPlayer(player);
  _player = TheMatch().GetPlayerByUID(player.UserUID);
  _view.SetWatchPlayer(player.UserUID);
}

Golfer::Swing Golfer::Play(Vector3 from) {
  // A putt doesn't set the arrow, so that of an earlier shot has to go.
  Arrow = 0;
  return TheTerrain().GetTerrainType(from) == TERRAIN_TYPE::GREEN ? putt(from) : shot(from);
}

const BallTrajectoryData& Golfer::Fly(const SwingInfoEx& swing) {
  // The physics get a copy, so the caller's swing stays as it is.
  auto copy = Swing::Make();
  copy->Copy(swing);
  BallPhysics::Instance()->SyncShot(*copy, *_flight);
  return *_flight;
}

float Golfer::error(float size) {  // bell-shaped
  // The sum of three draws mostly stays near 0 and never passes three times the size: 4 gives at
  // most 12 either way.
  return size * (_luck.Range(-1.0f, 1.0f) + _luck.Range(-1.0f, 1.0f) + _luck.Range(-1.0f, 1.0f));
}

Golfer::Swing Golfer::Strike(float arrow, float wind) {
  const float blowing = _view.WindPower;
  // The wind is scaled only while the swing is made. Were it not put back, the factors of later
  // strokes would multiply.
  _view.WindPower = blowing * wind;
  const float circle = TheBall().GetAimScale(_view.CurrentSwing().club, _view.CurrentSwing().distance(),
                                             static_cast<int>(_view.GetPlayerTotalClubState(CLUB_ABIL_TYPE::ACCURACY)));
  const float rate = Host<FlightHost>().ShotBalance().AIM_PROJECTOR_RATE;
  Swing swing = _view.MakeShotInfo(1, 0, arrow, circle * rate, 0);
  _view.WindPower = blowing;
  return swing;
}

// About how many strokes the ball still needs.
float Golfer::worth(Vector3 from, const BallTrajectoryData& flight) {
  const float left = TheTerrain().GetHoleDistance(flight.ResultPos());
  if (flight.IsHoleIn()) return 0;
  if (flight.IsOB()) return 3.5f + TheTerrain().GetHoleDistance(from) / 170;  // played again from where it was
  switch (flight.ResultTerrainType()) {
    case TERRAIN_TYPE::GREEN:
      // With 7 left this is 1.5 strokes; from 16.8 on it stays at 2.2.
      return 1 + std::min(left / 14, 1.2f);
    case TERRAIN_TYPE::BUNKER:
      return 2.8f + left / 140;
    case TERRAIN_TYPE::ROUGH_HEAVY:
      return 2.5f + left / 140;
    case TERRAIN_TYPE::ROUGH_SEMI:
      return 2.2f + left / 150;
    default:
      return 2.1f + left / 170;
  }
}

// Tries aims toward the way point and the pin, and takes the one that promises most.
Golfer::Swing Golfer::shot(Vector3 from) {
  Vector3 best;
  float least = std::numeric_limits<float>::max();
  // The aim is there at once. Its guide, which nobody sees, waits for a frame that never comes.
  const auto aim = [&](Vector3 target) { _view.RefreshBall(from, target, nullptr, golf::REFRESH_TYPE::ASYNC, false); };
  const bool careful = _skill.Wind > 0;  // thinks of misses too
  std::vector<Vector3> goals{TheTerrain().GetHolePos()};
  if (TheTerrain().IsTeeShot(from, TERRAIN_TYPE::NOWHERE)) goals.push_back(_view.FindWayPoint(from));
  const auto consider = [&](std::initializer_list<float> turns) {
    for (const Vector3 goal : goals) {
      const Vector3 way = goal - from;
      // Tries thirteen lengths, from 1.06 of the way down to 0.22.
      for (float part = 1.06f; part > 0.2f; part -= 0.07f) {
        for (const float turn : turns) {
          const Vector3 target = from + Quaternion::AngleAxis(turn, Vector3::Up()) * way * part;
          aim(target);
          const Swing swing = Strike(0, _skill.Wind);
          if (!swing) continue;  // no club gets there
          float promise = worth(from, Fly(*swing));
          if (careful && promise < least) {  // a miss hardly ever does better
            for (const float miss : {-1.0f, 1.0f})
              promise += worth(from, Fly(*Strike(miss * _skill.Arrow, _skill.Wind)));
            // The mean of the straight shot and a miss to either side: 2.4, 2.8 and 4.4 make 3.2,
            // so an aim that forgives misses can beat a better but riskier one.
            promise /= 3;
          }
          if (promise >= least) continue;
          least = promise;
          best = target;
        }
      }
    }
  };
  constexpr float isLikelyLost = 4.2f;
  consider({0, -6, 6, -18, 18});
  // Out of bounds from 170 away counts 3.5 + 1 = 4.5, which is over the limit. So is the starting
  // value, when no club reached a target.
  if (least > isLikelyLost) consider({-45, 45, -90, 90});  // around the water
  // The view still has the aim that was tried last, which is seldom the best.
  aim(best);
  // The aim was chosen with the wind the golfer reckons with; from here on all of it counts.
  Wanted = Strike(0, 1);
  Arrow = std::clamp(error(_skill.Arrow), -30.0f, 30.0f);
  return Strike(Arrow, 1);
}

static Golfer::Swing puttTo(Vector3 from, Vector3 way, float distance) {
  const auto swing = Golfer::Swing::Make();
  swing->SetClub(CLUB_TYPE::TYPE_LP);
  swing->srcPos = from;
  swing->destPos = from + way;
  swing->swingspeed = TheBall().CalPuttingSwingSpeed(distance);
  return swing;
}

// Tries lines and speeds until one drops, and then misses it a little.
Golfer::Swing Golfer::putt(Vector3 from) {
  const Vector3 way = TheTerrain().GetHolePos() - from;
  Swing best;
  float nearest = std::numeric_limits<float>::max();
  for (const float beyond : {0.4f, 0.9f, 1.6f}) {
    // The turns reach 24 degrees to both sides. A putt that drops sets nearest to 0, which also
    // ends the rounds for the greater speeds.
    for (int i = 0; i < 49 && nearest > 0; ++i) {
      const float turn = static_cast<float>(i % 2 ? -(i + 1) / 2 : i / 2);  // 0 -1 1 -2 2 …
      Swing swing = puttTo(from, Quaternion::AngleAxis(turn, Vector3::Up()) * way, way.Magnitude() + beyond);
      const BallTrajectoryData& flight = Fly(*swing);
      const float left = flight.IsHoleIn() ? 0 : TheTerrain().GetHoleDistance(flight.ResultPos());
      if (left >= nearest) continue;
      nearest = left;
      best = swing;
    }
  }
  // Wanted needs its own copy, since the next lines change the swing that best points to.
  Wanted = Swing::Make();
  Wanted->Copy(*best);
  // Halved, as an error can reach three times its size: 0.08 gives a factor from 0.88 to 1.12.
  // Even 0.485, the greatest, leaves about 0.27, so the speed stays above 0.
  best->swingspeed *= 1 + error(_skill.PuttSpeed * 0.5f);
  best->destPos = from + Quaternion::AngleAxis(error(_skill.PuttLine * 0.5f), Vector3::Up()) * best->direction();
  return best;
}

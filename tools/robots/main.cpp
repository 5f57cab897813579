/*
 * After setting up the host folders, the runtime and the course, main either measures single shots
 * on a built-in practice hole or plays the holes of the table. For each hole and skill, play opens
 * the course anew and makes a fresh Robot, whose Play takes one ball from tee to cup and adds to
 * its Tally. Each flight passes through count, which also prints a line for a landing that looks
 * wrong, so such lines stand above the row they belong to. Terrain, match and ball factors are
 * shared singletons, so rounds run one after another.
 */
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>
#include <vector>

#include "engine/Runtime.hpp"
#include "engine/Scenes.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/maths/Random.hpp"
#include "golfer/Golfer.hpp"
#include "golfer/GolferCourse.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "peers/SampleBag.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Terrain.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/FactorModel.hpp"
#include "tables/rows/Tours.hpp"

// Lets players of different skill play the holes of a content folder through the real simulator, and tells how they
// did: robots CONTENT [ROUNDS [HOLE…]]. With the word "clubs" in place of the rounds it tells what full shots do.

using PinewickRTNetClass::TERRAIN_TYPE;

namespace {

struct Skill {
  const char* Name;
  GolferSkill Misses;
  int Level;  // of their clubs
};
// tellOfClubs picks the last entry by its index 2, so a new skill or another order changes what it
// measures.
constexpr Skill Skills[] = {
    {"good", {4, 1, 0.08f, 1}, 3}, {"fair", {8, 0.6f, 0.12f, 1.8f}, 2}, {"poor", {20, 0, 0.35f, 5}, 1}};
// Checked after the flight, so a ball holed with stroke 15 isn't given up. A penalty can step over
// the limit: stroke 14 out of bounds makes the next one 16, and 16 is what gets added.
constexpr int MostStrokes = 15;

struct Tally {
  int Strokes = 0, Lost = 0, GreensReached = 0, GivenUp = 0, Flights = 0, Faults = 0;
  float Seconds = 0, LongestFlight = 0;
};

Terrain& terrain() { return Terrain::Instance(); }

PinewickRTNetClass::ZRPlayerInfo playerWith(const Skill& skill) {
  PinewickRTNetClass::ZRPlayerInfo player;
  player.UserUID = 1;
  GiveClubs(player, skill.Level > 1 ? 2 : 1, skill.Level);  // the first club of a type has one level only
  return player;
}

class Robot {
 public:
  explicit Robot(const Skill& skill)
      : _view(Golfer::MakeView(1)), _golfer(_view, playerWith(skill), skill.Misses, 2), _player(_golfer.Self()) {}

  Tally Played;

  // A full shot without a miss over that distance to the north.
  const BallTrajectoryData& Hit(Vector3 from, float distance, float topSpin, float wind) {
    _view.TopSpin = topSpin;
    _view.SetWindInfo(90, wind);
    _player.SetCurPos(from, TERRAIN_TYPE::FAIRWAY);
    _view.RefreshBall(from, from + Vector3{0, 0, distance}, nullptr, golf::REFRESH_TYPE::SYNC, false);
    return _golfer.Fly(*_golfer.Strike(0, 1));
  }

  // From each tee in turn. The wind is stronger at those farther back, as it is in the tours that start there.
  void Play(int par) {
    // Gives tees 1, 2, 3, 1 and so on, with winds of at most 3, 6 and 9.
    const int tee = 1 + _rounds++ % 3;
    terrain().Init(tee);
    MatchManager::Instance().TeeIdx = tee;
    const float mostWind = 3 * static_cast<float>(tee);
    _view.SetWindInfo(_luck.Range(0, 360), _luck.Range(0.0f, mostWind));
    _player.SetCurPos(terrain().GetBallPosOnTee(), TERRAIN_TYPE::TEE);
    bool reached = false;
    for (int strokes = 1;; ++strokes) {
      const Vector3 from = _player.CurPos();
      const bool green = terrain().GetTerrainType(from) == TERRAIN_TYPE::GREEN;
      // Only the first arrival counts. The ball lies here after strokes - 1 strokes, penalties
      // included: on a par 4 it must be on the green before stroke 3.
      if (green && !reached) {
        reached = true;
        Played.GreensReached += strokes - 1 <= par - 2;
      }
      const BallTrajectoryData& flight = _golfer.Fly(*_golfer.Play(from));
      count(flight);
      if (flight.IsHoleIn() || strokes >= MostStrokes) {
        // The ball never lay on the green before a stroke, as when it is holed from outside. The
        // stroke just played then counts as the one that reached it, so there is no - 1.
        if (!reached) Played.GreensReached += strokes <= par - 2;
        Played.GivenUp += !flight.IsHoleIn();
        Played.Strokes += strokes;
        return;
      }
      // The position stays as it was, so the next stroke starts from the same place. With the
      // penalty, a first stroke out of bounds is followed by stroke 3.
      if (flight.IsOB()) {
        ++strokes;
        ++Played.Lost;
      } else {
        _player.SetCurPos(flight.ResultPos(), flight.ResultTerrainType());
      }
    }
  }

 private:
  void count(const BallTrajectoryData& flight) {
    const float seconds = static_cast<float>(flight.BallPosCount()) * BallFactors::Instance().TIME_DELTA_MIN() * 0.001f;
    ++Played.Flights;
    Played.Seconds += seconds;
    Played.LongestFlight = std::max(Played.LongestFlight, seconds);
    if (const char* fault = faultOf(flight, seconds)) {
      ++Played.Faults;
      const Vector3 at = flight.ResultPos(), start = flight.StartPos();
      std::printf("  a ball %s at %.2f %.2f %.2f, from %.2f %.2f\n", fault, at.x, at.y, at.z, start.x, start.z);
    }
  }

  // What a player would take for a fault of the game.
  static const char* faultOf(const BallTrajectoryData& flight, float seconds) {
    // The order matters: a ball that flies too long or leaves the world is reported even if it is
    // out of bounds, while the comparisons with the ground below are skipped for balls out or
    // holed.
    if (seconds > 16) return "doesn't come to rest";
    if (flight.ResultTerrainType() == TERRAIN_TYPE::NOWHERE) return "falls off the world";
    if (flight.IsOB() || flight.IsHoleIn()) return nullptr;
    const Vector3 at = flight.ResultPos();
    TERRAIN_TYPE type;
    // This call fills in type, so it must come before the hazard check. A height of 0.05 passes,
    // 0.12 hangs and -0.01 is under the ground.
    const float above = at.y - terrain().GetSnappedPos(at, type, true).y;
    if (Terrain::IsHazard(type)) return "lies under water";
    if (above < 0) return "lies under the ground";
    if (above > 0.1f) return "hangs in the air";
    return nullptr;
  }

  // Keep this order: members are initialised as declared, _golfer needs _view, and _player refers
  // into _golfer.
  golf::Simulator& _view;
  Golfer _golfer;
  Player& _player;
  // The fixed seed gives each new Robot the same series of winds, so the skills can be compared on
  // a hole.
  Random _luck{1};
  int _rounds = 0;
};

// A green in a wide fairway, and tees from which the driver reaches both.
constexpr std::string_view PracticeGround = R"(
hole
  + HoleBuilder
  plan:
    par 4
    tee 0 130
    tee 60 30
    way 0 0 300 0
    way 0 500 300 0
    green 0 330 40
    pin 0 360
    bounds 190
    waves 0
)";

void tellOfClubs() {
  Scenes::Define("practice", Bytes(PracticeGround));
  GolferCourse::Load("practice");
  Robot robot(Skills[2]);
  const auto roll = [](const BallTrajectoryData& flight) { return flight.Distance() - flight.CarryDistance(); };
  std::puts("club    carry  apex  seconds  roll on  fairway  green  back spin  top spin   drift in 5 m/s");
  for (const float distance : {200, 175, 150, 125, 100, 75, 50, 25, 10}) {
    // Takes the point aimed at and steps back south by the distance: for (60, 230) and 200 the
    // ball starts at z 30. It is put on the ground there and raised by its radius.
    const auto from = [&](float x, float z) {
      return terrain().GetSnappedPos({x, 0, z - distance}, true) +
             Vector3{0, BallFactors::Instance().Model().BALL_RADIUS, 0};
    };
    const BallTrajectoryData& flight = robot.Hit(from(60, 230), distance, 0, 0);
    const std::string club = EnumName(flight.swingInfo.club).substr(5);
    // Hit returns a reference, so the figures of this flight are taken before the next Hit. The
    // apex is a share of the carry: 30 up over 150 gives 0.20.
    const float carry = flight.CarryDistance(), apex = (flight.mTopPos.y - flight.StartPos().y) / carry;
    const float seconds = static_cast<float>(flight.BallPosCount()) * 0.02f, fairway = roll(flight);
    const float green = roll(robot.Hit(from(0, 296), distance, 0, 0));
    const float back = roll(robot.Hit(from(0, 296), distance, -1, 0));
    const float top = roll(robot.Hit(from(0, 296), distance, 1, 0));
    const float drift = robot.Hit(from(60, 230), distance, 0, 5).CarryPos().x - 60;
    std::printf("%-6s %6.1f  %4.2f  %7.1f %16.1f %6.1f %10.1f %9.1f %17.1f\n", club.c_str(), carry, apex, seconds,
                fairway, green, back, top, drift);
  }
}

void play(GolferCourse& course, const std::string& name, int par, int rounds) {
  for (const Skill& skill : Skills) {
    course.Open(name);
    Robot robot(skill);
    for (int i = 0; i < rounds; ++i) robot.Play(par);
    const Tally& t = robot.Played;
    // A double keeps the averages from being cut to whole numbers: 437 strokes in 100 rounds give
    // 4.37.
    const double n = rounds;
    std::printf("%-7s %3d  %-4s %8.2f %+6.2f %5.2f %5.0f%% %6.1fs %7.1fs %7d %7d\n", name.c_str(), par, skill.Name,
                t.Strokes / n, t.Strokes / n - par, t.Lost / n, 100 * t.GreensReached / n,
                t.Seconds / static_cast<float>(t.Flights), t.LongestFlight, t.GivenUp, t.Faults);
    std::fflush(stdout);
  }
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 2)
    return std::fputs("usage: robots CONTENT [ROUNDS [HOLE...]]\n       robots CONTENT clubs\n", stderr), 2;
  const std::filesystem::path content = arguments[1];
  const int rounds = count > 2 ? std::atoi(arguments[2]) : 100;
  // With fewer than three arguments both ends meet and the list is empty, which lets the loop
  // below play each hole.
  const std::vector<std::string> chosen(arguments + std::min(count, 3), arguments + count);
  const std::filesystem::path cache = std::filesystem::temp_directory_path() / "golf-robots";
  DataFolders folders{cache, cache, content};
  const UseHost<DataFolders> used(folders);
  Runtime runtime;
  GolferCourse course(content);
  // Comes after the runtime and the course are made, and before rounds is used, which atoi has set
  // to 0 for this word.
  if (count > 2 && std::string_view(arguments[2]) == "clubs") return tellOfClubs(), 0;
  std::puts("hole    par  who   strokes   over  lost  green flight longest givenup  faults");
  for (const auto& [number, hole] : *TableManager::Instance().HoleDatas()) {
    const std::string name = hole->HoleSceneFileName.OrEmpty();
    if (!chosen.empty() && std::ranges::find(chosen, name) == chosen.end()) continue;
    play(course, name, hole->Par, rounds);
  }
}

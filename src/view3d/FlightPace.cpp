/*
 * Turns playback time into a place in a flight's samples and picks the pace for it. FlightPace
 * chooses a curve by phase: flying, bouncing or rolling. FlightClock keeps the seconds passed and
 * derives Frame from them; its Bounds is only read here, so the caller has to count the bounces.
 */
#include "view3d/FlightPace.hpp"

#include <algorithm>

#include "engine/maths/Math.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"

using PinewickRTNetClass::TERRAIN_TYPE;

namespace {

float share(float frame, int from, int to) {
  // A phase without samples counts as over, which avoids a division by zero.
  return from == to ? 1 : (frame - static_cast<float>(from)) / static_cast<float>(to - from);
}

float largestKey(const Curve& curve) {
  float most = 0;
  for (const Curve::Key& key : curve.Keys) most = std::max(most, key.Value);
  return most;
}

// How much faster a step passes the sample that lies before the next bounce.
float gainBeforeBounce(const BallTrajectoryData& data, int bound, float from, float to) {
  const auto next = static_cast<std::size_t>(bound);
  if (next + 1 >= data.mBallBoundIndex.size() || data.IsStartRoll(Math::ToInt(to))) return 0;
  const int index = data.mBallBoundIndex[next];
  const float sample = static_cast<float>(index), rate = data.BoundDeltaRate(bound);
  if (to <= sample - 1 || rate <= 0 || data.GetTerrainType(sample) == TERRAIN_TYPE::HOLE) return 0;
  const float passed = std::min(to, sample) - std::max(from, sample - 1);
  // Only the part of the step within the last sample before the bounce counts. With a rate of
  // 0.25, samples of 20 ms and all of it passed: (4 - 1) * 20 * 0.25 = 15 ms are gained.
  return passed * ((1 / rate - 1) * TheBall().TIME_DELTA_MIN() * rate) / 1000;
}

}  // namespace

float FlightPace::TimeScale(const BallTrajectoryData& data, float frame) const {
  if (BallFactors::IsPutter(data.swingInfo.club)) return Putting;
  const int bound = data.GetFirstBoundIndex(), roll = data.GetFirstRollIndex();
  if (frame < static_cast<float>(bound)) return Fly.Evaluate(share(frame, 0, bound));
  if (frame > static_cast<float>(bound) && frame < static_cast<float>(roll)) {
    // With the first bounce at 100 and the roll at 150, frame 120 reads the curve at 0.4.
    return Bound.Evaluate(share(frame, bound, roll));
  }
  return Roll.Evaluate(share(frame, roll, data.BallPosCount()));
}

float FlightPace::LongestTime(const BallTrajectoryData& data) const {
  const bool putt = BallFactors::IsPutter(data.swingInfo.club);
  const int bound = putt ? 0 : data.GetFirstBoundIndex(), roll = putt ? 0 : data.GetFirstRollIndex();
  const auto time = [](const Curve& pace, int samples) {
    // A largest key of 0.9 over 100 samples of 20 ms gives 1800 ms. A phase of negative length
    // adds nothing.
    return largestKey(pace) * static_cast<float>(std::max(samples, 0)) * TheBall().TIME_DELTA_MIN();
  };
  return time(Fly, bound) + time(Bound, roll - bound) + time(Roll, data.BallPosCount() - roll);
}

float FlightClock::FrameAt(float seconds) { return seconds * 1000 / TheBall().TIME_DELTA_MIN(); }

int FlightClock::Sample(const BallTrajectoryData& data) const {
  // The lower limit comes last, so that a flight without samples gives 0 and not -1.
  return std::max(std::min(Math::FloorToInt(Frame), data.BallPosCount() - 1), 0);
}

bool FlightClock::IsOver(const BallTrajectoryData& data) const {
  // The last sample is shown for its full time: of 10 samples, frame 9.7 isn't over, frame 10 is.
  return Math::FloorToInt(Frame) >= data.BallPosCount();
}

void FlightClock::Advance(const BallTrajectoryData& data, float seconds) {
  const float gain = gainBeforeBounce(data, Bounds, Frame, FrameAt(Seconds + seconds));
  Seconds += gain + seconds;
  Frame = FrameAt(Seconds);
}

/*
 * Turns a recorded flight into a guide line, spread-out places and a log text, and converts
 * between samples and bounce rates. Rates are measured by path length, not by time: the whole part
 * counts bounces, the fraction is the share of the way to the next one. The guide line first
 * rebuilds mGuideBoundIndex, then looks up where its highest rate ends and walks there in steps of
 * time. The samples themselves are only read.
 */
#include <algorithm>

#include "engine/text/Text.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/Util.hpp"
#include "tables/rows/FactorModel.hpp"

namespace {

// Bounces closer together than this are no turning points of a guide, in metres.
constexpr float LeastBoundDistance = 0.4f;

// From this rate on, GetCeilBoundIndex answers with the last sample, however many bounces there
// are.
float guideRateMax() { return static_cast<float>(TheFactors().GUIDE_RATE_MAX); }

}  // namespace

// Rates below 5 pass unchanged, but never under 1. From 5 on the rate is at least one more than
// the bounces: 5 with 7 bounces gives 8.
float BallTrajectoryData::GuideRate() const {
  const float rate = std::max(mGuideRate, 1.0f);
  return rate < 5 ? rate : std::max(rate, static_cast<float>(mBallBoundIndex.size() + 1));
}

// A sample on a bounce counts as having arrived, so the first bounce gives 0 + 1. With bounces at
// 100 m and 120 m of path, a sample at 110 m gives 1.5.
float BallTrajectoryData::GetMoveRate(int index) const {
  if (mBallPosCount == 0) return 0;
  index = std::clamp(index, 0, mBallPosCount - 1);
  const auto next = std::lower_bound(mBallBoundIndex.begin(), mBallBoundIndex.end(), index);
  const float passed = static_cast<float>(next - mBallBoundIndex.begin());
  const float from = mMoveLength[next == mBallBoundIndex.begin() ? 0 : next[-1]];
  const float to = mMoveLength[next == mBallBoundIndex.end() ? mBallPosCount - 1 : *next];
  return from == to ? passed : passed + Math::Clamp01((mMoveLength[index] - from) / (to - from));
}

int BallTrajectoryData::GetCeilBoundIndex(float rate, const std::vector<int>& boundIndex) const {
  if (rate >= guideRateMax()) return mBallPosCount - 1;
  // Rate 2 gives the second bounce, 2.5 the third.
  const int bound = std::max(Math::CeilToInt(rate) - 1, 0);
  return bound < static_cast<int>(boundIndex.size()) ? boundIndex[bound] : mBallPosCount - 1;
}

int BallTrajectoryData::GetRateIndex(float rate, const std::vector<int>& boundIndex, bool forceFullRollGuide) const {
  const int passed = Math::FloorToInt(rate) - 1, bounds = static_cast<int>(boundIndex.size());
  const int start = passed < 0 || bounds == 0 ? 0 : boundIndex[std::min(passed, bounds - 1)];
  if (start >= mBallPosCount) return mBallPosCount - 1;
  const float from = mMoveLength[start], to = mMoveLength[GetCeilBoundIndex(rate, boundIndex)];
  // A whole rate that names a bounce starts and closes on the same sample; going on would divide
  // by zero.
  if (Util::IsSame(from, to)) return start;
  const int closing = Math::CeilToInt(rate) - 1;
  // With 2 bounces and a rate below the maximum, 2.5 takes the whole roll when forced and half of
  // it otherwise; 3.5 takes it whole either way.
  const bool full = rate >= guideRateMax() || forceFullRollGuide ? closing >= bounds : closing > bounds;
  const float part = full ? 1 : std::fmod(rate, 1.0f);
  for (int i = start; i < mBallPosCount; ++i) {
    if (part < (mMoveLength[i] - from) / (to - from)) return i - 1;
  }
  return mBallPosCount - 1;
}

void BallTrajectoryData::ExtractGuideBound() {
  mGuideBoundIndex.clear();
  float before = 0;
  for (const int index : mBallBoundIndex) {
    if (mMoveLength[index] - before > LeastBoundDistance) {
      mGuideBoundIndex.push_back(index);
    }
    // Set for a dropped bounce too, so a gap is measured from the bounce just before: paths of 10,
    // 10.3 and 10.6 m keep only the first.
    before = mMoveLength[index];
  }
}

float BallTrajectoryData::ExtractTrajectory(std::vector<Vector3>& points, float interval, float maxRate,
                                            int limitCount) {
  ExtractGuideBound();
  points.clear();
  if (mBallPosCount == 0 || !(interval > 0)) return interval;
  const float slice = TheBall().TIME_DELTA_MIN();
  const int last = mBallPosCount - 1;
  // A guide that reaches past the first rolling sample runs on to the end of the flight.
  const auto withRoll = [&](int index) { return HasRoll() && mFirstRollIndex < index ? last : index; };
  const float time = slice * static_cast<float>(withRoll(GetCeilBoundIndex(maxRate, mGuideBoundIndex))) / 1000;
  if (limitCount > 0) {
    if (!(time > 0)) return interval;
    // 6 s at 0.1 s would take 60 steps, so a limit of 30 widens the interval to 0.2 s; a line
    // within the limit keeps its own.
    interval = time / std::min(time / interval, static_cast<float>(limitCount));
  }
  const float end = static_cast<float>(withRoll(GetRateIndex(maxRate, mGuideBoundIndex, true)));
  float from = 0, seconds = 0;
  int lastBound = 0;
  for (bool done = false; !done;) {
    seconds += interval;
    const float frame = seconds * 1000 / slice;
    done = frame >= end || seconds > time;
    const float to = std::min(frame, end);
    int bound = 0;
    const int index = FindBoundIndex(Math::ToInt(from), Math::ToInt(to), bound);
    // The bounce goes in before the end of its step, which keeps the points in order of time.
    if (index >= 0 && bound != lastBound) {
      points.push_back(GetBallPos(index));
      lastBound = bound;
    }
    points.push_back(GetBallPos(to));
    from = to;
  }
  return interval;
}

int BallTrajectoryData::ExtractTrajectory(int count, bool forceIncludeBound, std::span<Vector3> pos,
                                          std::span<TERRAIN_TYPE> types) const {
  const int room = static_cast<int>(std::min(pos.size(), types.size()));
  if (room < std::max(count, 2)) return -1;
  int places = std::min(count, mBallPosCount) - 2;
  if (forceIncludeBound) places -= static_cast<int>(mBallBoundIndex.size());
  if (forceIncludeBound && places < 0) return -1;
  int written = 0;
  const auto add = [&](float index) {
    types[written] = GetTerrainType(index);
    pos[written++] = GetBallPos(index);
  };
  add(0);
  if (places < 2) return written;
  // Makes the last step end on the last sample: 100 samples and 11 places give steps of 10, so
  // samples 9, 19 and on to 99.
  const float step = static_cast<float>(mBallPosCount) / static_cast<float>(places - 1);
  for (int i = 1; i < places; ++i) {
    const float from = step * static_cast<float>(i - 1), to = step * static_cast<float>(i) - 1;
    for (const int bound : mBallBoundIndex) {
      const auto index = static_cast<float>(bound);
      // A bounce right on `to` is left to the line below, or it would be written twice.
      if (forceIncludeBound && from < index && index < to) add(index);
    }
    add(to);
  }
  return written;
}

std::string BallTrajectoryData::PhysicLog() const {
  std::string text = FormatText("Pos: {0} Bound: {1}", mBallPosCount, mBallBoundIndex.size());
  if (mBallPosCount == 0) return text;
  int from = 0;
  float before = 0;
  // The rate compares a leg with the one before: 20 m after a carry of 200 m prints 0.1. The carry
  // has no leg before it, so its pattern leaves the rate out.
  const auto goTo = [&](int index, std::string_view pattern, int number) {
    const float distance = Util::GetXZDistance(mBallPos[from], mBallPos[index]);
    text += FormatText(pattern, distance, distance / before, number);
    before = distance;
    from = index;
  };
  for (int i = 0; i < static_cast<int>(mBallBoundIndex.size()); ++i) {
    goTo(mBallBoundIndex[i], i == 0 ? " Carry: {0}" : " Bound{2}[Distance:{0} Rate:{1}]", i);
  }
  goTo(mBallPosCount - 1, " Roll[Distance:{0} Rate:{1}]", 0);
  return text;
}

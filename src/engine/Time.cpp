/*
 * Keeps the single clock state that the getters read, measured from start and moved only by its
 * driver. Advance adds a span to real, frame and game time and begins a frame; Pass adds it to
 * real time alone. Wall-clock time isn't stored but worked out from real time plus an offset, so
 * it moves on with either call. Only the millisecond count is atomic; the rest has no lock.
 */
#include "engine/Time.hpp"

#include <atomic>
#include <cmath>

namespace {

struct State {
  std::int64_t Frame = 0;
  TimeSpan Real;       // since start, without pauses taken off
  TimeSpan InFrames;   // the same with pauses taken off
  TimeSpan UtcOffset;  // wall clock minus time since start
  TimeSpan LocalOffset;
  TimeSpan Game;
  TimeSpan SceneLoaded;
  TimeSpan Delta;
  TimeSpan UnscaledDelta;
  float Scale = 1;
};

State state;
std::atomic<std::int64_t> milliseconds = 0;

}  // namespace

float Time::Delta() { return float(state.Delta.TotalSeconds()); }
float Time::UnscaledDelta() { return float(state.UnscaledDelta.TotalSeconds()); }
float Time::StepDelta() { return 0.02f; }
TimeSpan Time::Game() { return state.Game; }
float Time::SinceSceneLoad() { return float((state.Game - state.SceneLoaded).TotalSeconds()); }
TimeSpan Time::Real() { return state.Real; }
double Time::SinceStart() { return state.Real.TotalSeconds(); }
std::int64_t Time::Milliseconds() { return milliseconds; }

DateTime Time::UtcNow() { return {state.Real.Ticks + state.UtcOffset.Ticks, DateKind::Utc}; }
DateTime Time::LocalNow() { return {UtcNow().Ticks + state.LocalOffset.Ticks, DateKind::Local}; }
TimeSpan Time::LocalOffset() { return state.LocalOffset; }

std::int64_t Time::Frame() { return state.Frame; }
float Time::Scale() { return state.Scale; }
void Time::SetScale(float scale) { state.Scale = scale; }

// Clearing comes first because SetUtc measures its offset against Real. Scale returns to 1 and the
// local offset to zero.
void Time::Reset(DateTime utc) {
  state = {};
  milliseconds = 0;
  SetUtc(utc);
}

void Time::Advance(TimeSpan span) {
  state.Real = state.Real + span;
  state.InFrames = state.InFrames + span;
  milliseconds = state.InFrames.Ticks / TimeSpan::TicksPerMillisecond;
  ++state.Frame;
  state.UnscaledDelta = span;
  // At scale 1 the span is taken as it is, without a detour through floating point. Otherwise it
  // is rounded to whole ticks: 166667 at scale 0.5 gives 83334.
  state.Delta = state.Scale == 1 ? span : TimeSpan{std::llround(double(span.Ticks) * state.Scale)};
  state.Game = state.Game + state.Delta;
}

void Time::Pass(TimeSpan span) { state.Real = state.Real + span; }
void Time::SetUtc(DateTime utc) { state.UtcOffset = {utc.Ticks - state.Real.Ticks}; }
void Time::SetLocalOffset(TimeSpan offset) { state.LocalOffset = offset; }
void Time::MarkSceneLoad() { state.SceneLoaded = state.Game; }

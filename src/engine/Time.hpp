#pragma once

#include <cstdint>

#include "engine/DateTime.hpp"

// The one clock of the program. The runtime moves it once a frame; tests move it by hand. Nothing else asks the
// system for the time.
class Time {
 public:
  // Seconds that the current frame spans: scaled, and as a player's watch would measure them.
  static float Delta();
  static float UnscaledDelta();
  // Seconds of one physics step.
  static float StepDelta();

  // The game's time since start: scaled, and still while the game is paused.
  static TimeSpan Game();
  static float SinceSceneLoad();
  // Time since start as on a player's watch.
  static TimeSpan Real();
  static double SinceStart();
  // Whole milliseconds for time-outs, which don't run while the game is paused: it couldn't hear an answer then. May be
  // asked from any thread.
  static std::int64_t Milliseconds();

  // The wall clock. It can jump.
  static DateTime UtcNow();
  static DateTime LocalNow();
  static TimeSpan LocalOffset();

  static std::int64_t Frame();

  static float Scale();
  static void SetScale(float scale);

  // For whoever drives the clock.
  static void Reset(DateTime utc);
  static void Advance(TimeSpan span);  // begins a new frame
  static void Pass(TimeSpan span);     // time in which the game was paused: no frame sees it
  static void SetUtc(DateTime utc);
  static void SetLocalOffset(TimeSpan offset);
  static void MarkSceneLoad();
};

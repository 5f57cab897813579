#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/Signal.hpp"

enum class FramePart : std::uint8_t { Tasks, EndOfFrame };

// Something that is advanced once a frame until it says that it is over: a timer, a tween, a routine.
class Task {
 public:
  virtual ~Task() = default;
  virtual bool Advance(FramePart part) = 0;  // false: over
  virtual void Stop() = 0;
};

// All running tasks, in order of start.
class Tasks {
 public:
  static void Add(std::shared_ptr<Task> task);
  static void Advance(FramePart part);
  static void StopAll();
  static std::size_t Count();
};

// On which clock a span is measured: the game's own, which can be paused and scaled, or the player's watch.
enum class Span : std::uint8_t { Game, Real };

// Timers run until their subscription ends. 0 seconds means the next frame; the first tick comes after a full period.
[[nodiscard]] Subscription After(float seconds, std::function<void()> action, Span span = Span::Game);
[[nodiscard]] Subscription AfterFrames(int frames, std::function<void()> action);
[[nodiscard]] Subscription Every(float seconds, std::function<void()> action, Span span = Span::Game);
[[nodiscard]] Subscription EveryFrame(std::function<void()> action);

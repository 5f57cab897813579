#pragma once

#include <cmath>
#include <string>

#include "engine/Runtime.hpp"
#include "engine/Template.hpp"
#include "engine/Time.hpp"

// The whole runtime on a clock that only the test moves. A frame lasts 20 ms, which is also one physics step.
class Stage {
 public:
  static constexpr TimeSpan FrameLength{20 * TimeSpan::TicksPerMillisecond};

  Stage() { Time::Reset({639'080'000'000'000'000, DateKind::Utc}); }

  void Frames(int count = 1) {
    for (int i = 0; i < count; ++i) runtime.Frame(FrameLength);
  }
  void Seconds(float seconds) { Frames(int(std::lround(seconds * TimeSpan::TicksPerSecond / FrameLength.Ticks))); }

  // Makes an active object with one component.
  template <class T>
  T& Add(std::string name = "object") {
    return SceneObject::Create(std::move(name)).Add<T>();
  }

  // Makes a whole widget, with every part that it refers to.
  template <class T>
  T& Make(SceneObject* parent = nullptr) {
    return ::Make<T>(parent);
  }

  Runtime runtime;
};

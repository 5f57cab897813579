#include "engine/shows/Director.hpp"

#include <algorithm>
#include <utility>

#include "engine/ComponentKind.hpp"
#include "engine/Runtime.hpp"
#include "engine/Time.hpp"

COMPONENT(Director)

void Director::Play() {
  _time = 0;
  _next = 0;
  _isReached = false;
  _isPlaying = true;
  _frames = Runtime::Current().Animate.Subscribe([this] { Evaluate(Time::Delta()); });
}

void Director::Stop() {
  if (!std::exchange(_isPlaying, false)) return;
  _frames.End();
  _actions.clear();
  _holds.clear();
  for (const auto& action : std::exchange(_stopped, {})) action();
}

void Director::Evaluate(float seconds) {
  if (!_isPlaying) return;
  _time += seconds;
  while (_next < Marks.size() && Marks[_next].Seconds <= _time) {
    const Mark mark = Marks[_next];
    if (!std::exchange(_isReached, true)) reach(mark);
    if (!_isPlaying) return;
    if (isHeldAt(mark)) {
      _time = mark.Seconds;
      return;
    }
    _isReached = false;
    ++_next;
  }
  if (_time >= Length) Stop();
}

void Director::reach(const Mark& mark) {
  for (std::size_t i = 0; i < _actions.size(); ++i) {
    if (_actions[i].Mark == mark.Name) std::function(_actions[i].Do)();  // it may hook in more
  }
}

bool Director::isHeldAt(const Mark& mark) const {
  bool isHeld = false;
  for (const auto& hold : _holds) {
    if (hold.Mark != mark.Name) continue;
    if (!hold.Do()) return false;
    isHeld = true;
  }
  return isHeld;
}

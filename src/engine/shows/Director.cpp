/*
 * Runs a timeline of clips and marks. Each Evaluate adds the time passed, serves the clips, then
 * passes the marks that are due, and stops at Length. A clip or a held mark can set the time back
 * to its own start. Callbacks may call Stop, hence the repeated looks at _isPlaying. Marks must be
 * sorted by time, as the first one not yet due ends the loop.
 */
#include "engine/shows/Director.hpp"

#include <algorithm>
#include <utility>

#include "engine/ComponentKind.hpp"
#include "engine/Runtime.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"

COMPONENT(Director)

void Director::Play() {
  _time = 0;
  _next = 0;
  _isReached = false;
  _isPlaying = true;
  _clips.clear();
  for (const Ref<DirectorClip>& clip : Object().All<DirectorClip>()) _clips.push_back({clip});
  _frames = Runtime::Current().Animate.Subscribe([this] { Evaluate(Time::Delta()); });
}

void Director::Stop() {
  if (!std::exchange(_isPlaying, false)) return;
  _frames.End();
  _actions.clear();
  _holds.clear();
  // Taken out before the calls, so each action runs once per registration.
  for (const auto& action : std::exchange(_stopped, {})) action();
}

void Director::GoTo(float seconds) { _time = std::max(_time, seconds); }

void Director::playClips() {
  for (std::size_t i = 0; _isPlaying && i < _clips.size(); ++i) {
    const Ref<DirectorClip> clip = _clips[i].Clip;
    if (!clip || _clips[i].Over || _time < clip->Seconds) continue;
    if (!std::exchange(_clips[i].Begun, true)) clip->Begin(*this);
    if (clip->Stay(*this)) {
      // While the clip stays, its length doesn't begin to count: one at 2 s with length 3 is over
      // 3 s after it lets go.
      _time = clip->Seconds;
    } else if (_time >= clip->Seconds + clip->Length) {
      _clips[i].Over = true;
    }
  }
}

void Director::Evaluate(float seconds) {
  if (!_isPlaying) return;
  _time += seconds;
  playClips();
  if (!_isPlaying) return;
  while (_next < Marks.size() && Marks[_next].Seconds <= _time) {
    const Mark mark = Marks[_next];
    // Keeps the actions of a held mark from running again in each frame.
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
    if (_actions[i].Mark == mark.Name) std::function(_actions[i].Do)();  // a copy, since the action may add others
  }
}

bool Director::isHeldAt(const Mark& mark) const {
  bool isHeld = false;
  for (const auto& hold : _holds) {
    if (hold.Mark != mark.Name) continue;
    // One hold that lets go frees the mark, whatever the others say.
    if (!hold.Do()) return false;
    isHeld = true;
  }
  return isHeld;
}

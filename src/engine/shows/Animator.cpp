/*
 * Runs a machine of states through time. Evaluate, called in each animation step, first turns
 * triggers into a state, then raises the signals about states, and then advances the time and
 * fires the events passed on the way. Play changes _current at once, but _told lags behind until
 * the next Evaluate, which is how a change is noticed.
 */
#include "engine/shows/Animator.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Runtime.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"

COMPONENT(Animator)

void Animator::OnEnable() {
  // Only when there is no state yet: enabling again goes on where the show was.
  if (_current.empty() && !States.empty()) Play(States.front().Name);
  _steps = Runtime::Current().Animate.Subscribe([this] { Evaluate(Time::Delta()); });
}

const Animator::State* Animator::Find(std::string_view name) const {
  const auto found = std::find_if(States.begin(), States.end(), [&](const State& one) { return one.Name == name; });
  return found != States.end() ? &*found : nullptr;
}

float Animator::LengthOf(std::string_view name) const {
  const State* state = Find(name);
  return state ? state->Length : 0;
}

void Animator::Play(std::string_view state, float normalizedTime) {
  _current = state;
  _time = normalizedTime;
  _finished = false;
}

void Animator::SetTrigger(std::string trigger) {
  // A trigger set twice is kept once, at its latest place in the order.
  ResetTrigger(trigger);
  _triggers.push_back(std::move(trigger));
}

void Animator::ResetTrigger(std::string_view trigger) { std::erase(_triggers, trigger); }

void Animator::Evaluate(float seconds) {
  // Each Play replaces the one before, so the trigger set last decides. The list is emptied first.
  for (const std::string& trigger : std::exchange(_triggers, {})) {
    const auto drawn = std::find_if(States.begin(), States.end(), [&](auto& one) { return one.Trigger == trigger; });
    Play(drawn != States.end() ? drawn->Name : trigger);
  }
  tellOfStates();
  advance(seconds * Speed);
}

// A listener may play another state; that one is told of in the next step.
void Animator::tellOfStates() {
  if (_current == _told) return Stayed.Raise(_current);
  const std::string left = std::exchange(_told, _current), entered = _current;
  if (!left.empty()) Left.Raise(left);
  Entered.Raise(entered);
}

void Animator::advance(float seconds) {
  const State* found = Find(_current);
  if (seconds == 0 || _finished) return;
  // A state that isn't listed has length 0 and no loop, so it finishes in its first forward step.
  const State state = found ? *found : State{_current};  // a copy, since the events may change the states
  const float from = _time;
  // The time is a share of the length: 0.3 s in a state of 1.5 s adds 0.2. Without a length it
  // jumps to 1, or to 0 when running backwards.
  _time = state.Length > 0 ? from + seconds / state.Length : seconds > 0;
  if (!state.Loops) _time = std::clamp(_time, 0.0f, 1.0f);
  fireEvents(state, from * state.Length, _time * state.Length);
  // Stops here if an event led to another state, or if the end in the running direction isn't
  // reached yet.
  if (_current != state.Name || state.Loops || (_time < 1 && seconds > 0) || (_time > 0 && seconds < 0)) return;
  _finished = true;
  const Ref<Animator> self = *this;
  Finished.Raise(state.Name);
  // A listener may have destroyed the animator, or called Play, which clears _finished; its choice
  // then goes before Next.
  if (self && _finished && !state.Next.empty()) Play(state.Next);
}

// Fires the events from `from` on and before `to`. An event at the very end of a state still belongs to it.
void Animator::fireEvents(const State& state, float from, float to) {
  // A step can cross the end of a loop. With length 2 and a step from 1.5 to 2.5, rounds 0 and 1
  // are tried, and an event at 0.25 fires at 2.25.
  const int rounds = state.Loops && state.Length > 0 ? Math::FloorToInt(to / state.Length) : 0;
  const int first = state.Loops && state.Length > 0 ? Math::FloorToInt(from / state.Length) : 0;
  for (int round = first; round <= rounds; ++round) {
    for (const AnimationEvent& event : state.Events) {
      const float time = event.Time + float(round) * state.Length;
      const bool isLast = !state.Loops && time == to && to >= state.Length;
      if (time >= from && (time < to || isLast)) call(event);
    }
  }
}

void Animator::call(const AnimationEvent& event) {
  Object().Tell(event.Operation, [&](Component& component) { component.OnAnimationEvent(event); });
}

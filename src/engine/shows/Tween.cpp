/*
 * Moves values over time. A Tween is a handle on a shared State, which runs as a task: Advance
 * adds the time of the frame, and MoveTo turns the sum into a round and an eased share, which it
 * hands to the function that Begin gave. A Sequence is itself run by one outer tween, whose share
 * is turned back into a time and passed to the MoveTo of its parts. The functions at the end build
 * tweens for objects and for parts of the user interface.
 */
#include "engine/shows/Tween.hpp"

#include <limits>

#include "engine/Guard.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/maths/Math.hpp"
#include "engine/shows/Breeze.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/RectTransform.hpp"

namespace {

// Four arcs of one parabola. As steepness is width squared, each arc meets 1 at its borders; the
// later ones dip to 0.75, 0.9375 and 0.984375.
float bounceOut(float x) {
  constexpr float steepness = 7.5625f, width = 2.75f;
  if (x < 1 / width) return steepness * x * x;
  if (x < 2 / width) return x -= 1.5f / width, steepness * x * x + 0.75f;
  if (x < 2.5f / width) return x -= 2.25f / width, steepness * x * x + 0.9375f;
  return x -= 2.625f / width, steepness * x * x + 0.984375f;
}

// The slow starts of all families; slow ends and both together are their mirror images.
float easedIn(int family, float x) {
  // Families are numbered in the order of Ease: 0 is Sine, 1 to 4 are the powers 2 to 5, then come
  // Expo, Back, Elastic and Bounce. Back and Elastic leave the range from 0 to 1 on their way.
  constexpr float overshoot = 1.70158f, period = 0.3f;
  switch (family) {
    case 0:
      return 1 - Math::Cos(x * Math::Pi / 2);
    case 5:
      return Math::Exp2(10 * (x - 1));
    case 6:
      return x * x * ((overshoot + 1) * x - overshoot);
    case 7:
      return -Math::Exp2(10 * (x - 1)) * Math::Sin((x - 1 - period / 4) * 2 * Math::Pi / period);
    case 8:
      return 1 - bounceOut(1 - x);
    default:
      return Math::Pow(x, float(family + 1));
  }
}

std::int64_t ticksOf(float seconds) { return TimeSpan::FromSeconds(seconds).Ticks; }

}  // namespace

float Eased(Ease ease, float x) {
  // The ends are exact here, which the families don't grant: Expo would start at 2^-10 instead of
  // 0.
  if (ease == Ease::Linear || x <= 0 || x >= 1) return Math::Clamp01(x);
  // Relies on each family having In, Out and InOut in this order after Linear. InOutCubic is 9, so
  // family 2 and side 2; at x = 0.25 it gives 0.5^3 / 2 = 0.0625.
  const int family = (int(ease) - 1) / 3, side = (int(ease) - 1) % 3;
  if (side == 0) return easedIn(family, x);
  if (side == 1) return 1 - easedIn(family, 1 - x);
  return x < 0.5f ? easedIn(family, 2 * x) / 2 : 1 - easedIn(family, 2 - 2 * x) / 2;
}

class Tween::State : public Task, public std::enable_shared_from_this<State> {
 public:
  std::int64_t Round = 0;  // in ticks, like all times here
  std::int64_t Delay = 0;
  int Loops = 1;
  LoopType Type = LoopType::Restart;
  std::function<float(float)> EaseOf = [](float x) { return Eased(Ease::OutQuad, x); };
  ::Span Clock = ::Span::Game;
  float Scale = 1;
  Callback<> Started, Completed, Killed;
  std::function<Apply()> Begin;
  AnyRef Target;
  // Tells a tween that never had a target from one whose target is gone; Target is empty in both
  // cases.
  bool HasTarget = false;
  bool Paused = false;
  bool Running = true;
  bool InSequence = false;

  std::int64_t Length() const {
    // An endless tween has the greatest number as its length, so nothing may be added to it. Loops
    // of 0 count as 1. A delay of 1 s and three rounds of 0.5 s make 2.5 s.
    return Loops < 0 ? std::numeric_limits<std::int64_t>::max() : Delay + Round * std::max(Loops, 1);
  }

  // Where it answers false, _listed becomes false too, so that List can add the state again later.
  // A paused tween stays listed, which is why Play only has to clear the flag.
  bool Advance(FramePart part) override {
    if (part != FramePart::Tasks) return true;
    if (InSequence || !Running) return _listed = false;
    if (isLost()) return Running = _listed = false;
    if (Paused) return true;
    const float passed = Clock == ::Span::Game ? Time::Delta() : Time::UnscaledDelta();
    const float pace = Loops < 0 ? Scale * Host<Breeze>().Strength() : Scale;
    Guarded("tween", [&] { MoveTo(_elapsed + ticksOf(passed * pace)); });
    // Completed may have restarted the tween by now; Rewind has then cleared _finished, and it
    // runs on.
    if (_finished) Stop();
    return _listed = Running;
  }

  void Stop() override {
    // Running is cleared before the callback, so that Killed is called once even if it kills the
    // tween again.
    if (std::exchange(Running, false)) Guarded("tween", [&] { Killed(); });
  }

  void List() {
    if (!InSequence && !std::exchange(_listed, true)) Tasks::Add(shared_from_this());
  }

  void Rewind() {
    // Keeps _apply, so the next run starts from the value taken the first time, and neither Begin
    // nor Started is called again.
    _elapsed = 0;
    _finished = false;
    if (_apply && !isLost()) _apply(EaseOf(0));
  }

  // Takes the whole time since the beginning, delay included, not a step. Begin is asked only once
  // the delay is over, so that it sees the value of that moment.
  void MoveTo(std::int64_t elapsed) {
    _elapsed = elapsed;
    const std::int64_t time = elapsed - Delay;
    if (_finished || time < 0 || isLost()) return;
    if (!_apply) {
      _apply = Begin();
      Started();
    }
    _finished = elapsed >= Length();
    // The end belongs to the last round with a share of 1. With three rounds of 100 ticks, 250 is
    // round 2 at 0.5, and 300 is round 2 at 1 instead of round 3 at 0. It also avoids dividing by
    // a Round of 0.
    const bool atEnd = _finished || Round == 0;
    const std::int64_t round = atEnd ? std::max(Loops, 1) - 1 : time / Round;
    const float share = atEnd ? 1 : float(double(time - round * Round) / double(Round));
    // In a yoyo the odd rounds run backwards, so one with two loops ends where it began.
    _apply(EaseOf(Type == LoopType::Yoyo && round % 2 == 1 ? 1 - share : share));
    if (_finished) Completed();
  }

  void ApplyNow() {
    _apply = Begin();
    _apply(1);
  }

 private:
  // The object that it moves is gone; the other tweens of a sequence go on.
  bool isLost() const { return HasTarget && !Target; }

  Apply _apply;
  std::int64_t _elapsed = 0;
  bool _finished = false;
  bool _listed = false;
};

Tween Tween::Make(float seconds, std::function<Apply()> begin, Living* target) {
  const auto state = std::make_shared<State>();
  state->Round = ticksOf(std::max(seconds, 0.0f));
  state->Begin = std::move(begin);
  state->Target = AnyRef(target);
  state->HasTarget = target != nullptr;
  // Without a length the value is set right here, before a delay or a sequence can be given.
  if (seconds <= 0) state->ApplyNow();
  state->List();
  return Tween(state);
}

static std::function<Tween::Apply()> between(float from, float to, std::function<void(float)> set) {
  // A share of 1 gives `to` itself, free of rounding. Here `from` is fixed when the tween is made,
  // while move reads it at the start.
  return [=] { return [=](float share) { set(share == 1 ? to : from + (to - from) * share); }; };
}

Tween Tween::Value(float from, float to, float seconds, std::function<void(float)> set) {
  return Make(seconds, between(from, to, std::move(set)));
}

Tween Tween::Value(Living& owner, float from, float to, float seconds, std::function<void(float)> set) {
  return Make(seconds, between(from, to, std::move(set)), &owner);
}

// --- The handle

template <class Change>
Tween& Tween::set(Change change) {
  if (_state) change(*_state);
  return *this;
}

Tween& Tween::SetEase(Ease ease) {
  return set([&](State& state) { state.EaseOf = [ease](float x) { return Eased(ease, x); }; });
}
Tween& Tween::SetEase(Curve curve) {
  return set([&](State& state) { state.EaseOf = [curve](float x) { return curve.Evaluate(x); }; });
}
Tween& Tween::SetDelay(float seconds) {
  return set([&](State& state) { state.Delay = ticksOf(seconds); });
}
Tween& Tween::SetLoops(int count, LoopType type) {
  return set([&](State& state) { state.Loops = count, state.Type = type; });
}
Tween& Tween::SetSpan(Span span) {
  return set([&](State& state) { state.Clock = span; });
}
Tween& Tween::SetTimeScale(float scale) {
  return set([&](State& state) { state.Scale = scale; });
}
Tween& Tween::OnStart(Callback<> callback) {
  return set([&](State& state) { state.Started = std::move(callback); });
}
Tween& Tween::OnComplete(Callback<> callback) {
  return set([&](State& state) { state.Completed = std::move(callback); });
}
Tween& Tween::OnKill(Callback<> callback) {
  return set([&](State& state) { state.Killed = std::move(callback); });
}
Tween& Tween::Pause() {
  return set([](State& state) { state.Paused = true; });
}
Tween& Tween::Play() {
  return set([](State& state) { state.Paused = false; });
}
Tween& Tween::Restart() {
  return set([](State& state) {
    // A tween that has begun before goes back to its first value at once, even if it has a delay.
    state.Rewind();
    state.Paused = false;
    state.Running = true;
    state.List();
  });
}

void Tween::Kill() {
  set([](State& state) { state.Stop(); });
}

void Tween::Complete() {
  set([](State& state) {
    if (!state.Running || state.Loops < 0) return;
    // One that hasn't begun yet is begun by this, so it still reaches its last value.
    state.MoveTo(state.Length());
    state.Stop();
  });
}

bool Tween::IsRunning() const { return _state && _state->Running; }
float Tween::Duration() const { return _state ? float(TimeSpan{_state->Length()}.TotalSeconds()) : 0; }

// --- Sequences

Sequence& Sequence::add(std::int64_t start, Tween tween, Callback<> callback) {
  // Join starts where the part added last did. After Append of 1 s and Join of 2 s, both from 0,
  // the next Append starts at 2 s.
  _last = start;
  if (tween._state) {
    // From now on Advance drops it, and only the sequence moves it. Its own clock, time scale and
    // pause no longer count, as only Advance reads them.
    tween._state->InSequence = true;
    // A tween without end would keep the next one from its turn.
    tween._state->Loops = std::max(tween._state->Loops, 1);
    _end = std::max(_end, start + tween._state->Length());
  }
  _parts.push_back({start, std::move(tween), std::move(callback)});
  return *this;
}

Sequence& Sequence::Append(Tween tween) { return add(_end, std::move(tween), {}); }
Sequence& Sequence::Join(Tween tween) { return add(_last, std::move(tween), {}); }
Sequence& Sequence::AppendInterval(float seconds) {
  _end += ticksOf(seconds);
  return *this;
}
Sequence& Sequence::AppendCallback(Callback<> callback) { return add(_end, {}, std::move(callback)); }

Tween Sequence::Run() {
  const auto apply = [parts = _parts, length = _end, before = std::int64_t(0)](float share) mutable {
    // The exact length at the end makes sure that rounding doesn't leave the last part unfinished.
    const std::int64_t time = share == 1 ? length : std::llround(double(share) * double(length));
    if (time < before) {  // the sequence begins another round
      for (Part& part : parts) {
        part.IsOver = false;
        if (part.Moves._state) part.Moves._state->Rewind();
      }
    }
    before = time;
    for (Part& part : parts) {
      if (time < part.Start || part.IsOver) continue;
      // A callback is over with its first call. A tween is moved on in each frame; once finished,
      // its state ignores that.
      part.IsOver = !part.Moves._state;
      part.Calls();
      if (part.Moves._state) part.Moves._state->MoveTo(time - part.Start);
    }
  };
  // At least one tick, as Make would apply a tween without length at once and so call the
  // callbacks inside Run. The ease is linear because the share stands for time here; the parts
  // have their own eases.
  const float seconds = float(TimeSpan{std::max<std::int64_t>(_end, 1)}.TotalSeconds());
  return Tween::Make(seconds, [=] { return apply; }).SetEase(Ease::Linear);
}

// --- What moves

// Takes a value from where it is when the tween starts.
template <class Target, class Value, class Set>
static Tween move(Target& target, Value (*get)(Target&), Value to, float seconds, Set set) {
  const Ref<Target> moved = target;
  // Reads the value only when the tween starts, so that in a sequence it goes on from where the
  // parts before left it. The target is used without a check, since the state applies nothing once
  // it is lost.
  const auto begin = [=]() -> Tween::Apply {
    return [=, from = get(*moved)](float share) { set(*moved, share == 1 ? to : from + (to - from) * share); };
  };
  return Tween::Make(seconds, begin, &target);
}

Tween MoveTo(SceneObject& object, Vector3 localPosition, float seconds) {
  return move<SceneObject, Vector3>(
      object, [](SceneObject& one) { return one.LocalPosition(); }, localPosition, seconds,
      [](SceneObject& one, Vector3 value) { one.SetLocalPosition(value); });
}
Tween MoveInWorldTo(SceneObject& object, Vector3 position, float seconds) {
  return move<SceneObject, Vector3>(
      object, [](SceneObject& one) { return one.Position(); }, position, seconds,
      [](SceneObject& one, Vector3 value) { one.SetPosition(value); });
}
Tween MoveTo(RectTransform& rect, Vector2 anchoredPosition, float seconds) {
  return move<RectTransform, Vector2>(
      rect, [](RectTransform& one) { return one.AnchoredPosition(); }, anchoredPosition, seconds,
      [](RectTransform& one, Vector2 value) { one.SetAnchoredPosition(value); });
}
Tween ScaleTo(SceneObject& object, Vector3 scale, float seconds) {
  return move<SceneObject, Vector3>(
      object, [](SceneObject& one) { return one.LocalScale(); }, scale, seconds,
      [](SceneObject& one, Vector3 value) { one.SetLocalScale(value); });
}
Tween TurnTo(SceneObject& object, Vector3 degrees, float seconds) {
  const Ref<SceneObject> turned = object;
  const auto begin = [=]() -> Tween::Apply {
    // Doesn't go through move, since rotations are blended by Slerp and not by a sum.
    return [=, from = turned->LocalRotation(), to = Quaternion::Euler(degrees)](float share) {
      turned->SetLocalRotation(share == 1 ? to : Quaternion::Slerp(from, to, share));
    };
  };
  return Tween::Make(seconds, begin, &object);
}
Tween FadeTo(Graphic& graphic, float alpha, float seconds) {
  return move<Graphic, float>(
      graphic, [](Graphic& one) { return one.Alpha(); }, alpha, seconds,
      [](Graphic& one, float value) { one.SetAlpha(value); });
}
// Here `share` is the fill to reach, not the tween's progress.
Tween FillTo(Image& image, float share, float seconds) {
  return move<Image, float>(
      image, [](Image& one) { return one.Fill(); }, share, seconds,
      [](Image& one, float value) { one.SetFill(value); });
}

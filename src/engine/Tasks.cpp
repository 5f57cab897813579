/*
 * Runs timers and other tasks from one list. After, Every and their frame variants make a Timer
 * that the list owns, and hand out a Subscription that can only stop it. Tasks::Advance asks each
 * task in turn and drops those that are over, so a stopped timer still counts until the next
 * Advance.
 */
#include "engine/Tasks.hpp"

#include <utility>

#include "engine/Guard.hpp"
#include "engine/Time.hpp"

namespace {

std::vector<std::shared_ptr<Task>> running;

// Counts on one of three clocks: game time, real time or frames.
class Timer : public Task {
 public:
  using Clock = std::int64_t (*)();

  Timer(Clock clock, std::int64_t span, bool repeats, std::function<void()> action)
      : _clock(clock), _span(span), _start(clock()), _repeats(repeats), _action(std::move(action)) {}

  bool Advance(FramePart part) override {
    if (_stopped) return false;
    const std::int64_t now = _clock();
    // Ticks only in the Tasks part, and not in the frame that made it, even with a span of 0.
    if (part != FramePart::Tasks || Time::Frame() == _made || now - _start < _span) return true;
    // Going on from the due time keeps the rhythm: with a start of 0 and a span of 10, a tick at
    // 12 puts the next at 20. At 25 there is one tick, and the period starts anew at 25.
    _start += _span;
    if (now - _start >= _span) _start = now;  // ticks that a long frame or a pause has swallowed aren't made up for
    Guarded("timer", _action);
    // The action may have ended its own subscription, so _stopped is asked again.
    return _repeats && !_stopped;
  }
  void Stop() override { _stopped = true; }

 private:
  Clock _clock;
  std::int64_t _span;
  std::int64_t _start;  // of the current period
  std::int64_t _made = Time::Frame();
  bool _repeats;
  bool _stopped = false;
  std::function<void()> _action;
};

std::int64_t gameTicks() { return Time::Game().Ticks; }
std::int64_t realTicks() { return Time::Real().Ticks; }

Subscription start(Timer::Clock clock, std::int64_t span, bool repeats, std::function<void()> action) {
  auto timer = std::make_shared<Timer>(clock, span, repeats, std::move(action));
  Tasks::Add(timer);
  return Subscription([weak = std::weak_ptr<Timer>(timer)] {
    if (const auto timer = weak.lock()) timer->Stop();
  });
}

Subscription startSpan(float seconds, bool repeats, std::function<void()> action, Span span) {
  const Timer::Clock clock = span == Span::Game ? gameTicks : realTicks;
  return start(clock, TimeSpan::FromSeconds(seconds).Ticks, repeats, std::move(action));
}

}  // namespace

void Tasks::Add(std::shared_ptr<Task> task) { running.push_back(std::move(task)); }

void Tasks::Advance(FramePart part) {
  // What starts meanwhile is first advanced in the next frame.
  for (std::size_t i = 0, count = running.size(); i < count && i < running.size(); ++i) {
    // The copy keeps the task alive if it calls StopAll, which empties the list; hence also the
    // size checks.
    const auto task = running[i];
    if (task && !task->Advance(part) && i < running.size()) running[i] = nullptr;
  }
  std::erase(running, nullptr);
}

void Tasks::StopAll() {
  // Emptied first, so what a Stop adds goes to the new list and stays.
  for (const auto& task : std::exchange(running, {})) {
    if (task) task->Stop();
  }
}

std::size_t Tasks::Count() { return running.size(); }

Subscription After(float seconds, std::function<void()> action, Span span) {
  return startSpan(seconds, false, std::move(action), span);
}
Subscription AfterFrames(int frames, std::function<void()> action) {
  return start(Time::Frame, frames, false, std::move(action));
}
Subscription Every(float seconds, std::function<void()> action, Span span) {
  return startSpan(seconds, true, std::move(action), span);
}
Subscription EveryFrame(std::function<void()> action) { return start(Time::Frame, 1, true, std::move(action)); }

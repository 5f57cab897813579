/*
 * Runs routines as a stack of coroutine frames, the innermost on top. run resumes the top one
 * until it rests on a Wait or a handle; an awaited routine is pushed and begins at once, an ended
 * one is popped and its caller goes on. Advance asks isResting first, while Step skips that
 * question.
 */
#include "engine/Routine.hpp"

#include "engine/Guard.hpp"
#include "engine/RoutineTask.hpp"
#include "engine/Time.hpp"

namespace {

Wait waitFor(TimeSpan (*clock)(), float seconds) {
  // The time counts from when the Wait is made, not from the first question.
  return {[clock, start = clock(), span = TimeSpan::FromSeconds(seconds)] { return clock() - start >= span; }};
}

}  // namespace

Wait NextFrame() {
  return {[] { return true; }};
}
Wait EndOfFrame() {
  return {[] { return true; }, true};
}
Wait Seconds(float seconds) { return waitFor(Time::Game, seconds); }
Wait RealSeconds(float seconds) { return waitFor(Time::Real, seconds); }

bool RoutineHandle::IsRunning() const { return _task && _task->IsRunning(); }
void RoutineHandle::Stop() {
  // The local pointer keeps the task alive while it stops, and this handle is empty from then on.
  if (const auto task = std::exchange(_task, nullptr)) task->Stop();
}
bool RoutineHandle::Step() { return _task && _task->Step(); }

RoutineTask::RoutineTask(Routine routine, std::string place, const Living* host, std::shared_ptr<const void> owner)
    : _host(host), _owner(std::move(owner)), _place(std::move(place)) {
  if (routine) _stack.push_back(std::move(routine));
}

void RoutineTask::Start() { run(FramePart::Tasks); }

bool RoutineTask::Advance(FramePart part) {
  if (IsRunning() && !_running && !isResting(part)) run(part);
  return IsRunning();
}

bool RoutineTask::Step() {
  if (IsRunning() && !_running) run(FramePart::Tasks);
  return IsRunning();
}

void RoutineTask::Stop() {
  _stopped = true;
  if (_running) return;  // a routine that stops itself still uses its frame
  while (!_stack.empty()) _stack.pop_back();
  _owner.reset();
}

void RoutineTask::run(FramePart part) {
  _running = true;
  while (IsRunning()) {
    // A copy of the handle, since a push may move the stack's elements.
    const auto frame = _stack.back()._frame;
    frame.promise().Rest = {};
    frame.resume();
    if (frame.done()) {
      // The error ends only this routine; the one that awaited it goes on.
      if (frame.promise().Error) ReportError(_place, frame.promise().Error);
      _stack.pop_back();
    } else if (auto* next = std::get_if<Routine>(&frame.promise().Rest)) {
      _stack.push_back(std::move(*next));
    } else {
      break;
    }
  }
  _restFrame = Time::Frame();
  _restPart = part;
  _running = false;
  // Makes up for a Stop that came while the routine ran and had to leave the frames alone.
  if (!IsRunning()) Stop();
}

bool RoutineTask::isResting(FramePart part) {
  if (_host != nullptr && _host->IsDestroyed()) return true;
  const auto& rest = _stack.back()._frame.promise().Rest;
  if (const auto* handle = std::get_if<RoutineHandle>(&rest)) return handle->IsRunning();
  const Wait& wait = std::get<Wait>(rest);
  if (wait.AtEndOfFrame != (part == FramePart::EndOfFrame)) return true;
  // Not asked again in the part of the frame where the rest began; a wait for the end of the frame
  // that began in Tasks can still end in the same frame.
  if (Time::Frame() == _restFrame && part == _restPart) return true;
  bool over = true;  // a question that fails ends the wait
  _running = true;   // the question may stop the routine that asks it
  Guarded(_place, [&] { over = wait.IsOver(); });
  _running = false;
  if (_stopped) Stop();
  return _stopped || !over;
}

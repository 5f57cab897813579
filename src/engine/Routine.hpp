#pragma once

#include <coroutine>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <variant>

// Work that spans frames, written as one function:
//
//   Routine Fade() {
//     co_await Seconds(0.5f);
//     co_await While([this] { return IsLoading(); });
//     co_await CloseAll();  // another routine
//   }
//
// GCC 12 destroys twice what is made in place inside `co_await`: what a lambda owns, a record in braces, the values of
// `?:`. Keep these in variables of the routine; a lambda may refer to them.
//
// The first step runs inside the call that starts a routine. Whoever waits for a routine that is stopped, or that ends
// with an error, goes on.

// Why a routine rests. The question is asked once a frame, from the next frame on.
struct Wait {
  std::function<bool()> IsOver;
  bool AtEndOfFrame = false;
};

Wait NextFrame();
Wait EndOfFrame();
Wait Seconds(float seconds);      // of the game's time
Wait RealSeconds(float seconds);  // runs on while the game is paused

template <class Condition>
constexpr bool MayStandInAwait =
    std::is_trivially_destructible_v<Condition> || std::is_same_v<Condition, std::function<bool()>>;
template <class Condition>
Wait While(Condition condition) {
  static_assert(MayStandInAwait<Condition>, "capture a reference to a variable of the routine");
  return {[condition = std::move(condition)] { return !condition(); }};
}
template <class Condition>
Wait Until(Condition condition) {
  static_assert(MayStandInAwait<Condition>, "capture a reference to a variable of the routine");
  return {std::move(condition)};
}

class RoutineTask;

// What a routine function returns. Nothing runs until it is started or awaited.
class Routine {
 public:
  struct promise_type;
  using Frame = std::coroutine_handle<promise_type>;

  Routine() = default;
  Routine(Routine&& other) noexcept : _frame(std::exchange(other._frame, {})) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(_frame, other._frame);
    return *this;
  }
  ~Routine() {
    if (_frame) _frame.destroy();
  }
  explicit operator bool() const { return bool(_frame); }

 private:
  friend class RoutineTask;
  explicit Routine(Frame frame) : _frame(frame) {}
  Frame _frame;
};

// A started routine. May be kept after its end, copied and dropped freely; the routine runs on without it.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit RoutineHandle(std::shared_ptr<RoutineTask> task) : _task(std::move(task)) {}

  bool IsRunning() const;
  void Stop();
  // Goes on at once, skipping what the routine waits for. False when it has ended.
  bool Step();

  friend bool operator==(const RoutineHandle&, const RoutineHandle&) = default;

 private:
  std::shared_ptr<RoutineTask> _task;
};

struct Routine::promise_type {
  std::variant<std::monostate, Wait, Routine, RoutineHandle> Rest;
  std::exception_ptr Error;

  struct Suspend {
    bool Ready = false;
    bool await_ready() const noexcept { return Ready; }
    void await_suspend(std::coroutine_handle<>) const noexcept {}
    void await_resume() const noexcept {}
  };

  Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { Error = std::current_exception(); }

  Suspend await_transform(Wait wait) {
    Rest = std::move(wait);
    return {};
  }
  Suspend await_transform(Routine routine) {
    if (!routine) return {true};
    Rest = std::move(routine);
    return {};
  }
  Suspend await_transform(RoutineHandle handle) {
    if (!handle.IsRunning()) return {true};
    Rest = std::move(handle);
    return {};
  }
};

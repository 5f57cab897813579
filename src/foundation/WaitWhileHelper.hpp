#pragma once

#include <functional>
#include <memory>

#include "engine/Routine.hpp"

// A wait that can be armed again: for a span of real time, while a condition holds, or until the first of the two is
// over. Routines wait with `co_await helper`; copies are the same wait.
class WaitWhileHelper {
 public:
  using Condition = std::function<bool()>;

  explicit WaitWhileHelper(float waitTime = 0) { Init(waitTime); }
  explicit WaitWhileHelper(Condition wait) { Init(std::move(wait)); }
  WaitWhileHelper(float waitTime, Condition wait) { Init(waitTime, std::move(wait)); }

  void Init(float waitTime) { Init(waitTime, nullptr); }  // 0 seconds: without end
  void Init(Condition wait) { Init(0, std::move(wait)); }
  void Init(float waitTime, Condition wait);
  // Ends the wait once `skip` answers true. Stays when the wait is armed again.
  void SetSkipFunc(Condition skip) { _state->Skip = std::move(skip); }

  bool keepWaiting() const { return _state->KeepWaiting(); }
  operator Wait() const {
    return {[state = _state] { return !state->KeepWaiting(); }};
  }
  friend bool operator==(const WaitWhileHelper&, const WaitWhileHelper&) = default;

 private:
  struct State {
    float WaitTime = 0;
    Condition While, Skip;
    std::int64_t StartTime = 0;
    bool KeepWaiting() const;
  };
  std::shared_ptr<State> _state = std::make_shared<State>();
};

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Ref.hpp"
#include "engine/Routine.hpp"
#include "engine/Tasks.hpp"

// A running routine with the routines that it waits for in turn, innermost last.
class RoutineTask : public Task {
 public:
  // Once `host` is destroyed the routine does nothing more. `owner` keeps alive what the routine's function captured.
  RoutineTask(Routine routine, std::string place, const Living* host = nullptr,
              std::shared_ptr<const void> owner = nullptr);

  void Start();
  bool Advance(FramePart part) override;
  void Stop() override;
  bool IsRunning() const { return !_stack.empty() && !_stopped; }
  // Goes on without asking whether the wait is over.
  bool Step();

 private:
  void run(FramePart part);
  bool isResting(FramePart part);

  const Living* _host;
  std::shared_ptr<const void> _owner;
  std::vector<Routine> _stack;
  std::string _place;
  std::int64_t _restFrame = 0;
  FramePart _restPart = FramePart::Tasks;
  bool _running = false;
  bool _stopped = false;
};

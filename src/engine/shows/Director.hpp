#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Component.hpp"

// Plays a cut scene: marks in time, at which code does something or holds the show until it may go on.
//
//   intro->Hold("NtSetupWait", [this] { return !_isSetUp; });
//   intro->At("ShowTurnAlarm", [this] { ShowTurn(); });
//   intro->WhenStopped([] { Touches::… });
//   intro->Play();
//
// All three count for one play, the coming one or the one that runs.
class Director : public Component {
 public:
  struct Mark {
    std::string Name;
    float Seconds = 0;  // from the start; a hold doesn't count
    FIELDS(Name, Seconds)
  };
  std::vector<Mark> Marks;  // in order of time
  float Length = 1;
  FIELDS(Marks, Length)

  void At(std::string_view mark, std::function<void()> action) { _actions.push_back({std::string(mark), action}); }
  // The show goes on when any of its conditions is over.
  void Hold(std::string_view mark, std::function<bool()> condition) {
    _holds.push_back({std::string(mark), condition});
  }
  // At its end, or when somebody stops it.
  void WhenStopped(std::function<void()> action) { _stopped.push_back(std::move(action)); }

  void Play();  // from the beginning
  void Stop();
  bool IsPlaying() const { return _isPlaying; }
  float TimeLeft() const { return Length - _time; }
  void Evaluate(float seconds);

  void OnDisable() override { Stop(); }

 private:
  template <class Function>
  struct Hook {
    std::string Mark;
    Function Do;
  };

  bool isHeldAt(const Mark& mark) const;
  void reach(const Mark& mark);

  std::vector<Hook<std::function<void()>>> _actions;
  std::vector<Hook<std::function<bool()>>> _holds;
  std::vector<std::function<void()>> _stopped;
  Subscription _frames;
  bool _isPlaying = false;
  float _time = 0;
  std::size_t _next = 0;  // mark
  bool _isReached = false;
};

#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Component.hpp"
#include "engine/Ref.hpp"

class Director;

// A part of a cut scene with a length, on the show's object or below it. It does by itself what it is there for.
class DirectorClip : public Component {
 public:
  float Seconds = 0;  // from the show's start
  float Length = 0;
  FIELDS(Seconds, Length)

  virtual void Begin(Director&) {}
  // In each frame from its beginning on, up to its end. The show rests at its beginning while it answers true.
  virtual bool Stay(Director&) { return false; }
};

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
  // Leaves out what comes before that time.
  void GoTo(float seconds);

  void OnDisable() override { Stop(); }

 private:
  template <class Function>
  struct Hook {
    std::string Mark;
    Function Do;
  };

  struct Part {
    Ref<DirectorClip> Clip;
    bool Begun = false, Over = false;
  };
  void playClips();
  bool isHeldAt(const Mark& mark) const;
  void reach(const Mark& mark);

  std::vector<Hook<std::function<void()>>> _actions;
  std::vector<Hook<std::function<bool()>>> _holds;
  std::vector<std::function<void()>> _stopped;
  std::vector<Part> _clips;
  Subscription _frames;
  bool _isPlaying = false;
  float _time = 0;
  std::size_t _next = 0;  // mark
  bool _isReached = false;
};

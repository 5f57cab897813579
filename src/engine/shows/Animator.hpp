#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Component.hpp"
#include "engine/Fields.hpp"

// A moment of a show at which the components of its object are called by name.
struct AnimationEvent {
  std::string Operation;
  float Time = 0;  // from the state's start, in seconds
  std::string Text;
  float Number = 0;
  FIELDS(Operation, Time, Text, Number)
};

// A show of an object: a machine of states, each with a length and timed events. They are data of the template:
//
//   boxAnimator
//     states:
//       Closed
//       Opening
//         Length: 1.5
//         Next: Open
//         Trigger: Open
//         Events:
//           SoundFire
//             Time: 0.4
//             Text: BOX_CAP_OPEN_01
//
// Nothing moves here, but time passes, and what hangs on the show goes on. A trigger or state that nobody has drawn yet
// lasts no time.
class Animator : public Component {
 public:
  struct State {
    std::string Name;
    std::string Trigger;  // leads here from any other state
    std::string Next;     // follows at the end; without one the last picture stays
    float Length = 0;
    bool Loops = false;
    std::vector<AnimationEvent> Events;
    FIELDS(Name, Trigger, Next, Length, Loops, Events)
  };

  // Goes to a state at once, from `normalizedTime` on: 0 its start, 1 its end.
  void Play(std::string_view state, float normalizedTime = 0);
  // Leads to the state that names this trigger, or to the one called like it, in the coming animation step.
  void SetTrigger(std::string trigger);
  void ResetTrigger(std::string_view trigger);

  const std::string& CurrentState() const { return _current; }
  float NormalizedTime() const { return _time; }
  // Of a state, or of the current one.
  float LengthOf(std::string_view state) const;
  float Length() const { return LengthOf(_current); }
  const State* Find(std::string_view state) const;

  float Speed = 1;
  std::map<std::string, float, std::less<>> Parameters;  // for shows that depend on a value; 1 is true

  // The step that comes with every frame, now. Tells of the state that the show has gone to since the last one.
  void Evaluate(float seconds = 0);
  Signal<std::string> Left;
  Signal<std::string> Entered;
  Signal<std::string> Stayed;  // in every step that brings no other state

  // The show has reached its end; with the state's name.
  Signal<std::string> Finished;

  void OnEnable() override;
  void OnDisable() override { _steps.End(); }

  std::vector<State> States;
  FIELDS(States, Speed)

 private:
  void tellOfStates();
  void advance(float seconds);
  void fireEvents(const State& state, float from, float to);
  void call(const AnimationEvent& event);

  std::string _current;
  std::string _told;  // the latest state that was told of
  float _time = 0;
  bool _finished = false;
  std::vector<std::string> _triggers;
  Subscription _steps;
};

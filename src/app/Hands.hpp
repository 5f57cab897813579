#pragma once

#include <functional>
#include <string_view>

#include "engine/Ref.hpp"
#include "engine/maths/Random.hpp"
#include "engine/maths/Vector.hpp"

class Control;
class Show;
namespace golf {
class Simulator;
}

// The hands of a player who isn't there. They touch what is on the screen, and miss a little, as people do.
class Hands {
 public:
  // Two hands with the same luck miss in the same way.
  explicit Hands(Show& show, std::uint64_t luck = 5) : _show(show), _skill(luck) {}

  float Clumsiness = 1;  // how many times as far off as the best hands
  float Strength = 1;    // how much of the needed power each stroke gets; below 1 the others win

  // Touches a button in its middle: the last one that can be reached and bears this word, as its text, its name, that
  // of a picture on it, or that of what it stands on, or as the end of its path. False when there is none, or when
  // something else has taken the tap.
  bool Tap(std::string_view word);
  bool Tap(const Ref<Control>& button);
  bool TapAt(Vector2 place);  // in pixels, from the lower left corner
  // Lets the game go on until something has happened, and takes each shot that is due meanwhile. False when that takes
  // too long, or when the player has closed the window.
  bool PlayUntil(const std::function<bool()>& happened, float seconds);
  bool Wait(float seconds);
  void CloseWindow();  // the one in front, if any, once it has been read
  // Lets go of the drawn ball when the arrow passes the middle, and misses that by so many degrees at most.
  bool LetGoInTime(float most);
  static bool IsAtHome();
  // Leads home: plays what is to be played on the way, and presses what a person presses who has seen enough.
  bool GoHome(float seconds);
  void GoOn();  // one step on the way home

 private:
  // The view of a shot. It goes with its match, which can end within a stroke.
  using View = Ref<golf::Simulator>;
  static View viewOfMyShot();
  void shoot(const View& view);
  void swing(const View& view);
  void putt(const View& view);
  template <class Gauge>
  void drawBack(const Ref<Gauge>& gauge, Vector2 ball, float power, float curl);
  template <class Gauge>
  void letGoInTime(Ref<Gauge> gauge, float most);  // degrees off; the match may end meanwhile
  static void tell(const View& view);

  Show& _show;
  Random _skill;  // gives each touch another miss
};

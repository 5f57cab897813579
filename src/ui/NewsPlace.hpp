#pragma once

#include "engine/Ref.hpp"

class SceneObject;

// The one place for what passes by while the player does something else: achievements, missions, friends. One card at a
// time has it, at home only on the first screen, and during a match none from a shot's aim until the ball lies.
class NewsPlace {
 public:
  ~NewsPlace() { Leave(); }

  static bool IsQuiet();
  // A guide isn't talked over, nor a board that has the place of news. The last one counts: each scene has one.
  static void WaitWhileActive(Ref<SceneObject> guideOrBoard);
  // In an upright match, while that is there, which takes the lower right corner.
  static void StandAbove(Ref<SceneObject> board);
  // False while another card has it, or when it isn't quiet.
  bool Take();
  void Leave();
  static bool IsTaken();

  // Stands a card there, where neither scores nor buttons are. At home it keeps the place that its template gave it.
  static void Put(SceneObject& card);
};

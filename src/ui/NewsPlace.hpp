#pragma once

#include <cstdint>

#include "engine/Ref.hpp"

class SceneObject;
enum class SCENE_TYPE : std::int32_t;

// The one place for what passes by while the player does something else: achievements, missions, friends. One card at a
// time has it, at home only on the first screen, and during a match none from a shot's aim until the ball lies.
class NewsPlace {
 public:
  ~NewsPlace() { Leave(); }

  static bool IsQuiet();
  // Whether a card can stay for as long as it takes to read. Between two strokes it can't: it would come in pieces.
  static bool HasTime();
  // A guide isn't talked over, nor a board that has the place of news.
  static void WaitWhileActive(Ref<SceneObject> guideOrBoard);
  // In a match, while that is there, which takes the lower right corner; on a wide screen beside it.
  static void StandAbove(Ref<SceneObject> board);
  // Takes the place for a card. False while another card has it, or when the player must not be disturbed.
  bool Take();
  // Whether the card may stay there. Another scene has another place for it.
  bool CanStay() const;
  void Leave();
  static bool IsTaken();

  // Puts a card at the place, where neither scores nor buttons are. At home a card stays where its template has put it.
  static void Put(SceneObject& card);

 private:
  SCENE_TYPE _scene{};  // where the place was taken
};

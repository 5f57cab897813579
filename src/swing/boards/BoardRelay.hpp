#pragma once

#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/Ref.hpp"
#include "engine/maths/Vector.hpp"

namespace PinewickRTNetClass {
struct GolfData;
}
namespace golf {
class Simulator;
}
class Button;
class SceneObject;

// Lets the other players see what this one does on a board. Nothing goes out while the boards follow somebody else.
struct BoardRelay {
  static void Send(const Ptr<PinewickRTNetClass::GolfData>& packet);

  // The view on the full screen, whose player the boards belong to.
  static Ref<golf::Simulator> View();
  static bool IsMine();

  // Lets a board, or what has changed on one, grow into view.
  static void Grow(SceneObject& board);
  // The button that opens a board also closes it, and shows a cross meanwhile.
  static void Mark(const Button& opener, bool isOpen);
  // Lets the device's back key close the board.
  static void TakeBackKey(SceneObject& board);
};

// A tap beside a board closes it. A drag beside it moves the aim, and the board stays. At the ball there is nothing to
// aim: there every touch closes the board.
class TapBeside {
 public:
  // Asked in every frame, of a board that the player may close. With `letsSwing` a touch at the ball closes it at once,
  // and goes on as a swing.
  bool ClosesBoard(bool letsSwing);
  void Forget() { _pressed.Reset(); }

 private:
  Maybe<Vector2> _pressed;
};

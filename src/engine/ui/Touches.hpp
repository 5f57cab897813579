#pragma once

#include <vector>

#include "engine/Ref.hpp"
#include "engine/maths/Vector.hpp"

class SceneObject;
class Component;
class TouchArea;

struct Touch {
  int Finger = 0;
  Vector2 Position;  // in pixels, from the lower left corner of the screen
  Vector2 Delta;     // since the last frame
  bool Began = false;
  bool Ended = false;  // gone in the next frame
};

// What the player's fingers do in this frame. A mouse is finger 0.
class Touches {
 public:
  static const std::vector<Touch>& All();
  // These four tell of the first finger on the screen; Position is the last one when there is none.
  static bool IsPressed();
  static bool WentDown();
  static bool WentUp();
  static Vector2 Position();
  // Any finger or key.
  static bool AnythingWentDown();

  // Whether a finger that went down on the area is still on it, and doesn't drag something behind it.
  static bool Holds(const TouchArea& area);

  // The thing in front at a point of the screen that takes touches. Things that have neither a place nor a room are
  // nowhere. A popup keeps touches from what is behind it.
  static Ref<SceneObject> At(Vector2 position);
  static bool IsOverUi(Vector2 position) { return bool(At(position)); }

  // Whether a tap in the middle of the area reaches it, and nothing in front of it.
  static bool CanReach(const TouchArea& area);
  static Vector2 MiddleOf(const Component& thing);

  // How far a finger moves before a tap becomes a drag, in pixels.
  static int DragThreshold();
  static void SetDragThreshold(int pixels);

  // Called by the host; they count from the next frame on.
  static void Press(Vector2 position, int finger = 0);
  static void Move(Vector2 position, int finger = 0);
  static void Release(int finger = 0);
  // The wheel of a mouse: moves the list below it by so many pixels.
  static void Scroll(Vector2 position, float down);
};

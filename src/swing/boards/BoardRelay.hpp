#pragma once

#include "engine/Ptr.hpp"
#include "engine/Ref.hpp"

namespace PinewickRTNetClass {
struct GolfData;
}
namespace golf {
class Simulator;
}
class SceneObject;

// Lets the other players see what this one does on a board. Nothing goes out while the boards follow somebody else.
struct BoardRelay {
  static void Send(const Ptr<PinewickRTNetClass::GolfData>& packet);

  // The view on the full screen, whose player the boards belong to.
  static Ref<golf::Simulator> View();
  static bool IsMine();

  // What every board does as it appears, and on it what has changed.
  static void Grow(SceneObject& board);
};

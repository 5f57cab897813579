#pragma once

#include <vector>

#include "engine/maths/Vector.hpp"

class RectTransform;
class SceneObject;

// Where the display of a match has something to show now. A mark that follows its thing on the course makes way there.
class TakenRoom {
 public:
  explicit TakenRoom(const SceneObject* but = nullptr);
  void Take(const SceneObject& object);
  bool Touches(const RectTransform& mark) const;

  // Whether the ball of this view flies behind what is shown there.
  static bool HidesBall(SceneObject& mark);

 private:
  const SceneObject* _but;

  struct Area {
    Vector3 Low, High;  // from the middle of the screen
  };
  std::vector<Area> _areas;
};

#pragma once

#include "engine/maths/Vector.hpp"

// Lines over everything else on the screen, for one frame. Places are pixels from the upper left corner.
class DrawUILine {
 public:
  static constexpr Color ContentColor{1, 1, 1, 1};

  static void DrawLine(Vector2 a, Vector2 b, Color color = ContentColor, float width = 1);
  static void DrawLine(Vector2 a, Vector2 b, float width) { DrawLine(a, b, ContentColor, width); }

  // The same for the diagonal of an area, from its upper left corner on.
  struct Area {
    float X = 0, Y = 0, Width = 0, Height = 0;
  };
  static void DrawLine(const Area& area, Color color = ContentColor, float width = 1) {
    DrawLine({area.X, area.Y}, {area.X + area.Width, area.Y + area.Height}, color, width);
  }
  static void DrawLine(const Area& area, float width) { DrawLine(area, ContentColor, width); }
};

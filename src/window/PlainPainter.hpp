#pragma once

#include <vector>

#include "window/Gl.hpp"
#include "window/Matrix.hpp"

struct PlainVertex {
  Vector3 Place;
  Color Shade;
};

// Draws what has one colour for each corner: shades, trails, sparks.
class PlainPainter {
 public:
  struct Point {
    PlainVertex At;
    float Size;
  };

  PlainPainter();
  ~PlainPainter();
  PlainPainter(const PlainPainter&) = delete;

  void Draw(const std::vector<PlainVertex>& vertices, GLenum sort, const Matrix& toClip) const;
  // Round ones; `pixels` is how many a metre takes at the distance 1.
  void Draw(const std::vector<Point>& points, const Matrix& toClip, float pixels) const;
  // For shapes of others: places are all that it needs.
  const Shader& Program() const { return _plain; }

 private:
  Shader _plain, _points;
  GLuint _layout = 0, _buffer = 0;
};

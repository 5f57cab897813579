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
  PlainPainter();
  ~PlainPainter();
  PlainPainter(const PlainPainter&) = delete;

  void Draw(const std::vector<PlainVertex>& vertices, GLenum sort, const Matrix& toClip) const;
  // The shader, for other shapes of which only the places are known.
  const Shader& Program() const { return _plain; }

 private:
  Shader _plain;
  GLuint _layout = 0, _buffer = 0;
};

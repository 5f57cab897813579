#pragma once

#include "engine/maths/Box.hpp"
#include "window/PlainPainter.hpp"
#include "window/WorldView.hpp"

// Paints the sky: a dome whose corners know the colours, so that little is left to do for each point.
class SkyPainter {
 public:
  // `clouds` is a picture without an edge.
  SkyPainter(const PlainPainter& plain, GLuint clouds);
  ~SkyPainter();
  SkyPainter(const SkyPainter&) = delete;

  // What this ground, which has no gaps, leaves to be seen of it.
  void Paint(const WorldView& view, const Box& ground) const;
  // With hills, for screens that stand before nothing.
  void PaintBackdrop(Vector2 size) const;

 private:
  void paintHills(float halfWidth) const;

  const PlainPainter& _plain;
  Shader _sky;
  GLuint _clouds, _layout = 0;
};

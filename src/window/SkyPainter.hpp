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

  // Paints the part of the sky that this ground, which has no gaps, doesn't hide.
  void Paint(const WorldView& view, const Box& ground) const;
  // Paints a sky with hills, for screens that stand before no world.
  void PaintBackdrop(Vector2 size) const;

 private:
  void paintHills(float halfWidth) const;

  const PlainPainter& _plain;
  Shader _sky;
  GLuint _clouds, _layout = 0;
};

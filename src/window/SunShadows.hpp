#pragma once

#include <vector>

#include "window/PlainPainter.hpp"
#include "window/WorldModel.hpp"

// The shadows of things that stand still, in a picture as the sun sees it.
class SunShadows {
 public:
  explicit SunShadows(const PlainPainter& plain);
  ~SunShadows();
  SunShadows(const SunShadows&) = delete;

  // Makes the picture of the shadows. True when other things stand there than the last time.
  bool Cast(const std::vector<WorldThing>& things);

  std::size_t Number() const { return _of; }  // changes with the shadows
  GLuint Picture() const { return _picture; }
  const Matrix& ToPicture() const { return _toPicture; }
  const ShadedCells& Cells() const { return _cells; }  // the cells that the shadows reach

 private:
  void draw(const std::vector<WorldThing>& things, const Bounds& around);

  const PlainPainter& _plain;
  GLuint _picture = 0, _frame = 0;
  Matrix _toPicture;
  std::size_t _of = 0;
  ShadedCells _cells;
};

#pragma once

#include <map>
#include <tuple>
#include <vector>

#include "window/Gl.hpp"
#include "window/Mark.hpp"

// Draws a list of marks with as few calls as it can. The signs of texts are kept in one large picture.
class QuadBatch {
 public:
  explicit QuadBatch(Fonts& fonts);
  ~QuadBatch();

  // `views` has the pictures of the cameras.
  void Draw(const Marks& marks, Vector2 screen, const std::map<const Texture*, GLuint>& views);

 private:
  struct Vertex {
    Vector2 Place, At, Half, Shape, Uv;  // shape: the radius, below 0 for a picture, and the blur
    Color Tint;
  };
  struct Cell {
    int X, Y, Width, Height, Left, Top;
    float Scale;
    bool IsColored;
  };

  void add(const Mark& mark);
  void addText(const Mark& mark);
  void addQuad(const Mark& mark, Vector2 low, Vector2 high, Vector2 uvLow, Vector2 uvHigh, float radius);
  const Cell* cellOf(const Glyph& glyph, int size);
  bool reserve(int width, int height);
  void flush();

  Fonts& _fonts;
  Shader _shader;
  GLuint _layout = 0, _buffer = 0, _signs = 0;
  std::vector<Vertex> _vertices;
  std::map<std::tuple<int, unsigned, int>, Cell> _cells;
  int _x = 0, _y = 0, _lineHeight = 0;  // where the next sign goes
};

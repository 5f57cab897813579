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

  // Keeps the world from being drawn where one of these marks will hide it. Call it first, with the depth cleared.
  void HideBehind(const Marks& marks, Vector2 screen);
  // A part of a mark that hides all behind it. Such a mark has two rectangles, which form a cross; others have none.
  struct Solid {
    Vector2 Low, High;
  };
  static std::vector<Solid> SolidPartsOf(const Mark& mark);
  // Draws the marks, upside down for a window; see DrawTarget. `views` has the pictures of the cameras.
  void Draw(const Marks& marks, Vector2 screen, const std::map<const Texture*, GLuint>& views,
            bool isUpsideDown = false);
  // While this is set, the picture will soon change again: signs of nearly the right size will do, if there are any.
  bool IsPassing = false;

 private:
  struct Vertex {
    Vector2 Place, At, Half, Shape, Uv;  // Shape holds the radius and the blur
    Color Tint;
  };
  // Quads that are drawn in the same way.
  struct Run {
    const Shader* With;
    bool Covers;  // whether nothing shines through
    std::size_t Start;
  };
  struct Cell {
    int X, Y, Width, Height, Left, Top;
    float Scale;  // size for a text that is one pixel high
    bool IsColored;
  };

  void begin(Vector2 screen, bool isUpsideDown = false) const;
  void add(const Mark& mark);
  void addText(const Mark& mark);
  void addBox(const Mark& mark);
  void addFace(const Mark& mark);
  void addHole(const Mark& mark);
  void addQuad(const Shader& with, const Mark& mark, Vector2 low, Vector2 high, Vector2 uvLow = {},
               Vector2 uvHigh = {});
  const Cell* cellOf(const Glyph& glyph, int size);
  const Cell* likeCellOf(const Glyph& glyph, int size) const;
  bool reserve(int width, int height);
  void emptySigns();
  void flush();

  Fonts& _fonts;
  Shader _flat, _round, _picture, _copy;
  GLuint _layout = 0, _buffer = 0, _signs = 0;
  std::vector<Vertex> _vertices;
  std::vector<Run> _runs;
  std::map<std::tuple<int, unsigned, int>, Cell> _cells;
  int _x = 0, _y = 0, _lineHeight = 0;  // where the next sign goes in the picture of signs
};

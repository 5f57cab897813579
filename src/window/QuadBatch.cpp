#include "window/QuadBatch.hpp"

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "engine/ui/Texture.hpp"
#include "window/Paster.hpp"

namespace {

constexpr int SignsSize = 2048;

constexpr const char* VertexShader = R"(#version 300 es
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 local;
layout(location = 2) in vec2 extent;
layout(location = 3) in vec2 form;
layout(location = 4) in vec2 corner;
layout(location = 5) in vec4 shade;
uniform vec2 screen;
uniform float up;
out vec2 at, uv;
flat out vec2 halfSize, shape;
out vec4 tint;
void main() {
  at = local;
  halfSize = extent;
  shape = form;
  uv = corner;
  tint = vec4(shade.rgb * shade.a, shade.a);
  gl_Position = vec4((place / screen * 2.0 - 1.0) * vec2(1.0, up), 0.0, 1.0);
})";

// Draws one colour. Without a graphics chip, simple shaders are drawn in another way, which takes a.rgb * a.a for a *
// a: so a simple shader may do no more than multiply whole colours.
constexpr const char* FlatShader = R"(#version 300 es
precision mediump float;
in vec4 tint;
out vec4 result;
void main() { result = tint; })";

constexpr const char* RoundShader = R"(#version 300 es
precision highp float;
in vec2 at;
flat in vec2 halfSize, shape;
in vec4 tint;
out vec4 result;
void main() {
  vec2 away = abs(at) - halfSize + shape.x;
  float outside = length(max(away, 0.0)) + min(max(away.x, away.y), 0.0) - shape.x;
  float edge = max(abs(shape.y), 0.5);
  float inside = 1.0 - smoothstep(-edge, edge, outside);
  if (shape.y < 0.0) inside = 1.0 - inside;
  result = tint * inside;
})";

// Draws a picture. The sampler must not be highp: without a graphics chip the shader would then be drawn in another
// way, which takes faded colours for others.
constexpr const char* PictureShader = R"(#version 300 es
precision highp float;
in vec2 uv;
in vec4 tint;
uniform sampler2D picture;
out vec4 result;
void main() { result = texture(picture, uv) * tint; })";

}  // namespace

static bool isOpaque(const Mark& mark) { return mark.Top.a >= 1 && mark.Bottom.a >= 1; }

QuadBatch::QuadBatch(Fonts& fonts)
    : _fonts(fonts),
      _flat(VertexShader, FlatShader),
      _round(VertexShader, RoundShader),
      _picture(VertexShader, PictureShader),
      _copy(VertexShader, Paster::CopyShader) {
  glGenVertexArrays(1, &_layout);
  glBindVertexArray(_layout);
  glGenBuffers(1, &_buffer);
  glBindBuffer(GL_ARRAY_BUFFER, _buffer);
  constexpr int sizes[] = {2, 2, 2, 2, 2, 4};
  std::size_t start = 0;
  for (GLuint i = 0; i < 6; start += std::size_t(sizes[i++]) * sizeof(float)) {
    glEnableVertexAttribArray(i);
    glVertexAttribPointer(i, sizes[i], GL_FLOAT, GL_FALSE, sizeof(Vertex), reinterpret_cast<const void*>(start));
  }
  glGenTextures(1, &_signs);
  glBindTexture(GL_TEXTURE_2D, _signs);
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, SignsSize, SignsSize);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  emptySigns();
}

QuadBatch::~QuadBatch() {
  glDeleteTextures(1, &_signs);
  glDeleteBuffers(1, &_buffer);
  glDeleteVertexArrays(1, &_layout);
}

void QuadBatch::begin(Vector2 screen, bool isUpsideDown) const {
  glDisable(GL_CULL_FACE);
  for (const Shader* shader : {&_flat, &_round, &_picture, &_copy}) {
    shader->Use();
    shader->Set("screen", screen);
    shader->Set("up", isUpsideDown ? -1.0f : 1.0f);
  }
}

static bool isInside(const Mark& mark) {
  const Vector2 half{std::abs(mark.Right.x) + std::abs(mark.Up.x), std::abs(mark.Right.y) + std::abs(mark.Up.y)};
  const Vector2 low = mark.Middle - half, high = mark.Middle + half;
  return low.x >= mark.ClipLow.x && low.y >= mark.ClipLow.y && high.x <= mark.ClipHigh.x && high.y <= mark.ClipHigh.y;
}

static bool hides(const Mark& mark) {
  return mark.Kind == Mark::Sort::Box && mark.Blur <= 0 && !mark.IsHole && isOpaque(mark) && isInside(mark);
}

void QuadBatch::HideBehind(const Marks& marks, Vector2 screen) {
  for (const Mark& mark : marks) {
    if (hides(mark)) addFace(mark);
  }
  begin(screen);
  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_ALWAYS);
  glDepthRangef(0, 0);
  glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
  flush();
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
  glDepthRangef(0, 1);
}

// The parts that hide everything behind a mark, in the shape in which addFace draws them.
std::vector<QuadBatch::Solid> QuadBatch::SolidPartsOf(const Mark& mark) {
  const bool isLevel = mark.Right.y == 0 && mark.Up.x == 0;
  const Vector2 rim = Vector2{std::abs(mark.Right.x), std::abs(mark.Up.y)} - Vector2{1, 1};
  const Vector2 inner = rim - Vector2{mark.Radius, mark.Radius};
  if (!isLevel || !hides(mark) || inner.x <= 0 || inner.y <= 0) return {};
  const Vector2 wide{rim.x, inner.y}, high{inner.x, rim.y};
  return {{mark.Middle - wide, mark.Middle + wide}, {mark.Middle - high, mark.Middle + high}};
}

// Whether a mark is a whole picture that comes or goes. Without a graphics chip that takes a quarter of the time if the
// blending makes the picture faint, and not the shader.
static bool isFading(const Mark& mark) {
  const Color faint{1, 1, 1, mark.Top.a};
  return mark.View != nullptr && mark.View->IsOpaque && mark.Top == faint && mark.Bottom == faint;
}

void QuadBatch::Draw(const Marks& marks, Vector2 screen, const std::map<const Texture*, GLuint>& views,
                     bool isUpsideDown) {
  begin(screen, isUpsideDown);
  glDisable(GL_DEPTH_TEST);
  glEnable(GL_SCISSOR_TEST);
  glActiveTexture(GL_TEXTURE0);
  const Mark* last = nullptr;
  for (const Mark& mark : marks) {
    const bool isView = mark.Kind == Mark::Sort::View;
    const bool sameClip = last != nullptr && last->ClipLow == mark.ClipLow && last->ClipHigh == mark.ClipHigh;
    if (!sameClip || isView || last->Kind == Mark::Sort::View) {
      flush();
      const Vector2 size = mark.ClipHigh - mark.ClipLow;
      const int low = int(mark.ClipLow.y), height = std::max(int(size.y), 0);
      glScissor(int(mark.ClipLow.x), isUpsideDown ? int(screen.y) - low - height : low, std::max(int(size.x), 0),
                height);
      const auto view = views.find(mark.View.Get());
      if (isView && view == views.end()) continue;
      glBindTexture(GL_TEXTURE_2D, isView ? view->second : _signs);
      const bool fades = isView && isFading(mark);
      glBlendColor(0, 0, 0, mark.Top.a);
      fades ? glBlendFunc(GL_CONSTANT_ALPHA, GL_ONE_MINUS_CONSTANT_ALPHA) : glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    }
    add(mark);
    last = &mark;
  }
  flush();
  glDisable(GL_SCISSOR_TEST);
}

void QuadBatch::add(const Mark& mark) {
  if (mark.Kind == Mark::Sort::Text) return addText(mark);
  const Vector2 half{mark.Right.Magnitude(), mark.Up.Magnitude()};
  if (mark.Kind == Mark::Sort::View) {
    const Color white{1, 1, 1, 1};
    const bool isTinted = (mark.Top != white || mark.Bottom != white) && !isFading(mark);
    return addQuad(isTinted ? _picture : _copy, mark, -half, half, mark.UvLow, mark.UvHigh);
  }
  addBox(mark);
}

// Draws a box. Only its corners and a thin rim need the shader that knows how round it is. A shadow is nothing but a
// rim: what casts it lies over the rest.
void QuadBatch::addBox(const Mark& mark) {
  if (mark.IsHole) return addHole(mark);
  const bool isShadow = mark.Blur > 0;
  const float outside = mark.Blur + 1, inside = isShadow ? mark.Blur * 0.5f + mark.Radius * 0.3f : mark.Radius + 1;
  const Vector2 half{mark.Right.Magnitude(), mark.Up.Magnitude()};
  const Vector2 outer = half + Vector2{outside, outside}, inner = half - Vector2{inside, inside};
  if (inner.x < 8 || inner.y < 8) return addQuad(_round, mark, -outer, outer);
  const Vector2 rim = isShadow ? inner : half - Vector2{1, 1};
  for (const float side : {-1.0f, 1.0f}) {
    const auto add = [&](Vector2 a, Vector2 b) {
      addQuad(_round, mark, {std::min(a.x, b.x), std::min(a.y, b.y)}, {std::max(a.x, b.x), std::max(a.y, b.y)});
    };
    add({-outer.x, side * inner.y}, {-inner.x, side * outer.y});
    add({inner.x, side * inner.y}, {outer.x, side * outer.y});
    add({-inner.x, side * rim.y}, {inner.x, side * outer.y});
    add({side * rim.x, -inner.y}, {side * outer.x, inner.y});
  }
  if (!isShadow) addFace(mark);
}

// Draws everything around a hole. Here, too, only the edge needs the shader that knows how round it is. Nothing is
// drawn inside, and one colour outside.
void QuadBatch::addHole(const Mark& mark) {
  const Vector2 half{mark.Right.Magnitude(), mark.Up.Magnitude()};
  const Vector2 edge = half + Vector2{2, 2};
  const Vector2 all{std::max(mark.ClipHigh.x - mark.Middle.x, mark.Middle.x - mark.ClipLow.x),
                    std::max(mark.ClipHigh.y - mark.Middle.y, mark.Middle.y - mark.ClipLow.y)};
  const float corner = mark.Radius * 0.3f + 2;  // the round corner takes so much of the empty rectangle
  const Vector2 empty{std::max(half.x - corner, 0.0f), std::max(half.y - corner, 0.0f)};
  const auto addRing = [&](const Shader& with, Vector2 inner, Vector2 outer) {
    addQuad(with, mark, {-outer.x, inner.y}, outer);
    addQuad(with, mark, -outer, {outer.x, -inner.y});
    addQuad(with, mark, {-outer.x, -inner.y}, {-inner.x, inner.y});
    addQuad(with, mark, {inner.x, -inner.y}, {outer.x, inner.y});
  };
  addRing(_flat, edge, {std::max(all.x, edge.x), std::max(all.y, edge.y)});
  addRing(_round, empty, edge);
}

// Draws the solid part of a box.
void QuadBatch::addFace(const Mark& mark) {
  const Vector2 half{mark.Right.Magnitude(), mark.Up.Magnitude()};
  const Vector2 rim = half - Vector2{1, 1}, inner = rim - Vector2{mark.Radius, mark.Radius};
  if (inner.x <= 0 || inner.y <= 0) return;
  addQuad(_flat, mark, {-inner.x, -rim.y}, {inner.x, rim.y});
  if (mark.Radius <= 0) return;
  addQuad(_flat, mark, {-rim.x, -inner.y}, {-inner.x, inner.y});
  addQuad(_flat, mark, {inner.x, -inner.y}, {rim.x, inner.y});
}

// `low` and `high` are distances from the middle along the mark's own sides.
void QuadBatch::addQuad(const Shader& with, const Mark& mark, Vector2 low, Vector2 high, Vector2 uvLow,
                        Vector2 uvHigh) {
  const bool covers = isOpaque(mark) && (&with == &_flat || (&with == &_copy && mark.View->IsOpaque));
  if (_runs.empty() || _runs.back().With != &with || _runs.back().Covers != covers) {
    _runs.push_back({&with, covers, _vertices.size()});
  }
  const Vector2 half{mark.Right.Magnitude(), mark.Up.Magnitude()};
  const Vector2 right = mark.Right.Normalized(), up = mark.Up.Normalized();
  const auto corner = [&](float x, float y, float u, float v) {
    const float height = half.y > 0 ? std::clamp(y / half.y * 0.5f + 0.5f, 0.0f, 1.0f) : 1;
    return Vertex{mark.Middle + right * x + up * y,   {x, y}, half, {mark.Radius, mark.IsHole ? -1 : mark.Blur}, {u, v},
                  Lerp(mark.Bottom, mark.Top, height)};
  };
  const Vertex a = corner(low.x, low.y, uvLow.x, uvLow.y), b = corner(high.x, low.y, uvHigh.x, uvLow.y),
               c = corner(high.x, high.y, uvHigh.x, uvHigh.y), d = corner(low.x, high.y, uvLow.x, uvHigh.y);
  _vertices.insert(_vertices.end(), {a, b, c, a, c, d});
}

void QuadBatch::addText(const Mark& mark) {
  const float size = 2 * mark.Up.Magnitude();
  const int pixels = std::clamp(int(std::lround(size)), 4, 400);
  const bool isLevel = std::abs(mark.Up.x) < 0.01f;
  const float start = -mark.Right.Magnitude();
  float base = -size * Fonts::CapitalHeight / 2;
  // A level line stands on whole pixels, or its letters would look soft.
  if (isLevel) base = std::round(mark.Middle.y + base) - mark.Middle.y;
  Mark colored = mark;
  colored.Top = colored.Bottom = mark.Signs;
  const auto& line = _fonts.Line(mark.Text, mark.Weight);
  // Letters are squeezed on a card that turns over. Otherwise they are as wide as they are.
  const float share = line.Width > 0 ? 2 * mark.Right.Magnitude() / (line.Width * size) : 1;
  const float squeeze = share < 0.97f ? share : 1;
  for (const Glyph& glyph : line.Glyphs) {
    const Cell* cell = cellOf(glyph, pixels);
    if (cell == nullptr || cell->Width == 0) continue;
    const float unit = size * cell->Scale;
    const Vector2 low{start + (glyph.X * size + float(cell->Left) * unit) * squeeze,
                      base + glyph.Y * size + float(cell->Top - cell->Height) * unit};
    const Vector2 high = low + Vector2{float(cell->Width) * squeeze, float(cell->Height)} * unit;
    constexpr float texel = 1.0f / SignsSize;
    addQuad(_picture, cell->IsColored ? colored : mark, low, high,
            {float(cell->X) * texel, float(cell->Y + cell->Height) * texel},
            {float(cell->X + cell->Width) * texel, float(cell->Y) * texel});
  }
}

// Empties the picture of signs. The edge of a sign blends with what lies beside it, so nothing may be left there of
// earlier ones.
void QuadBatch::emptySigns() {
  const std::vector<std::uint32_t> nothing(std::size_t(SignsSize) * SignsSize);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, SignsSize, SignsSize, GL_RGBA, GL_UNSIGNED_BYTE, nothing.data());
  _cells.clear();
  _x = _y = _lineHeight = 0;
}

// Finds a place in the picture of signs; false when it is full.
bool QuadBatch::reserve(int width, int height) {
  if (_x + width + 1 > SignsSize) {
    _x = 0;
    _y += _lineHeight + 1;
    _lineHeight = 0;
  }
  if (_y + height + 1 > SignsSize) return false;
  _lineHeight = std::max(_lineHeight, height);
  return true;
}

// A sign of nearly this size that is there already. On a moving text nobody sees when it is an eighth too coarse, or
// too fine by half.
const QuadBatch::Cell* QuadBatch::likeCellOf(const Glyph& glyph, int size) const {
  const auto next = _cells.lower_bound({glyph.Font, glyph.Number, size - size / 8});
  return next != _cells.end() && next->first <= std::tuple{glyph.Font, glyph.Number, 2 * size} ? &next->second
                                                                                               : nullptr;
}

const QuadBatch::Cell* QuadBatch::cellOf(const Glyph& glyph, int size) {
  const std::tuple key{glyph.Font, glyph.Number, size};
  const auto known = _cells.find(key);
  if (known != _cells.end()) return &known->second;
  const Cell* const alike = IsPassing ? likeCellOf(glyph, size) : nullptr;
  if (alike != nullptr) return alike;
  const GlyphPicture picture = _fonts.Draw(glyph, size);
  if (!reserve(picture.Width, picture.Height)) {
    // Quads that still wait to be drawn need the old signs.
    flush();
    emptySigns();
    if (!reserve(picture.Width, picture.Height)) return nullptr;
  }
  if (picture.Width > 0) {
    glTexSubImage2D(GL_TEXTURE_2D, 0, _x, _y, picture.Width, picture.Height, GL_RGBA, GL_UNSIGNED_BYTE,
                    picture.Pixels.data());
  }
  const Cell cell{
      _x, _y, picture.Width, picture.Height, picture.Left, picture.Top, picture.Scale / float(size), picture.IsColored};
  _x += picture.Width + 1;
  return &_cells.emplace(key, cell).first->second;
}

void QuadBatch::flush() {
  if (_vertices.empty()) return;
  glBindVertexArray(_layout);
  glBindBuffer(GL_ARRAY_BUFFER, _buffer);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(_vertices.size() * sizeof(Vertex)), _vertices.data(), GL_STREAM_DRAW);
  for (std::size_t i = 0; i < _runs.size(); ++i) {
    const std::size_t end = i + 1 < _runs.size() ? _runs[i + 1].Start : _vertices.size();
    _runs[i].With->Use();
    _runs[i].Covers ? glDisable(GL_BLEND) : glEnable(GL_BLEND);
    glDrawArrays(GL_TRIANGLES, GLint(_runs[i].Start), GLsizei(end - _runs[i].Start));
  }
  _vertices.clear();
  _runs.clear();
}

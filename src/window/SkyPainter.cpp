/*
 * Paints the sky as a dome of 128 columns and 40 rows, leaving out the columns beside the view and
 * the bottom rows behind the ground. Paint gets the columns from columnsOf, hands them to
 * hiddenRows and draws what is left as one triangle strip for each row. The list from heights()
 * serves both the shader, which gets it once in the constructor, and hiddenRows, so a row number
 * means the same to both. PaintBackdrop makes a view of its own, calls Paint and then lays hills
 * over the sky.
 */
#include "window/SkyPainter.hpp"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/host/Display.hpp"
#include "engine/host/Host.hpp"
#include "engine/maths/Math.hpp"
#include "engine/maths/Random.hpp"
#include "engine/shows/Breeze.hpp"
#include "window/Daylight.hpp"
#include "window/WorldShaders.hpp"

namespace {

constexpr int Columns = 128;  // corners all around the dome

// The heights of the dome's rows of corners. The clouds lie in a plane, so there are more rows where they seem flat.
std::vector<float> makeHeights() {
  std::vector<float> heights{-1, -0.6f, -0.4f, -0.25f, -0.1f, 0, 0.02f, 0.045f};
  constexpr int rows = 32;
  constexpr float low = 0.07f, plane = 0.12f;
  for (int i = 0; i <= rows; ++i) {
    // Even steps in 1 / (height + plane) crowd the rows near the horizon: the first is at 0.07,
    // the middle one at about 0.2 and the last at 1.
    heights.push_back(1 / Math::Lerp(1 / (low + plane), 1 / (1 + plane), float(i) / rows) - plane);
  }
  // Rounding may leave the last height a little off, and the dome has to close at its top.
  heights.back() = 1;
  return heights;
}

const std::vector<float>& heights() {
  static const std::vector<float> all = makeHeights();
  return all;
}

struct Range {
  int First, End;
};

// The columns in sight; all of them when the view has one of the poles in it.
Range columnsOf(const WorldView& view) {
  // The upward direction as the view sees it. Only sizes are compared below, so one test covers
  // the pole above and the one below; multiplying by z instead of dividing by it also copes with z
  // = 0.
  const Vector3 pole = view.Turn.Inverse() * Vector3::Up();
  const auto isIn = [&](float way, float aside, float half) {
    return std::abs(way - aside * pole.z) <= half * std::abs(pole.z);
  };
  const bool isPoleSeen = isIn(pole.x, view.Aside.x, view.Half.x) && isIn(pole.y, view.Aside.y, view.Half.y);
  if (isPoleSeen) return {0, Columns};
  const auto turnOf = [](Vector3 look) { return std::atan2(look.x, look.z) / (2 * Math::Pi) * Columns; };
  const float middle = turnOf(view.Turn * Vector3::Forward());
  float first = 0, end = 0;
  for (const float x : {-view.Half.x, view.Half.x}) {
    for (const float y : {-view.Half.y, view.Half.y}) {
      // Counts from the middle column and wraps to half a turn, so a view across the seam stays in
      // one piece: with the middle at 60, a corner at -62 is 6 away, not -122. First may thus be
      // below 0 and End above 64.
      const float away =
          std::remainder(turnOf(view.Turn * Vector3{view.Aside.x + x, view.Aside.y + y, 1}) - middle, float(Columns));
      first = std::min(first, away), end = std::max(end, away);
    }
  }
  return {int(std::floor(middle + first)), int(std::ceil(middle + end))};
}

// How many rows the ground hides. At its lowest point it hides everything that would be seen behind it.
int hiddenRows(const WorldView& view, const Box& ground, const Range& columns) {
  const auto isHidden = [&](int row) {
    const float height = heights()[std::size_t(row)], wide = std::sqrt(1 - height * height);
    if (height >= 0) return false;
    return std::ranges::all_of(
        std::array{columns.First, (columns.First + columns.End) / 2, columns.End}, [&](int column) {
          // Follows the look through this corner down to the ground's lowest level. With the eye
          // 20 above it and a height of -0.25, that is 20 / 0.25 * 0.97, about 77 away. An eye
          // below that level gives a negative distance, which hides nothing.
          const float turn = 2 * Math::Pi * float(column) / Columns, away = (ground.Low.y - view.Eye.y) / height * wide;
          const float x = view.Eye.x + Math::Sin(turn) * away, z = view.Eye.z + Math::Cos(turn) * away;
          return away > 0 && x > ground.Low.x && x < ground.High.x && z > ground.Low.z && z < ground.High.z;
        });
  };
  // A strip is hidden when its upper edge is, hence the look at the next row. The search ends at
  // the horizon at the latest, since heights from 0 up don't count as hidden.
  int hidden = 0;
  while (isHidden(hidden + 1)) ++hidden;
  return hidden;
}

}  // namespace

// The layout stays without buffers, so the shader has to work out each corner from its vertex and
// instance numbers. The heights stay in the program and aren't sent again.
SkyPainter::SkyPainter(const PlainPainter& plain, GLuint clouds)
    : _plain(plain), _sky(WorldShaders::SkyVertex, WorldShaders::SkyFragment), _clouds(clouds) {
  glGenVertexArrays(1, &_layout);
  _sky.Use();
  _sky.Set("heights", heights());
}

// The painter owns the cloud texture it was given and deletes it here.
SkyPainter::~SkyPainter() {
  glDeleteVertexArrays(1, &_layout);
  glDeleteTextures(1, &_clouds);
}

void SkyPainter::Paint(const WorldView& view, const Box& ground) const {
  const Range columns = columnsOf(view);
  const int rows = int(heights().size()) - 1, hidden = hiddenRows(view, ground, columns);
  _sky.Use();
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, _clouds);
  _sky.Set("clouds", 0);
  _sky.Set("sun", Sun);
  _sky.Set("haze", Haze);
  _sky.Set("time", Host<Breeze>().Seconds());
  _sky.Set("column", 2 * Math::Pi / Columns);
  constexpr float usual = 20;  // the eye's usual height, in metres above the ground
  // The eye counts as at least 1 above the lowest ground, even when it is below it.
  _sky.Set("eyeHeight", ground.IsUsable() ? std::max(view.Eye.y - ground.Low.y, 1.0f) : usual);
  _sky.Set("fogEnd", Host<Display>().FogEnd * Host<Display>().FogFactor);
  _sky.Set("firstColumn", columns.First);
  _sky.Set("firstRow", hidden);
  _sky.SetMatrix("toClip", view.ToClip.Data());
  // Culling stays off afterwards. Depth writing is put back below, because glClear would otherwise
  // leave the depth as it is.
  glDisable(GL_CULL_FACE);
  glBindVertexArray(_layout);
  glDepthMask(GL_FALSE);  // the sky needs no depth, as nothing is behind it
  // Both End and First have corners, hence the 1: columns 10 to 30 make 21 pairs, so 42 corners in
  // a strip. For the whole dome the last pair falls on the first and closes it.
  glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 2 * (columns.End - columns.First + 1), rows - hidden);
  glDepthMask(GL_TRUE);
}

void SkyPainter::PaintBackdrop(Vector2 size) const {
  // Without a depth test the order of painting alone decides what covers what.
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_BLEND);
  constexpr float half = 0.7f;
  WorldView view;
  view.Turn = Quaternion::Euler(-18, 0, 0);
  view.Half = {half * size.x / size.y, half};
  view.ToClip = Matrix::Perspective({}, view.Turn, view.Half, 0.1f, 10);
  Paint(view, {});
  paintHills(size.x / size.y);
}

// Paints three rows of hills, the nearest one last, with trees on the two behind. The screen is two units high.
void SkyPainter::paintHills(float halfWidth) const {
  struct Row {
    float Height, Swell, Wave;
    Color Top, Bottom;
    int Trees;
  };
  static constexpr Row rows[] = {{-0.34f, 0.050f, 2.6f, {0.60f, 0.83f, 0.62f, 1}, {0.52f, 0.78f, 0.50f, 1}, 26},
                                 {-0.46f, 0.055f, 1.9f, {0.44f, 0.74f, 0.37f, 1}, {0.36f, 0.66f, 0.31f, 1}, 11},
                                 {-0.66f, 0.075f, 1.3f, {0.49f, 0.80f, 0.36f, 1}, {0.31f, 0.62f, 0.25f, 1}, 0}};
  std::vector<PlainVertex> triangles;
  // The fixed seed puts the trees in the same places each time.
  Random random(7);
  for (const Row& row : rows) {
    const auto ridge = [&](float x) { return row.Height + row.Swell * Math::Sin(x * row.Wave + row.Height * 20); };
    // Dividing by the half width turns screen units into the range from -1 to 1, so the hills keep
    // their shape on a wide screen and only more of them shows.
    const auto corner = [&](float x, float y, Color color) { triangles.push_back({{x / halfWidth, y, 0}, color}); };
    for (int i = 0; i < row.Trees; ++i) {
      constexpr float widest = 2;
      // The range of places doesn't depend on the screen, so a resize moves no tree. Nearer rows
      // lie lower and so get taller trees: 0.05 to 0.09 at -0.34, but 0.06 to 0.12 at -0.46.
      const float x = random.Range(-widest, widest), high = -row.Height * random.Range(0.14f, 0.26f);
      const Color leaves = Lerp(row.Bottom, {0.16f, 0.42f, 0.26f, 1}, -row.Height * 1.5f);
      // Three triangles make a tree, each narrower than the one below. They begin 0.3 of the
      // height apart but are 0.5 high, so they overlap.
      for (const float part : {0.0f, 0.3f, 0.6f}) {
        const float low = ridge(x) + high * part - 0.01f, wide = high * (0.34f - part * 0.3f);
        corner(x - wide, low, leaves);
        corner(x + wide, low, leaves);
        corner(x, low + high * 0.5f, Lerp(leaves, row.Top, 0.35f));
      }
    }
    constexpr int steps = 40;
    // The hill comes after its trees in the list and so covers their feet, which begin 0.01 below
    // the ridge.
    for (int i = 0; i < steps; ++i) {
      const float left = halfWidth * (2.0f * float(i) / steps - 1), right = left + 2 * halfWidth / steps;
      for (const auto& [x, isTop] :
           {std::pair{left, false}, {left, true}, {right, true}, {left, false}, {right, true}, {right, false}}) {
        corner(x, isTop ? ridge(x) : -1.0f, isTop ? row.Top : row.Bottom);
      }
    }
  }

  _plain.Draw(triangles, GL_TRIANGLES, {});
}

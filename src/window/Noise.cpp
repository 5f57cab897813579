/*
 * Computes two height maps once, on the processor, and turns them into textures of one channel on
 * request. The constructor fills `_heights`; the other methods only read it and need a current GL
 * context. Clouds blends both maps and cuts off the low parts, while Waves and Grass hand a copy
 * of the first to sizesOf, which packs ever smaller sizes into one picture. Each call creates a
 * new texture, which the caller has to delete.
 */
#include "window/Noise.hpp"

#include <algorithm>

#include "engine/maths/Math.hpp"
#include "engine/maths/Random.hpp"
#include "engine/maths/Vector.hpp"

Noise::Noise() {
  constexpr std::size_t all = Side * Side;
  Random random(3);
  for (std::vector<std::uint8_t>& version : _heights) {
    std::vector<float> heights(all);
    float weight = 1;
    for (int cells = 8; cells <= 128; cells *= 2, weight *= 0.62f) {
      std::vector<float> corners(std::size_t(cells * cells));
      for (float& corner : corners) corner = random.Range(-1.0f, 1.0f);
      for (int i = 0; i < int(all); ++i) {
        // For point 40 of a row and 8 cells, x is 40 * 8 / 256 = 1.25: a quarter of the way from
        // corner 1 to corner 2, which ease turns into 0.16.
        const float x = float(i % Side * cells) / Side, y = float(i / Side * cells) / Side;
        const int left = int(x), low = int(y);
        // The remainder joins the last cell to the first, so opposite edges of the picture meet
        // without a step.
        const auto at = [&](int a, int b) { return corners[std::size_t(b % cells * cells + a % cells)]; };
        const auto ease = [](float t) { return t * t * (3 - 2 * t); };
        const float u = ease(x - float(left)), v = ease(y - float(low));
        heights[std::size_t(i)] += weight * Math::Lerp(Math::Lerp(at(left, low), at(left + 1, low), u),
                                                       Math::Lerp(at(left, low + 1), at(left + 1, low + 1), u), v);
      }
    }
    for (const float height : heights) {
      // The weights add up to about 2.4, so a sum can leave the range; clamping keeps the byte
      // between 0 and 254.
      version.push_back(std::uint8_t(127 + 127 * std::clamp(height * 0.62f, -1.0f, 1.0f)));
    }
  }
}

static GLuint pictureOf(const std::vector<std::uint8_t>& pixels, int wide, int high, GLint filter) {
  GLuint picture = 0;
  glGenTextures(1, &picture);
  glBindTexture(GL_TEXTURE_2D, picture);
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_R8, wide, high);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, wide, high, GL_RED, GL_UNSIGNED_BYTE, pixels.data());
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
  return picture;
}

GLuint Noise::Clouds() const {
  std::vector<std::uint8_t> pixels;
  for (std::size_t i = 0; i < _heights[0].size(); ++i) {
    const float height = (0.62f * float(_heights[0][i]) + 0.38f * float(_heights[1][i])) / 255;
    // Heights up to 0.55 give 0 and those from 0.7 on give 255. Between them the edge is soft:
    // 0.625 gives t = 0.5 and the byte 127.
    const float t = Math::Clamp01((height - 0.55f) / 0.15f);
    pixels.push_back(std::uint8_t(255 * t * t * (3 - 2 * t)));
  }
  return pictureOf(pixels, Side, Side, GL_LINEAR);
}

GLuint Noise::Waves() const { return sizesOf(_heights[0]); }

// The first version of the hills with blades of grass on it. Each blade is darker or lighter than the ground, the more
// the nearer to its tip.
GLuint Noise::Grass() const {
  std::vector<std::uint8_t> points = _heights[0];
  Random random(11);
  constexpr int blades = 3600;
  for (int i = 0; i < blades; ++i) {
    const Vector2 root{random.Range(0.0f, float(Side)), random.Range(0.0f, float(Side))};
    const float turn = random.Range(0.0f, 2 * Math::Pi), length = random.Range(8.0f, 24.0f);
    const float shade = i % 2 == 0 ? 30 : 225;
    const Vector2 along{Math::Cos(turn), Math::Sin(turn)}, across{-along.y, along.x};
    for (float way = 0; way < length; way += 0.7f) {
      for (const float side : {-1.0f, 0.0f, 1.0f}) {
        const Vector2 at = root + along * way + across * side;
        // A blade reaches less than 25 points beyond the edge, so adding Side makes the number
        // positive before the remainder wraps it round to the other side.
        const int x = (int(at.x) + Side) % Side, y = (int(at.y) + Side) % Side;
        std::uint8_t& point = points[std::size_t(y * Side + x)];
        const float firm = (side == 0 ? 0.45f : 0.2f) * way / length;
        point = std::uint8_t(Math::Lerp(float(point), shade, firm));
      }
    }
  }
  return sizesOf(std::move(points));
}

// Makes the picture of all sizes. Without a graphics chip each point that a look takes into account costs time. So
// there are four points for each one of the noise, and a look takes the nearest.
GLuint Noise::sizesOf(std::vector<std::uint8_t> points) {
  constexpr int high = 2 * Side, wide = 2 * high;
  std::vector<std::uint8_t> pixels(std::size_t(wide * high));
  for (int side = Side; side > 0; side /= 2) {
    const auto at = [&](int x, int y) { return int(points[std::size_t(y % side * side + x % side)]); };
    for (int y = 0; y < 2 * side; ++y) {
      for (int x = 0; x < 2 * side; ++x) {
        // The points lie a quarter or three quarters of the way to the next one of the noise.
        const int u = x % 2 * 2 + 1, v = y % 2 * 2 + 1, left = x / 2, low = y / 2;
        const int below = at(left, low) * (4 - u) + at(left + 1, low) * u;
        const int above = at(left, low + 1) * (4 - u) + at(left + 1, low + 1) * u;
        // The size `side` begins at column 1024 - 4 * side: 0 for 256, 512 for 128, 768 for 64.
        // The weights add up to 16, and the 8 rounds to the nearest.
        pixels[std::size_t(y * wide + wide - 4 * side + x)] = std::uint8_t((below * (4 - v) + above * v + 8) / 16);
      }
    }
    std::vector<std::uint8_t> smaller;
    for (int y = 0; y < side; y += 2) {
      for (int x = 0; x < side; x += 2) {
        smaller.push_back(std::uint8_t((at(x, y) + at(x + 1, y) + at(x, y + 1) + at(x + 1, y + 1)) / 4));
      }
    }
    // `at` reads `points` by reference, so the smaller size may take its place only when it is
    // complete.
    points = std::move(smaller);
  }
  return pictureOf(pixels, wide, high, GL_NEAREST);
}

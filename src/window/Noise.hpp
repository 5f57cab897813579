#pragma once

#include <cstdint>
#include <vector>

#include "window/Gl.hpp"

// Gentle hills without an edge, in two versions, for what is uneven: grass, waves, clouds.
class Noise {
 public:
  Noise();

  // Where the hills are high.
  GLuint Clouds() const;
  // The first version, and the same with blades on it; each in nine sizes side by side, of which each is half as large
  // as the one before.
  GLuint Waves() const;
  GLuint Grass() const;

 private:
  static GLuint sizesOf(std::vector<std::uint8_t> points);

  static constexpr int Side = 256;
  std::vector<std::uint8_t> _heights[2];
};

#pragma once

#include <cstdint>
#include <vector>

#include "window/Gl.hpp"

// A picture of gentle hills that repeats without a seam, in two versions, for uneven things: grass, waves, clouds.
class Noise {
 public:
  Noise();

  // Clouds stand where the hills are high.
  GLuint Clouds() const;
  // Pictures of the first version, without and with blades of grass; each in nine sizes side by side, of which each is
  // half as large as the one before.
  GLuint Waves() const;
  GLuint Grass() const;

 private:
  static GLuint sizesOf(std::vector<std::uint8_t> points);

  static constexpr int Side = 256;
  std::vector<std::uint8_t> _heights[2];
};

#pragma once

#include <array>
#include <cstddef>

// Decides how finely the world is painted while the camera moves, so that a frame takes no longer than it may.
class Fineness {
 public:
  // The size of the painted picture, as a part of each side of the screen.
  float Scale() const { return Scales[_step]; }
  // Tells how long the last frame took, which was painted at this scale.
  void Took(float milliseconds);

 private:
  static constexpr std::array Scales{1.0f, 0.85f, 0.7f, 0.6f, 0.5f, 0.4f};

  float after(float milliseconds, std::size_t step) const;

  std::size_t _step = 0;
  float _last = 0;
  int _quick = 0;  // how many frames in a row would have had time for the next finer step
};

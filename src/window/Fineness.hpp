#pragma once

#include <array>
#include <cstddef>

// How finely the world is painted while the camera moves, so that a frame takes no longer than it may.
class Fineness {
 public:
  // Of each side of the screen.
  float Scale() const { return Scales[_step]; }
  // Of the last frame, which was painted so.
  void Took(float milliseconds);

 private:
  static constexpr std::array Scales{1.0f, 0.85f, 0.7f, 0.6f, 0.5f, 0.4f};

  float after(float milliseconds, std::size_t step) const;

  std::size_t _step = 0;
  float _last = 0;
  int _quick = 0;  // so many frames would have had time for the next finer one
};

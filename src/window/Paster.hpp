#pragma once

#include <vector>

#include "window/Gl.hpp"

// Puts parts of a picture to the same places of a screen, stretched to its size. Without a graphics chip that takes a
// fifth of the time where nothing has a depth, and only with a shader as plain as `CopyShader`.
class Paster {
 public:
  // A shader that shows a picture as it is, at `uv`.
  static const char* const CopyShader;

  struct Part {
    Vector2 Low, High;  // corners in the whole picture, which reaches from 0 to 1
  };

  Paster();
  ~Paster();
  Paster(const Paster&) = delete;

  // Draws the parts, upside down for a window; see DrawTarget.
  void Put(GLuint picture, const std::vector<Part>& parts, bool isUpsideDown) const;

 private:
  Shader _shader;
  GLuint _layout = 0, _buffer = 0;
};

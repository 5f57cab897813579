#pragma once

#include <memory>

#include "engine/host/Display.hpp"
#include "window/Gl.hpp"

// Lets bright things in a picture shine over their surroundings.
class Bloom {
 public:
  Bloom();
  ~Bloom();
  Bloom(const Bloom&) = delete;

  // Takes the light of a picture of that size. Afterwards another target is in use for drawing.
  void Take(GLuint picture, int width, int height, const Display::Glow& glow);
  // Adds the light that was taken last to the picture that is being drawn.
  void Add(float intensity) const;

 private:
  void pass(const Shader& shader, GLuint from, const DrawTarget& to) const;

  Shader _bright, _blur, _light;
  GLuint _layout = 0;
  std::unique_ptr<DrawTarget> _one, _other;  // small, as the light may be rough
};

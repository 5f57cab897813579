#pragma once

#include <memory>

#include "engine/host/Display.hpp"
#include "window/Gl.hpp"

// Lets what is bright in a picture shine over its surroundings.
class Bloom {
 public:
  Bloom();
  ~Bloom();
  Bloom(const Bloom&) = delete;

  // Looks at a picture of that size. Leaves another target in use.
  void Take(GLuint picture, int width, int height, const Display::Glow& glow);
  // The light that was taken last, onto what is drawn into now.
  void Add(float intensity) const;

 private:
  void pass(const Shader& shader, GLuint from, const DrawTarget& to) const;

  Shader _bright, _blur, _light;
  GLuint _layout = 0;
  std::unique_ptr<DrawTarget> _one, _other;  // both as small as the light may be rough
};

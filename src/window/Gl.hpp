#pragma once

#include <GLES3/gl3.h>

#include <initializer_list>
#include <string>
#include <utility>
#include <vector>

#include "engine/maths/Vector.hpp"

// A program of the graphics chip. Throws when it can't be built.
class Shader {
 public:
  using Parts = std::initializer_list<const char*>;
  Shader(Parts vertex, Parts fragment);
  Shader(const char* vertex, const char* fragment) : Shader(Parts{vertex}, Parts{fragment}) {}
  ~Shader() { glDeleteProgram(_program); }
  Shader(const Shader&) = delete;

  void Use() const { glUseProgram(_program); }
  void Set(const char* name, int value) const { glUniform1i(at(name), value); }
  void Set(const char* name, float value) const { glUniform1f(at(name), value); }
  void Set(const char* name, Vector2 value) const { glUniform2f(at(name), value.x, value.y); }
  void Set(const char* name, Vector3 value) const { glUniform3f(at(name), value.x, value.y, value.z); }
  void Set(const char* name, Color value) const { glUniform4f(at(name), value.r, value.g, value.b, value.a); }
  void Set(const char* name, const std::vector<float>& values) const {
    glUniform1fv(at(name), GLsizei(values.size()), values.data());
  }
  void SetMatrix(const char* name, const float* columns) const { glUniformMatrix4fv(at(name), 1, GL_FALSE, columns); }

 private:
  GLint at(const char* name) const;
  GLuint _program;
  mutable std::vector<std::pair<const char*, GLint>> _places;  // by their names; these are literals of the code
};

// A picture that is drawn into: a colour for each pixel, and a depth if the world is painted there. Slanting edges are
// smooth when a pixel has several samples.
class DrawTarget {
 public:
  DrawTarget(int width, int height, int samples = 0, bool hasDepths = true);
  ~DrawTarget();
  DrawTarget(const DrawTarget&) = delete;

  int Width() const { return _width; }
  int Height() const { return _height; }
  int Samples() const { return _samples; }
  GLuint Texture() const { return _color; }
  GLuint TakeTexture() { return std::exchange(_color, 0); }
  bool Has(int width, int height, int samples = 0) const {
    return width == _width && height == _height && samples == _samples;
  }
  // Says whether the picture will be shown in another size. To mix neighbouring points for that takes twice as long.
  void ShowStretched(bool isStretched) const;
  // The target that is being drawn into.
  static GLuint Current();
  void Use() const;     // draws into this picture from now on; nothing in it hides anything
  void GoOn() const;    // draws on, over what the picture has
  void Finish() const;  // makes one colour of the samples of each pixel
  // Copies the colours, and the depths if both have them. A window has its first row at the top, so its picture must
  // have been drawn upside down: then whole rows are copied, in a fiftieth of the time.
  void CopyTo(GLuint frame) const;
  // Copies only the depths of some parts.
  struct Part {
    int Left, Low, Right, High;
  };
  void CopyDepthsTo(GLuint frame, const std::vector<Part>& parts) const;

 private:
  int _width, _height, _samples;
  GLuint _frame = 0, _color = 0, _depth = 0;
  GLuint _sampledFrame = 0, _sampledColor = 0;  // what is drawn into when a pixel has several samples
};

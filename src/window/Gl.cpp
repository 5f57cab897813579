/*
 * Builds shader programs and the targets that pictures are drawn into. A `DrawTarget` always has a
 * picture that can be read, and with samples a second frame that takes the drawing. So the order
 * is `Use`, draw, `Finish`, and only then show or copy the picture; `GoOn` returns to a target
 * without clearing its depths.
 */
#include "window/Gl.hpp"

#include <GLES2/gl2ext.h>

#include <algorithm>
#include <stdexcept>

namespace {

// The parts are joined in their order into one source, each ending at its zero byte.
GLuint compile(GLenum kind, std::initializer_list<const char*> parts) {
  const GLuint shader = glCreateShader(kind);
  glShaderSource(shader, GLsizei(parts.size()), parts.begin(), nullptr);
  glCompileShader(shader);
  GLint done = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
  if (done) return shader;
  char problem[2000] = "";
  glGetShaderInfoLog(shader, sizeof problem, nullptr, problem);
  throw std::runtime_error(std::string("a shader can't be compiled: ") + problem);
}

// Makes a picture for drawing. It keeps its colours in the order of the window, into which they are copied much faster
// then.
GLuint newPicture(int width, int height) {
  GLuint picture = 0;
  glGenTextures(1, &picture);
  glBindTexture(GL_TEXTURE_2D, picture);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_BGRA_EXT, GL_UNSIGNED_BYTE, nullptr);
  // Where this order of colours is refused, the picture gets plain RGBA storage instead.
  if (glGetError() != GL_NO_ERROR) glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width, height);
  // The default filter would ask for smaller levels of the picture, which aren't made here.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  return picture;
}

}  // namespace

Shader::Shader(Parts vertex, Parts fragment) : _program(glCreateProgram()) {
  const GLuint parts[] = {compile(GL_VERTEX_SHADER, vertex), compile(GL_FRAGMENT_SHADER, fragment)};
  for (const GLuint part : parts) glAttachShader(_program, part);
  glLinkProgram(_program);
  // Attached shaders are only marked by this and live on until the program is deleted.
  for (const GLuint part : parts) glDeleteShader(part);
  GLint done = 0;
  glGetProgramiv(_program, GL_LINK_STATUS, &done);
  if (!done) throw std::runtime_error("a shader can't be linked");
}

// The place of a value in the program. It is remembered, as each value is set many times in a frame.
GLint Shader::at(const char* name) const {
  // This compares pointers, not letters. The name must outlive the shader, and the same text at
  // another address merely gets a second entry. An unknown name is remembered as -1, which OpenGL
  // ignores when a value is set.
  const auto known = std::ranges::find(_places, name, &std::pair<const char*, GLint>::first);
  if (known != _places.end()) return known->second;
  return _places.emplace_back(name, glGetUniformLocation(_program, name)).second;
}

DrawTarget::DrawTarget(int width, int height, int samples, bool hasDepths)
    : _width(width), _height(height), _samples(samples) {
  _color = newPicture(width, height);
  if (hasDepths) {
    glGenRenderbuffers(1, &_depth);
    glBindRenderbuffer(GL_RENDERBUFFER, _depth);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH_COMPONENT24, width, height);
  }
  glGenFramebuffers(1, &_frame);
  glBindFramebuffer(GL_FRAMEBUFFER, _frame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _color, 0);
  if (samples > 0) {
    glGenRenderbuffers(1, &_sampledColor);
    glBindRenderbuffer(GL_RENDERBUFFER, _sampledColor);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, width, height);
    glGenFramebuffers(1, &_sampledFrame);
    glBindFramebuffer(GL_FRAMEBUFFER, _sampledFrame);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, _sampledColor);
  }
  // Goes to the frame bound last: the sampled one if there is one, as its colours and depths need
  // equal samples. Without depths the 0 attaches nothing.
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, _depth);
}

DrawTarget::~DrawTarget() {
  // Parts that were never made are 0, which OpenGL skips.
  for (const GLuint frame : {_frame, _sampledFrame}) glDeleteFramebuffers(1, &frame);
  for (const GLuint buffer : {_depth, _sampledColor}) glDeleteRenderbuffers(1, &buffer);
  glDeleteTextures(1, &_color);
}

// Blends the samples into the picture. Reading and drawing are bound to different frames
// afterwards, so `GoOn` must come before more drawing into this target.
void DrawTarget::Finish() const {
  if (_sampledFrame == 0) return;
  glBindFramebuffer(GL_READ_FRAMEBUFFER, _sampledFrame);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _frame);
  glBlitFramebuffer(0, 0, _width, _height, 0, 0, _width, _height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

// The frame that is drawn into now, 0 for the window, so that a caller can return to it.
GLuint DrawTarget::Current() {
  GLint frame = 0;
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &frame);
  return GLuint(frame);
}

void DrawTarget::ShowStretched(bool isStretched) const {
  glBindTexture(GL_TEXTURE_2D, _color);
  for (const GLenum way : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) {
    // Without stretching each pixel is taken as it is; otherwise neighbours are blended.
    glTexParameteri(GL_TEXTURE_2D, way, isStretched ? GL_LINEAR : GL_NEAREST);
  }
}

void DrawTarget::CopyTo(GLuint frame) const {
  const bool isWindow = frame == 0;
  glBindFramebuffer(GL_READ_FRAMEBUFFER, _frame);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frame);
  // For the window the rows are turned over: at a height of 600, row 0 lands at the edge 600.
  // Depths can only be copied with GL_NEAREST.
  glBlitFramebuffer(0, 0, _width, _height, 0, isWindow ? _height : 0, _width, isWindow ? 0 : _height,
                    _depth != 0 ? GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT : GL_COLOR_BUFFER_BIT, GL_NEAREST);
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
}

// Copies depths to the same places, without turning rows over. With no parts even the bound frame
// stays as it was.
void DrawTarget::CopyDepthsTo(GLuint frame, const std::vector<Part>& parts) const {
  if (parts.empty()) return;
  glBindFramebuffer(GL_READ_FRAMEBUFFER, _frame);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frame);
  for (const auto& [left, low, right, high] : parts) {
    glBlitFramebuffer(left, low, right, high, left, low, right, high, GL_DEPTH_BUFFER_BIT, GL_NEAREST);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
}

void DrawTarget::GoOn() const {
  glBindFramebuffer(GL_FRAMEBUFFER, _sampledFrame != 0 ? _sampledFrame : _frame);
  glViewport(0, 0, _width, _height);
}

void DrawTarget::Use() const {
  GoOn();
  // Colours stay, so the drawing must cover them. The clearing works only while writing depths is
  // switched on.
  glClear(GL_DEPTH_BUFFER_BIT);
}

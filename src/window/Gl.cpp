#include "window/Gl.hpp"

#include <initializer_list>
#include <stdexcept>

namespace {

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

}  // namespace

Shader::Shader(const char* vertex, const char* fragment, const char* end) : _program(glCreateProgram()) {
  const GLuint parts[] = {compile(GL_VERTEX_SHADER, {vertex}), compile(GL_FRAGMENT_SHADER, {fragment, end})};
  for (const GLuint part : parts) glAttachShader(_program, part);
  glLinkProgram(_program);
  for (const GLuint part : parts) glDeleteShader(part);
  GLint done = 0;
  glGetProgramiv(_program, GL_LINK_STATUS, &done);
  if (!done) throw std::runtime_error("a shader can't be linked");
}

DrawTarget::DrawTarget(int width, int height) : _width(width), _height(height) {
  glGenTextures(1, &_color);
  glBindTexture(GL_TEXTURE_2D, _color);
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width, height);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glGenRenderbuffers(1, &_depth);
  glBindRenderbuffer(GL_RENDERBUFFER, _depth);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, width, height);
  glGenFramebuffers(1, &_frame);
  glBindFramebuffer(GL_FRAMEBUFFER, _frame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _color, 0);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, _depth);
}

DrawTarget::~DrawTarget() {
  glDeleteFramebuffers(1, &_frame);
  glDeleteRenderbuffers(1, &_depth);
  glDeleteTextures(1, &_color);
}

void DrawTarget::Use() const {
  glBindFramebuffer(GL_FRAMEBUFFER, _frame);
  glViewport(0, 0, _width, _height);
  glClear(GL_DEPTH_BUFFER_BIT);
}

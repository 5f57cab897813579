/*
 * Draws rectangles of a texture as pairs of triangles. Each corner, from 0 to 1, serves both as
 * the place in the texture and, once the vertex shader has spread it to -1 to 1, as the place on
 * the screen. The constructor records the vertex layout, and Put fills the buffer anew for each
 * draw.
 */
#include "window/Paster.hpp"

namespace {

constexpr const char* VertexShader = R"(#version 300 es
layout(location = 0) in vec2 place;
uniform float up;
out vec2 uv;
void main() {
  uv = place;
  gl_Position = vec4((place * 2.0 - 1.0) * vec2(1.0, up), 0.0, 1.0);
})";

}  // namespace

const char* const Paster::CopyShader = R"(#version 300 es
precision highp float;
in vec2 uv;
uniform highp sampler2D picture;
out vec4 result;
void main() { result = texture(picture, uv); })";

Paster::Paster() : _shader(VertexShader, CopyShader) {
  glGenVertexArrays(1, &_layout);
  glBindVertexArray(_layout);
  glGenBuffers(1, &_buffer);
  glBindBuffer(GL_ARRAY_BUFFER, _buffer);
  glEnableVertexAttribArray(0);
  glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vector2), nullptr);
}

Paster::~Paster() {
  glDeleteBuffers(1, &_buffer);
  glDeleteVertexArrays(1, &_layout);
}

void Paster::Put(GLuint picture, const std::vector<Part>& parts, bool isUpsideDown) const {
  std::vector<Vector2> corners;
  for (const auto& [a, b] : parts) corners.insert(corners.end(), {a, {b.x, a.y}, b, a, b, {a.x, b.y}});
  if (corners.empty()) return;
  _shader.Use();
  _shader.Set("picture", 0);
  _shader.Set("up", isUpsideDown ? -1.0f : 1.0f);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, picture);
  glDisable(GL_DEPTH_TEST);
  // Turning the picture upside down reverses the winding of the triangles, so culling would drop
  // them in one of the two cases. Blending stays as the caller left it.
  glDisable(GL_CULL_FACE);
  glBindVertexArray(_layout);
  glBindBuffer(GL_ARRAY_BUFFER, _buffer);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(corners.size() * sizeof(Vector2)), corners.data(), GL_STREAM_DRAW);
  glDrawArrays(GL_TRIANGLES, 0, GLsizei(corners.size()));
}

/*
 * Uploads a list of coloured corners and draws them in one call with a single matrix. The buffer
 * is refilled for each Draw, and depth, blending and culling stay as the caller set them.
 */
#include "window/PlainPainter.hpp"

#include "window/WorldShaders.hpp"

PlainPainter::PlainPainter() : _plain(WorldShaders::PlainVertex, WorldShaders::PlainFragment) {
  glGenVertexArrays(1, &_layout);
  glGenBuffers(1, &_buffer);
}

PlainPainter::~PlainPainter() {
  glDeleteVertexArrays(1, &_layout);
  glDeleteBuffers(1, &_buffer);
}

void PlainPainter::Draw(const std::vector<PlainVertex>& vertices, GLenum sort, const Matrix& toClip) const {
  _plain.Use();
  _plain.SetMatrix("toClip", toClip.Data());
  glBindVertexArray(_layout);
  glBindBuffer(GL_ARRAY_BUFFER, _buffer);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(PlainVertex)), vertices.data(), GL_STREAM_DRAW);
  glEnableVertexAttribArray(0);
  glEnableVertexAttribArray(1);
  glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(PlainVertex), nullptr);
  // The colour follows the place directly, so it starts after the size of one Vector3; a field put
  // between them would shift it.
  glVertexAttribPointer(1, 4, GL_FLOAT, GL_FALSE, sizeof(PlainVertex), reinterpret_cast<const void*>(sizeof(Vector3)));
  glDrawArrays(sort, 0, GLsizei(vertices.size()));
}

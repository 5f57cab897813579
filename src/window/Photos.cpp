/*
 * Decodes JPEG and PNG files into textures and keeps them by the address of their Texture until
 * they go unused. Add takes over a texture, Of marks it as used, and ForgetUnused clears the marks
 * and deletes what had none, so a picture that is still shown must be asked for between two such
 * calls.
 */
#include "window/Photos.hpp"

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_JPEG
#define STBI_ONLY_PNG
#define STBI_NO_STDIO
#define STBI_MAX_DIMENSIONS 2048
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#include <stb/stb_image.h>
#pragma GCC diagnostic pop

Photos::~Photos() {
  for (const auto& [texture, photo] : _all) glDeleteTextures(1, &photo.Picture);
}

GLuint Photos::Read(ByteView file) {
  int width = 0, height = 0, channels = 0;
  // The decoder gives the top row first, but GL takes the first row as the bottom one.
  stbi_set_flip_vertically_on_load(1);
  stbi_uc* pixels = stbi_load_from_memory(file.data(), int(file.size()), &width, &height, &channels, 4);
  if (pixels == nullptr) return 0;
  GLuint picture = 0;
  glGenTextures(1, &picture);
  glBindTexture(GL_TEXTURE_2D, picture);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
  glGenerateMipmap(GL_TEXTURE_2D);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
  stbi_image_free(pixels);
  return picture;
}

Vector2 Photos::SizeOf(ByteView file) {
  int width = 0, height = 0, channels = 0;
  stbi_info_from_memory(file.data(), int(file.size()), &width, &height, &channels);
  return {float(width), float(height)};
}

void Photos::Add(const Texture& texture, GLuint picture) { _all[&texture] = {picture}; }

GLuint Photos::Of(const Texture& texture) const {
  const auto found = _all.find(&texture);
  if (found == _all.end()) return 0;
  found->second.IsUsed = true;
  return found->second.Picture;
}

void Photos::ForgetUnused(std::map<const Texture*, GLuint>& views) {
  std::erase_if(_all, [&](auto& one) {
    // A new entry starts out as used, so it outlasts the first call even if Of was never asked for
    // it.
    if (std::exchange(one.second.IsUsed, false)) return false;
    views.erase(one.first);
    glDeleteTextures(1, &one.second.Picture);
    return true;
  });
}

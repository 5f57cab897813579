#pragma once

#include <map>

#include "engine/ui/Texture.hpp"
#include "window/Gl.hpp"

// Keeps pictures that came as files on the graphics side, for as long as they are shown.
class Photos {
 public:
  ~Photos();
  // 0 for a file that is no picture, or too large a one.
  static GLuint Read(ByteView file);
  static Vector2 SizeOf(ByteView file);  // 0 for no picture

  bool Has(const Texture& texture) const { return _all.contains(&texture); }
  void Add(const Texture& texture, GLuint picture);
  GLuint Of(const Texture& texture) const;
  // Drops pictures that weren't asked for since the last call, also from `views`. A new texture may stand in memory
  // where an old one was.
  void ForgetUnused(std::map<const Texture*, GLuint>& views);

 private:
  struct Photo {
    GLuint Picture = 0;
    mutable bool IsUsed = true;
  };
  std::map<const Texture*, Photo> _all;
};

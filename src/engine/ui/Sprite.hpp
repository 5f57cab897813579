#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/Bytes.hpp"
#include "engine/maths/Vector.hpp"

// A picture by name, or none.
struct Sprite {
  std::string Name;
  Vector2 Size{100, 100};

  static Sprite Read(std::string name, ByteView file);
  // A built-in picture; none when there is no such resource.
  static Sprite Load(std::string_view path);
  static bool TryParse(std::string_view text, Sprite& value);

  explicit operator bool() const { return !Name.empty(); }
  friend bool operator==(const Sprite& a, const Sprite& b) { return a.Name == b.Name; }
};

// Pictures that are packed together. Its file has one on each line: a name, and its size if that matters.
class SpriteAtlas {
 public:
  SpriteAtlas() = default;
  explicit SpriteAtlas(std::string_view text);

  // None for a name that it doesn't hold.
  Sprite Find(std::string_view name) const;
  void Add(Sprite sprite);
  bool IsEmpty() const { return _sprites.empty(); }

  // From the built-in resources.
  static SpriteAtlas Load(std::string_view path);
  static bool TryParse(std::string_view path, SpriteAtlas& value);

 private:
  std::map<std::string, Sprite, std::less<>> _sprites;
};

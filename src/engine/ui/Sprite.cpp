/*
 * Finds out the names and sizes of pictures and keeps atlases of them by name. Files come from the
 * assets of the host, and a failed load gives a sprite without a name, which counts as none. An
 * atlas passes each line of its text to Sprite::TryParse and stores what could be read.
 */
#include "engine/ui/Sprite.hpp"

#include "engine/Member.hpp"
#include "engine/Outline.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/DrawnPicture.hpp"
#include "engine/ui/Texture.hpp"

namespace {

// A PNG says its size right after its signature and the head of its first block.
Vector2 sizeOf(ByteView file, Vector2 otherwise) {
  // The height ends at byte 23, so a shorter file can't be asked.
  if (file.size() < 24 || AsText(file.subspan(1, 3)) != "PNG") return otherwise;
  const auto number = [&](std::size_t at) {
    // PNG numbers have their highest byte first: 0, 0, 1, 44 is 300.
    return float(file[at] << 24 | file[at + 1] << 16 | file[at + 2] << 8 | file[at + 3]);
  };
  return {number(16), number(20)};
}

}  // namespace

Ptr<Texture> Texture::OfScreenSize(std::string name) {
  const Vector2 size = Canvas::ScreenSize();
  return Ptr<Texture>::Make(Texture{std::move(name), int(size.x), int(size.y)});
}

Sprite Sprite::Read(std::string name, ByteView file) {
  Sprite sprite{std::move(name)};
  // The name has been moved into the sprite and is read from there. The default size stays when
  // the file doesn't tell one.
  sprite.Size = DrawnPicture::IsOne(file) ? DrawnPicture::Read(sprite.Name, file).Size : sizeOf(file, sprite.Size);
  return sprite;
}

Sprite Sprite::Load(std::string_view path) {
  const Maybe<Bytes> file = Host<Assets>().LoadResource(path);
  // Keeps what follows the last slash. Without a slash, npos + 1 wraps to 0 and the whole path is
  // the name.
  return file ? Read(std::string(path.substr(path.rfind('/') + 1)), *file) : Sprite();
}

bool Sprite::TryParse(std::string_view text, Sprite& value) {
  const auto space = text.find(' ');
  value = Sprite{std::string(text == "none" ? "" : text.substr(0, space))};
  // A name alone is enough and keeps the default size. When the size can't be read the result is
  // false, though the name is already set.
  return space == text.npos || ReadMember(text.substr(space), value.Size);
}

SpriteAtlas::SpriteAtlas(std::string_view text) {
  for (const Outline& line : Outline::Parse(text).Parts) {
    Sprite sprite;
    if (Sprite::TryParse(line.Text, sprite)) Add(std::move(sprite));
  }
}

void SpriteAtlas::Add(Sprite sprite) {
  // A copy, because moving the name out as the key would leave the stored sprite without one. A
  // later sprite of the same name replaces the earlier.
  std::string name = sprite.Name;
  _sprites.insert_or_assign(std::move(name), std::move(sprite));
}

Sprite SpriteAtlas::Find(std::string_view name) const {
  const auto found = _sprites.find(name);
  return found != _sprites.end() ? found->second : Sprite();
}

SpriteAtlas SpriteAtlas::Load(std::string_view path) {
  const Maybe<Bytes> file = Host<Assets>().LoadResource(path, ".atlas");
  return file ? SpriteAtlas(AsText(*file)) : SpriteAtlas();
}

bool SpriteAtlas::TryParse(std::string_view path, SpriteAtlas& value) {
  value = Load(path);
  return !value.IsEmpty();
}

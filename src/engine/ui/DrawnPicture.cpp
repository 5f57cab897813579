/*
 * Reads pictures written as text and keeps them by sprite name in one table. Read sorts the
 * outline's top lines by their first word, and Find returns only what Read has stored.
 */
#include "engine/ui/DrawnPicture.hpp"

#include <map>
#include <sstream>
#include <string>

#include "engine/PerRuntime.hpp"

namespace {

constexpr std::string_view Head = "picture ";

PerRuntime<std::map<std::string, DrawnPicture, std::less<>>> pictures;

Vector2 pairIn(const std::string& text) {
  std::istringstream words(text);
  std::string what;
  Vector2 pair;
  words >> what >> pair.x >> pair.y;
  return pair;
}

}  // namespace

bool DrawnPicture::IsOne(ByteView file) { return AsText(file).starts_with(Head); }

const DrawnPicture& DrawnPicture::Read(std::string_view sprite, ByteView file) {
  DrawnPicture picture;
  for (Outline& line : Outline::Parse(AsText(file)).Parts) {
    if (line.Text.starts_with(Head)) picture.Size = pairIn(line.Text);
    if (line.Text.starts_with("spot ")) picture.Spots.push_back(pairIn(line.Text));
    if (!line.Text.starts_with("box ")) continue;
    // Drops the word and its space: "box 0 0 0 160" is kept as "0 0 0 160".
    line.Text.erase(0, 4);
    picture.Boxes.push_back(std::move(line));
  }
  // Reading a sprite again overwrites its entry in place, so references handed out earlier stay
  // valid but show the new picture.
  return pictures->insert_or_assign(std::string(sprite), std::move(picture)).first->second;
}

const DrawnPicture* DrawnPicture::Find(std::string_view sprite) {
  const auto found = pictures->find(sprite);
  return found == pictures->end() ? nullptr : &found->second;
}

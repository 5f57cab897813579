/*
 * Turns text into member values and supplies the untyped helpers behind a MemberType. The
 * ReadMember overloads answer false for text that doesn't fit; those for vectors share
 * readNumbers, which passes each word on to the number template of the header. AddMember and
 * ListParts describe members by address and type, so what they return points into the caller's
 * data and owns none of it.
 */
#include "engine/Member.hpp"

#include <charconv>

namespace {

// Reads numbers such as "1 2.5 -3"; where there are fewer, the last ones stay as they are.
bool readNumbers(std::string_view text, std::initializer_list<float*> numbers) {
  text = Trim(text);
  if (text.empty()) return false;
  for (float* number : numbers) {
    const std::string_view word = text.substr(0, text.find(' '));
    // An empty word means that the text has run out: "1 2" for a Vector3 sets x and y and leaves
    // z.
    if (!word.empty() && !ReadMember(word, *number)) return false;
    text = Trim(text.substr(word.size()));
  }
  // Words left over make it fail, such as a third number for a Vector2.
  return text.empty();
}

}  // namespace

bool ReadMember(std::string_view text, bool& value) {
  const bool yes = text == "yes" || text == "on" || text == "true";
  if (!yes && text != "no" && text != "off" && text != "false") return false;
  value = yes;
  return true;
}

bool ReadMember(std::string_view text, std::string& value) {
  value = text;
  return true;
}

bool ReadMember(std::string_view text, Vector2& value) { return readNumbers(text, {&value.x, &value.y}); }
bool ReadMember(std::string_view text, Vector3& value) { return readNumbers(text, {&value.x, &value.y, &value.z}); }

bool ReadMember(std::string_view text, Color& value) {
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return false;
  unsigned bits = 0;
  const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), bits, 16);
  // from_chars stops at the first character that is no hex digit, so "#12x456" is caught only by
  // comparing the end.
  if (error != std::errc() || end != text.data() + text.size()) return false;
  // Six digits get full alpha: ff8000 becomes ff8000ff, and both forms are then split alike.
  if (text.size() == 7) bits = bits << 8 | 0xff;
  const auto part = [&](int shift) { return float(bits >> shift & 0xff) / 255; };
  value = {part(24), part(16), part(8), part(0)};
  return true;
}

void AddMember(std::vector<Member>& to, std::string_view name, void* data, const MemberType& type) {
  name.remove_prefix(std::min(name.find_first_not_of('_'), name.size()));
  to.push_back({std::string(name), data, &type});
}

void CopyReference(void* to, const void* from) { *static_cast<AnyRef*>(to) = *static_cast<const AnyRef*>(from); }

AnyRef* ReferenceIn(void* member) { return static_cast<AnyRef*>(member); }

std::vector<Member> ListParts(void* first, std::size_t count, std::size_t size, const MemberType& type) {
  std::vector<Member> parts;
  for (std::size_t i = 0; i < count; ++i) {
    AddMember(parts, "[" + std::to_string(i) + "]", static_cast<std::byte*>(first) + i * size, type);
  }
  return parts;
}

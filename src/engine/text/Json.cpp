/*
 * Writes the floating numbers, texts and vectors of JsonWriter, whose templates for records and
 * lists come down to such values. Each overload appends to the same string and adds no comma
 * around its value.
 */
#include "engine/text/Json.hpp"

#include <charconv>
#include <cmath>

#include "engine/text/Text.hpp"

namespace {

template <class T>
void writeNumber(std::string& to, T value) {
  char digits[32];
  const auto end = std::to_chars(digits, digits + sizeof digits, value).ptr;
  // JSON has no sign for infinity or NaN, so they become null.
  to.append(std::isfinite(value) ? std::string_view(digits, end) : "null");
}

void writeEscaped(std::string& to, char c) {
  // Both lists have the same order: the line feed at place 4 finds its n there.
  constexpr std::string_view signs = "\"\\\b\f\n\r\t", letters = "\"\\bfnrt";
  if (const auto known = signs.find(c); known != std::string_view::npos) {
    to += {'\\', letters[known]};
  } else if (static_cast<unsigned char>(c) < ' ') {
    to += {'\\', 'u', '0', '0', char('0' + c / 16), "0123456789abcdef"[c % 16]};
  } else {
    to += c;
  }
}

}  // namespace

void JsonWriter::Write(float value) { writeNumber(_text, value); }
void JsonWriter::Write(double value) { writeNumber(_text, value); }

void JsonWriter::Write(std::string_view text) {
  _text += '"';
  for (const char c : FromUtf16(ToUtf16(text))) writeEscaped(_text, c);  // damaged UTF-8 would spoil the document
  _text += '"';
}

void JsonWriter::Write(Vector3 value) {
  _text += "{\"x\":";
  Write(value.x);
  _text += ",\"y\":";
  Write(value.y);
  _text += ",\"z\":";
  Write(value.z);
  _text += '}';
}

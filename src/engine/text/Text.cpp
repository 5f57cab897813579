#include "engine/text/Text.hpp"

#include <charconv>
#include <cmath>

#include "engine/text/DateText.hpp"
#include "engine/text/NumberText.hpp"

namespace {

constexpr char32_t Damaged = 0xFFFD;

// Takes the first character off a text.
char32_t next(std::string_view& text) {
  const auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0; };
  const unsigned first = byte(0);
  const std::size_t length = first < 0x80   ? 1
                             : first < 0xC2 ? 0
                             : first < 0xE0 ? 2
                             : first < 0xF0 ? 3
                             : first < 0xF5 ? 4
                                            : 0;
  char32_t character = length < 2 ? first : first & (0x7F >> length);
  std::size_t read = 1;
  for (; read < length && (byte(read) & 0xC0) == 0x80; ++read) character = character << 6 | (byte(read) & 0x3F);
  const bool sound = read == length && !(length == 3 && character < 0x800) && !(length == 4 && character < 0x10000) &&
                     character <= 0x10FFFF && !(character >= 0xD800 && character < 0xE000);
  text.remove_prefix(read);
  return sound ? character : Damaged;
}

void append(std::string& to, char32_t character) {
  if (character < 0x80) {
    to += char(character);
    return;
  }
  const int more = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
  to += char((0xF00 >> (more + 1)) | character >> 6 * more);
  for (int i = more - 1; i >= 0; --i) to += char(0x80 | (character >> 6 * i & 0x3F));
}

std::size_t units(char32_t character) { return character < 0x10000 ? 1 : 2; }

struct CaseRange {
  char32_t First, Last;  // of the upper-case letters
  int Distance;          // to the lower-case ones; 1: upper and lower take turns
};
constexpr CaseRange CaseRanges[] = {{'A', 'Z', 32},      {0xC0, 0xD6, 32},    {0xD8, 0xDE, 32},   {0x100, 0x12E, 1},
                                    {0x132, 0x136, 1},   {0x139, 0x147, 1},   {0x14A, 0x176, 1},  {0x179, 0x17D, 1},
                                    {0x386, 0x386, 38},  {0x388, 0x38A, 37},  {0x38C, 0x38C, 64}, {0x38E, 0x38F, 63},
                                    {0x391, 0x3A1, 32},  {0x3A3, 0x3AB, 32},  {0x400, 0x40F, 80}, {0x410, 0x42F, 32},
                                    {0x460, 0x480, 1},   {0x48A, 0x4BE, 1},   {0x4D0, 0x52E, 1},  {0x1E00, 0x1E94, 1},
                                    {0x1EA0, 0x1EFE, 1}, {0xFF21, 0xFF3A, 32}};

char32_t changeCase(char32_t character, bool lower) {
  for (const CaseRange& range : CaseRanges) {
    const char32_t upper = lower ? character : character - range.Distance;
    if (upper < range.First || upper > range.Last) continue;
    if (range.Distance == 1 && (upper - range.First) % 2 != 0) continue;
    return lower ? upper + range.Distance : upper;
  }
  return character;
}

std::string changeCase(std::string_view text, bool lower) {
  std::string result;
  while (!text.empty()) append(result, changeCase(next(text), lower));
  return result;
}

// Patterns come from outside, and a short one can ask for a lot.
constexpr int WidestHole = 1000;
constexpr std::size_t LongestText = 16 << 20;

// Writes what stands between the braces: "0", "1:n0" or "2,-5:D2".
bool writeHole(std::string& to, std::string_view hole, std::span<const TextArg> args) {
  const char* const end = hole.data() + hole.size();
  std::size_t index = 0;
  int width = 0;
  auto read = std::from_chars(hole.data(), end, index);
  if (read.ec != std::errc() || index >= args.size()) return false;
  if (read.ptr != end && *read.ptr == ',') {
    read = std::from_chars(read.ptr + 1, end, width);
    if (read.ec != std::errc() || width < -WidestHole || width > WidestHole) return false;
  }
  if (read.ptr != end && *read.ptr != ':') return false;
  std::string text;
  if (!args[index].Write(text, read.ptr == end ? "" : std::string_view(read.ptr + 1, end))) return false;
  const std::string padding(std::max(std::abs(width) - int(TextLength(text)), 0), ' ');
  to += width < 0 ? text + padding : padding + text;
  return to.size() <= LongestText;
}

}  // namespace

bool TextArg::Write(std::string& to, std::string_view format) const {
  switch (_sort) {
    case Sort::Text:
      to += _text;
      return true;
    case Sort::Signed:
      return WriteNumber(to, DecimalNumber::FromInteger(_signed < 0 ? 0 - _unsigned : _unsigned, _signed < 0), format);
    case Sort::Unsigned:
      return WriteNumber(to, DecimalNumber::FromInteger(_unsigned, false), format);
    case Sort::Date:
      return WriteDate(to, {_signed}, format);
    case Sort::Span:
      return WriteSpan(to, {_signed}, format);
    default:
      break;
  }
  if (std::isfinite(_double))
    return WriteNumber(to, DecimalNumber::FromFloating(_double, _sort == Sort::Single ? 7 : 15), format);
  to += std::isnan(_double) ? "NaN" : _double < 0 ? "-Infinity" : "Infinity";
  return true;
}

std::string FormatText(std::string_view pattern, std::span<const TextArg> args) {
  std::string result;
  for (std::size_t i = 0; i < pattern.size(); ++i) {
    const char c = pattern[i];
    if (c != '{' && c != '}') {
      result += c;
    } else if (i + 1 < pattern.size() && pattern[i + 1] == c) {
      result += pattern[i++];
    } else {
      const std::size_t end = pattern.find('}', i);
      if (c == '}' || end == std::string_view::npos || !writeHole(result, pattern.substr(i + 1, end - i - 1), args)) {
        return std::string(pattern);
      }
      i = end;
    }
  }
  return result;
}

std::string ToText(const TextArg& value, std::string_view format) {
  std::string result;
  return value.Write(result, format) ? result : std::string(format);
}

std::size_t TextLength(std::string_view text) {
  std::size_t length = 0;
  while (!text.empty()) length += units(next(text));
  return length;
}

std::string_view CutText(std::string_view text, std::size_t start, std::size_t length) {
  const std::size_t end = length > std::string_view::npos - start ? std::string_view::npos : start + length;
  std::string_view rest = text;
  std::size_t position = 0;
  while (!rest.empty() && position < start) position += units(next(rest));
  const char* const from = rest.data();
  const char* to = from;
  while (!rest.empty()) {
    position += units(next(rest));
    if (position > end) break;
    to = rest.data();
  }
  return {from, std::size_t(to - from)};
}

std::u16string ToUtf16(std::string_view text) {
  std::u16string result;
  while (!text.empty()) {
    const char32_t character = next(text);
    if (units(character) == 2) {
      result += char16_t(0xD800 + ((character - 0x10000) >> 10));
      result += char16_t(0xDC00 + (character & 0x3FF));
    } else {
      result += char16_t(character);
    }
  }
  return result;
}

std::string FromUtf16(std::u16string_view text) {
  std::string result;
  for (std::size_t i = 0; i < text.size(); ++i) {
    char32_t character = text[i];
    if (character >= 0xD800 && character < 0xE000) {
      const bool pair = character < 0xDC00 && i + 1 < text.size() && (text[i + 1] & 0xFC00) == 0xDC00;
      character = pair ? 0x10000 + ((character & 0x3FF) << 10) + (text[++i] & 0x3FF) : Damaged;
    }
    append(result, character);
  }
  return result;
}

bool IsUtf8(std::string_view text) { return FromUtf16(ToUtf16(text)) == text; }

std::string ToLower(std::string_view text) { return changeCase(text, true); }
std::string ToUpper(std::string_view text) { return changeCase(text, false); }

bool EqualIgnoringCase(std::string_view a, std::string_view b) {
  while (!a.empty() && !b.empty()) {
    if (changeCase(next(a), true) != changeCase(next(b), true)) return false;
  }
  return a.empty() && b.empty();
}

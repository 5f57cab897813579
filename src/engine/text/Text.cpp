/*
 * Fills patterns such as {0:N2} with values and handles UTF-8 texts character by character.
 * FormatText copies a pattern and gives each hole to writeHole, which lets TextArg::Write choose
 * the writer for numbers, dates or spans. The functions on characters are built on next, which
 * takes one character off a view and turns damaged bytes into U+FFFD, and append, which writes one
 * back. Lengths and positions are counted in UTF-16 units, though the texts are UTF-8.
 */
#include "engine/text/Text.hpp"

#include <unicode/uchar.h>

#include <charconv>
#include <cmath>

#include "engine/text/DateText.hpp"
#include "engine/text/NumberText.hpp"

namespace {

constexpr char32_t Damaged = 0xFFFD;

// Takes the first character off a text.
char32_t next(std::string_view& text) {
  // Past the end this gives 0, which doesn't continue a character, so one that is cut off ends the
  // loop below.
  const auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0; };
  const unsigned first = byte(0);
  // 0 marks a byte that can't begin a character; read starts at 1 and so never equals it.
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
  // A byte that broke the character off stays and is read as the next one. At least one byte goes,
  // so loops over next come to an end; the text mustn't be empty.
  text.remove_prefix(read);
  return sound ? character : Damaged;
}

void append(std::string& to, char32_t character) {
  if (character < 0x80) {
    to += char(character);
    return;
  }
  const int more = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
  // The low eight bits of the shifted value mark the first byte: 0x3C0, 0x1E0 and 0xF0 become
  // 0xC0, 0xE0 and 0xF0.
  to += char((0xF00 >> (more + 1)) | character >> 6 * more);
  for (int i = more - 1; i >= 0; --i) to += char(0x80 | (character >> 6 * i & 0x3F));
}

std::size_t units(char32_t character) { return character < 0x10000 ? 1 : 2; }

// One character gives one, so ß stays ß in capitals.
std::string changeCase(std::string_view text, UChar32 (*change)(UChar32)) {
  std::string result;
  while (!text.empty()) append(result, char32_t(change(UChar32(next(text)))));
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
    // A negative width puts the text at the left: 2,-5:D2 with a 7 gives 07 and three blanks.
    read = std::from_chars(read.ptr + 1, end, width);
    if (read.ec != std::errc() || width < -WidestHole || width > WidestHole) return false;
  }
  if (read.ptr != end && *read.ptr != ':') return false;
  std::string text;
  if (!args[index].Write(text, read.ptr == end ? "" : std::string_view(read.ptr + 1, end))) return false;
  const std::string padding(std::max(std::abs(width) - int(TextLength(text)), 0), ' ');
  to += width < 0 ? text + padding : padding + text;
  // Holes add up, so the whole text is measured and not this piece alone.
  return to.size() <= LongestText;
}

}  // namespace

bool TextArg::Write(std::string& to, std::string_view format) const {
  switch (_sort) {
    case Sort::Text:
      to += _text;
      return true;
    case Sort::Signed:
      // Negated as an unsigned number, because the smallest signed one has no positive
      // counterpart.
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
  // Infinity and NaN have no digits for FromFloating to take apart; they ignore the format.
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
      // A single brace or a hole that can't be written gives back the whole pattern as it was, not
      // a half-filled text.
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
  // start + length could overflow, as when npos is given for the rest of a text.
  const std::size_t end = length > std::string_view::npos - start ? std::string_view::npos : start + length;
  std::string_view rest = text;
  std::size_t position = 0;
  while (!rest.empty() && position < start) position += units(next(rest));
  const char* const from = rest.data();
  const char* to = from;
  while (!rest.empty()) {
    position += units(next(rest));
    // A character of two units is never split: if only one of them fits, it is left out.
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
      // 0x1F600 becomes 0xD83D and 0xDE00.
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

// Damaged bytes come back as U+FFFD and so differ from the text; sound characters come back
// unchanged.
bool IsUtf8(std::string_view text) { return FromUtf16(ToUtf16(text)) == text; }

std::string ToLower(std::string_view text) { return changeCase(text, u_tolower); }
std::string ToUpper(std::string_view text) { return changeCase(text, u_toupper); }

bool EqualIgnoringCase(std::string_view a, std::string_view b) {
  while (!a.empty() && !b.empty()) {
    if (u_tolower(UChar32(next(a))) != u_tolower(UChar32(next(b)))) return false;
  }
  // The loop also ends when only one text does, so a text doesn't equal its own beginning.
  return a.empty() && b.empty();
}

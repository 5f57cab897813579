/*
 * Readies text for display: Verbatim writes "<lt>" for each '<', Printable puts '?' for control
 * characters, and EndOfCharacter finds cuts that split neither a closed tag nor a UTF-8 character.
 */
#include "engine/text/Verbatim.hpp"

#include <cstdint>

std::string Verbatim(std::string_view text) {
  std::string verbatim;
  for (const char character : text) {
    if (character == '<') {
      verbatim += "<lt>";
    } else {
      verbatim += character;
    }
  }
  return verbatim;
}

std::size_t EndOfCharacter(std::string_view text, std::size_t start) {
  // `start` must lie inside the text; a '<' that is never closed counts as a plain character.
  const std::size_t close = text[start] == '<' ? text.find('>', start) : text.npos;
  std::size_t end = (close == text.npos ? start : close) + 1;
  while (end < text.size() && (text[end] & 0xC0) == 0x80) ++end;
  return end;
}

std::string Printable(std::string_view text) {
  std::string printable(text);
  for (std::size_t i = 0; i < printable.size(); ++i) {
    const auto byte = std::uint8_t(printable[i]);
    // C2 80 to C2 9F are control characters of two bytes; both give way to one '?'.
    const bool isWide = byte == 0xC2 && i + 1 < printable.size() && std::uint8_t(printable[i + 1]) < 0xA0;
    if (isWide) printable.replace(i, 2, 1, '?');
    if ((byte < ' ' && byte != '\n' && byte != '\t') || byte == 0x7F) printable[i] = '?';
  }
  return printable;
}

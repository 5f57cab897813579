#include "engine/text/Letters.hpp"

#include <algorithm>
#include <span>

#include "engine/text/Text.hpp"

namespace {

struct Range {
  char32_t First, Last;
};

constexpr Range WhiteSpace[] = {{0x09, 0x0D},     {0x20, 0x20},     {0x85, 0x85},     {0xA0, 0xA0},
                                {0x1680, 0x1680}, {0x2000, 0x200A}, {0x2028, 0x2029}, {0x202F, 0x202F},
                                {0x205F, 0x205F}, {0x3000, 0x3000}};

// Signs, punctuation and blanks: all that isn't part of a word.
constexpr Range Signs[] = {
    {0x00, 0x2F},     {0x3A, 0x40},     {0x5B, 0x5E},     {0x60, 0x60},       {0x7B, 0xA9},      {0xAB, 0xB4},
    {0xB6, 0xB9},     {0xBB, 0xBF},     {0xD7, 0xD7},     {0xF7, 0xF7},       {0x37E, 0x37E},    {0x387, 0x387},
    {0x589, 0x58A},   {0x60C, 0x60D},   {0x61B, 0x61F},   {0x66A, 0x66D},     {0x964, 0x965},    {0xE3F, 0xE3F},
    {0x1680, 0x1680}, {0x2000, 0x203E}, {0x2041, 0x2053}, {0x2055, 0x2070},   {0x2074, 0x207E},  {0x2080, 0x208E},
    {0x20A0, 0x20CF}, {0x2190, 0x2BFF}, {0x2E00, 0x2E7F}, {0x3000, 0x3004},   {0x3007, 0x3029},  {0x3030, 0x3030},
    {0x303D, 0x303F}, {0x30A0, 0x30A0}, {0x30FB, 0x30FB}, {0x3200, 0x33FF},   {0xE000, 0xF8FF},  {0xFE10, 0xFE1F},
    {0xFE30, 0xFE32}, {0xFE35, 0xFE4C}, {0xFE50, 0xFE6F}, {0xFF00, 0xFF0F},   {0xFF1A, 0xFF20},  {0xFF3B, 0xFF3E},
    {0xFF40, 0xFF40}, {0xFF5B, 0xFF65}, {0xFFE0, 0xFFFF}, {0x1D000, 0x1D3FF}, {0x1F000, 0x1FAFF}};

bool isIn(std::span<const Range> ranges, char32_t character) {
  return std::ranges::any_of(ranges, [=](const Range& one) { return one.First <= character && character <= one.Last; });
}

}  // namespace

bool IsWhiteSpace(char32_t character) { return isIn(WhiteSpace, character); }
bool IsWordCharacter(char32_t character) { return !isIn(Signs, character); }
bool IsBlank(std::string_view text) { return std::ranges::all_of(ToUtf16(text), IsWhiteSpace); }

std::u16string OrderOf(std::string_view text) {
  constexpr char16_t first = 0xE0;  // from here on, a space for what has no other place
  constexpr std::string_view plain = "aaaaaaaceeeeiiii nooooo ouuuuy y";
  std::u16string order = ToUtf16(ToLower(text));
  for (char16_t& letter : order) {
    const auto place = std::size_t(letter - first);
    if (letter >= first && place < plain.size() && plain[place] != ' ') letter = char16_t(plain[place]);
  }
  return order;
}

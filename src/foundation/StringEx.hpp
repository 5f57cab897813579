#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"

// Lists as separated texts, ruler lines, and the ways to write an identifier.
namespace G::Util::StringEx {

std::string ToStringWithSeparator(char separator, const auto& list) {
  std::string text;
  bool first = true;
  for (const auto& item : list) {
    if (!std::exchange(first, false)) text += separator;
    text += ToText(item);
  }
  return text;
}
std::string ToStringWithComma(const auto& list) { return ToStringWithSeparator(',', list); }
std::string ToStringWithDot(const auto& list) { return ToStringWithSeparator('.', list); }

std::vector<std::string_view> Split(char separator, std::string_view text);  // empty pieces included
bool ParseBool(std::string_view text);

// One element for each piece, the default for a blank one. A piece that can't be read as a T throws
// std::invalid_argument, a number too large for it std::out_of_range.
template <class T>
std::vector<T> FromStringWithSeparator(char separator, std::string_view text, const T& defaultValue = {}) {
  std::vector<T> list;
  for (const std::string_view piece : Split(separator, text)) {
    if (Trim(piece).empty()) {
      list.push_back(defaultValue);
    } else if constexpr (std::is_same_v<T, bool>) {
      list.push_back(ParseBool(piece));
    } else if constexpr (std::is_arithmetic_v<T>) {
      list.push_back(ParseNumber<T>(piece));
    } else {
      list.emplace_back(piece);
    }
  }
  return list;
}
template <class T>
std::vector<T> FromStringWithComma(std::string_view text, const T& defaultValue = {}) {
  return FromStringWithSeparator<T>(',', text, defaultValue);
}
template <class T>
std::vector<T> FromStringWithDot(std::string_view text, const T& defaultValue = {}) {
  return FromStringWithSeparator<T>('.', text, defaultValue);
}

// The title and as much of the ruler as fits into the length; the title alone when nothing does.
std::string LineText(char ch, int length, std::string_view title = {});
inline std::string LineSingle(int length, std::string_view title = {}) { return LineText('-', length, title); }
inline std::string LineDouble(int length, std::string_view title = {}) { return LineText('=', length, title); }

std::string ArrageCase(std::string text);
std::vector<std::string> SplitToCamelPascal(std::string_view text);
std::string ToUpperFirstCharacter(std::string_view text);
std::string ToLowerFirstCharacter(std::string_view text);
std::string ToCamelPascalString(std::string_view text, bool isPascal);
inline std::string ToCamelString(std::string_view text) { return ToCamelPascalString(text, false); }
inline std::string ToPascalString(std::string_view text) { return ToCamelPascalString(text, true); }

}  // namespace G::Util::StringEx

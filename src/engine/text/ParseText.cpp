/*
 * Reads a number from a whole text by std::from_chars, which knows no locale. Both public
 * templates go through parse and differ in what they do with a failure: TryParseNumber returns
 * nothing, ParseNumber throws the exception that fits.
 */
#include "engine/text/ParseText.hpp"

#include <charconv>
#include <cstdint>
#include <stdexcept>
#include <string>

namespace {

template <class T>
std::errc parse(std::string_view text, T& value) {
  text = Trim(text);
  // std::from_chars takes a minus but no plus. +-5 keeps its plus and so fails.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // Characters left over, as in 12a, make the text invalid.
  return error == std::errc() && end != text.data() + text.size() ? std::errc::invalid_argument : error;
}

}  // namespace

std::string_view Trim(std::string_view text) {
  constexpr std::string_view blanks = " \t\r\n\v\f";
  const auto first = text.find_first_not_of(blanks);
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

template <class T>
Maybe<T> TryParseNumber(std::string_view text) {
  T value{};
  if (parse(text, value) != std::errc()) return {};
  return value;
}

template <class T>
T ParseNumber(std::string_view text) {
  T value{};
  const std::errc error = parse(text, value);
  if (error == std::errc::result_out_of_range) throw std::out_of_range("number too large: " + std::string(text));
  if (error != std::errc()) throw std::invalid_argument("not a number: " + std::string(text));
  return value;
}

// The templates are defined in a source file, so a type that isn't listed below doesn't link.
#define NUMBER(T)                                     \
  template Maybe<T> TryParseNumber(std::string_view); \
  template T ParseNumber(std::string_view);
NUMBER(std::int8_t)
NUMBER(std::uint8_t)
NUMBER(std::int16_t)
NUMBER(std::uint16_t)
NUMBER(std::int32_t)
NUMBER(std::uint32_t)
NUMBER(std::int64_t)
NUMBER(std::uint64_t)
NUMBER(float)
NUMBER(double)
#undef NUMBER

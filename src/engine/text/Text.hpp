#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/DateTime.hpp"
#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"

// One value for a run-time pattern. Texts are not copied.
class TextArg {
 public:
  enum class Sort : std::uint8_t { Text, Signed, Unsigned, Single, Double, Date, Span };

  TextArg(std::string_view text) : _sort(Sort::Text), _text(text) {}
  TextArg(const std::string& text) : TextArg(std::string_view(text)) {}
  TextArg(const char* text) : TextArg(std::string_view(text)) {}
  TextArg(const Maybe<std::string>& text) : TextArg(std::string_view(text.OrEmpty())) {}
  TextArg(bool value) : TextArg(value ? "True" : "False") {}
  TextArg(char) = delete;
  template <std::signed_integral T>
  TextArg(T value) : _sort(Sort::Signed), _signed(value) {}
  template <std::unsigned_integral T>
  TextArg(T value) : _sort(Sort::Unsigned), _unsigned(value) {}
  TextArg(float value) : _sort(Sort::Single), _double(value) {}
  TextArg(double value) : _sort(Sort::Double), _double(value) {}
  TextArg(DateTime value) : _sort(Sort::Date), _signed(value.Ticks) {}
  TextArg(TimeSpan value) : _sort(Sort::Span), _signed(value.Ticks) {}
  template <class E>
  requires std::is_enum_v<E> TextArg(E value) : TextArg(static_cast<long long>(value)) {
    if (const Enumerator* known = FindEnumerator(value)) *this = known->Name;
  }

  // The value in a format such as "n0", "D2", "0.##", "#,##0", "+#;-#;0", "yyyy-MM-dd" or "mm\:ss"; with an empty
  // format its plain text. False when the format doesn't suit the value.
  bool Write(std::string& to, std::string_view format) const;

 private:
  Sort _sort;
  std::string_view _text;
  union {
    std::int64_t _signed = 0;
    std::uint64_t _unsigned;
    double _double;
  };
};

// Fills "{0}", "{1:n0}" and "{0,5}" in a pattern that is only known at run time (string tables, stored keys). Numbers
// and dates are written the same way on every device. A pattern that can't be used comes back unchanged.
std::string FormatText(std::string_view pattern, std::span<const TextArg> args);
template <class... Args>
requires(std::is_convertible_v<const Args&, TextArg>&&...) std::string
    FormatText(std::string_view pattern, const Args&... args) {
  const TextArg list[sizeof...(args) + 1] = {args..., ""};
  return FormatText(pattern, std::span(list, sizeof...(args)));
}

// One value in a format (see TextArg::Write); a format that doesn't suit the value comes back unchanged.
std::string ToText(const TextArg& value, std::string_view format = {});

// Reads a date that follows a pattern such as "yyyy-MM-dd HH:mm:ss" exactly.
Maybe<DateTime> ParseDate(std::string_view text, std::string_view pattern);

bool IsUtf8(std::string_view text);

// Texts are UTF-8, but their lengths and positions count in UTF-16 units: that is what limits, stored positions and
// servers mean. A cut never splits a character; one that lies across an edge is left out.
std::size_t TextLength(std::string_view text);
std::string_view CutText(std::string_view text, std::size_t start, std::size_t length = std::string_view::npos);

// Damaged parts become the replacement character.
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view text);

// For the alphabets that have cases: Latin, Greek, Cyrillic.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualIgnoringCase(std::string_view a, std::string_view b);

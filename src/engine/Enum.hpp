#pragma once

#include <charconv>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// ENUM(PriceType, std::int32_t, None, Cash, Gem = 5, Last = Gem) declares a scoped enumeration that knows its
// enumerators by name; ENUM_MEMBER does the same inside a class. Values are numbers or earlier enumerators.
#define ENUM(Name, Width, ...)             \
  enum class Name : Width { __VA_ARGS__ }; \
  [[maybe_unused]] constexpr std::string_view EnumeratorText(Name) { return #__VA_ARGS__; }

#define ENUM_MEMBER(Name, Width, ...)      \
  enum class Name : Width { __VA_ARGS__ }; \
  friend constexpr std::string_view EnumeratorText(Name) { return #__VA_ARGS__; }

struct Enumerator {
  std::string_view Name;
  long long Value = 0;
};

// Reads "A, B = 5, C = B" into names with values.
std::vector<Enumerator> ParseEnumerators(std::string_view text);

template <class E>
const std::vector<Enumerator>& Enumerators() {
  static const std::vector<Enumerator> list = ParseEnumerators(EnumeratorText(E{}));
  return list;
}

// Null for a value that has no name.
template <class E>
const Enumerator* FindEnumerator(E value) {
  for (const Enumerator& one : Enumerators<E>()) {
    if (one.Value == static_cast<long long>(value)) return &one;
  }
  return nullptr;
}

// The enumerator's name; the number as text for a value that has none.
template <class E>
std::string EnumName(E value) {
  const Enumerator* known = FindEnumerator(value);
  return known ? std::string(known->Name) : std::to_string(static_cast<long long>(value));
}

template <class E>
bool TryParseEnum(std::string_view name, E& value) {
  for (const Enumerator& one : Enumerators<E>()) {
    if (one.Name == name) {
      value = static_cast<E>(one.Value);
      return true;
    }
  }
  return false;
}

template <class E>
bool IsEnumerator(E value) {
  return FindEnumerator(value) != nullptr;
}

template <class E>
constexpr auto Number(E value) {
  return static_cast<std::underlying_type_t<E>>(value);
}

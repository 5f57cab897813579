/*
 * Reads the text of an enumerator list into names and values, numbering them as C++ does. The
 * names are views into the given text, which must outlive the list.
 */
#include "engine/Enum.hpp"

#include <stdexcept>

#include "engine/text/ParseText.hpp"

namespace {

long long valueOf(std::string_view text, const std::vector<Enumerator>& earlier) {
  for (const Enumerator& one : earlier) {
    if (one.Name == text) return one.Value;
  }
  const bool hex = text.starts_with("0x");
  // The prefix has to go, since from_chars doesn't accept it even for base 16.
  if (hex) text.remove_prefix(2);
  long long value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, hex ? 16 : 10);
  if (error != std::errc() || end != text.data() + text.size()) {
    throw std::logic_error("enumerator value is neither a number nor an earlier name: " + std::string(text));
  }
  return value;
}

}  // namespace

std::vector<Enumerator> ParseEnumerators(std::string_view text) {
  std::vector<Enumerator> list;
  long long next = 0;
  while (!text.empty()) {
    const auto comma = text.find(',');
    const std::string_view item = text.substr(0, comma);
    text = comma == std::string_view::npos ? std::string_view() : text.substr(comma + 1);
    const auto equals = item.find('=');
    if (equals != std::string_view::npos) next = valueOf(Trim(item.substr(equals + 1)), list);
    // "A, B = 5, C = B, D" gives 0, 5, 5 and 6. An empty item, as after a trailing comma, uses up
    // no number.
    if (const auto name = Trim(item.substr(0, equals)); !name.empty()) list.push_back({name, next++});
  }
  return list;
}
